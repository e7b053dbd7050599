/**
 * Collects what the MPIN and one-time-password screens share: menu ids, captions, messages,
 * configuration keys, fields of the login reply and kinds of requests. The menu ids are texts, so
 * a strict comparison with the number 1023 fails.
 */
export const C_S_MPIN_LOGIN = '1023'; // menu ids
export const C_S_MPIN_REGISTRATION = '1024';
export const C_S_MPIN_RESET = '1025';
export const C_S_MPIN_LOGIN_DISPLAY_NAME = 'MPIN Login';
export const C_S_MPIN_REGISTRATION_DISPLAY_NAME = 'MPIN Registration';
export const C_S_MPIN_RESET_DISPLAY_NAME = 'MPIN Reset';

export const C_S_FINGERPRINT_ON = 'FINGERPRINT ON';
export const C_S_FINGERPRINT_OFF = 'FINGERPRINT OFF';
export const C_S_PAGE_TITLE_OTP_FORGOT = 'OTP FOR FORGOT MPIN';
export const C_S_PAGE_TITLE_OTP_FINGERPRINT = 'OTP FOR SET FINGERPRINT';
/**
 * These two are fragments, in lower case at the start and without a full stop, unlike the complete
 * messages further down.
 */
export const C_S_PAGE_MESSAGE_OTP_FORGOT = 'resetting MPIN';
export const C_S_PAGE_MESSAGE_OTP_FINGERPRINT = 'setting FINGERPRINT';
export const C_S_BUTTON_TEXT_GENERATE = 'Generate OTP';
export const C_S_BUTTON_TEXT_REGENERATE = 'Regenerate OTP';
export const C_S_MSG_INVALID_MOBILE_NO = 'Invalid Mobile Number.';
export const C_S_MSG_PLEASE_WAIT = 'Please Wait....';
export const C_S_MSG_OTP_BLANK = 'Please Enter OTP.';
/**
 * The length is spelled out in the text, so a change to the number of digits has to be made here
 * as well.
 */
export const C_S_MSG_OTP_NOT_SIX_DIGIT = 'Please enter six digit valid OTP.';
export const C_S_MSG_OTP_INVALID = 'Entered OTP is incorrect.';
export const C_S_MSG_OTP_TIMEOUT = 'Timeout for OTP. Please regenerate.';

/**
 * These are the names under which the settings are looked up, not the settings themselves.
 */
export const C_S_KEY_APP_OTPTIMER = 'APP_OTPTIMER'; // configuration keys
export const C_S_APP_FIRST_LOGIN_OF_DAY = 'APP_FIRST_LOGIN_OF_DAY';
export const C_S_APP_MPIN_LAST_CHECK_COUNT = 'APP_MPIN_LAST_CHECK_COUNT';
export const C_S_APP_MPIN_MAX_INVALID_ATTEMPT = 'APP_MPIN_MAX_INVALID_ATTEMPT';

export const C_S_USER_MPINEXPIRYDAYS = 'MPINEXPIRYDAYS'; // fields of the login reply
export const C_S_USER_MPINSKIPPED = 'MPINSKIPPED';
/**
 * Differs only in case from the request kind "MPINInvalidAttempt" below, so the two must be
 * compared with case respected.
 */
export const C_S_USER_MPININVALIDATTEMPT = 'MPININVALIDATTEMPT';

export const C_S_MPIN_REQ_REGISTRATION = 'MPINRegistration'; // kinds of MPIN requests
export const C_S_MPIN_REQ_CHANGE_RESET = 'MPINChangeRes'; // changed on the reset screen
export const C_S_MPIN_REQ_CHANGE_PREFERENCES = 'MPINChangePref'; // changed in the preferences
export const C_S_MPIN_REQ_RESET = 'MPINReset'; // forgotten: there is no old one
export const C_S_MPIN_REQ_CHECK_VALIDATE = 'MPINValidate';
/**
 * This text is also the beginning of the next one, so a test by prefix would take a reset of the
 * count for an invalid attempt.
 */
export const C_S_MPIN_REQ_INVALID_ATTEMPTS = 'MPINInvalidAttempt';
export const C_S_MPIN_REQ_INVALID_ATTEMPTS_AFTER_LOGIN = 'MPINInvalidAttemptAfterLogin'; // sets the count of invalid attempts back
