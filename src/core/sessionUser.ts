import { Global } from './Global';
import { newGuestUser } from './session';

/**
 * Names the client who logs in; a guest has no name. Who was not here before starts with an empty record, so that
 * nothing an earlier attempt brought reaches him; how the server asks for a second factor is the same for all.
 */
export function nameSessionUser(userId: string): void {
  const id = userId.toUpperCase();
  const { UserId, PTNType } = Global.User;
  if (UserId !== id) Global.User = Object.assign(newGuestUser(), { PTNType });
  Global.User.UserId = id;
}
