/**
 * Identifies columns, actions and request fields of reports, partly by number and partly by
 * caption. The prefix doesn't tell which: names with C_V_TAG_ hold numbers in some groups and
 * texts in the margin group. A strict comparison therefore has to use the type that the constant
 * really has.
 */
export const C_V_TAG_BUYVALUE = 993;
export const C_V_TAG_AVGBUYPRICE = 994;
export const C_V_TAG_SELLVALUE = 995;
export const C_V_TAG_AVGSELLPRICE = 996;
export const C_V_TAG_AVGNETPRICE = 997;
export const C_V_TAG_NETVALUE = 998;
export const C_V_TAG_NETQTY = 999;
export const C_V_TAG_REFRESH = 992;
export const C_V_TAG_SQUAREOFF = 900900;
/**
 * The same tag as the number above, as text; `===` between the two is false, so pick the one that
 * matches the type at hand.
 */
export const C_S_TAG_SQUAREOFF = '900900';

export const C_V_TAG_INITIAL_MARGIN_LONG = 'Initial Margin Long'; // columns of the margin report
export const C_V_TAG_INITIAL_MARGIN_SHORT = 'Initial Margin Short';
export const C_V_TAG_INITIAL_MARGIN_PC_LONG = 'Initial Margin % Long';
export const C_V_TAG_INITIAL_MARGIN_PC_SHORT = 'Initial Margin % Short';
export const C_V_TAG_EXPOSURE_MARGIN = 'Exposure Margin';
export const C_V_TAG_EXPOSURE_MARGIN_PC = 'Exposure Margin %';
export const C_V_TAG_TOTAL_MARGIN_PC_LONG = 'Total Margin % Long';
export const C_V_TAG_TOTAL_MARGIN_PC_SHORT = 'Total Margin % Short';
export const C_V_TAG_TOTAL_MARGIN_SHORT = 'Total Margin Short';
export const C_V_TAG_TOTAL_MARGIN_LONG = 'Total Margin Long';
export const C_V_TAG_TOTAL_FUTURE_VALUE_LONG = 'Total Future Value Long';
export const C_V_TAG_TOTAL_FUTURE_VALUE_SHORT = 'Total Future Value Short';

export const C_V_TAG_POSITIONTYPE = 5023; // fields of report requests
export const C_V_TAG_MAPPEDMKTSEGID = 5026;
export const C_V_TAG_HOURS = 6001; // exchange messages of the last hours
export const C_V_INT_PERIODICITIES = 6003;
export const C_V_TAG_PRODUCTID = 6004; // topics of the push notifications

/**
 * The values end in "Tree" although the names end in "TreeView", so a search for one form misses
 * the other.
 */
export const CSS_ExpandCheckBoxTreeView = 'ExpandCheckBoxTree';
export const CSS_CollapseCheckBoxTreeView = 'CollapseCheckBoxTree';
