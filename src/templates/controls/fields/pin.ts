/**
 * How many digits a complete PIN has.
 */
export const pinLength = 4;
