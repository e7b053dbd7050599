export const C_S_VENDOR_PTN = '3';
export const C_S_VENDOR_ECIPHER = '4';
export const C_S_VENDOR_ATOM = '1';
export const C_S_VENDOR_VERISIGN = '2';

export const C_V_TAG_2FA_TOKEN = 5031;
export const C_V_TAG_2FA_IsLoginLevel = 5032;
export const C_V_TAG_2FA_CREATE_SSO_LOGIN_SESSION = 5091;
export const C_V_TAG_2FA_CIPHERMODE = 5034; // to generate a cipher
export const C_V_TAG_2FA_CIPHERSCREEN = 5035; // to generate a new cipher grid
export const C_V_TAG_CRPALLOWED = 5036;
export const ECIPHER_VAL_SESSION = 1; // one cipher grid per session

export const CONST_DATEFORMATTER = '%%DATE%%'; // placeholders in message texts
export const CONST_TIMEFORMATTER = '%%TIME%%';
