export const C_V_KOVA_MOBILE = 21; // product codes
export const C_V_KOVA_TABLET = 22;
export const C_V_WEB_HTML5_DESKTOP_STREAMING = 13; // product codes for a change of password
export const C_V_WEB_HTML5_DESKTOP_REFRESH = 14;
export const C_V_WEB_HTML5_TABLET_STREAMING = 15;
export const C_V_WEB_HTML5_TABLET_REFRESH = 16;
export const C_V_WEB_HTML5_MOBILE_STREAMING = 17;
export const C_V_WEB_HTML5_MOBILE_REFRESH = 18;

export const C_V_2FA_PRODUCTID_ZENTRA = 1;
export const C_V_TAG_MPINLOGINFLAG = 9003; // 1 for a login by MPIN or fingerprint
export const C_S_MODE = 'mode'; // fields of the notice answer
export const C_S_NOTICEID = 'NoticeId';
