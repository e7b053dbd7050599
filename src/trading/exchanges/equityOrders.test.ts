/*
 * Runs whole orders through the rule classes of four exchanges and compares the complete list of
 * refusals, in order, with what is expected. The base orders at the top are acceptable as they
 * stand, and most cases spread one of them and spoil a few entries, so a refusal can be traced to
 * what was changed. An expected line is a field name followed by its texts, with ' + ' between
 * several faults of one field. Tests that depend on market status or global settings change these
 * first and then check the order.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { type Entries, refusals, startWithMessageKeys } from '@/testing/exchangeOrders';
import { fn_BSE } from './fn_BSE';
import { fn_DSE } from './fn_DSE';
import { fn_NSE } from './fn_NSE';
import { fn_NSEOTS } from './fn_NSEOTS';

/**
 * The values fit together: in hundredths the price is 25005, a multiple of the tick 5, and any
 * whole quantity fits a lot of 1. Changing an entry here moves the starting point of nearly every
 * case below.
 */
const share: Entries = {
  SelInstrument: 'EQUITIES',
  MarketSegmentId: 1,
  SelSymbol: 'TATAPOWER',
  SelSeries: 'EQ',
  SelOperation: 'BUY',
  SelOrderTypes: 'RL',
  SelValidity: 'DAY',
  SelProduct: 'DELIVERY',
  SelQty: 100,
  SelPrice: '250.05',
  SelDiscQty: '',
  SelTriggerPrice: '',
  SelMarketLot: '1',
  SelDecimalloc: '100',
  SelPriceTick: '5',
  SelToken: '3426',
  MarketStatus: 'Open',
};

/**
 * A future needs an expiry date and may have no series, hence the emptied `SelSeries`. The
 * quantity of 150 is two lots of 75.
 */
const future: Entries = {
  ...share,
  SelInstrument: 'FUTIDX',
  MarketSegmentId: 2,
  SelSymbol: 'NIFTY',
  SelSeries: '',
  SelExpire: '30AUG2018',
  SelQty: '150',
  SelMarketLot: '75',
};

/**
 * A buy at 250.05 whose stop lies below it, with trigger 241 and price 240, and whose profit price
 * of 255 lies above it. All three are inside their ranges, 230 to 260 for the stop and 240 to 260
 * for the profit, so a case can break one relation at a time.
 */
const bracket: Entries = {
  ...share,
  SelProduct: 'BRACKET ORDER',
  MPSuccessFailure: true,
  MPOrderType: 'SL',
  MPPrice: '240',
  MPTriggerPrice: '241',
  MPLimitPriceLowRange: '230',
  MPLimitPriceHighRange: '260',
  MPTriggerPriceLowRange: '230',
  MPTriggerPriceHighRange: '260',
  MPLTP: 250,
  ProfitOrderPrice: '255',
  ProfitPriceLowRange: '240',
  ProfitPriceHighRange: '260',
  BOModifyTerms: 0,
};

/**
 * The same two legs without a third: margin plus has a stop but no profit price.
 */
const marginPlus: Entries = { ...bracket, SelProduct: 'MARGINPLUS', ProfitOrderPrice: '' };

/**
 * A row without refusals expects an empty list, which means that the order is accepted.
 */
type Case = [order: string, entries: Entries, ...refusals: string[]];

// Runs before every row of the tables too, not just once for each `describe`.
beforeEach(() => {
  // The message master then answers a key with the key in brackets. Expected lines can so name the
  // message that was chosen, and text outside brackets was put in by the code.
  startWithMessageKeys();
});

