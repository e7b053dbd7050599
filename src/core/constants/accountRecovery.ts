/**
 * Holds the numeric field tags of account recovery and the letter codes that say what a recovery
 * field accepts.
 */
export const C_V_TAG_EMAIL = 16;
export const C_V_TAG_MOBILE = 17;
export const C_V_TAG_PAN = 18;
export const C_V_TAG_SECRETQUES = 1119;
export const C_V_TAG_SECRETANS = 1120;
export const C_V_TAG_SENDMODE = 1121;
export const C_V_TAG_SECRETQA_FLAG = 1122;

export const C_S_FORGOTPWD_EMAILVALIDTYPE = 'E'; // what a recovery field accepts
export const C_S_FORGOTPWD_MOBILEVALIDTYPE = 'M';
export const C_S_FORGOTPWD_PANVALIDTYPE = 'P';
/**
 * Combined codes join the letters by commas in the fixed order E, M, P, so a whole-text comparison
 * with "M,E" matches none of them.
 */
export const C_S_FORGOTPWD_EMAILMOBILEVALIDTYPE = 'E,M';
export const C_S_FORGOTPWD_EMAILPANVALIDTYPE = 'E,P';
export const C_S_FORGOTPWD_MOBILEPANVALIDTYPE = 'M,P';
export const C_S_FORGOTPWD_EMAILMOBILEPANVALIDTYPE = 'E,M,P';
