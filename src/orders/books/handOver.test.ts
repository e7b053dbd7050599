/*
 * Checks what the order books and the net positions hand to the order form, and what a
 * cancellation sends. The helpers load a book from a single faked row, with overrides keyed by the
 * place of a field. A test then acts on that row and reads either the tagged text left in
 * `ViewGlobal.SharedObject` or the requests collected on the OEREQ topic. The table of contracts
 * runs through both the order book and the positions, so the two must agree on the terms.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderRecord, orderRow, positionRow, startWithClient } from '@/testing/bookReplies';
import { collect } from '@/testing/topics';
import { eventually } from '@/testing/fakeServices';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import { fn_GTDOrderBookViewModel } from './fn_GTDOrderBookViewModel';
import { fn_NetPosModel } from './fn_NetPosModel';
import { fn_OrderBookViewModel } from './fn_OrderBookViewModel';
import { netPositionRow } from './positions/NetPositionRow';
import { squareOff } from './positions/rowActions';

let services: ReturnType<typeof startWithClient>['services'];
beforeEach(() => void ({ services } = startWithClient()));
afterEach(() => void (openDialogs.length = 0));

type Fields = Parameters<typeof orderRecord>[0];

/**
 * `record` overrides places in the order record, while segment and quantity are places 25 and 6 of
 * the row around it. The quantity may be text, so that grouped digits can be tried.
 */
async function orderBook(record: Fields, segment = 1, Qty: number | string = 100) {
  services.answer('GetOrderBookEmberonApp', {
    ResponseString: orderRow({ 6: Qty, 25: segment }, record),
    OBTabStatus: '1$1|0|1',
    TotalRecords: '1',
  });
  const book = new fn_OrderBookViewModel();
  await book.GetOrderBook();
  return book;
}

async function tillDateBook(record: Fields) {
  // The 23 separators after 'True' leave indexes 1 to 22 empty and put '1' at index 23, with the
  // record behind it. The tail holds the status, the quantities, 3 days and the number T1.
  const row = `True${'|'.repeat(23)}1|${orderRecord(record)},ACTIVE,100,60,40,0,11,3,T1,0`;
  services.answer('GetGTDBookEmberonApp', { ResponseString: row, TotalRecords: '1' });
  const book = new fn_GTDOrderBookViewModel();
  await book.GetGTDOrderBook();
  return book;
}

/**
 * Read anew at each call, since every hand-over replaces the shared text.
 */
const handed = () => readTagValues(String(ViewGlobal.SharedObject));
const handedTerms = () => [32, 33, 34, 35, 399].map((tag) => handed()[tag]);

it('what a book calls "DELIVERY" is known though the login has renamed it', async () => {
  // Both the caption and the map from old to new names are set, so the loop can try a book that
  // writes the old name and one that writes the new.
  Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT = 'CNC';
  Global.dcProductTypeOldNewName.Add('DELIVERY', 'CNC');
  const sent = collect('OEREQ');
  for (const product of ['DELIVERY', 'CNC']) {
    const book = await orderBook({ 19: product });
    const row = book.FrontData[0]!;
    book.SendCancelOrderRequest(row);
    book.PopulateOEFromOB(row.iRowSeq, 'Modify');
    expect([row.Product_Type, handed()[368]]).toEqual(['CNC', 'CNC']);
    // A position names its product twice, at place 5 of the row and place 7 of its record, so both
    // are overridden.
    squareOff(netPositionRow(positionRow({ 5: product }, { 7: product }).split('|')), '');
    expect(handed()[368]).toBe('CNC');
  }
  // Whatever name the book used, both cancellations must carry the same code, D.
  await eventually(() => expect(sent.map(({ ProductType }) => ProductType)).toEqual(['D', 'D']));
  // The map is global and would rename products in the tests that follow.
  Global.dcProductTypeOldNewName.clear();
});

/**
 * The marks a book writes where a contract has no series, expiry, strike or option type. The form
 * must get none of them as real terms.
 */
const marked = { 4: 'XX', 5: '01Jan1980', 6: '-1', 7: 'XX' };
/**
 * Each entry holds a caption, the segment, the overrides, the terms expected in the form, and the
 * expiry and strike expected in a cancellation. A strike is divided by the last of the terms:
 * 1234500 / 100 gives 12345.00, and 865000000 / 10000000 gives 86.5000. A share's cancellation
 * keeps the date mark as written, though the form gets an empty expiry.
 */
