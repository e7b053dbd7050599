/** Texts by message key. */
export const ordersMessages: Record<string, string> = {};
