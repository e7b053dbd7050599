export const C_S_BYVOLUME = '1';
export const C_S_BYVALUE = '2';
export const C_S_GAINERS = '1';
export const C_S_LOSERS = '2';

export const C_V_MORE_INDEX_NSE = 1; // index types
export const C_V_MORE_INDEX_BSE = 21;
export const C_V_MORE_INDEX_MCX = 31;
export const C_V_MORE_INDEX_NCDEX = 41;
export const C_V_GLOBAL_INDEX = 51;
export const C_S_SP_CNX_NIFTY = 'NIFTY'; // index group of the vendor's NSE lists

export const C_S_SC_GROUP_PARAM_BSE = 'A'; // group of the vendor's lists for other exchanges
