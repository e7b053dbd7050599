/** Texts by message key. */
export const marketMessages: Record<string, string> = {};
