/** Settings that the app downloads. */
export const marketConfiguration: Record<string, string> = {};
