import type { fn_User } from './fn_User';
import { Global } from './Global';

const announced = new WeakSet<fn_User>();

/** Several requests and both sockets may say that a session has ended. True for the first of them. */
export function isFirstWordOfEnd(user: fn_User): boolean {
  if (user !== Global.User || announced.has(user)) return false;
  announced.add(user);
  return true;
}

/** The client ends the session himself: what requests under way and sockets say of its end is no news. */
export const endIsKnown = (user: fn_User): void => void announced.add(user);

/** He could not end it: who says next that it has ended is heard. */
export const endIsOpen = (user: fn_User): void => void announced.delete(user);
