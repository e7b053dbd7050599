import type { fn_User } from './fn_User';
import { Global } from './Global';

const announced = new WeakSet<fn_User>();

/** Several requests and both sockets may say that a session has ended. True for the first of them. */
export function isFirstWordOfEnd(user: fn_User): boolean {
  if (user !== Global.User || announced.has(user)) return false;
  announced.add(user);
  return true;
}

/** The client has ended the session: what requests under way say of its end is no news. */
export const endIsKnown = (user: fn_User): void => void announced.add(user);
