/*
 * Runs the stock view model and the sell orders that start from its holdings against fake
 * services, from the broker's raw text to the totals, lists and order fields that come out. Each
 * test builds rows as text, has the fake broker answer with them, lets the model read, and may
 * then publish live prices. Quantities not named in a test are 0 and both exchanges quote 100.00
 * unless told otherwise, so expected sums can be worked out by head. Prices and order forms arrive
 * with a delay, which is why their effects are awaited.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled } from '@/testing/fakeServices';
import { startTrading } from '@/testing/orderForm';
import { fn_StockViewViewModel } from './fn_StockViewViewModel';
import { figuresOf, hasBlocked, isInView, type View, views } from './figures';
import { nameOf } from './holding';
import { HoldingOrders } from './HoldingOrders';

type Cells = Record<number, string | number>;

/**
 * The total, blocked and free cells of the four places, the same ids as in `sources`. An id
 * missing here would be absent from the rows, and an absent cell makes a quantity unknown, not 0.
 */
const quantities = [5003, 5004, 5005, 5030, 5031, 5032, 5007, 5008, 5009, 5011, 5012, 5013];
const none = Object.fromEntries(quantities.map((id) => [id, 0]));

/**
 * Writes cells the way `cellsOf` reads them, with a caption between id and value that the reader
 * skips. The given cells are spread last, so they win over the zeros.
 */
const row = (exchange: string, name: string, cells: Cells) =>
  Object.entries({ 1: exchange, 5001: name, ...none, ...cells })
    .map(([id, value]) => `${id}=caption=${value}`)
    .join('|');

/** A holding on NSE and BSE. */
const onBoth = (name: string, combined: Cells, token: number, onNse: Cells = {}, onBse: Cells = {}) => [
  row('NSE', name, { 7: token, 8: '100.00', ...onNse }),
  row('BSE', name, { 7: `5${token}`, 8: '100.00', ...onBse }),
  row('COMBINED', name, combined),
];

let services: FakeServices;
let model: fn_StockViewViewModel;
// The services come first, since the model finds the user and the allowed exchanges in what they
// set up. Segments 1 and 3 are the ones under which the ticks below price NSE and BSE.
beforeEach(() => {
  services = startTrading({ ExchangeAllowedVal: '1$3', LoginAllowedVal: '1$3' });
  ViewGlobal.LastVisitedMenu = [];
  ViewGlobal.State = { ...ViewGlobal.State, current: { name: 'Main.StockView' } };
  model = new fn_StockViewViewModel();
});

const holds = (...rows: string[]) =>
  services.answer('GetStockViewEmberon', { ResponseStatus: true, ResponseString: rows.join('$') });

/**
 * Segment and token must both match a row for the price to reach it. The model takes prices in
 * gathered form, so a test waits for the effect before it checks anything that depends on it.
 */
function tick(MktSegId: number, Token: string, prices: Partial<fn_MultiTouchLineResponse>): void {
  const Scrip = Object.assign(new fn_ScripKey(), { MktSegId, Token });
  Global.pubsub.publish('MTLRES', Object.assign(new fn_MultiTouchLineResponse(), { Scrip }, prices));
}

// Before any tick: 15 × 100 + 3 × 100 = 1800.00, paid 15 × 90 + 3 × 33.33 = 1449.99. Today's gain
// is undefined as no closing price has come. Afterwards ASTERA is worth 15 × 101.25 = 1518.75 and
// CALDERA, valued at its close, 3 × 99.99 = 299.97, together 1818.72. The 1.00 from BSE changes
// nothing.
it('values the free shares at live prices, to the paisa, and sums what the rows show', async () => {
  holds(
    ...onBoth('ASTERA', { 5003: 12, 5005: 10, 5011: 5, 5013: 5, 5043: '90.00' }, 1),
    ...onBoth('CALDERA', { 5003: 3, 5005: 3, 5043: '33.33' }, 2),
  );
  await model.doRefresh();
  expect(model.totals).toEqual({
    OverallStockValue: '1800.00',
    InvestedVal: '1449.99',
    MtmVal: undefined,
    NetMtm: '350.01',
  });
  tick(1, '1', { LTP: '101.25', ClosePrice: '100.00' });
  // Without a trade today shares are worth what they were.
  tick(1, '2', { LTP: '', ClosePrice: '99.99' });
  // The first exchange decides the value.
  tick(3, '51', { LTP: '1.00', ClosePrice: '100.00' });
  await eventually(() => expect(model.totals.MtmVal).toBe('18.75'));
  expect(model.totals).toMatchObject({ OverallStockValue: '1818.72', NetMtm: '368.73' });
});

