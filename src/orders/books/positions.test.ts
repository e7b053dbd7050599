/*
 * Drives fn_NetPosModel from the broker's reply to the list, the totals, the filters and the
 * actions on a position. Fake services answer the requests, and prices arrive as published
 * messages, so a test loads rows first and then moves prices. The model, the session and the list
 * of price subscriptions are made anew for each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { positionRow, startWithClient } from '@/testing/bookReplies';
import { eventually, settled } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { fn_NetPosModel } from './fn_NetPosModel';
import { summaryOf } from './positions/shownPosition';

const method = 'GetNetPositionEmberonApp';
/**
 * Rows travel in one text, with '$' between them.
 */
const reply = (...rows: string[]) => ({ ResponseStatus: true, ResponseString: rows.join('$') });

let session: ReturnType<typeof startWithClient>;
let model: fn_NetPosModel;
/**
 * Price requests as 'operation:tokens', for example '1:2001,2002'.
 */
let subscriptions: string[];

// The listener is in place before the model is made, so that no price request of the model's goes
// unrecorded.
beforeEach(() => {
  session = startWithClient();
  subscriptions = [];
  Global.pubsub.subscribe('LTLREQ', (_topic, { OperationType, ScripList }) =>
    subscriptions.push(`${OperationType}:${ScripList.map(({ Token }) => Token).join()}`),
  );
  model = new fn_NetPosModel();
});
afterEach(() => model.DestroyView());

/**
 * The answer has to be set before Load asks for it. A second call replaces the answer, which is
 * how the tests imitate a refresh.
 */
async function load(...rows: string[]) {
  session.services.answer(method, reply(...rows));
  await model.Load();
  await settled();
}

/**
 * Publishes a last price for a scrip, with the token as text; the test with 300 positions sends
 * numbers instead.
 */
async function price(token: number, LTP: string, MktSegId = 1) {
  publishPart('MTLRES', { Scrip: { MktSegId, Token: String(token) }, LTP });
  await settled();
}

/**
 * One text per row on show: symbol, product, last price and gain.
 */
const shown = () =>
  model.NpsList.map((row) => [row.ScriptName.Symbol, row.Product_Type, row.LTP, row.MTM].join(' '));

/**
 * Two products of one scrip and a closed position in another. The first argument of positionRow
 * overrides fields of the reply by position, the second those of the scrip's record. The closed
 * one bought for 1000.10 and sold for 1100.30, which leaves 100.20.
 */
const threeRows = () => [
  positionRow(),
  positionRow({ 5: 'MARGIN', 1: -30, 6: '0.00', 7: '12330.15', 8: 0, 9: 30 }),
  positionRow({ 16: 2001, 1: 0, 6: '1000.10', 7: '1100.30', 8: 10, 9: 10 }, { 2: 'ASTERA' }),
];

// At 410.95 the 100 bought at 410.50 gain 45.00, and the 30 sold for 12330.15 would cost 12328.50,
// a gain of 1.65. With the booked 100.20 that makes 146.85. Token 2002 is held under two products
// but subscribed once, and the price of 9999, which nobody holds, changes nothing.
it('shows gains whose sum is the total, to the paisa, as prices move', async () => {
  await load(...threeRows());
  // What is closed needs no price.
  expect([model.dblSumMTM, subscriptions]).toEqual(['100.20', ['1:2001,2002']]);
  await price(2002, '410.95');
  await price(2001, '55.55');
  await price(9999, '1.00');
  await eventually(() =>
    expect(shown()).toEqual([
      'ASTERA DELIVERY 55.55 100.20',
      'BRIGHTWAY DELIVERY 410.95 45.00',
      'BRIGHTWAY MARGIN 410.95 1.65',
    ]),
  );
  expect([model.dblSumMTM, model.dblSumMTMColor]).toEqual(['146.85', 'flt-rgt green-txt']);
  expect([model.bookedGain, model.openGain]).toEqual(['100.20', '46.65']);
});

