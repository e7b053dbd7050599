/*
 * Drives the book of multi-leg orders against a faked service: a test loads raw records through
 * `load`, then filters the rows that come of them, cancels one or hands one to the form. The
 * records come from `spread`, which lays two `leg` records flat into one, so that a test names
 * just the fields it changes. Session and book are made anew before each test. Requests are heard
 * on their topics, while opened screens and alerts are read from the session.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { ClientFacilityRecord } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithClient } from '@/testing/bookReplies';
import { settled } from '@/testing/fakeServices';
import { topicsHeard } from '@/testing/topics';
import { fn_MultiLegOrderBookViewModel } from './fn_MultiLegOrderBookViewModel';
import type { MultiLegRecord } from './multiLeg/MultiLegBookRow';

let session: ReturnType<typeof startWithClient>;
let book: fn_MultiLegOrderBookViewModel;
beforeEach(() => {
  session = startWithClient();
  book = new fn_MultiLegOrderBookViewModel();
});
afterEach(() => {
  book.DestroyView();
  openDialogs.length = 0;
});

/**
 * A record holds its legs side by side, told apart by the number inside each field name, hence the
 * computed keys. The blank after the symbol and the strike price of -1 are deliberate: the rows
 * must show the symbol trimmed and the strike price as empty text.
 */
const leg = (number: number, side: number) => ({
  [`sL${number}Symbol`]: 'GOLDM ',
  [`nL${number}Price`]: 7_800_000 + number * 1_000,
  [`L${number}DecLoc`]: 100,
  [`L${number}ExOrdNo`]: `X${number}`,
  [`L${number}Quantity`]: 5,
  [`L${number}RemainingQty`]: 3,
  [`nL${number}BuyOrSell`]: side,
  [`nL${number}ExpiryDate`]: '05FEB2027',
  [`nL${number}Strikeprice`]: -1,
  [`sL${number}InstrumentName`]: 'FUTCOM',
  [`nL${number}TokenNumber`]: 500 + number,
  [`L${number}sOrderProductType`]: 'D',
});

/** A spread of two futures on MCX. */
const spread = (given: MultiLegRecord = {}): MultiLegRecord => ({
  OrderStatus: 5,
  nMarketSegmentId: 16,
  nLegIndicator: 4,
  nPriceDiff: 31_200,
  SpreadSymbol: 'GOLDMFEBMAR ',
  Validity: 1,
  GatewayOrdNo: 'M1',
  nBookType: 1,
  ...leg(1, 1),
  ...leg(2, 2),
  ...given,
});

/**
 * The service replies with JSON text, the orders in `Table` and the number of pages in `Table1`,
 * so the whole is made into a string before the fake hands it out.
 */
async function load(...orders: MultiLegRecord[]) {
  const reply = JSON.stringify({ Table: orders, Table1: [{ TotalPages: 1 }] });
  session.services.answer('GetMultiOrderBookEmberonApp', reply as never);
  await book.GetMultiLegOrderBook();
}

it('reads spreads with their legs, and filters by exchange, then by status', async () => {
  await load(
    spread(),
    spread({ OrderStatus: 7, nPriceDiff: null }),
    spread({ nMarketSegmentId: 2, OrderStatus: 11, L1ExOrdNo: null }),
  );
  expect(book.FrontData[0]).toMatchObject({
    MLOrderStatus: 'PENDING',
    isPending: true,
    SpreadSymbol: 'GOLDMFEBMAR',
    L2BUY_SELL: 'SELL',
    L1PendingQuantity: 3,
    L1StrikePrice: '',
  });
  // 31,200 divided by the first leg's 100 gives 312. `Number` keeps the comparison free of how
  // many decimals the text shows.
  expect(Number(book.FrontData[0]!.SpreadPrice)).toBe(312);
  // Null fields must not reach the screen: a missing price difference becomes 0 and a missing
  // exchange number becomes two dashes.
  expect([book.FrontData[1]!.SpreadPrice, book.FrontData[2]!.L1ExchangeOrdNo]).toEqual([0, '--']);
  // The exchange goes first because it narrows the statuses on offer: status 11 occurs only in
  // segment 2, so its name is absent from the list for MCX.
  book.OnMLSearchtypeExchangeChange('MCX');
  expect(book.DropDownMLStatus).toEqual(['ALL', 'PENDING', 'EXECUTED']);
  book.OnMLSearchtypeStatusChange('EXECUTED');
  // `RowSeq` counts from zero in the whole book, so the second record keeps 1 though it is the
  // only row left.
  expect(book.FrontData.map(({ RowSeq }) => RowSeq)).toEqual([1]);
  // They stay while the book reads itself again, and go when the client does.
  await book.readAgain();
  expect(book.FrontData.map(({ RowSeq }) => RowSeq)).toEqual([1]);
  await book.doRefresh();
  expect(book.FrontData).toHaveLength(3);
});

