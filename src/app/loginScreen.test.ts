/*
 * Checks which login a client meets at the start and after a logout, with the clock held at twenty
 * past midnight. The two screens are asked for under the same rule and the same stored record,
 * because only the start looks at the rule.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithFakeServices } from '@/testing/fakeServices';
import { loginScreenAfterLogout, loginScreenAtStart } from './loginScreen';

beforeEach(() => {
  startWithFakeServices();
  vi.useFakeTimers({ now: new Date(2027, 0, 1, 0, 20) });
  // Vitest runs a function returned from `beforeEach` after the test, which gives the real clock
  // back.
  return () => vi.useRealTimers();
});

/**
 * Only 30 minutes before the held time but on the previous calendar day, so counting elapsed hours
 * instead of days would fail these rows.
 */
const yesterday = new Date(2026, 11, 31, 23, 50).toISOString();
const today = new Date(2027, 0, 1, 0, 10).toISOString();

it.each([
  // rule of the day's first login, last login of the MPIN, at start, after a logout
  ['ON', yesterday, 'Main.Login', 'Main.Login'],
  ['ON', today, 'Main.MPINLogin', 'Main.MPINLogin'],
  ['ON', 'not a time', 'Main.Login', 'Main.Login'],
  ['ON', undefined, 'Main.Login', 'Main.Login'],
  ['OFF', yesterday, 'Main.MPINLogin', 'Main.Login'],
  ['OFF', undefined, 'Main.Login', 'Main.Login'],
  ['', today, 'Main.Login', 'Main.MPINLogin'],
])('with the rule "%s" and a last login at %s', (rule, lastLogin, atStart, afterLogout) => {
  Global.dConfigMaster.APP_FIRST_LOGIN_OF_DAY = rule;
  // Without a last login no MPIN record is stored at all, so even the rule "OFF" leads to the
  // password.
  if (lastLogin) ViewGlobal.LocalStorage.setObject('MPIN', [{ LASTLOGGEDINTIME: lastLogin }]);
  expect(loginScreenAtStart()).toBe(atStart);
  expect(loginScreenAfterLogout()).toBe(afterLogout);
});

it('offers the user id of the quick login, unless another is known', () => {
  const { LocalStorage } = ViewGlobal;
  LocalStorage.setObject('LOGINDETAILSFORMPIN', [{ USERID: 'AB1234' }]);
  loginScreenAtStart();
  expect(LocalStorage.getObject('LastLoginUserId')).toBe('AB1234');
  LocalStorage.setObject('LastLoginUserId', 'CD5678');
  loginScreenAtStart();
  expect(LocalStorage.getObject('LastLoginUserId')).toBe('CD5678');
});