const contracts = [
  ['a share', 1, { ...marked, 4: 'EQ' }, ['EQ', 'NA', '', '', '100'], ['01Jan1980', '']],
  [
    'a future',
    2,
    { ...marked, 2: 'FUTIDX', 5: '28Jan2027', 6: '0.00' },
    ['NA', '28JAN2027', '', '', '100'],
    ['28Jan2027', ''],
  ],
  [
    'an option',
    2,
    { ...marked, 2: 'OPTIDX', 5: '28Jan2027', 6: '1234500', 7: 'CE' },
    ['NA', '28JAN2027', '12345.00', 'CE', '100'],
    ['28Jan2027', '12345.00'],
  ],
  [
    'an option on a currency, without the units of its prices',
    13,
    { ...marked, 1: 'NSECDS', 2: 'OPTCUR', 5: '27Jan2027', 6: '865000000', 7: 'CE', 12: 0 },
    ['NA', '27JAN2027', '86.5000', 'CE', '10000000'],
    ['27Jan2027', '86.5000'],
  ],
] as const;

it.each(contracts)(
  'reads the marks in which its book writes %s, for a change as for a cancellation',
  async (_what, segment, record, terms, cancelled) => {
    const book = await orderBook(record, segment);
    book.OrderBookActions('Modify', 0);
    expect(handedTerms()).toEqual(terms);
    // Collecting starts after the change was handed over, so the single request awaited below is
    // the cancellation.
    const sent = collect('OEREQ');
    book.SendCancelOrderRequest(book.FrontData[0]!);
    await eventually(() => expect(sent).toHaveLength(1));
    expect(sent[0]).toMatchObject({ ExpDate: cancelled[0], StrikePrice: cancelled[1] });
  },
);

it.each(contracts)('squares off %s under its own terms', async (_what, segment, record, terms) => {
  // Each term of the contract stands one place further to the front there.
  const written = Object.entries(record).map(([place, text]) => [Number(place) - (+place < 8 ? 1 : 0), text]);
  // Only places below 8 move: 4 becomes 3 and 7 becomes 6, while place 12 stays. The segment is
  // written here by its mapped id, unlike in the order book.
  services.answer('GetNetPositionEmberonApp', {
    ResponseString: positionRow(
      { 15: mappedSegmentIdOnWire(segment) },
      Object.fromEntries(written) as Fields,
    ),
  });
  const positions = new fn_NetPosModel();
  await positions.ResfreshNetPosition();
  squareOff(positions.rows[0]!, '');
  expect(handedTerms()).toEqual(terms);
});

it('takes the prices of a currency in the units of its exchange where the book names none', async () => {
  const book = await orderBook({ ...marked, 2: 'FUTCUR', 5: '24Feb2027', 12: '0' }, 13);
  expect(book.FrontData[0]!.ScriptName.DecimalLocator).toBe('10000000');
});

it.each([
  ['RL', 'RL', '410.50'],
  ['RL MKT', 'RL', '0'],
  ['SL', 'SL', '410.50'],
  ['SL MKT', 'SL', '0'],
  ['CA', 'CA', '410.50'],
])(
  'hands over the price of an order of the type "%s" only if the client has named it',
  async (booked, type, price) => {
    // The same record goes through both books, which must shorten 'SL MKT' to 'SL' and replace its
    // booked price with 0.
    for (const book of [await orderBook({ 18: booked }), await tillDateBook({ 18: booked })]) {
      book.OrderBookActions('Modify', 0);
      expect(handed()).toMatchObject({ 72: type, 6: price, 3: price });
    }
  },
);

it.each(['', 'EQUITY', 'EQUITIES'])(
  'repeats 1,100 shares whose book calls them "%s" and groups their digits',
  async (instrument) => {
    // All three spellings are shown as no instrument at all, yet go to the form as EQUITIES, and
    // '1,100' goes as 1100.
    const book = await orderBook({ 2: instrument }, 1, '1,100');
    expect(book.FrontData[0]!.ScriptName.DisplayInstrument).toBe('');
    book.OrderBookActions('REORDER', 0);
    expect(handed()).toMatchObject({ 43: 'EQUITIES', 12: '1100' });
  },
);

it.each([
  ['shares until a date', 1, 'GTD1', /withdraw it in “Orders until a date”/],
  ['shares for the day', 1, 'DAY', /order\(s\)\?$/],
  ['a future until a date', 2, 'GTD', /order\(s\)\?$/],
])('says how to end an order for good: %s', async (_what, segment, validity, text) => {
  // The hint quotes the name of the menu entry, so the test sets the name that it expects to find
  // in the dialog.
  Global.objMenuDisplayNames['1600'] = 'Orders until a date';
  const book = await orderBook({ 20: validity }, segment);
  book.Selectedrow = book.FrontData[0];
  book.CancelOrders();
  // The patterns that end in `$` also prove that no hint follows the question.
  expect(openDialogs[0]!.text).toMatch(text);
});
