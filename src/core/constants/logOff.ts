export const C_V_LOGOUT_ERRORCODE_FORCE_LOGOUT = 1; // the same user logged in elsewhere
export const C_V_LOGOUT_ERRORCODE_IDLE = 2;
export const C_V_LOGOUT_ERRORCODE_UI_SHUTDOWN = 3; // the server is shut down from its console
export const C_V_LOGOUT_ERRORCODE_24HR_TIMER = 4; // daily log-off of every user
export const C_V_LOGOUT_ERRORCODE_MESSAGESIZE = 5; // a message was too long for the server
export const C_V_LOGOUT_ERRORCODE_EMPTY_SESSION = 6; // the server received an invalid packet
export const C_V_LOGOUT_ERRORCODE_FORCE_DISCONNECT_ADMIN = 7;
export const C_V_LOGOUT_ERRORCODE_FORCE_DISCONNECT_UI = 8; // disconnected from the server's console
export const C_V_LOGOUT_ERRORCODE_MULTIPLE_SOCKET = 9; // sent on the older of two sockets
export const C_V_LOGOUT_ERRORCODE_USER_NOT_LOGGEDIN = 10;

export const C_S_LOGOUT_ERRORCODE_FORCE_LOGOUT_MSG =
  'You have been logged off due to successful login from another device.';
export const C_S_LOGOUT_ERRORCODE_GENERAL_MSG = 'Something went Wrong.';
export const C_S_LOGOUT_ERRORCODE_FORCE_DISCONNECT_MSG = 'User Forcefully Disconnected.';
