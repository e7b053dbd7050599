import { C_S_GUEST_STORAGE_EMAIL, C_S_GUEST_STORAGE_MOBILE, C_S_STATE_NAME_MARKET_MAIN } from './constants';
import { Global } from './Global';
import { showUser } from './session';
import { nameSessionUser } from './sessionUser';
import { ViewGlobal } from './ViewGlobal';

export interface Guest {
  UserId: string;
  email: string;
  mobile: string;
}

/** Lets a guest in, without a request: their details are kept, and each later start lets them in again. */
export function startGuestSession({ UserId, email, mobile }: Guest): void {
  // What a refused login has left isn't the guest's.
  nameSessionUser('');
  ViewGlobal.GuestUserId = UserId;
  ViewGlobal.GuestUserLoginStatus = true;
  showUser({ loggedIn: false, guest: true, id: UserId });
  ViewGlobal.LocalStorage.set(C_S_GUEST_STORAGE_EMAIL, email);
  ViewGlobal.LocalStorage.set(C_S_GUEST_STORAGE_MOBILE, mobile);
  Global.pubsub.publish('REGKEYSAVE', 'G');
  Global.pubsub.publish('TopicSubscription', { strTopic: 'guest', unsubscribe: false });
  ViewGlobal.State.go(C_S_STATE_NAME_MARKET_MAIN);
}

/** Recognises the guest who signed up on this device. False when nobody did. */
export function resumeGuestSession(): boolean {
  const email = ViewGlobal.LocalStorage.get(C_S_GUEST_STORAGE_EMAIL);
  const mobile = ViewGlobal.LocalStorage.get(C_S_GUEST_STORAGE_MOBILE);
  if (!email || !mobile) return false;
  startGuestSession({ email, mobile, UserId: email.split('@')[0]! });
  return true;
}
