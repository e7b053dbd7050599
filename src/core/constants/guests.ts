export const C_S_GUEST_REQUESTTYPE = '5000'; // tags of the guest and one-time-password requests
export const C_S_GUEST_EMAIL = '667';
export const C_S_GUEST_MOBILE = '668';
export const C_S_OTP = '670'; // the guest login sends the state here
export const C_S_REQUESTTYPE = '671'; // 1 generate, 3 validate; the guest login sends the city here
export const C_S_GUEST_GEOLONGITUDE = '672';
export const C_S_GUEST_GEOLATITUDE = '673';
export const C_S_GUEST_UDID = '674';
export const C_S_GUEST_PLATFORM = '675';
export const C_S_GUEST_PLATFORMVERSION = '676';
export const C_S_GUEST_DEVICEMANUFACTURE = '677';
export const C_S_GUEST_MODELNO = '678';
export const C_S_GUEST_APPVERSIONNO = '680';
export const C_S_MPIN_OTP_TYPE = '684'; // "1" forgotten MPIN, "2" fingerprint set-up

export const C_S_GUEST_STORAGE_EMAIL = 'GuestUserEmail'; // device storage keys
export const C_S_GUEST_STORAGE_MOBILE = 'GuestUserMobileNo';
export const C_S_GUEST_TEXT = 'GUEST'; // push-notification topic
