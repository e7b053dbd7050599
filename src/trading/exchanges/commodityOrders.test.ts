/*
 * Puts orders through the rules of eight commodity exchanges and compares what is refused with an
 * exact list. A test lays a few changed entries over one shared future and hands the result to
 * `refusals` with a new rules object, so a refusal can be traced to the entries that were changed.
 * Each refusal reads "field: text", and several texts on one field are joined by " + ". The lists
 * are compared in order, so moving a check can fail a test even if its text stays the same. The
 * clock and the message keys have to be set before an order is checked.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { type Entries, refusals, startWithMessageKeys } from '@/testing/exchangeOrders';
import { fn_BSECOMM } from './fn_BSECOMM';
import { fn_ICEX } from './fn_ICEX';
import { fn_MCX } from './fn_MCX';
import { fn_NCDEX } from './fn_NCDEX';
import { fn_NMCE } from './fn_NMCE';
import { fn_NSECOMM } from './fn_NSECOMM';
import { fn_NSEL } from './fn_NSEL';
import { fn_UCX } from './fn_UCX';

/**
 * Price, locator and tick agree here: 1234.55 at 100 units is 123455, a multiple of the tick 5. A
 * case that changes one of the three can bring in a price refusal that it did not mean to test.
 */
const future: Entries = {
  SelInstrument: 'FUTCOM',
  SelSymbol: 'GOLD',
  SelExpire: '23AUG2018',
  SelOperation: 'BUY',
  SelOrderTypes: 'RL',
  SelValidity: 'DAY',
  SelProduct: 'CARRYFORWARD',
  SelQty: '10',
  SelPrice: '1234.55',
  SelMarketLot: '1',
  SelDecimalloc: '100',
  SelPriceTick: '5',
  SelToken: '99',
};

/**
 * The caption brings its own full stop and is used twice, so "[ZQML53]" gives "DiscQty:
 * [ZQML51]Disclosed Lot. The Disclosed Lot.[ZQML53]Lot."
 */
const tooLittle = (share: string, caption = 'Disclosed Lot.') =>
  `DiscQty: [ZQML51]${caption} The ${caption}${share}Lot.`;

/**
 * A row with nothing after its entries expects the order to be accepted.
 */
type Case = [order: string, entries: Entries, ...refusals: string[]];

beforeEach(() => {
  // Months count from 0, so this is 13 August 2018, ten days before the future expires. The hour
  // matters too: less than ten full days are left until 23 August begins, yet 10 days must be
  // accepted, so the limit has to count calendar days. Timers other than `Date` stay real.
  vi.useFakeTimers({ now: new Date(2018, 7, 13, 15, 30), toFake: ['Date'] });
  startWithMessageKeys();
});

afterEach(() => {
  // Otherwise the fixed date would outlive the test that needed it.
  vi.useRealTimers();
});

describe('MCX', () => {
  // An order keeps typed days as text and days worked out from a date as a number, so the rows
  // pass both kinds.
  const days = (SelDay: string | number, SelExpire: string): Entries => ({
    SelValidity: 'GTD',
    SelDay,
    SelExpire,
  });
  const onLastDay = 'Today is the last day of this order. To change it, make it a day order';
  const hasPassed = 'This day has passed. Choose a later one';
  const noDays = 'Days: GTD order is not allowed: the contract has expired or its expiry date is not known';

  // From the 13th to an expiry on the 23rd, 1 to 10 days are allowed. Zero days gets the same
  // range text as 11, but a text of its own when the order is being changed. On the day of expiry
  // 0 is accepted and 1 is not. An expiry that is past and one that cannot be read, such as
  // "10XYZ2018", end in the same refusal.
  it.each<Case>([
    ['a future', {}],
    [
      'nothing known of the contract',
      { SelExpire: '', SelStrikePrice: '5' },
      'ExpiryDate: [OE61]',
      'StrikePrice: [OE57]',
    ],
    ['less than a quarter disclosed', { SelDiscQty: 2 }, tooLittle('[ZQML53]')],

    ['good until the day of expiry', days(10, '23AUG2018')],
    ['good for a day longer', days('11', '23AUG2018'), 'Days: [ZQML43 1-10]'],
    ['good for no day', days(0, '23AUG2018'), 'Days: [ZQML43 1-10]'],
    ['changed on its last day', { ...days(0, '23AUG2018'), ModifyFlag: true }, `Days: ${onLastDay}`],
    ['good till a day that has passed', days(-2, '23AUG2018'), `GTD: ${hasPassed}`],
    ['good for no number of days', days('x', '23AUG2018'), 'Days: Days is not a number'],
    ['good till date without days', days('', '23AUG2018'), 'Days: [ZQML77]'],
    ['good till today on the day of expiry', days(0, '13AUG2018')],
    ['good till tomorrow on the day of expiry', days(1, '13AUG2018'), 'Days: Value of Days should be 0'],
    ['good till date after the expiry', days(2, '10AUG2018'), noDays],
    ['good till date without a readable expiry', days(2, '10XYZ2018'), noDays],

    [
      'a buy-in that buys, for the day and at market',
      { SelInstrument: 'AUCBI', SelPrice: 0 },
      'Validity: [ZQML83]',
      'OrderSideList: [ZQML84]',
      'Price: [ZQML86]',
    ],
    [
      'a sell-out that sells with a stop',
      {
        SelInstrument: 'AUCSO',
        SelOperation: 'SELL',
        SelOrderTypes: 'SL',
        SelTriggerPrice: 1300,
        SelValidity: 'EOS',
      },
      'OrderType: [ZQML82]',
      'OrderSideList: [ZQML85]',
    ],
    ['a trading auction on either side', { SelInstrument: 'AUCTBI', SelValidity: 'EOS' }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_MCX(''), { ...future, ...entries })).toEqual(expected);
  });
});

