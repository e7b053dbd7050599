const firstCode = /(?:^|\D)64 *= *([^|]*)/;

/** The code that says what a message is about; empty when it has none. */
export function messageCode(text: string): string {
  return firstCode.exec(text)?.[1] ?? '';
}
