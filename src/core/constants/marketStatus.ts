/**
 * Captions for the state of a market; "Pre Open" also begins "Pre Open Ended", so compare whole
 * texts.
 */
export const C_S_OPEN_TEXT = 'Open';
export const C_S_CLOSE_TEXT = 'Close';
export const C_S_PREOPENMARKET_TEXT = 'Pre Open';
export const C_S_PREOPENMARKETEND_TEXT = 'Pre Open Ended';
export const C_S_POST_CLOSING = 'Post Closing';
export const C_S_AMO_TEXT = 'AMO';
export const C_S_EXTENDEDMARKET_TEXT = 'Extended Market';
export const C_S_UNAVAILABLE_TEXT = 'Unavailable';
