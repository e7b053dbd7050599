export const COMPRESSION_LEVEL = 5; // at this level replies carry compressed data
export const DEFAULT_BASICINTRADAY_DAYS_NOS = 0;
export const DEFAULT_BASICHISTORIC_RECORDS_NOS = 0;
export const DEFAULT_ADVANCEDHISTORIC_RECORDS_NOS = 0;

export const C_V_TAG_INTRAHIST_FLAG = 20; // fields of the chart-data request
export const C_V_TAG_INTRADAY_DAYS = 21;
export const C_V_TAG_CHARTDATA_TYPE = 22;
export const C_V_TAG_CHARTTYPE = 23;
export const C_V_TAG_CHART_RECORDS = 24;
export const C_V_TAG_CHARTCONTINIOUS_FLAG = 25;
export const C_S_CHART_TYPE_INTRADAY = '1';
