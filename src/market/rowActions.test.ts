/*
 * Checks what the actions on a row of a price list lead to: a screen opened, a screen entered
 * again, or a dialog that says why not. Navigation is replaced by mocks and the dialogs are
 * collected in a list, so a test reads the outcome from those and from the shared object that is
 * handed to the next screen.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { PopUpOrderEntry } from './lookUp/scripActions';
import { HandleAddAlert, PlaceOrder, ProcessMultilegOE, ProcessQuote } from './rowActions';

const go = vi.fn();
const reenter = vi.fn();
const current = { name: 'Main.MarketMain' };

beforeEach(() => {
  // Emptied in place, because the dialogs module goes on adding to this same array.
  openDialogs.length = 0;
  startWithFakeServices();
  Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal: '1$2$6', LoginAllowedVal: '1$2$6' });
  fn_InitializeExchManager();
  current.name = 'Main.MarketMain';
  ViewGlobal.State = { go, reenter, current };
  ViewGlobal.SharedObject = null;
  // The mocks live as long as the module, so calls from an earlier test would otherwise be counted
  // again.
  go.mockClear();
  reenter.mockClear();
});

function row(MktSegId: number, further: Partial<fn_Scrip> = {}) {
  // Segment 7 gets the mapped id 64, for which orders of several legs are refused; the others use
  // their own id for both.
  const ScripDet = { MktSegId, Token: '22', MapMktSegId: MktSegId === 7 ? 64 : MktSegId, IsGlobal: '0' };
  const ScripDetail = Object.assign(new fn_Scrip(), { ScripDet, Symbol: 'ALPHA', AssetToken: '9' }, further);
  return { ScripDetail, LTP: '101.50', ClosePrice: '100.00' };
}

it('an order starts from the last price of the row', () => {
  PlaceOrder('SELL', row(1));
  expect(go).toHaveBeenCalledWith('Main.OrderEntry');
  // The row's last price fills 6, 3 and 8 alike, since it is passed on as buy, sell and last
  // price; 76 holds the close.
  expect(readTagValues(ViewGlobal.SharedObject as string)).toMatchObject({
    11: 'SELL',
    31: 'ALPHA',
    1: '1',
    7: '22',
    5049: '9',
    12: '',
    6: '101.50',
    3: '101.50',
    8: '101.50',
    76: '100.00',
    9999: '1',
  });
});

it('an order form that is open starts again with the other scrip', () => {
  current.name = 'Main.OrderEntry';
  PlaceOrder('BUY', row(1));
  // Nothing is opened, and the current screen is entered again exactly once, without arguments.
  expect([go.mock.calls, reenter.mock.calls]).toEqual([[], [[]]]);
});

// A spread goes to the form for several legs even when ordered as usual. Segment 6 is in both
// lists of allowed segments and is still refused, with a reason.
it.each([
  ['a spread', row(2, { Spread: '1' }), 'Main.MultiLegOE', undefined],
  ['a spot contract', row(6), undefined, /not allowed to place/],
])('%s opens the form for it, if any', (_, ordered, screen, reason) => {
  PlaceOrder('BUY', ordered);
  expect(go.mock.calls.flat()).toEqual(screen ? [screen] : []);
  expect(openDialogs.map(({ text }) => text)).toEqual(reason ? [expect.stringMatching(reason)] : []);
});

it('price alerts are for clients who have the facility', () => {
  Global.User.ClientfacilityDic = new fn_HashTable();
  // A client whose table has no ALERT entry may set alerts; an entry with the bit 0 takes that
  // away.
  expect(HandleAddAlert()).toBe(true);
  Global.dMsgMaster.ZQML272 = 'No alerts for you';
  Global.User.ClientfacilityDic.setItem('ALERT', { Type: 'ALERT', nBitValue: '0', nAllowedSegment: '' });
  expect([HandleAddAlert(), openDialogs.map(({ text }) => text)]).toEqual([false, ['No alerts for you']]);
});

it('whoever is not logged in is invited to', () => {
  Global.User.QCToken = '';
  PlaceOrder('BUY', row(1));
  // The shared object stays null: without a token no order is even prepared, and one dialog opens.
  expect([go.mock.calls, ViewGlobal.SharedObject, openDialogs.length]).toEqual([[], null, 1]);
});

it('orders of several legs start without prices, where the exchange takes them', () => {
  // This call passes no permission check, so the refusal comes from the mapped segment alone.
  ProcessMultilegOE(row(7).ScripDetail);
  expect(openDialogs[0]?.text).toBe('2L/3L  orders are not allowed in this segment.');
  ProcessMultilegOE(row(2).ScripDetail);
  expect(go.mock.calls).toEqual([['Main.MultiLegOE']]);
  expect(readTagValues(ViewGlobal.SharedObject as string)).toMatchObject({
    11: 'BUY',
    6: '',
    8: '',
    9999: '1',
  });
});

it('the search starts them only where the client may order', () => {
  Object.assign(Global.User, { ExchangeAllowedVal: '1$2$4$7', LoginAllowedVal: '1$2' });
  fn_InitializeExchManager();
  // Segment 7 is refused for its exchange before the login is considered, though the login lacks
  // it too. Segment 4 is allowed as an exchange but not for the login, and 2 passes both.
  for (const segment of [7, 4, 2]) PopUpOrderEntry(row(segment).ScripDetail);
  expect(openDialogs.map(({ text }) => text)).toEqual([
    '2L/3L  orders are not allowed in this segment.',
    expect.stringMatching(/not allowed to place/),
  ]);
  expect(go.mock.calls).toEqual([['Main.MultiLegOE']]);
});

it('a quote on show is replaced, not opened over itself', () => {
  current.name = 'Main.QuoteDetails';
  ViewGlobal.LastVisitedMenu = ['Main.MarketMain', 'Main.QuoteDetails'];
  const { ScripDetail } = row(1);
  ProcessQuote(ScripDetail);
  // The quote's own entry is taken off the visited screens, so that entering it again doesn't list
  // it twice.
  expect([ViewGlobal.SharedObject, ViewGlobal.LastVisitedMenu]).toEqual([ScripDetail, ['Main.MarketMain']]);
  expect(reenter).toHaveBeenCalled();
});
