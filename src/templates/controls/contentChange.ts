/** When something else has last come under the client's finger, by the page's clock. */
export const contentChange = { at: -Infinity };

export const contentChanges = (): void => void (contentChange.at = performance.now());
