export const C_S_OE_REQ_ENTRY = '1';
export const C_S_OE_REQ_MODIFY = '2';
export const C_S_OE_REQ_CANCEL = '3';
export const C_V_POLMT = '1'; // pre-open limit order
export const C_V_POMKT = '2'; // pre-open market order

export const C_V_SPREAD = '4'; // types of multi-leg orders
export const C_V_2L = '5';
export const C_V_3L = '6';

export const C_S_FULL_MARGIN = 'FULL'; // margin options of offers for sale
export const C_S_FIXED_MARGIN = 'FIXED';
export const C_S_PHYSICAL_DELIVERY_UNIT = 'D';
export const C_S_CASH_SETTLEMENT_UNIT = 'C';
export const C_S_PHYSICAL_DELIVERY = 'Physical Delivery';
export const C_S_CASH_SETTLEMENT = 'Cash Settled';
export const C_V_QTYCOUNTERTOUCHLINEBASED = 1; // default quantity: the best one of the other side
export const C_V_QTYLOTBASED = 2;
export const C_V_QTYVALUEBASED = 3; // worked out from the preferred amount
export const C_V_Int32_MAXVALUE = 2147483647; // highest price in the smallest unit
export const CONST_CURRENCY = '$'; // sign of the dollar segments
export const C_S_ORDERBOOK_REORDER_FLAG = 'REORDER';

export const C_S_OB_PAGENO = '681'; // tags of the book requests
export const C_S_OB_PAGESIZE = '682';
export const C_S_OB_TABCODE = '683';
export const C_S_HTML_MOBILE_DEVICE = '6'; // phones and tablets alike
