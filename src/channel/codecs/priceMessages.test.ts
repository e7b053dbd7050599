/*
 * Feeds sample replies to the price codec and checks the records that it fills: touchlines, last
 * prices, market depth, indices and trade execution ranges. Records are kept in a shared store
 * between replies, so the store is emptied before each test, and some tests send two replies to
 * see what survives. Small builders wrap the fields under test in a complete message. The last
 * test reads messages from the practice broker, which ties its writer to this reader.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Market } from '../../../practice/market/Market';
import { depth, touchLine } from '../../../practice/streaming/marketMessages';
import { ResponseStore } from '../ResponseStore';
import { fn_QCParser } from './fn_QCParser';

const codec = new fn_QCParser();

beforeEach(() => {
  startWithFakeServices();
  ResponseStore.ClearStore();
  // A guest gets a record for every scrip that a reply speaks of.
  Global.IsGuestUser = true;
});

/**
 * The zeros are defaults. The fields under test are appended after them, and for a repeated tag
 * the later value counts, so 5=7 beats 5=0.
 */
const quote = '74=2026-03-12 101530|54=0|9=0|73=2026-03-12 101529|2=0|3=0|5=0|6=0|79=0|76=0|80=0';
const touchline = (fields: string) =>
  codec.ProcessMultiTouchLineResponse(`63=JX3.0|64=209|66=10:15:30|1=1|7=22|${quote}|${fields}`);

// Prices are divided by the locator in 399, or by 100 if that is absent or zero: 999 gives 9.99,
// and 7345 with 10000 gives 0.7345. A zero buy price is blank, as is the quantity -4, while a zero
// last price reads 0.00.
it.each([
  ['8=999', { LTP: '9.99', DecimalLocator: 100, PriceFormat: 2 }],
  ['8=999|399=0', { LTP: '9.99' }],
  ['8=-150|399=100|', { LTP: '-1.50' }],
  ['1=13|8=7345|399=10000', { LTP: '0.7345', PriceFormat: 4 }],
  ['1=13|8=832512345|399=10000000', { LTP: '83.2512', PriceFormat: 4 }],
  ['1=13|8=0|399=10000', { LTP: '0.00' }],
  [
    '8=5|3=0|6=120|2=-4|5=7|9=12.7|79=10',
    { BuyPrice: '', SellPrice: '1.20', BuyQty: '', SellQty: 7, LTQ: 12, Volume: 10 },
  ],
  ['54=1.236', { PercNetChange: '1.24' }],
  ['54=-0.5', { PercNetChange: '-0.50' }],
  [
    '93=0|94=12050|81=456.78|82=9',
    { LifeTimeHigh: '0.00', LifeTimeLow: '120.50', TotalBuyQty: 456.78, TotalSellQty: 9 },
  ],
  ['499=95.10-105.20', { TER: '' }],
  ['1=2|499=95.10-105.20', { TER: '95.10-105.20' }],
  [`380=90 é|9999=${'x'.repeat(5000)}|8=999`, { DPR: '90 é', LTP: '9.99' }],
  ['8=123456789012', { LTP: '1234567890.12' }],
  ['393=1.30|380=90.05 - 110.15', { NetChangeInRs: '1.30', DPR: '90.05 - 110.15', LTT: '2026-03-12 101529' }],
])('reads the touchline fields %s', (fields, expected) => {
  expect(touchline(fields)).toMatchObject(expected);
});

it('keeps what a later touchline does not carry, and changes the same record', () => {
  const record = touchline('8=100|75=9900|88=17');
  // Identity matters as well as content: holders of the first record see the new values without
  // fetching it again. Tag 75 is not sent again, hence the open stays 99.00.
  expect(touchline('8=200|77=300')).toBe(record);
  expect(record).toMatchObject({ LTP: '2.00', OpenPrice: '99.00', OpenInt: '17', HighPrice: '3.00' });
});

it('reads only the last price from a last-price reply, into a record of its own', () => {
  const full = touchline('8=100|3=90');
  const record = codec.ProcessLTPMultiTouchLineResponse('|64=348|1=13|7=22|74=x|8=0|76=7345|3=5|399=10000');
  expect(record).not.toBe(full);
  expect(record).toMatchObject({ LTP: '0.0000', ClosePrice: '0.7345', LUT: 'x', BuyPrice: 0 });
});

it('drops replies about scrips that a client did not subscribe', () => {
  Global.IsGuestUser = false;
  expect(touchline('8=100')).toBeUndefined();
  expect(codec.ProcessBestFiveResponse('|64=128|1=1|7=22|8=100')).toBeUndefined();
});

const level = (quantity: string, price: string, orders: string) => `12=${quantity}$14=${price}$37=${orders}`;
const sides = (buy: string[], sell: string[]) => ['11=1', ...buy, '11=2', ...sell].join('|');
const depthReply = (fields: string, levels = '') =>
  `63=JX3.0|64=128|1=1|7=22|54=1.5|73=2026-03-12 101529|74=2026-03-12 000000|76=10000|${fields}|${levels}`;