describe('NSE', () => {
  // In 'a share with contract details' the four details are all the wrong way round: the series is
  // needed but empty, and the other three are given but not allowed. The strike price of 0 counts
  // as given, because its text is not empty. In 'a price wrong in every way', -1.234 is below
  // zero, has three decimals where two are allowed, and is off the tick. Those checks do not stop
  // at the first fault, so three texts are joined under Price.
  it.each<Case>([
    ['a share', share],
    ['a future', future],
    ['a bracket order', bracket],
    ['a margin-plus order', marginPlus],
    [
      'nothing filled in',
      {},
      'Symbol: [ZQML26]',
      'ProductType1: Product not allowed.',
      'MarketLot: Market Lot cannot be empty',
      'Quantity: [ZQML44]Lot.[ZQML45]',
    ],
    [
      'a share with contract details',
      {
        ...share,
        SelSeries: '',
        SelExpire: '30AUG2018',
        SelStrikePrice: 0,
        SelOptionType: 'CE',
        SelProdPer: 'x',
      },
      'Series: [ZQML27]',
      'ExpiryDate: [ZQML28]',
      'StrikePrice: [ZQML29]',
      'OptionType: [ZQML30]',
      'ProtPerc: [ZQML31]',
    ],
    [
      'an option without its details',
      { ...future, SelInstrument: 'OPTSTK', SelSeries: 'EQ', SelExpire: '' },
      'Series: [ZQML32]',
      'ExpiryDate: [ZQML33]',
      'StrikePrice: [ZQML34]',
      'OptionType: [ZQML35]',
    ],
    [
      'texts that end badly',
      { ...share, SelSymbol: 'TATA.', SelSeries: 'E-', SelDay: '9' },
      'Symbol1: [ZQML39]',
      'Series1: [ZQML40]',
      'Days1: [ZQML43 1-7]',
    ],

    ['a quantity that is no number', { ...share, SelQty: 'abc' }, 'Quantity: [ZQML44]Qty.'],
    ['a quantity below zero', { ...share, SelQty: -5 }, 'Quantity: [ZQML362 Qty.]'],
    [
      'a quantity off the lot, with a fraction',
      { ...future, SelQty: '100.5' },
      'Quantity1: [ZQML46]75',
      'Quantity2: Lot.[ZQML47]',
    ],
    ['any quantity where the lot says so', { ...share, SelQty: 7, SelMarketLot: '999999999' }],
    ['a quantity off the lot before a scrip is chosen', { ...future, SelQty: '100', SelToken: '' }],
    ['a tenth disclosed', { ...share, SelDiscQty: '10' }],
    ['less than a tenth disclosed', { ...share, SelDiscQty: '9' }, 'DiscQty1: [ZQML49]'],
    [
      'more disclosed than there is',
      { ...share, SelDiscQty: 101 },
      'DiscQty: [ZQML44]Disclosed Qty.[ZQML48]Qty.',
    ],
    [
      'half of a contract order disclosed, at once, off the lot',
      { ...future, SelDiscQty: '70', SelValidity: 'IOC' },
      'DiscQty1: [ZQML51]DiscLot.The DiscLot.[ZQML54]Lot.',
      'DiscQty2: Disclosed Lot.[ZQML55]',
      'DiscQty4: [ZQML57]Disclosed Lot.[ZQML58]75',
    ],
    [
      'an unreadable disclosed quantity',
      { ...share, SelDiscQty: '1O' },
      'DiscQty: Disclosed Qty. is not a number',
    ],
    [
      'a disclosed quantity below zero',
      { ...share, SelDiscQty: '-20' },
      'DiscQty: [ZQML362 Disclosed Qty.]',
      'DiscQty1: [ZQML49]',
    ],

    ['a market order', { ...share, SelPrice: '' }],
    ['trailing zeros', { ...share, SelPrice: '10.050' }],
    ['a price off the tick', { ...share, SelPrice: '10.03' }, 'Price: [ZQML62]5[ZQML63]'],
    ['a price with an awkward binary form', { ...share, SelPrice: '4.35' }],
    [
      'a price wrong in every way',
      { ...share, SelPrice: '-1.234' },
      'Price: [ZQML59] + [ZQML61] + [ZQML62]5[ZQML63]',
    ],
    ['a price that is no number', { ...share, SelPrice: '12,5' }, 'Price: Price is not a number'],
    ['a hexadecimal price', { ...share, SelPrice: '0x10' }, 'Price: Price is not a number'],
    ['an endless price', { ...share, SelPrice: 'Infinity' }, 'Price: Price is not a number'],
    ['a price with an exponent', { ...share, SelPrice: '1e2' }, 'Price: Price is not a number'],
    ['a tiny price', { ...share, SelPrice: 1e-7 }, 'Price: [ZQML61]'],

    ['a stop-loss order', { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '250' }],
    [
      'a stop-loss order without a trigger',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '0' },
      'TriggerPrice: [ZQML66]',
    ],
    [
      'an unreadable trigger',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: 'abc' },
      'TriggerPrice: [ZQML65]',
    ],
    [
      'a trigger below zero',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '-250' },
      'TriggerPrice: [ZQML362 Trigger Price]',
    ],
    [
      'a buy trigger above its price, too fine',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '251.001' },
      'TriggerPrice: [ZQML68] + [ZQML71]',
    ],
    [
      'a sell trigger below its price, off the tick',
      { ...share, SelOperation: 'SELL', SelOrderTypes: 'SL', SelTriggerPrice: '249.99' },
      'TriggerPrice: [ZQML69]5[ZQML63] + [ZQML73]',
    ],
    [
      'an immediate stop-loss order on shares',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '250', SelValidity: 'IOC' },
      'Validity: [ZQML80]',
    ],
    [
      'an immediate stop-loss order on a future',
      { ...future, SelOrderTypes: 'SL', SelTriggerPrice: '250', SelValidity: 'IOC' },
    ],

    ['a call auction for the day', { ...share, SelOrderTypes: 'CA' }, 'OrderType2: [ZQML75]'],
    ['good till date without days', { ...share, SelValidity: 'GTD', SelDay: '' }, 'Days: [ZQML77]'],
    ['good till date for 17 days', { ...share, SelValidity: 'GTD', SelDay: '17' }, 'Days: [ZQML78]'],
    ['good till date with days from a date', { ...share, SelValidity: 'GTD', SelDay: 9 }],
    [
      'good till today',
      { ...share, SelValidity: 'GTD1', SelDay: '', IsGTD: true },
      'GTD: GTD Order with Today’s Date is not Allowed',
    ],
    [
      'good till date, changed on its last day',
      { ...share, SelValidity: 'GTD1', SelDay: 0, IsGTD: true, ModifyFlag: true },
      'GTD: Today is the last day of this order. To change it, make it a day order',
    ],
    [
      'good till a day that has passed',
      { ...share, SelValidity: 'GTD1', SelDay: -3, IsGTD: true },
      'GTD: This day has passed. Choose a later one',
    ],
    [
      'a day order made good till date',
      { ...share, SelValidity: 'GTD1', SelDay: 3, ModifyFlag: true },
      'GTD: Normal Order to GTD Modification is not Allowed',
    ],
    [
      'a good-till-date order made immediate',
      { ...share, SelValidity: 'IOC', IsGTD: true, ModifyFlag: true },
      'GTD: Validity cannot be IOC',
    ],

    [
      'margin plus in the SM series, after the market',
      { ...marginPlus, SelSeries: 'sm', MarketStatus: 'AMO' },
      'ProductType: [ZQML88 MARGINPLUS] + [ZQML93 MARGINPLUS]',
    ],
    ['MTF after the market', { ...share, SelProduct: 'MTF', MarketStatus: 'AMO' }, 'ProductType: [ZQML91]'],
    [
      'margin plus without price ranges, for good, before the market opens',
      { ...marginPlus, MPSuccessFailure: false, SelValidity: 'GTC', MarketStatus: 'Pre Open' },
      'OrderEntry: [ZQML215]',
      'Validity: [ZQML218]',
      'ProductType: Order not allowed in this session',
    ],
    [
      'a bracket order on an option whose underlying has no price',
      {
        ...bracket,
        SelInstrument: 'OPTSTK',
        SelSeries: '',
        SelExpire: '30AUG2018',
        SelStrikePrice: '240',
        SelOptionType: 'CE',
        MPSuccessFailure: false,
      },
      'OrderEntry: [ZQML373 BRACKET ORDER]',
    ],
  ])('%s', (_, entries, ...expected) => {
    // A new object for each row keeps the market status of one case out of the next. The
    // comparison covers the order of the lines as well, so reordering the checks can fail a row
    // whose faults are unchanged.
    expect(refusals(new fn_NSE('EQUITIES'), entries)).toEqual(expected);
  });

  // These cases spoil the second and third legs. The buy at 250.05 is refused a stop at 251 and a
  // profit at 249. The sell at market has no price of its own and is measured against the last
  // price of 250, so a stop at 249 and a profit at 251 are both on the wrong side. For the ranges,
  // 225 and 229 fall below 230, and 261 lies above 260.
  it.each<Case>([
    [
      'a second leg wrong in every way',
      { ...bracket, MPPrice: '-1.234', MPTradingAllowed: 3 },
      'Price: [ZQML362 SL Price] + [ZQML358 SL Price 2] + [ZQML359 SL Price]5[ZQML63] + [ZQML348] + [ZQML360 SL Price]',
    ],
    [
      'an unreadable second leg and profit',
      { ...bracket, MPPrice: 'x', ProfitOrderPrice: 'y' },
      'Price: SL Price is not a number',
      'ProfitOrderPrice: Profit Order Price is not a number',
    ],
    [
      'a second leg at market where a limit is asked',
      { ...bracket, MPPrice: '', MPTradingAllowed: 1 },
      'Price: [ZQML347]',
    ],
    [
      'a second leg of a regular order',
      { ...bracket, MPOrderType: 'RL', SelValidity: 'EOSESS' },
      'Validity2: [ZQML76 MARGINPLUS]',
      'Price: RL Limit order not allowed for Margin Plus',
    ],
    [
      'a buy whose stop is above and whose profit is below its price',
      { ...bracket, MPTriggerPrice: '251', ProfitOrderPrice: '249' },
      'TriggerPrice: [ZQML363 Trigger Price]',
      'ProfitOrderPrice: [ZQML365 Profit Order Price]',
    ],
    [
      'a sell at market whose stop is below and whose profit is above the last price',
      {
        ...bracket,
        SelOperation: 'SELL',
        SelPrice: '',
        MPPrice: '',
        MPTriggerPrice: '249',
        ProfitOrderPrice: '251',
      },
      'TriggerPrice: [ZQML366 Trigger Price]',
      'ProfitOrderPrice: [ZQML364 Profit Order Price]',
    ],
    [
      'prices outside their ranges',
      { ...bracket, MPPrice: '225', MPTriggerPrice: '229', ProfitOrderPrice: '261' },
      'Price: [ZQML360 SL Price]',
      'TriggerPrice: [ZQML217]',
      'ProfitOrderPrice: [ZQML360 Profit Order Price]',
    ],
    ['a modification that changes nothing', { ...bracket, ModifyFlag: true }, 'Price: [ZQML375]'],
    [
      'the other legs of an order whose first is traded in full',
      { ...bracket, ModifyFlag: true, BOModifyTerms: 4, SelQty: 0 },
    ],
    [
      'a trailing stop without jumps',
      { ...bracket, TrailingSL: true, SLJumpPrice: '', LTPJumpPrice: 'x' },
      'SLJumpPrice: [ZQML357 SL Jump Price]',
      'LTPJumpPrice: LTP Jump Price is not a number',
    ],
    [
      'a stop that jumps further than the price',
      { ...bracket, TrailingSL: true, SLJumpPrice: '2', LTPJumpPrice: '1.001' },
      'LTPJumpPrice: [ZQML358 LTP Jump Price 2]',
      'SLJumpPrice: [ZQML361]',
    ],
  ])('a bracket order with %s', (_, entries, ...expected) => {
    // Set for the trailing-stop cases, which expect faults in both jump prices: a stop jump of 2
    // against a price jump of 1.001 is too large, and 1.001 has a decimal too many. The setting is
    // read while an order is checked, so it has to be in place before `refusals` runs.
    Global.User.IsJumpBothLTPAndTrigPrice = true;
    expect(refusals(new fn_NSE('EQUITIES'), entries)).toEqual(expected);
  });

  it('asks more of a scrip of the special pre-open session while that is open', () => {
    const rules = new fn_NSE('EQUITIES');
    // Chosen to break the session's rules on validity, order type, price and product together; the
    // empty price stands for an order at market.
    const order: Entries = {
      ...marginPlus,
      SPOS: '1',
      SelOrderTypes: 'CA',
      SelValidity: 'IOC',
      SelPrice: '',
    };
    // The order has faults even outside the session. They are recorded first, so that the
    // comparison below shows what the session adds.
    const before = refusals(rules, order);
    // Segment 1, market type 6, flag 1 for open. The segment is passed as text on purpose or not,
    // it has to match the numeric id of the table.
    rules.PopulateMarketStatus('1', '6', '1');
    // Lines are compared whole. A field that gains a second fault therefore shows again with both
    // texts, which is how [ZQML218], a fault that margin plus can also have outside this session,
    // turns up beside [ZQML314].
    expect(refusals(rules, order).filter((line) => !before.includes(line))).toEqual([
      'Validity: [ZQML218] + [ZQML314]',
      'OrderType: [ZQML315]',
      'Price: [ZQML313]',
      'ProductType: [ZQML308]',
    ]);
  });

  // Product captions can change while the program runs. Code that copied the caption when its
  // module was loaded would no longer see this order as margin plus, and the refusal would be
  // missing or carry the old name.
  it('compares products and names them by their captions of today', () => {
    Global.Constants.C_S_PRODUCTTYPE_MP_TEXT = 'Super';
    // The second leg is a regular order for the session, which is one fault. Its price is left
    // empty, because a regular leg with a limit price, as in the bracket table above, would add a
    // second one.
    const lines = refusals(new fn_NSE('EQUITIES'), {
      ...marginPlus,
      SelProduct: 'Super',
      MPOrderType: 'RL',
      MPPrice: '',
      SelValidity: 'EOSESS',
    });
    expect(lines).toEqual(['Validity2: [ZQML76 Super]']);
  });

  it('refuses an order that can not be checked to its end, and says so', () => {
    // Started again to get hold of the services, whose sent requests are looked at below.
    const services = startWithMessageKeys();
    // A getter that throws makes the failure happen in the middle of the checks, once the trailing
    // stop asks for the setting, and not while the order is being read.
    Object.defineProperty(Global.User, 'IsJumpBothLTPAndTrigPrice', {
      get: () => {
        throw new Error('gone');
      },
    });
    // `TrailingSL` has to be on, or the setting would not need to be read and nothing would fail.
    const lines = refusals(new fn_NSE('EQUITIES'), { ...bracket, TrailingSL: true, SLJumpPrice: '1' });
    // The client gets a general refusal without the technical cause; the cause goes to the log, as
    // the next expectation shows.
    expect(lines).toEqual([
      'OrderEntry: This order could not be checked, so it was not sent. Please try again.',
    ]);
    expect(services.sent('LogError')[0]).toContain('gone');
  });

  it('still refuses when the broker has no texts', () => {
    // With an empty master every key reads as an empty text.
    Global.dMsgMaster = {};
    const rules = new fn_NSE('EQUITIES');
    // The fault has to count although its text is empty. Dropping faults without text would let an
    // order through whose stop of 251 lies above its buying price of 250.05.
    expect(refusals(rules, { ...bracket, MPTriggerPrice: '251' })).toEqual(['TriggerPrice: ']);
    expect(refusals(rules, { ...marginPlus, MPOrderType: 'RL', MPPrice: '', SelValidity: 'EOSESS' })).toEqual(
      ['Validity2: '],
    );
  });
});

