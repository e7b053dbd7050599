/** Settings that the app downloads. */
export const booksConfiguration: Record<string, string> = {};
