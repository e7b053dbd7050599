/** Settings that the app downloads. */
export const ordersConfiguration: Record<string, string> = {};