describe('BSE', () => {
  // Valid for the session, where the shared share order is valid for the day.
  const cash: Entries = { ...share, MarketSegmentId: 3, SelValidity: 'EOSESS' };

  // Several rows repeat an order from the NSE table with another outcome. An immediate stop-loss
  // order on a future is refused here but accepted there, and MTF after the market is the other
  // way round. Validity also depends on the product: EOSESS suits margin plus but not a bracket
  // order.
  it.each<Case>([
    ['a share', cash],
    ['a stop-loss order at market', { ...cash, SelOrderTypes: 'SL', SelPrice: 0, SelTriggerPrice: '250' }],
    [
      'an immediate stop-loss order on a future',
      { ...future, MarketSegmentId: 4, SelOrderTypes: 'SL', SelTriggerPrice: '250', SelValidity: 'IOC' },
      'Validity: [ZQML80]',
    ],
    [
      'half of a contract order disclosed, off the lot',
      { ...future, MarketSegmentId: 4, SelDiscQty: 70 },
      'DiscQty1: [ZQML51]DiscLot.The DiscLot.[ZQML54]Lot.',
      'DiscQty4: [ZQML46]75',
    ],
    [
      'a bracket order for the session',
      { ...bracket, SelValidity: 'EOSESS' },
      'Validity: [ZQML371 BRACKET ORDER]',
    ],
    ['a bracket order for today', { ...bracket, SelValidity: 'EOTODY' }],
    ['margin plus for the session', { ...marginPlus, SelValidity: 'EOSESS' }],
    ['margin plus until it trades', { ...marginPlus, SelValidity: 'EOSTLM' }, 'Validity: [ZQML218]'],
    ['MTF after the market', { ...cash, SelProduct: 'MTF', MarketStatus: 'AMO' }],
    [
      'good till today',
      { ...cash, SelValidity: 'GTD1', SelDay: 0, IsGTD: true },
      'GTD: GTD Order with Today’s Date is not Allowed',
    ],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_BSE('EQUITIES'), entries)).toEqual(expected);
  });

  it('takes no stop-loss orders at market once they are switched off', () => {
    // Switched off before the rules are made, so the test does not depend on when the flag is
    // read.
    Global.dConfigMaster.STOPLOSS_ENHANCEMENT_FLAG = 'OFF';
    // Much the same order as the stop-loss order at market accepted in the table, which gives the
    // price as 0 instead of leaving it empty. What makes the difference is the flag.
    const order: Entries = { ...cash, SelOrderTypes: 'SL', SelPrice: '', SelTriggerPrice: '250' };
    expect(refusals(new fn_BSE('EQUITIES'), order)).toEqual([
      'Price: SL Market order not allowed for BSE exchange',
    ]);
  });

  it('asks more of a scrip of the special pre-open session only while that takes orders', () => {
    const rules = new fn_BSE('EQUITIES');
    // Breaks four session rules at once: a stop-loss order, at market, valid until it trades, with
    // 50 of 100 disclosed where a session may ask for all or nothing. Outside the session none of
    // this is a fault.
    const order: Entries = {
      ...cash,
      SPOS: '1',
      SelOrderTypes: 'SL',
      SelTriggerPrice: '250',
      SelPrice: '',
      SelValidity: 'EOSTLM',
      SelDiscQty: 50,
    };
    rules.PopulateMarketStatus('3', '10', '1');
    expect(refusals(rules, order)).toEqual([
      'OrderType: [ZQML318]',
      'Price: [ZQML317]',
      'Validity: [ZQML316]',
      'DiscQty: [ZQML312]',
    ]);
    // The same object and the same order, now with type 12 open. The empty result shows that this
    // record ends what type 10 began, and also that the four faults above came from the session
    // alone.
    rules.PopulateMarketStatus('3', '12', '1');
    expect(refusals(rules, order)).toEqual([]);
  });
});

