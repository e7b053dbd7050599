import { Capacitor, registerPlugin } from '@capacitor/core';

/**
 * A facility that no official plugin offers. The phone's shell may bring it as a plugin of this name; nothing
 * where it has none, and in a browser.
 */
export function shellPlugin<Methods extends object>(name: string): Methods | undefined {
  return Capacitor.isPluginAvailable(name) ? registerPlugin<Methods>(name) : undefined;
}
