import { Global } from './Global';

/**
 * Calls whenever the line or the app comes back, so that what could not be had can be asked for again. Returns how to
 * stop that.
 */
export function whenBack(call: () => void): () => void {
  const { pubsub } = Global;
  const tokens = [
    pubsub.subscribe<boolean>('NW:SWITCH', (_topic, isOnline) => isOnline && call()),
    pubsub.subscribe('APPRESUME', call),
  ];
  return () => tokens.forEach((token) => pubsub.unsubscribe(token));
}