it.each([
  ['MCX', fn_MCX, 16],
  ['ICEX', fn_ICEX, 8388608],
  ['BSECOMM', fn_BSECOMM, 16384],
] as const)('%s holds orders at market to the highest protection of its own segment', (_, Rules, segment) => {
  // Keyed by mapped segment id, in hundredths of a percent: "250" allows 2.5 %.
  Global.User.MarketProtPercList = new fn_HashTable({ 16: '250', 8388608: '250', 16384: '250' });
  const order: Entries = { ...future, SelPrice: '', SelProdPer: '3' };
  const rules = new Rules('');
  // A protection of 3 is above 2.5 and refused, while "2.50" equals the limit and passes. Segment
  // 32 has no entry in the list, so the same 3 is accepted there.
  expect(refusals(rules, { ...order, MapMarketSegmentId: segment })).toEqual(['ProtPerc: [ZQML352]2.5 %']);
  expect(refusals(rules, { ...order, MapMarketSegmentId: segment, SelProdPer: '2.50' })).toEqual([]);
  expect(refusals(rules, { ...order, MapMarketSegmentId: 32 })).toEqual([]);
});

/** What each exchange says of a disclosed quantity, out of 100, that is one too small, and of one that is larger. */
it.each([
  ['MCX', fn_MCX, 25, tooLittle('[ZQML53]'), 'Disclosed Lot.'],
  ['ICEX', fn_ICEX, 20, tooLittle('[ZQML388]'), 'Disclosed Lot.'],
  ['BSECOMM', fn_BSECOMM, 10, 'DiscQty: [ZQML49]', 'Disclosed Lot'],
  ['NSEL', fn_NSEL, 10, tooLittle('[ZQML52]'), 'Disclosed Lot.'],
  ['NCDEX', fn_NCDEX, 10, tooLittle('[ZQML52]'), 'Disclosed Lot.'],
  ['NSECOMM', fn_NSECOMM, 25, tooLittle('[ZQML53]', 'DiscLot.'), 'DiscLot.'],
  ['UCX', fn_UCX, 25, tooLittle('[ZQML53]'), 'Disclosed Lot.'],
])('%s wants enough disclosed, and no more than there is', (_, Rules, least, message, caption) => {
  // Out of 100 lots, the least share in percent is also the least quantity: for MCX 25 passes and
  // 24 does not. 101 is more than the order holds and gets a different text. One rules object
  // takes all three orders, so a refusal carried over from the second would show up in the third.
  const order: Entries = { ...future, SelQty: 100 };
  const rules = new Rules('');
  expect(refusals(rules, { ...order, SelDiscQty: least })).toEqual([]);
  expect(refusals(rules, { ...order, SelDiscQty: least - 1 })).toEqual([message]);
  expect(refusals(rules, { ...order, SelDiscQty: 101 })).toEqual([`DiscQty: [ZQML44]${caption}[ZQML48]Lot.`]);
});