describe('DSE', () => {
  const order: Entries = { ...share, MarketSegmentId: 17 };

  // With nothing filled in, the quantity is reported before the missing lot, the reverse of NSE.
  // An unreadable quantity without a lot gives just the one fault, and an empty quantity is
  // reported both as missing and as off the lot of 50.
  it.each<Case>([
    ['a share', order],
    [
      'nothing filled in',
      {},
      'Symbol: [ZQML26]',
      'ProductType1: Product not allowed.',
      'Quantity: [ZQML44]Lot.[ZQML45]',
      'MarketLot: Market Lot cannot be empty',
    ],
    [
      'an unreadable quantity without a lot',
      { ...order, SelQty: 'abc', SelMarketLot: '' },
      'Quantity: [ZQML44]Qty.',
    ],
    [
      'no quantity',
      { ...order, SelQty: '', SelMarketLot: '50' },
      'Quantity: [ZQML44]Qty.[ZQML45]',
      'Quantity1: [ZQML46]50',
    ],
    [
      'a disclosed quantity off the lot',
      { ...order, SelDiscQty: 30, SelMarketLot: '20' },
      'DiscQty4: [ZQML46]20',
    ],
    [
      'an immediate stop-loss order',
      { ...order, SelOrderTypes: 'SL', SelTriggerPrice: '250', SelValidity: 'IOC' },
      'Validity: [ZQML80]',
    ],
    ['margin plus before the market opens', { ...marginPlus, MarketSegmentId: 17, MarketStatus: 'Pre Open' }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_DSE('EQUITIES'), entries)).toEqual(expected);
  });
});