// 1,010 × 1,100.00 is 1111000.00, and the gain is 1,010 × 10.00. A reader that stopped at the
// comma would count one share.
it('reads quantities and prices whole whose digits are grouped', async () => {
  holds(...onBoth('ASTERA', { 5005: '1,010', 5043: '1,090.00' }, 1, { 8: '1,100.00' }));
  await model.doRefresh();
  expect(model.totals).toMatchObject({ OverallStockValue: '1111000.00', NetMtm: '10100.00' });
});

const blank = Object.fromEntries(quantities.map((id) => [id, '']));
// Empty columns count as 0 while some place has a number. One damaged free cell makes the whole
// quantity unknown, and the total then holds only CALDERA's 100.00. With no number at all the
// holding stays in both partial lists, since nothing shows that it has no shares there.
it.each([
  ['with the columns of other places left empty', { ...blank, 5003: '100', 5005: '100' }, 100, ['DPPOOL']],
  ['with a damaged column', { 5003: 100, 5005: 100, 5032: 'x' }, undefined, ['DPPOOL']],
  ['without any number', blank, undefined, ['DPPOOL', 'SAR']],
])('counts shares %s', async (_what, cells, counted, places) => {
  holds(...onBoth('ASTERA', cells, 1), ...onBoth('CALDERA', { 5003: 1, 5005: 1 }, 2));
  await model.doRefresh();
  const holding = model.rowsOnShow.find((row) => nameOf(row) === 'ASTERA')!;
  const { quantity, value } = figuresOf(holding, 'COMBINED');
  expect([quantity, value]).toEqual([counted, counted && '10000.00']);
  expect(model.totals.OverallStockValue).toBe(counted ? '10100.00' : '100.00');
  expect((['DPPOOL', 'SAR'] as const).filter((view) => isInView(holding, view))).toEqual(places);
});

// 15 in all with 0 free means blocked shares, although the cell for blocked ones stays 0 here. A
// damaged free number proves nothing, so none are reported.
it.each([
  ['that wait to be sold', { 5003: 15, 5005: 0, 5007: 5, 5009: 5 }, ['COMBINED', 'DPPOOL']],
  ['that are all free', { 5003: 15, 5005: 15 }, []],
  ['whose free number is damaged', { 5003: 15, 5005: 'x' }, []],
])('knows where there are blocked ones among shares %s', async (_what, cells, blockedIn) => {
  holds(...onBoth('ASTERA', cells, 1));
  await model.doRefresh();
  const [holding] = model.rowsOnShow;
  expect((Object.keys(views) as View[]).filter((view) => hasBlocked(holding!, view))).toEqual(blockedIn);
});

// Both get the price: 10 × 110 + 1 × 110 = 1210.00. Were only the first one priced, the sum would
// be 1200.00.
it('values two holdings of the same scrip at its live price', async () => {
  holds(...onBoth('ASTERA', { 5005: 10 }, 1), ...onBoth('ASTERA', { 5005: 1 }, 1));
  await model.doRefresh();
  tick(1, '1', { LTP: '110.00', ClosePrice: '100.00' });
  await eventually(() => expect(model.totals.OverallStockValue).toBe('1210.00'));
});

// The second read builds new holdings with 100.00 in their own cells and no closing price. 20 ×
// 10.00 = 200.00 comes out only if the price from before the trade is applied to them again.
it('keeps the gain of today while no new price comes after a trade', async () => {
  holds(...onBoth('ASTERA', { 5005: 10 }, 1));
  await model.doRefresh();
  tick(1, '1', { LTP: '110.00', ClosePrice: '100.00' });
  await eventually(() => expect(model.totals.MtmVal).toBe('100.00'));
  holds(...onBoth('ASTERA', { 5005: 20 }, 1));
  await model.readAgain();
  expect(model.totals.MtmVal).toBe('200.00');
});

// BONUS adds 50 × 100 to the value but nothing to what was invested or gained. Value less
// investment would wrongly show a gain of 5100.00.
it('counts no gain of shares whose price of purchase is not known', async () => {
  holds(
    ...onBoth('ASTERA', { 5003: 10, 5005: 10, 5043: '90.00' }, 1),
    ...onBoth('BONUS', { 5003: 50, 5005: 50, 5043: '' }, 2),
  );
  await model.doRefresh();
  expect(model.totals).toMatchObject({
    OverallStockValue: '6000.00',
    InvestedVal: '900.00',
    NetMtm: '100.00',
  });
});

