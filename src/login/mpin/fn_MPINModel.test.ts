/*
 * Changes the MPIN from the preferences while local storage belongs to somebody else, and checks
 * that the request names the session's client and that the stored records stay as they were.
 */
import { expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_MPINModel } from './fn_MPINModel';

it('a client changes his own MPIN, and nothing of who has logged in on another page meanwhile', async () => {
  const services = startWithFakeServices();
  Global.dConfigMaster.KOVA_API_KEY = 'key';
  const told: string[] = [];
  Global.ToastMessage = { showToastMessage: (text: string) => void told.push(text) };
  Object.assign(Global.User, { UserId: 'AB1234', GroupId: 'HO', mobile: '9800000001' });
  const others = [{ USERID: 'MN2468', GROUPID: 'HO', ISFINGERPRINT: 'OFF' }];
  // Both stores hold only the other client, so any mix-up would show in the request or in the
  // records.
  ViewGlobal.LocalStorage.setObject('LOGINDETAILSFORMPIN', others);
  ViewGlobal.LocalStorage.setObject('MPIN', others);
  // Valid 1 together with a true status is what the model takes for success.
  const table = JSON.stringify({ Table: [{ Valid: 1, ExpiryDaysRem: 90 }] });
  services.answer('MPINRequest', { ResponseStatus: true, ResponseString: table, Messages: ['Changed'] });

  const model = new fn_MPINModel('preferences', true);
  Object.assign(model, { intCurrentMPIN: '2580', intSetMPIN: '1379', intConfirmMPIN: '1379' });
  await model.MPINRegistration();
  model.boolIsFingerprintOnOff = true;
  // Finds no record of this client, so switching the fingerprint on must not touch the other's
  // 'OFF'.
  model.SetFingerprintFlag();
  expect(services.sent('MPINRequest')).toEqual([expect.stringContaining("{'UserId':'AB1234'")]);
  expect([model.UserId, told]).toEqual(['AB1234', ['Changed']]);
  expect(ViewGlobal.LocalStorage.getObject('MPIN')).toEqual(others);
});