it('reads five levels of each side, and ignores a sixth', () => {
  // A level of zeros or of empty fields shows as "-", but a zero price with a quantity behind it
  // is a real level and shows as 0.00.
  const levels = [level('100', '999', '3'), level('0', '0', '0'), level('50', '0', '1'), level('', '', '')];
  const six = [...levels, level('9', '-150', '2'), level('8', '7', '6')];
  const record = codec.ProcessBestFiveResponse(depthReply('8=10150', sides(six, levels)))!;
  expect(record.BestFiveData.map((row) => [row.sBuyers, row.sBidQty, row.sBid, row.sAsk])).toEqual([
    ['3', '100', '9.99', '9.99'],
    ['-', '-', '-', '-'],
    ['1', '50', '0.00', '0.00'],
    ['-', '-', '-', '-'],
    ['2', '9', '-1.50', '-'],
  ]);
  // Row 1 is reached by neither side this time and goes blank; where only one side falls short, as
  // in row 4 above, the gap shows "-".
  codec.ProcessBestFiveResponse(depthReply('8=10150', sides([levels[0]!], [])));
  expect(record.BestFiveData[1]).toMatchObject({ sBid: '', sAsk: '', RowIndex: 1 });
});

// The change is the last price minus the close: 10150 less 10000, over 100, is 1.50. A last price
// of zero blanks both price and change, though 80=500 still gives 5.00.
it.each([
  [
    '8=10150|88=5',
    { LTP: '101.50', NetChangeInRs: '1.50', PercNetChg: '1.5', OI: '5', LTT: '10:15:29 2026-03-12', LUT: '' },
  ],
  ['8=10000|54= -100.00', { NetChangeInRs: '0.00', PercNetChg: '' }],
  [
    '8=0|93=-5|94=0|80=500|79=0|81=70.5',
    {
      LTP: '',
      PercNetChg: '',
      NetChangeInRs: '',
      YrHighPrc: '',
      ATPPrc: '5.00',
      Volume: '',
      TotBuyQty: '70.5',
    },
  ],
  ['1=5|8=1234567|399=10000.00', { LTP: '123.4567', DecimalLocator: 10000 }],
])('reads the quote fields %s of a depth reply', (fields, expected) => {
  expect(codec.ProcessBestFiveResponse(depthReply(fields))).toMatchObject(expected);
});

it('shows the prices of a spread contract without fixed decimals, and its levels at zero', () => {
  const record = codec.ProcessBestFiveResponse(depthReply('8=1'))!;
  // The flag sits on the stored record, and the next reply is formatted by it because it lands in
  // that same record.
  record.IsSpread = true;
  codec.ProcessBestFiveResponse(depthReply('8=-150', sides([level('50', '0', '1')], [])));
  expect(record).toMatchObject({
    LTP: '-1.5',
    BestFiveData: [{ sBid: '0.00', sBidQty: '50' }, {}, {}, {}, {}],
  });
});

it('takes the best levels of a depth reply for the touchline', () => {
  // The first level of each side wins over the plain fields 3=1 and 2=1: 999 over 100 gives the
  // buy price 9.99, and 1001 the sell price 10.01.
  const levels = sides([level('100', '999', '3')], [level('70', '1001', '1'), level('5', '1002', '1')]);
  expect(codec.ProcessBestFiveResponseForMW(depthReply('8=1000|3=1|2=1', levels))).toMatchObject({
    LTP: '10.00',
    BuyPrice: '9.99',
    BuyQty: 100,
    SellPrice: '10.01',
    SellQty: 70,
  });
});

// The trend compares the value in 27 with the close in 41: 1234567 against 1200000 is "+", 5
// against 6 is "-", and equal values give "=". The scale differs between indices: the same 1234567
// reads 12345.67 in the first row and 123.4567 in the second.
it.each([
  [
    '26=21|7=1|27=1234567|41=1234567|75=',
    { Scrip: { MktSegId: 3, Token: '1' }, IndexValue: '12345.67', Trend: '=', OpenIndex: 0 },
  ],
  [
    '26=1|7=26017|27=1234567|41=1200000|78=1100000',
    { IndexValue: '123.4567', ClosingIndexValue: 120, Trend: '+', LowIndex: 110 },
  ],
  ['26=99|27=5|41=6', { Scrip: { Token: '0' }, IndexValue: '0.05', Trend: '-', LUT: '10:15:30' }],
])('reads the index %s', (fields, expected) => {
  expect(codec.ProcessIndexInfoResponse(`|64=222|66=10:15:30|${fields}`)).toMatchObject(expected);
});

it('reads the details of an index from the last field', () => {
  const record = codec.ProcessIndexDetailsResponse('|64=225|1=1|100=Nifty 50$27=24709.00$99=0.52');
  expect(record).toMatchObject({ SegmentId: '1', IndexName: 'Nifty 50', PercNetChange: '0.52' });
  expect(record.MarketCapitalizationInLacs).toBeUndefined();
});

it('keeps the trade execution range when a reply has none', () => {
  const record = codec.ProcessTERResponse('|64=155|1=2|7=35|499=95-105');
  expect(codec.ProcessTERResponse('|64=155|1=2|7=35')).toBe(record);
  expect(record).toMatchObject({ TER: '95-105', Scrip: { MktSegId: 2, Token: '35', MapMktSegId: 2 } });
});

it('reads every quote that the practice broker sends', () => {
  const market = new Market({ seed: 3, updatesPerSecond: 0 });
  for (const quote of market.quotes) {
    // Dividing by the instrument's locator gives the expected rupees. The shown texts are turned
    // into numbers before comparing, so trailing zeros do not matter.
    const rupees = (units: number) => units / quote.instrument.locator;
    const line = codec.ProcessMultiTouchLineResponse(touchLine(quote, new Date()))!;
    const book = codec.ProcessBestFiveResponse(depth(quote, new Date()))!;
    const shown = [line.LTP, line.BuyPrice, line.LowPrice].map(Number);
    expect(shown).toEqual([quote.last, quote.bids[0]!.price, quote.low].map(rupees));
    expect(book.BestFiveData.map((row) => Number(row.sAsk))).toEqual(
      quote.asks.map((ask) => rupees(ask.price)),
    );
  }
});