// The last NSE row has no combined row after it, so it belongs to no holding and is dropped. After
// the refusal the old rows are still there, which is why the list is marked old and no dialog
// opens.
it('lists each holding where it has shares, and keeps all when they cannot be read again', async () => {
  holds(
    ...onBoth('CALDERA', { 5011: 12 }, 2),
    ...onBoth('ASTERA', { 5003: 5 }, 1),
    row('NSE', 'of no holding', { 7: 9 }),
  );
  await model.doRefresh();
  // Switches the view as it goes and leaves the model on SAR.
  const names = () =>
    (['COMBINED', 'DPPOOL', 'SAR'] as const).map((view) => {
      model.view = view;
      return model.rowsOnShow.map(nameOf);
    });
  const all = [['ASTERA', 'CALDERA'], ['ASTERA'], ['CALDERA']];
  expect(names()).toEqual(all);
  const notice = vi.spyOn(ViewGlobal.Popup, 'show');
  services.answer('GetStockViewEmberon', { ResponseStatus: false, ResponseString: 'Not now' });
  await model.doRefresh();
  expect([names(), model.isOld, model.refusal]).toEqual([all, true, 'Not now']);
  expect(notice).not.toHaveBeenCalled();
});

// Both reads are refused, but only the one through `doRefresh` opens the dialog.
it('tells in a dialog why there are none only whom it has answered', async () => {
  const notice = vi.spyOn(ViewGlobal.Popup, 'show');
  services.answer('GetStockViewEmberon', { ResponseStatus: false, ResponseString: 'Not now' });
  await model.doRefresh();
  await model.readAgain();
  expect(notice.mock.calls.map(([{ title, text }]) => [title, text])).toEqual([
    ['Stock View Error', 'Not now'],
  ]);
  expect([model.state, model.refusal]).toEqual(['failed', 'Not now']);
});

// Reading again keeps B, C and A in their order although A is now worth 900; D with 250 goes in
// behind B. Only `doRefresh` sorts afresh: 900, 300, 250, 200.
it('leaves each holding where the client has sorted it until he sorts again, and finds a place for new ones', async () => {
  const price = (LTP: string) => ({ 8: LTP });
  const worth = (name: string, token: number, LTP: string) =>
    onBoth(name, { 5003: 1, 5005: 1 }, token, price(LTP), price(LTP));
  const names = () => model.rowsOnShow.map(nameOf).join(' ');
  holds(...worth('A', 1, '100'), ...worth('B', 2, '300'), ...worth('C', 3, '200'));
  await model.doRefresh();
  model.setSortProperty(3, 'COMBINED');
  model.setSortOrder(2, 'COMBINED');
  expect(names()).toBe('B C A');
  holds(...worth('A', 1, '900'), ...worth('B', 2, '300'), ...worth('C', 3, '200'), ...worth('D', 4, '250'));
  await model.readAgain();
  expect([names(), model.sortProperty, model.sortOrder]).toEqual(['B D C A', 3, 2]);
  await model.doRefresh();
  expect(names()).toBe('A B D C');
});

// A rises from 900 to 4500 and passes B's 1000, yet stays below it.
it('sorts the view on show by what it shows; prices that come later move nothing', async () => {
  holds(...onBoth('A', { 5003: 9, 5005: 9 }, 1), ...onBoth('B', { 5003: 10, 5005: 10 }, 2));
  await model.doRefresh();
  model.setSortProperty(3, 'COMBINED');
  model.setSortOrder(2, 'COMBINED');
  expect(model.rowsOnShow.map(nameOf)).toEqual(['B', 'A']);
  tick(1, '1', { LTP: '500.00', ClosePrice: '100.00' });
  await eventually(() => expect(model.totals.OverallStockValue).toBe('5500.00'));
  expect(model.rowsOnShow.map(nameOf)).toEqual(['B', 'A']);
});

/** As the server describes a share: token, symbol and, at the end, its segment. */
const scrip = [
  '1',
  'ASTERA',
  'XX',
  '',
  '',
  'EQ',
  'EQUITIES',
  'ASTERA LABS',
  '1',
  '5',
  '0',
  ...Array(14),
  '1',
].join('|');

