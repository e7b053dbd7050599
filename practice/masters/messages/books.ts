/** Texts by message key. */
export const booksMessages: Record<string, string> = {};