// Each case leaves out some fields. An empty net quantity is taken from position 15 of the record;
// when that is empty too, or the buying price is missing, the gain is '--' and not a wrong number.
// Missing sales don't matter where nothing was sold.
it.each([
  ['the quantity, which its record has', positionRow({ 1: '' }, { 15: 100 }), '+100 at 410.50', '45.00'],
  ['both quantities', positionRow({ 1: '' }), '-- at 410.50', '--'],
  ['what was paid', positionRow({ 2: '', 6: '' }), '+100 at --', '--'],
  ['what was sold, as nothing was', positionRow({ 7: '', 9: '' }), '+100 at 410.50', '45.00'],
])('says what it knows of a position without %s', async (_what, row, held, gain) => {
  await load(row);
  await price(2002, '410.95');
  await eventually(() => expect(model.NpsList[0]!.LTP).toBe('410.95'));
  expect([summaryOf(model.NpsList[0]!), model.NpsList[0]!.MTM]).toEqual([`${held} · Delivery`, gain]);
});

// Of 1,040 bought 1,000 are sold again, so the net price of the remaining 40 also carries the
// result of those sales. It is therefore worded as 'even at'. The commas check that grouped
// quantities are read.
it('does not take the price at which bought and sold come out even for what was paid', async () => {
  await load(positionRow({ 1: 40, 2: '737.67', 8: '1,040', 9: '1,000' }));
  expect(summaryOf(model.NpsList[0]!)).toBe('+40, even at 737.67 · Delivery');
});

// One share each, bought at 410.40 and priced at 410.50, gains 0.10, and 300 of these make 30.00.
// Binary fractions can't hold 0.10 exactly, so a plain running sum would pick up an error.
it('sums hundreds of small gains without drifting', async () => {
  await load(...Array.from({ length: 300 }, (_, index) => positionRow({ 16: index + 1, 1: 1, 6: '410.40' })));
  for (let token = 1; token <= 300; token++) {
    publishPart('MTLRES', { Scrip: { MktSegId: 1, Token: token }, LTP: '410.50' });
  }
  await eventually(() => expect(model.dblSumMTM).toBe('30.00'));
});

it('keeps prices over a refresh, and takes its total from what the filters let through', async () => {
  await load(...threeRows());
  await price(2002, '410.95');
  await eventually(() => expect(model.dblSumMTM).toBe('146.85'));
  // No price is published after this second load, so the gains can only come from prices the model
  // already had.
  await load(...threeRows());
  expect(model.dblSumMTM).toBe('146.85');
  model.OnSegmentChange('EQUITY', 'segment');
  expect(model.arrProductType).toEqual(['ALL', 'DELIVERY', 'MARGIN']);
  await settled();
  // Forgets the requests made so far, so that only those caused by the next filter are compared.
  // The MARGIN row needs token 2002, which is followed already, so just 2001 appears.
  subscriptions.length = 0;
  model.OnNetPositionFilterChange('MARGIN', 'producttype');
  await settled();
  expect([shown(), model.dblSumMTM]).toEqual([['BRIGHTWAY MARGIN 410.95 1.65'], '1.65']);
  expect(subscriptions.sort()).toEqual(['2:2001']);
});

// The MARGIN position comes back with quantity 0 but is still in the reply, so its product remains
// among the filter entries and the choice holds.
it('is read again after a trade, and keeps the filter that the client has chosen', async () => {
  await load(...threeRows());
  model.OnSegmentChange('EQUITY', 'segment');
  model.OnNetPositionFilterChange('MARGIN', 'producttype');
  session.services.answer(method, reply(positionRow(), positionRow({ 5: 'MARGIN', 1: 0 })));
  Global.pubsub.publish('AccountChanged', 'news');
  await eventually(() => expect(model.NpsList.map(({ Net_Qty }) => Net_Qty)).toEqual([0]));
});

