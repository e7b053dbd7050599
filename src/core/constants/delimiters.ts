export const C_S_FIELD_DELIMITER = '|';
export const C_S_NAMEVALUE_DELIMITER = '=';
export const C_S_RECORD_DELIMITER = '$';
export const C_S_COMMA_DELIMITER = ',';
export const C_S_TRANSACTIONID_DELIMITER = '-'; // between the two years of a financial year
export const C_S_MULTIRESP_DELIMITER = '#'; // between repeated items of one reply
export const C_S_EXCH_DELIMITER = ':'; // between an alert's type and its details
export const C_S_ALERT_DELIMITER = ':';
export const C_S_INST_DELIMITER = '$'; // between the details of one alert type
export const C_S_URL_PARAMERTER_DELIMITER = '&';
export const C_S_SETTLEMENT_TYPE_DELIMITER = '_'; // between the parts of a physical-settlement answer
export const C_S_SPACE = ' ';

export const C_S_ENCRYP_BACK_SLASH = '/';
export const C_S_ENCRYP_SLASH_REPLACER = '::';
export const C_S_ENCRYP_EQUAL = '=';
export const C_S_ENCRYP_EQUAL_REPLACER = '**';
export const C_S_IS_PWD_ENCRYPT = 'Encrypted Pwd'; // field that marks a request's password fields as encrypted

export const C_S_TABLES_DELIMITER = '*#*'; // between the tables of a systematic-plan reply
export const C_S_ROWS_DELIMITER = '*$*'; // between the rows of such a table