it.each([
  [
    'a spread that its exchange trades as one contract',
    { nStrikePrice: -1 },
    'OEREQ',
    { LegIndicator: '3', SelSymbol: 'GOLDMFEBMAR', SelStrikePrice: 'NA' },
  ],
  ['a spread of two contracts', { nMarketSegmentId: 2 }, 'MLOEREQ', { ExchangeOrderNo2: 'X2' }],
  [
    'an order of three legs',
    { nLegIndicator: 6, ...leg(3, 1) },
    'MLOEREQ',
    { IsThreeLeg: true, ExchangeOrderNo3: 'X3', Symbol3: 'GOLDM' },
  ],
])('cancels %s', async (_name, given, topic, details) => {
  await load(spread(given));
  // Both topics are listened to, so that the check also proves that nothing went out on the other
  // one.
  const sent = topicsHeard('OEREQ', 'MLOEREQ');
  book.Selectedrow = book.FrontData[0];
  book.CancelMLOrders();
  // The second button confirms; nothing is sent before its tap.
  openDialogs[0]!.buttons![1]!.onTap!();
  await settled();
  expect(sent).toEqual([topic]);
  expect(book.dcOrderDetails!.items).toMatchObject({ ...details, CancelFlag: true, GatewayOrderNo: 'M1' });
  expect(book.isCancelling(book.FrontData[0]!)).toBe(true);
});

it('hands a spread of currencies over in the units of its segment, where its book gives none', async () => {
  // With a `DecLoc` of 0 the price could not be divided, so the segment's own unit steps in:
  // 2,500,000 / 10,000,000 = 0.2500.
  const ofCurrencies = { nMarketSegmentId: 2048, nPriceDiff: 2_500_000, L1DecLoc: 0 };
  await load(spread(ofCurrencies));
  const [row] = book.FrontData;
  expect([row!.SpreadPrice, row!.L1DecimalLoc]).toEqual(['0.2500', '10000000']);
});

it('hands only spreads to the form, and only to clients with that facility', async () => {
  await load(spread(), spread({ nLegIndicator: 5 }));
  // Row 1 has leg indicator 5 and opens nothing, while row 0 with indicator 4 reaches the form.
  book.MLOrderBookActions('Modify', 1);
  expect(session.opened).toEqual([]);
  book.MLOrderBookActions('Modify', 0);
  expect(session.opened).toEqual(['Main.MultiLegOE']);
  expect(ViewGlobal.SharedObject).toMatchObject({ ModifyFlag: true });
  const closed = { nBitValue: '0', nAllowedSegment: '0' } as ClientFacilityRecord;
  // Replaces the client's facilities with a table in which entry 24 is switched off; the same row
  // that was opened a moment ago is now refused with an alert.
  Global.User.ClientfacilityDic = new fn_HashTable({ 24: closed });
  book.MLOrderBookActions('Modify', 0);
  expect(session.alerts).toEqual([expect.stringContaining('Not allow to modify Spread/MultiLeg orders')]);
});
