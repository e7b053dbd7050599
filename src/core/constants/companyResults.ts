/**
 * Captions for the periods that company results can cover.
 */
export const C_S_QUARTERLTY = 'Quarterly';
export const C_S_HALF_YEARLY = 'Half-Yearly';
export const C_S_YEARLY = 'Yearly';
export const C_S_TTM = 'TTM';
