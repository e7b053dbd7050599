import { beforeEach, describe, expect, it } from 'vitest';
import { brokerNow } from '@/core/brokerClock';
import { dayText } from '@/core/dates';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_FillMPINDetails } from './fn_FillMPINDetails';
import { fn_FillUser, readLoginReply } from './fn_FillUser';
import { fn_SetGTDConfigDetails, fn_UpdateProductType } from './productCaptions';
import { readAuthenticationStatus } from './authenticationStatus';

beforeEach(() => startWithFakeServices());

const fill = (reply: string) => fn_FillUser(readLoginReply(reply));

it.each([
  ['300= G1 |', { GroupId: 'G1' }],
  ['397=a=b|', { UserCode: 'a' }],
  ['397=U7', { UserCode: '' }],
  ['EA=1$2$3$4|', { ExchangeAllowedVal: '1$2$3$4', ExchangeAllowedValDict: 15 }],
  ['EA=13$14|', { ExchangeAllowedValDict: 2048 }],
  ['EA=|', { ExchangeAllowedValDict: 0 }],
  ['5017=true|5018=True|', { HarnUser: false, LoginThruHarn: true }],
  ['514=5|', { HarnCategory: 5 }],
  ['70=10000|', { HarnCategory: -1, MYSTOCK_EXISTS: '0' }],
  ['5080=2019,3,31,9,15,0|', { HarnMgrDate: new Date(2019, 2, 31, 9, 15) }],
])('reads %s', (reply, expected) => {
  fill(reply);
  expect(Global.User).toMatchObject(expected);
});

it("knows the broker's time from the login on", () => {
  Global.User.loggedInAt = 0;
  fill('5080=2027,1,7,12,0,0|');
  expect(dayText(brokerNow())).toBe('2027-01-07');
});

it('reads the lists of a login', () => {
  fill('486=16:500$64:300|1234=2@MF$3@IPO|');
  expect(Global.User.MarketProtPercList.getItem(64)).toBe('300');
  expect(['2', ' 3 ', '4'].map((code) => Global.User.IsProductAllowed(code))).toEqual([true, true, false]);
});

it('takes the port that fits the service address', () => {
  const ports = '5009=80|5091=443|5012=81|5092=444|';
  Global.SecurePort = { Protocol: 'ws' };
  fill(ports);
  expect(Global.User).toMatchObject({ QC_INTERACTIVE_PORT: 80, QC_BROADCAST_PORT: 81 });
  Global.SecurePort = { Protocol: 'wss' };
  fill(ports);
  expect(Global.User).toMatchObject({ QC_INTERACTIVE_PORT: 443, QC_BROADCAST_PORT: 444 });
});

it('calls products as the broker does, and offers good-till-date orders where it allows them', () => {
  fn_UpdateProductType('MARGIN: Intraday Margin ; MTF :Funded;delivery:No;DELIVERY');
  expect(Global.Constants.C_S_PRODUCTTYPE_MARGIN_TEXT).toBe('Intraday Margin');
  expect(Global.Constants.C_S_PRODUCTTYPE_MTF_TEXT).toBe('Funded');
  expect(Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT).toBe('DELIVERY');
  fn_SetGTDConfigDetails('30$1$GTD', 'D:1$8,M:1');
  expect(Global.Constants).toMatchObject({ C_S_GTD_MAX_DAYS: '30', C_S_GTD_ALLOWED: '1' });
  expect(ViewGlobal.ProductWiseGTDAllowed.getItem('D')).toBe('1$8');
});

describe('the second factor', () => {
  const allOff = { FundTransfer: false, PositionConv: false };
  it.each([
    ['3', '1|1', {}, { IsLoginLevel: true, IsTransLevel: false }],
    ['1', '0|0', { IsTransLevel: true }, { IsLoginLevel: false, IsTransLevel: true }],
    ['4', '1|1', {}, { IsLoginLevel: true, IsTransLevel: true, ECipherTransLevel: allOff }],
    [
      '4',
      '1|0|1|0|1|0|0|1|',
      {},
      { CipherValidity: 0, IsCipherEnabled: true, ECipherTransLevel: { ...allOff, FundTransfer: true } },
    ],
    ['0', '1|0', { SSOEnabled: true }, { IsLoginLevel: false }],
    ['3', '0|0', { SSOEnabled: true }, { IsLoginLevel: true }],
  ])('of vendor %s is asked for by "%s" and %o', (AuthVendorId, list, before, after) => {
    Object.assign(Global.User, { AuthVendorId, ...before });
    readAuthenticationStatus(list, false);
    expect(Global.User).toMatchObject(after);
  });
});

it("leaves on the device what the next quick login needs, and nothing of another client's", () => {
  const stored = () => ViewGlobal.LocalStorage.getObject<Record<string, unknown>[]>('MPIN', [])[0];
  Object.assign(Global.User, { UserId: 'A', MPINEXPIRYDAYS: '0', MPININVALIDATTEMPT: '2' });
  fn_FillMPINDetails();
  expect(stored()).toMatchObject({ USERID: 'A', MPINEXPIRYDAYS: 0, MPININVALIDATTEMPT: '2' });

  ViewGlobal.LocalStorage.setObject('MPIN', [{ ...stored(), ISFINGERPRINT: 'ON' }]);
  Global.User.MPININVALIDATTEMPT = '0';
  fn_FillMPINDetails();
  expect(stored()).toMatchObject({ ISFINGERPRINT: 'ON', MPININVALIDATTEMPT: '0' });

  Object.assign(Global.User, { UserId: 'B', MPININVALIDATTEMPT: undefined });
  fn_FillMPINDetails();
  expect(stored()).toBeUndefined();
  expect(ViewGlobal.LocalStorage.getObject('LOGINDETAILSFORMPIN')).toMatchObject([{ USERID: 'B' }]);
});