describe('NSE-OTS', () => {
  // Priced at 97, between a floor of 95 and a cap of 100, so the unchanged bid is acceptable.
  const bid: Entries = { ...share, MarketSegmentId: 33, SelPrice: '97', FloorPrice: 95, CapPrice: 100 };
  // The limits are written with two decimals although the entries are the plain numbers 95 and
  // 100.
  const band = 'Price: Kindly enter price between 95.00 and 100.00';

  // Both ends belong to the band: 95 and 100.00 pass, while 94.95 and 100.05, one tick further
  // out, do not. A limit of 0 or NaN counts as absent, and the text then names just the other one;
  // with neither, even 1.05 passes. An empty price is accepted for a chosen and allowed cut-off,
  // and otherwise gives two faults under Price.
  it.each<Case>([
    ['a bid at the floor', { ...bid, SelPrice: '95' }],
    ['a bid at the cap', { ...bid, SelPrice: '100.00' }],
    ['a bid above the cap', { ...bid, SelPrice: '100.05' }, band],
    ['a bid below the floor', { ...bid, SelPrice: '94.95' }, band],
    [
      'a bid below a floor without a cap',
      { ...bid, SelPrice: '94.95', CapPrice: NaN },
      'Price: Kindly enter price above 95.00',
    ],
    [
      'a bid above a cap without a floor',
      { ...bid, SelPrice: '100.05', FloorPrice: 0 },
      'Price: Kindly enter price below 100.00',
    ],
    ['any price where there is no band', { ...bid, SelPrice: '1.05', FloorPrice: 0, CapPrice: 0 }],
    ['a cut-off bid', { ...bid, SelPrice: '', ChkCutOff: true, hasCutOff: true, IsCutOffAllowed: 1 }],
    [
      'neither price nor cut-off',
      { ...bid, SelPrice: '', hasCutOff: true, IsCutOffAllowed: 1 },
      'Price: Kindly enter a valid Price or select cut Off option for Market/Cut-Off Order + Market orders allowed only for CutOff',
    ],
    [
      'no price in the IS series',
      { ...bid, SelPrice: 0, SelSeries: 'is' },
      'Price: Market order not allowed for this series + Market orders allowed only for CutOff',
    ],
    ['a price that is no number', { ...bid, SelPrice: 'abc' }, 'Price: Price is not a number'],
    [
      'a sale without a symbol',
      { ...bid, SelOperation: 'SELL', SelSymbol: '' },
      'Symbol: [ZQML26] + Sell order not allowed for this segment',
    ],
    ['an immediate order that discloses a part', { ...bid, SelValidity: 'IOC', SelDiscQty: 10 }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_NSEOTS('EQUITIES'), entries)).toEqual(expected);
  });

  // Two different pairs of client details, either of which closes the series. The category comes
  // once as text and once as a number, so the rule has to cope with both.
  it.each([
    ['5', ''],
    [3, 'INST'],
  ])('closes the RS series to institutions', (category, participant) => {
    const rules = new fn_NSEOTS('EQUITIES');
    // Shows first that the series is open to other clients, so the later refusal must come from
    // the details that are changed next.
    expect(refusals(rules, { ...bid, SelSeries: 'rs' })).toEqual([]);
    // Changed after the rules were made: the client's details have to be read at each check and
    // not kept from the constructor.
    Object.assign(Global.User, { HarnCategory: category, NSEEQParticipantID: participant });
    expect(refusals(rules, { ...bid, SelSeries: 'rs' })).toEqual([
      'Series: RS series not allowed for this client',
    ]);
  });
});
