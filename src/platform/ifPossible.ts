/** For what is good to have: a device that can't, or may not, leaves the app as it is. */
export function ifPossible(action: Promise<unknown> | undefined): void {
  action?.catch(() => undefined);
}
