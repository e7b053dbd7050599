export const C_S_FACILITY_ALERT = 'ALERT';
export const C_S_FACILITY_OPTIONCHAIN = 'GREEKWATCH';
export const C_S_FACILITY_HEATMAP = 'HEATMAP';
export const C_S_FACILITY_POSITIONCONVERSION = 'POSCONV';
export const C_S_FACILITY_EQSIP = 'SIPORSWP'; // systematic equity plans
export const SPREAD_BIT = 24; // facility of spread and multi-leg orders

export const C_S_PRODUCTCODE_MF = '2'; // keys of the allowed products
export const C_S_PRODUCTCODE_IPO = '3';