it.each([fn_MCX, fn_ICEX, fn_BSECOMM, fn_NSEL, fn_NCDEX, fn_NSECOMM, fn_UCX, fn_NMCE])(
  '%o takes a first leg that is traded in full, and names a zero trigger once',
  (Rules) => {
    // A change to a bracket order may carry a quantity of 0 once its first leg is filled, and must
    // not be refused for it. The profit price of 1300 lies above the buying price of 1234.55.
    const bracket: Entries = {
      ...future,
      SelProduct: 'BRACKET ORDER',
      SelQty: 0,
      ModifyFlag: true,
      BOModifyTerms: 16,
      MPSuccessFailure: true,
      ProfitOrderPrice: '1300',
    };
    // For a sale, a trigger of 0 is also below the price of 1234.55. The zero alone is to be
    // reported, without a second text about the wrong side of the price.
    const stopLoss: Entries = { ...future, SelOperation: 'SELL', SelOrderTypes: 'SL', SelTriggerPrice: '0' };
    expect(refusals(new Rules(''), bracket)).toEqual([]);
    expect(refusals(new Rules(''), stopLoss)).toEqual(['TriggerPrice: [ZQML66]']);
  },
);

describe('NSEL', () => {
  // The limit of 7 days holds for typed text: "8" is refused under two fields, while the number
  // 30, worked out from a date, passes.
  it.each<Case>([
    [
      'good till date for 8 days',
      { SelValidity: 'GTD', SelDay: '8' },
      'Days1: [ZQML43 1-7]',
      'Days: [ZQML78]',
    ],
    ['good till date, far ahead, from a date', { SelValidity: 'GTD', SelDay: 30 }],
    ['the spot market', { SelInstrument: 'COM' }, 'Instrument: [ZQML79]'],
    [
      'a spot contract with every detail',
      { SelInstrument: 'SPTCOM', SelStrikePrice: 5, SelOptionType: 'CE' },
    ],
    ['any protection', { SelPrice: '', SelProdPer: '50' }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_NSEL(''), { ...future, ...entries })).toEqual(expected);
  });
});

describe('NCDEX', () => {
  // 101.255 at 100 units is 10125.5, which is both finer than a unit and off the tick of 5, so one
  // field carries two texts.
  it.each<Case>([
    ['a quantity off the lot', { SelQty: '25', SelMarketLot: '10' }, 'Quantity1: [ZQML46]10'],
    [
      'a disclosed quantity off the lot',
      { SelQty: 100, SelDiscQty: 15, SelMarketLot: '10' },
      'DiscQty: The entered disc quantity is not in multiple of Market Lot which is10',
    ],
    [
      'margin plus on a spot contract',
      { SelInstrument: 'COMDTY', SelProduct: 'MARGINPLUS', MPSuccessFailure: true },
      'ProductType1: Margin Plus not allowed for this combination',
    ],
    ['a price whose units end in a half', { SelPrice: '101.255' }, 'Price: [ZQML61] + [ZQML62]5[ZQML63]'],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_NCDEX(''), { ...future, ...entries })).toEqual(expected);
  });
});

describe('NSECOMM', () => {
  // The instrument decides whether a strike price is refused: `FUTBLN` may not have one, `FUTENR`
  // may. A quantity of 7 with a lot of 5 passes here, unlike on NCDEX.
  it.each<Case>([
    ['no product', { SelProduct: '' }, 'ProductType1: Product Type cannot be blank'],
    [
      'a bullion future with a strike price',
      { SelInstrument: 'FUTBLN', SelStrikePrice: 5 },
      'StrikePrice: [OE57]',
    ],
    ['an energy future with a strike price', { SelInstrument: 'FUTENR', SelStrikePrice: 5 }],
    ['a quantity off the lot', { SelQty: 7, SelMarketLot: '5' }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_NSECOMM(''), { ...future, ...entries })).toEqual(expected);
  });
});

describe('NMCE', () => {
  const whole = '[ZQML51]Disclosed Lot.The Disclosed Lot.[ZQML54]Lot.';

  // Disclosing 5 of 10 is refused here, though half would satisfy the other exchanges above.
  // "10.0" equals 10 in value and so meets that rule, but is refused for how it is written. 20 of
  // 10 breaks two rules, and both texts land on one field.
  it.each<Case>([
    [
      'all disclosed, written otherwise',
      { SelDiscQty: '10.0', SelQty: 10 },
      'DiscQty3: Disclosed Lot.[ZQML47]',
    ],
    ['half disclosed', { SelDiscQty: 5 }, `DiscQty: ${whole}`],
    [
      'more disclosed than there is',
      { SelDiscQty: 20 },
      `DiscQty: [ZQML44]Disclosed Lot.[ZQML48]Lot. + ${whole}`,
    ],
    [
      'margin plus on an option without any price',
      { SelInstrument: 'OPTFUT', SelProduct: 'MARGINPLUS' },
      'OrderEntry: [ZQML215]',
    ],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_NMCE(''), { ...future, ...entries })).toEqual(expected);
  });
});
