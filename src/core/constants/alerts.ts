/**
 * Supplies the vocabulary of price alerts: numbers for the market values that can be watched and
 * for the comparisons, the caption of each, the field names of a request and the delivery modes.
 * Values and comparisons are plain running numbers, each picking one entry, while delivery modes
 * are bits that can be added together. The value and comparison numbers both start at 0, so 0 is a
 * real choice and must not be taken for "nothing chosen" by a truthiness test.
 */
export const C_V_SETALERTS_LTP = 0;
export const C_S_SETALERTS_LTP = 'Last Traded Price';
export const C_V_SETALERTS_BID = 1;
export const C_S_SETALERTS_BID = 'Bid Price';
export const C_V_SETALERTS_OFFER = 2;
export const C_S_SETALERTS_OFFER = 'Offer Price';
export const C_V_SETALERTS_LTQ = 3;
export const C_S_SETALERTS_LTQ = 'Last Traded Quantity';
export const C_V_SETALERTS_BIDQTY = 4;
export const C_S_SETALERTS_BIDQTY = 'Bid Quantity';
export const C_V_SETALERTS_OFFERQTY = 5;
export const C_S_SETALERTS_OFFERQTY = 'Offer Quantity';
export const C_V_SETALERTS_VOLUME = 6;
export const C_S_SETALERTS_VOLUME = 'Volume';
export const C_V_SETALERTS_VALUE = 7;
export const C_S_SETALERTS_VALUE = 'Value';
export const C_V_SETALERTS_PERCENTCHANGE = 8;
export const C_S_SETALERTS_PERCENTCHANGE = '% Change';
export const C_V_SETALERTS_ATP = 9;
export const C_S_SETALERTS_ATP = 'Average Traded Price';
export const C_V_SETALERTS_OPENINTEREST = 10;
export const C_S_SETALERTS_OPENINTEREST = 'Open Interest';
/**
 * The number and its caption are paired by position here, not by name: 11 goes with "Open Interest
 * % Change", though the caption's constant lacks the "PERC".
 */
export const C_V_SETALERTS_OIPERCCHANGE = 11;
export const C_S_SETALERTS_OICHANGE = 'Open Interest % Change';
export const C_V_SETALERTS_PREVCLOSE = 12;
export const C_S_SETALERTS_PREVCLOSE = 'Previous Close';
export const C_V_SETALERTS_HIGH = 13;
export const C_S_SETALERTS_HIGH = 'High';
export const C_V_SETALERTS_PREVHIGH = 14;
export const C_S_SETALERTS_PREVHIGH = 'Previous High';
export const C_V_SETALERTS_LOW = 15;
export const C_S_SETALERTS_LOW = 'Low';
export const C_V_SETALERTS_PREVLOW = 16;
export const C_S_SETALERTS_PREVLOW = 'Previous Low';
export const C_V_SETALERTS_OPENPRICE = 17;
export const C_S_SETALERTS_OPENPRICE = 'Open Price';
export const C_V_SETALERTS_PREVOPEN = 18;
export const C_S_SETALERTS_PREVOPEN = 'Previous Open';
export const C_V_SETALERTS_PREVVOLUME = 19;
export const C_S_SETALERTS_PREVVOLUME = 'Previous Volume';
export const C_V_SETALERTS_PREVVALUE = 20;
export const C_S_SETALERTS_PREVVALUE = 'Previous Value';
export const C_V_SETALERTS_52WEEKLOW = 21;
export const C_S_SETALERTS_52WEEKLOW = '52Week Low/Life Time Low';
export const C_V_SETALERTS_52WEEKHIGH = 22;
export const C_S_SETALERTS_52WEEKHIGH = '52Week High/Life Time High';
export const C_V_SETALERTS_PREVOI = 23;
export const C_S_SETALERTS_PREVOI = 'Previous OI';
export const C_V_SETALERTS_USEVALUE = 24; // compares with a typed number
export const C_S_SETALERTS_USEVALUE = 'Use Value';

/**
 * A numbering of its own, which overlaps that of the watched values: 2 is ">" here but "Offer
 * Price" above, so the two must not be mixed up.
 */
export const C_V_GREATER_THAN_EQUAL_TO_STR_ID = 0;
export const C_S_GREATER_THAN_EQUAL_TO_STR = '>=';
export const C_V_LESS_THAN_EQUAL_TO_STR_ID = 1;
export const C_S_LESS_THAN_EQUAL_TO_STR = '<=';
export const C_V_GREATER_THAN_STR_ID = 2;
export const C_S_GREATER_THAN_STR = '>';
export const C_V_LESS_THAN_STR_ID = 3;
export const C_S_LESS_THAN_STR = '<';
export const C_V_EQUAL_TO_STR_ID = 4;
export const C_S_EQUAL_TO_STR = '=';

export const C_S_SETALERTS_PARAM1 = 'Param1'; // field names of an alert request
export const C_S_SETALERTS_PARAM2 = 'Param2';
export const C_S_SETALERTS_OPERATOR = 'Operator';
/**
 * The only one of these field names with a space in it; the text has to be used exactly as it
 * stands.
 */
export const C_S_SETALERTS_MODESALLOWED = 'Modes Allowed';
export const C_S_SETALERTS_QUERYSTAMPID = 'QueryStampId';
export const C_S_SETALERTS_PREDEFINEDID = 'PredefinedId';

export const C_S_TAG_ALERT_IN_QUEUE = 'InQueue';
export const C_S_TAG_ALERT_SUCCESS = 'Success';

/**
 * Modes combine by bitwise OR: e-mail with SMS is 2 | 4 = 6, and 6 & 8 = 0 shows that the message
 * box is not among them.
 */
export const C_V_TAG_SCA_EMAIL = 2; // delivery modes are bits
export const C_V_TAG_SCA_SMS = 4;
export const C_V_TAG_SCA_MSGBOX = 8;
export const C_V_TAG_SCA_MSGBAR = 16;
export const C_V_TAG_SCA_BALLOON = 32;
/**
 * The sum of the five modes above, 2 + 4 + 8 + 16 + 32. It is written out, so a further mode, say
 * 64, would have to be added here too.
 */
export const C_V_TAG_SCA_ALLMODES = 62;
