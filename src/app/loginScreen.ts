import {
  C_S_APP_FIRST_LOGIN_OF_DAY,
  C_S_OFF,
  C_S_ON,
  C_S_STATE_NAME_LOGIN,
  C_S_STATE_NAME_MPIN_LOGIN,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { mpinLoginDetails, mpinRecord } from '@/login/fn_FillMPINDetails';

/** On an earlier day than today, by the device's calendar. A time that can't be read counts as earlier. */
function wasOnEarlierDay(time: Date | string | undefined): boolean {
  const today = new Date().setHours(0, 0, 0, 0);
  return !(new Date(time ?? '').getTime() >= today);
}

/** Where a client logs in when the app starts: the broker may want the password, or the day's first login by it. */
export function loginScreenAtStart(): string {
  const record = mpinRecord();
  const rule = Global.dConfigMaster[C_S_APP_FIRST_LOGIN_OF_DAY];
  const byMPIN = rule === C_S_OFF || (rule === C_S_ON && !wasOnEarlierDay(record?.LASTLOGGEDINTIME));
  if (record && byMPIN) return C_S_STATE_NAME_MPIN_LOGIN;
  offerLastUserId();
  return C_S_STATE_NAME_LOGIN;
}

/** Where a client logs in again after a session has ended. */
export function loginScreenAfterLogout(): string {
  const record = mpinRecord();
  return record && !wasOnEarlierDay(record.LASTLOGGEDINTIME)
    ? C_S_STATE_NAME_MPIN_LOGIN
    : C_S_STATE_NAME_LOGIN;
}

function offerLastUserId(): void {
  const { LocalStorage } = ViewGlobal;
  const userId = mpinLoginDetails()?.USERID;
  if (userId && !LocalStorage.getObject('LastLoginUserId')) LocalStorage.setObject('LastLoginUserId', userId);
}
