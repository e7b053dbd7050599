/** Texts by message key. */
export const exchangesMessages: Record<string, string> = {};
