/** Texts by message key. */
export const coreMessages: Record<string, string> = {};
