/**
 * Names the categories of messages; "ALERT" is also the end of "SCRIPALERT", so a search within
 * the text would confuse them.
 */
export const C_S_MSGCAT_ACK = 'ACK';
export const C_S_MSGCAT_ORDER = 'ORDER';
export const C_S_MSGCAT_TRADE = 'TRADE';
export const C_S_MSGCAT_ALERT = 'ALERT';
export const C_S_MSGCAT_SCRIPALERT = 'SCRIPALERT';
export const C_S_MSGCAT_LOGIN = 'LOGIN';
