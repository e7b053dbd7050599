/** Settings that the app downloads. */
export const loginConfiguration: Record<string, string> = {};