// ASTERA comes first in the list, which is sorted by symbol, yet its segment is last, because the
// segments are gathered from the unsorted rows.
it('lists the segments in the order of the reply', async () => {
  await load(positionRow(), positionRow({ 15: 2, 17: 'FUTSTK' }, { 1: 'FUTSTK', 2: 'ASTERA' }));
  expect(model.NpsList[0]!.ScriptName.Symbol).toBe('ASTERA');
  expect(model.arrSegment).toEqual(['ALL', 'EQUITY', 'EQUITY FAO']);
});

// The answer is held back by keeping its resolver. The pull is still running at 1,900 ms and over
// at 2,000 ms, and the answer given after that still fills the list.
it('lets go of a pull after two seconds, while the answer may still come', async () => {
  let answer = (_reply: object) => {};
  session.services.answer(method, () => new Promise((resolve) => (answer = resolve)));
  vi.useFakeTimers();
  const isOver = vi.fn();
  void model.doRefresh().then(isOver);
  await vi.advanceTimersByTimeAsync(1_900);
  expect(isOver).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(100);
  expect(isOver).toHaveBeenCalled();
  answer(reply(positionRow()));
  await vi.advanceTimersByTimeAsync(10);
  vi.useRealTimers();
  expect(shown()).toHaveLength(1);
});

// The first request is left open while the other kind is chosen and answered. Its late reply must
// not replace the newer rows. The last check reads from the sent texts that both kinds were asked
// for, in that order.
it('drops the answer for the other kind of positions', async () => {
  let first = (_reply: object) => {};
  session.services.answer(method, () => new Promise((answer) => (first = answer)));
  void model.Load();
  await eventually(() => expect(session.services.sent(method)).toHaveLength(1));
  session.services.answer(method, reply(positionRow({}, { 2: 'TILLEXPIRY' })));
  await model.OnExpirySelect();
  first(reply(positionRow({}, { 2: 'DAILY' })));
  await settled();
  expect(shown()[0]).toContain('TILLEXPIRY');
  expect(session.services.sent(method).map((text) => /5023=(\d)/.exec(text)![1])).toEqual(['0', '1']);
});

// The order goes the opposite way for the whole holding: 100 held gives a sale of 100, -25 a
// purchase of 25. Separators are reduced to single spaces before matching, so the patterns don't
// depend on them.
it.each([
  ['a bought position with a sale', {}, /^11 SELL .* 12 100 /],
  ['a sold position with a purchase', { 1: -25 }, /^11 BUY .* 12 25 /],
])('squares off %s', async (_name, given, order) => {
  await load(positionRow(given));
  model.PositionConversion('900900', model.NpsList[0]!);
  expect(session.opened).toEqual(['Main.OrderEntry']);
  expect(
    String(ViewGlobal.SharedObject)
      .replaceAll(/[^\w.]+/g, ' ')
      .trim(),
  ).toMatch(order);
});

// A refusal must give exactly one alert and leave both the order entry and the conversion window
// closed. The two objects override the reply's fields and the scrip's record.
it.each([
  ['900900', { 1: 0 }, {}, 'No quantity available to square off'],
  ['900900', {}, { 1: 'AUCSO' }, 'Square off not allowed'],
  ['900900', { 5: 'MARGINPLUS' }, {}, /not allowed to convert the position\/square off/],
  ['999', { 15: 16 }, { 0: 'MCX' }, 'Position conversion not allowed'],
  ['2', { 5: 'MTF' }, {}, 'Position conversion not allowed'],
  ['5', { 5: 'MTF', 1: 0 }, {}, 'No position available for conversion'],
  ['999', { 15: 64 }, { 0: 'NCDEX' }, /not allowed to convert the position for this Segment/],
])('refuses action %s on a position %o %o', async (action, given, record, text) => {
  await load(positionRow(given, record));
  model.PositionConversion(action, model.NpsList[0]!);
  expect(session.alerts).toEqual([expect.stringMatching(text)]);
  expect([session.opened, model.NetPositionWindowFlag]).toEqual([[], false]);
});
