export const C_S_CHANNEL_INTERACTIVE = 'Interactive';
export const C_S_CHANNEL_BROADCAST = 'Broadcast';
export const C_S_CHANNEL_WCF = 'WCF'; // the web service
