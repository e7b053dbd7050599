export const C_S_ON = 'ON';
export const C_S_OFF = 'OFF';
export const C_S_YES = 'Y';

export const C_S_REFRESH_MODE = 1; // prices are polled from the web service
export const C_S_STREAMING_MODE = 2; // prices come over the sockets