async function openedOrder() {
  await eventually(() => expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.OrderEntry'));
  const text = String(ViewGlobal.SharedObject);
  // The tag must follow the start or a bar, otherwise 8 would also match the end of 368.
  const field = (tag: number) => new RegExp(`(?:^|\\|)${tag}=([^|]*)`).exec(text)?.[1];
  return { side: field(11), quantity: field(12), product: field(368), price: field(8) };
}

// The 100 depository shares appear in both offers because either exchange can sell them, so the
// offers are alternatives and must not be added up. The 10 receivable ones count on NSE alone.
it('offers what is free on each exchange, and sells it for delivery at most once', async () => {
  services.answer('GetScripDetailsEmberon', { ResponseString: `${scrip}#another` });
  holds(...onBoth('ASTERA', { 5005: 100, 5032: '' }, 1, { 5009: 10 }));
  await model.doRefresh();
  const orders = new HoldingOrders();
  orders.sell(model.rowsOnShow[0]!, 'COMBINED');
  expect(
    orders.CombineViewSellList.map((offer) => [offer.ExchName, offer.Quantity, offer.CombinationString]),
  ).toEqual([
    ['NSE', 110, 'DP + SAR'],
    ['BSE', 100, 'DP'],
  ]);
  orders.OpenOrderEntry(orders.selOptionSelected!, 'SELL');
  orders.OpenOrderEntry(orders.selOptionSelected!, 'SELL');
  expect(await openedOrder()).toEqual({ side: 'SELL', quantity: '110', product: 'DELIVERY', price: '100' });
  expect(ViewGlobal.State.go).toHaveBeenCalledOnce();
  expect(ViewGlobal.LastVisitedMenu).toEqual(['Main.StockView']);
});

it.each([
  ['closed the choice', (orders: HoldingOrders) => orders.DialogClose()],
  ['tapped another holding', (orders: HoldingOrders) => orders.sell(model.rowsOnShow[1]!, 'COMBINED')],
])('opens no order form once the client has %s', async (_what, turnAway) => {
  // Holds the reply back until the test releases it. The real resolver is in place only once the
  // request has been sent, hence the wait before `turnAway`.
  let answer = (_reply: object) => {};
  services.answer('GetScripDetailsEmberon', () => new Promise((resolve) => (answer = resolve)));
  holds(...onBoth('ASTERA', { 5005: 100 }, 1), ...onBoth('CALDERA', { 5005: 50 }, 2));
  await model.doRefresh();
  const orders = new HoldingOrders();
  orders.sell(model.rowsOnShow[0]!, 'COMBINED');
  orders.OpenOrderEntry(orders.selOptionSelected!, 'SELL');
  await eventually(() => expect(services.sent('GetScripDetailsEmberon')).toHaveLength(1));
  turnAway(orders);
  answer({ ResponseString: scrip });
  await settled();
  expect(ViewGlobal.State.go).not.toHaveBeenCalled();
});

// With a single exchange there is nothing to choose, so `sell` goes on to the order by itself.
it.each([
  ['no scrip', { ResponseString: '' }, '[OE109]'],
  ['a damaged scrip', { ResponseString: '1|ASTERA' }, expect.stringContaining('could not be loaded')],
  ['no answer', new Error('no network'), expect.stringContaining('could not be loaded')],
])('opens no order form with %s', async (_what, reply, text) => {
  services.answer('GetScripDetailsEmberon', reply);
  holds(row('NSE', 'A', { 7: 1 }), row('COMBINED', 'A', { 5005: 5 }));
  await model.doRefresh();
  new HoldingOrders().sell(model.CombineStocks[0]!, 'COMBINED');
  await eventually(() => expect(vi.mocked(Global.Popup.showAlert).mock.lastCall?.[1]).toEqual(text));
  expect(ViewGlobal.State.go).not.toHaveBeenCalled();
});

// 5 + 2 from the NSE row, not 9 + 9 from the combined one.
it('sells receivable shares as the exchange knows them', async () => {
  services.answer('GetScripDetailsEmberon', { ResponseString: scrip });
  holds(row('NSE', 'A', { 7: 1, 5009: 5, 5013: 2 }), row('COMBINED', 'A', { 5009: 9, 5013: 9 }));
  await model.doRefresh();
  new HoldingOrders().sell(model.CombineStocks[0]!, 'SAR');
  expect(await openedOrder()).toMatchObject({ side: 'SELL', quantity: '7' });
});

// Were the empty cells unknown instead of 0, the sum would be no number and nothing could be sold.
it('sells what there is where the broker leaves the columns of other places empty', async () => {
  services.answer('GetScripDetailsEmberon', { ResponseString: scrip });
  holds(row('NSE', 'A', { 7: 1 }), row('COMBINED', 'A', { 5005: 5, 5032: '', 5009: '', 5013: '' }));
  await model.doRefresh();
  new HoldingOrders().sell(model.CombineStocks[0]!, 'COMBINED');
  expect(await openedOrder()).toMatchObject({ side: 'SELL', quantity: '5' });
});

// On a single exchange one unknown place spoils the whole quantity. The refusal comes before the
// scrip is even asked for.
it.each([
  ['a quantity that is not known', { 5005: 5, 5032: '?' }, 'COMBINED', 'Free Quantity not available.'],
  ['no free shares', { 5005: 0 }, 'COMBINED', 'Free Quantity not available.'],
  ['no receivable shares', { 5005: 5 }, 'SAR', 'Quantity not available'],
] as const)('sells nothing of %s', async (_what, cells, view, text) => {
  holds(row('NSE', 'A', { 7: 1 }), row('COMBINED', 'A', cells));
  await model.doRefresh();
  new HoldingOrders().sell(model.CombineStocks[0]!, view);
  expect(vi.mocked(Global.Popup.showAlert).mock.lastCall?.[1]).toBe(text);
  expect(services.sent('GetScripDetailsEmberon')).toEqual([]);
});
