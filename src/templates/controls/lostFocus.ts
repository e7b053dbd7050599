/** What had the focus has gone, and nothing else has taken it. */
export const isFocusLost = (): boolean => !document.activeElement || document.activeElement === document.body;
