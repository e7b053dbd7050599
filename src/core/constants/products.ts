/**
 * Short texts that stand for product types, followed by version texts of the manager; both kinds
 * work only when matched as whole strings.
 */
export const C_S_PRODUCTTYPE_MARGIN_VALUE = 'M';
export const C_S_PRODUCTTYPE_DELIVERY_VALUE = 'D';
/**
 * Holds the same 'D' as the delivery product above, so the value alone can't tell the two apart.
 */
export const C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE = 'D';
export const C_S_PRODUCTTYPE_MTF_VALUE = 'MF';
export const C_S_PRODUCTTYPE_MP_VALUE = 'MP';
export const C_S_PRODUCTTYPE_PTST_VALUE = 'PT';
export const C_S_PRODUCTTYPE_BRACKET_VALUE = 'B';
export const C_S_PRODUCTTYPE_AMO_MARGIN_VALUE = 'AM';
export const C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE = 'AD';

export const C_S_MANAGER_VER_9105_PLUS = '9.1.0.5+';
export const C_S_MANAGER_VER_9105_INTEGRATED = '9.1.0.5++';
export const C_S_MANAGER_VER_10000 = '10.0.0.2'; // not "10.0.0.0"
export const C_S_MANAGER_VER_10003 = '10.0.0.3';
export const C_S_MANAGER_VER_10004 = '10.0.0.4';
export const C_S_MANAGER_VER_10005 = '10.0.0.5';
export const C_S_MANAGER_VER_9105 = '9.1.0.5';
