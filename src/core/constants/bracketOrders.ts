/**
 * Numbers the legs of a bracket order from 9 to 14, with captions, and gives the bit masks that
 * tell which orders and which leg changes are permitted.
 */
export const C_V_BRACKET_MAIN_LEG_INDICATOR = 9;
export const C_S_BRACKET_MAIN_LEG_INDICATOR = 'Main Leg';
export const C_V_BRACKET_SL_LEG_INDICATOR = 10;
export const C_S_BRACKET_SL_LEG_INDICATOR = 'Stop Loss Leg';
export const C_V_BRACKET_PROFIT_LEG_INDICATOR = 11;
export const C_S_BRACKET_PROFIT_LEG_INDICATOR = 'Profit Leg';
/**
 * Has no caption beside it, unlike the other legs.
 */
export const C_V_BRACKET_PARTIAL_PROFIT_LEG_INDICATOR = 12;
export const C_V_BRACKET_SL_RESV_LEG_INDICATOR = 13;
export const C_S_BRACKET_SL_RESV_LEG_INDICATOR = 'Stop Loss Reserve Leg';
export const C_V_BRACKET_PROFIT_RESV_LEG_INDICATOR = 14;
export const C_S_BRACKET_PROFIT_RESV_LEG_INDICATOR = 'Profit Reserve Leg';

/**
 * Each mask is a single bit, 4 = 2^2 and 8192 = 2^13, so a permission value is tested with "&" and
 * not with equality: 8196 carries both.
 */
export const C_V_CRP_PRODTYPE_MASKMARGINPLUS = 4; // what permits a margin-plus order
export const C_V_CRP_PRODTYPE_MASKBRACKETORDER = 8192; // what permits a bracket order
export const C_V_BRACKET_ORDER_MODIFY_LEG1_MASKBIT = 1; // permits all three legs
export const C_V_BRACKET_ORDER_MODIFY_LEG2_MASKBIT = 2;
export const C_V_BRACKET_ORDER_MODIFY_LEG3_MASKBIT = 4;
