/** What the books write for a value that an order does not have. */
export const none = '--';

export const orNone = (text: string | undefined): string => text || none;
