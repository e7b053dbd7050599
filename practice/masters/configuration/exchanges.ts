/** Settings that the app downloads. */
export const exchangesConfiguration: Record<string, string> = {};
