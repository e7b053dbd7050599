/** Texts by message key. */
export const loginMessages: Record<string, string> = {};
