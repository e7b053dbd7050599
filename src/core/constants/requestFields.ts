export const C_S_CONNECTIONTYPE = '4';
export const C_S_ZENTRALOGONTAG = '0'; // product code in the logon of the broadcast channel
export const C_V_MSGCODES_SAVE_BANNED_SCRIP_USERCONFIG_STATUS = -57;
export const C_S_TAG_ISIN = 'ISIN';
export const C_S_COL_PROFILEID = 'ColProfileId';
