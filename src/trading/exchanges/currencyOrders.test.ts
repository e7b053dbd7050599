/*
 * Checks orders against the rules of the currency exchanges and of two that trade more than
 * currencies, by comparing the refusals with an exact, ordered list. NSECDS and BSECDS share one
 * table of cases, run once for each with its own segment id, and then have tests for what sets
 * them apart. Those cases are changes laid over one currency future, whereas the MSE and BFX
 * tables hold whole orders, because there the segment or the instrument selects the rules. Some
 * limits come from `Global` and some from status fields on the rules object, so these must be set
 * before the order is checked.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { type Entries, refusals, startWithMessageKeys } from '@/testing/exchangeOrders';
import { fn_BFX } from './fn_BFX';
import { fn_BSECDX } from './fn_BSECDX';
import { fn_MCXSX } from './fn_MCXSX';
import { fn_NSX } from './fn_NSX';

/**
 * The price is on the tick: 82.1250 at 10000 units is 821250, or 32850 ticks of 25. The quantity
 * of 10 is no multiple of the market lot of 1000 and is still accepted.
 */
const future: Entries = {
  SelInstrument: 'FUTCUR',
  SelSymbol: 'USDINR',
  SelSeries: '',
  SelExpire: '28AUG2018',
  SelOperation: 'BUY',
  SelOrderTypes: 'RL',
  SelValidity: 'DAY',
  SelProduct: 'CARRYFORWARD',
  SelQty: '10',
  SelPrice: '82.1250',
  SelDiscQty: '',
  SelTriggerPrice: '',
  SelMarketLot: '1000',
  SelDecimalloc: '10000',
  SelPriceTick: '25',
  SelToken: '1234',
};

/**
 * The trigger equals the price of the future, which a buying stop-loss order may have; a higher
 * one would be refused.
 */
const stopLoss: Entries = { SelOrderTypes: 'SL', SelTriggerPrice: '82.1250' };

type Case = [order: string, entries: Entries, ...refusals: string[]];

beforeEach(() => {
  startWithMessageKeys();
});

describe.each([
  ['NSECDS', fn_NSX, 13],
  ['BSECDS', fn_BSECDX, 38],
])('%s', (_, Rules, MarketSegmentId) => {
  // 82.1234 is 821234 units, 9 over a multiple of 25, hence the tick of 0.0025 in the text.
  // 82.12345 falls between two units and gets a second text. The highest price, 214748.3647, is
  // 2147483647 units, the largest signed 32-bit integer, and it holds even when no locator is
  // given. A strike price of 0 counts as filled in, so a future is refused for it. Disclosed
  // quantities are compared by value: "010" is all of "10", so nothing is partly hidden.
  it.each<Case>([
    ['a future', {}],
    ['a quantity off the market lot', { SelQty: 7 }],
    [
      'a future with the details of an option',
      { SelSeries: 'EQ', SelExpire: '', SelStrikePrice: 0, SelOptionType: 'CE', SelProdPer: 'x' },
      'Series: [OE60]',
      'ExpiryDate: [OE61]',
      'StrikePrice: [OE57]',
      'OptionType: [OE58]',
      'ProtPerc: [ZQML31]',
    ],
    [
      'an option without its details',
      { SelInstrument: 'OPTCUR' },
      'StrikePrice: [OE64]',
      'OptionType: [OE65]',
    ],
    [
      'a zero with a fraction',
      { SelQty: '0.0' },
      'Quantity: [ZQML44]Lot.[ZQML45]',
      'Quantity2: Lot.[ZQML47]',
    ],
    ['a price off the tick', { SelPrice: '82.1234' }, 'Price: [ZQML62]0.0025'],
    [
      'the same with the locator as a number',
      { SelPrice: '82.1234', SelDecimalloc: 10000 },
      'Price: [ZQML62]0.0025',
    ],
    ['a price that is too fine', { SelPrice: '82.12345' }, 'Price: [ZQML60] + [ZQML62]0.0025'],
    [
      'a price above the highest',
      { SelPrice: '214748.3648', SelPriceTick: '1', SelDecimalloc: '' },
      'Price: Price should be less than 214748.3647',
    ],
    ['the highest price', { SelPrice: '214748.3647', SelPriceTick: '1' }],
    [
      'a stop-loss order with a bad trigger',
      { ...stopLoss, SelTriggerPrice: '82.12345', SelOperation: 'SELL' },
      'TriggerPrice: [ZQML67] + [ZQML69]0.0025 + [ZQML73]',
    ],
    [
      'a stop-loss order that discloses a part',
      { ...stopLoss, SelDiscQty: 5 },
      'DiscQty: Disc Lot not allowed',
    ],
    ['a stop-loss order that discloses all, written otherwise', { ...stopLoss, SelDiscQty: '010' }],
    ['an immediate stop-loss order', { ...stopLoss, SelValidity: 'IOC' }, 'Validity: [ZQML80]'],
    ['a call auction for the day', { SelOrderTypes: 'CA' }, 'OrderType2: [ZQML75]'],
    [
      'the second leg of a bracket order',
      {
        SelProduct: 'BRACKET ORDER',
        MPSuccessFailure: true,
        MPOrderType: 'SL',
        MPPrice: '82.0001',
        MPTriggerPrice: '82.0001',
        ProfitOrderPrice: '214748.3650',
      },
      'Price: [ZQML359 SL Price]0.0025',
      'TriggerPrice: [ZQML69]0.0025',
      'ProfitOrderPrice: Profit Order Price should be less than 214748.3647',
    ],
  ])('%s', (_, entries, ...expected) => {
    // The segment id comes before the case's entries, so a row could replace it.
    expect(refusals(new Rules('FUTCUR'), { ...future, MarketSegmentId, ...entries })).toEqual(expected);
  });
});

describe('NSECDS', () => {
  it.each(['FUTIRD', 'FUTIRT'])('checks %s like a currency future', (SelInstrument) => {
    // The trigger of 82.2001 is wrong twice: 822001 units are 1 over a multiple of 25, and it lies
    // above the price of a buying order.
    const order: Entries = {
      ...future,
      ...stopLoss,
      MarketSegmentId: 13,
      SelInstrument,
      SelSeries: 'EQ',
      SelPrice: '82.12345',
      SelTriggerPrice: '82.2001',
    };
    expect(refusals(new fn_NSX(''), order)).toEqual([
      'Series: [OE60]',
      'Price: [ZQML60] + [ZQML62]0.0025',
      'TriggerPrice: [ZQML69]0.0025 + [ZQML71]',
    ]);
  });

  it('has a tenth disclosed', () => {
    // A tenth of 25 is 2.5, so 3 is enough and 2 is not: the share must not be rounded down.
    const order: Entries = { ...future, MarketSegmentId: 13, SelQty: 25 };
    const rules = new fn_NSX('');
    expect(refusals(rules, { ...order, SelDiscQty: 3 })).toEqual([]);
    expect(refusals(rules, { ...order, SelDiscQty: 2 })).toEqual([
      'DiscQty: [ZQML51]Disclosed Lot. The Disclosed Lot.[ZQML52]Lot.',
    ]);
  });
});

describe('BSECDS', () => {
  const order: Entries = { ...future, MarketSegmentId: 38, SelQty: 100 };

  it('has as much disclosed as the broker says', () => {
    const rules = new fn_BSECDX('');
    expect(refusals(rules, { ...order, SelDiscQty: 1 })).toEqual([]);
    Global.dConfigMaster.CONST_BSECDSDQ_ALLOWED = '25';
    expect(refusals(rules, { ...order, SelDiscQty: 25 })).toEqual([]);
    expect(refusals(rules, { ...order, SelDiscQty: 24 })).toEqual([
      'DiscQty: [ZQML51]Disclosed Lot. The Disclosed Lot.[ZQML306]25% of Lot.',
    ]);
  });

  it('checks the prices of interest-rate futures like all others', () => {
    // 99.1225 is 991225 units, an exact multiple of 25, so the trigger is refused just for lying
    // above the buying price.
    const rate: Entries = {
      ...order,
      SelInstrument: 'FUTIRT',
      SelPrice: '82.12345',
      SelTriggerPrice: '99.1225',
    };
    expect(refusals(new fn_BSECDX(''), { ...rate, SelOrderTypes: 'SL' })).toEqual([
      'Price: [ZQML60] + [ZQML62]0.0025',
      'TriggerPrice: [ZQML71]',
    ]);
  });
});

describe('MSE', () => {
  // Shares have their own scale: 250.05 at 100 units is 25005, a multiple of the tick 5, where
  // currencies have 10000 units and a tick of 25.
  const share: Entries = {
    ...future,
    SelInstrument: 'EQUITIES',
    MarketSegmentId: 15,
    MapMarketSegmentId: 512,
    SelSeries: 'EQ',
    SelExpire: '',
    SelPrice: '250.05',
    SelDecimalloc: '100',
    SelPriceTick: '5',
  };
  const currency: Entries = { ...future, MarketSegmentId: 11, MapMarketSegmentId: 1024 };
  // Built on the share, so the series "EQ" and the missing expiry come along, and the index future
  // is expected to pass with them.
  const contract: Entries = {
    ...share,
    SelInstrument: 'FUTIDX',
    MarketSegmentId: 16,
    MapMarketSegmentId: 4096,
  };
  // Here `share` must bring its own " of " where the text needs one, as in "[ZQML306]25% of ".
  const tooLittle = (share: string) => `DiscQty: [ZQML51]Disclosed Lot. The Disclosed Lot.${share}Lot.`;

  beforeEach(() => {
    // The protection list is keyed by mapped segment id in hundredths of a percent, so "500" lets
    // a share have up to 5 %. The disclosed percentage for shares is a setting as well: 25 % of 10
    // is 2.5, which makes 1 too little.
    Object.assign(Global.User, {
      MCXSXEQDQPerc: 25,
      MCXSXFAODQPerc: '',
      MarketProtPercList: new fn_HashTable({ 512: '500', 1024: '200' }),
    });
  });

  // A currency with a protection of 6 passes although its segment is listed with "200", so that
  // limit is not applied to currencies. The rows for shares show both sides of theirs: 5 passes, 6
  // does not.
  it.each<Case>([
    ['a share', share],
    ['a currency future', currency],
    ['an index future', contract],
    ['too little of a share disclosed', { ...share, SelDiscQty: 1 }, tooLittle('[ZQML306]25% of ')],
    ['too little of a currency disclosed', { ...currency, SelDiscQty: 2 }, tooLittle('[ZQML53]')],
    ['anything of a contract disclosed', { ...contract, SelDiscQty: 1 }],
    ['a share off the tick', { ...share, SelPrice: '250.03' }, 'Price: [ZQML62]5[ZQML63]'],
    ['a currency off the tick', { ...currency, SelPrice: '1.2345' }, 'Price: [ZQML62]0.0025'],
    [
      'a stop-loss order on a share with its trigger off the tick',
      { ...share, SelOrderTypes: 'SL', SelTriggerPrice: '250.03' },
      'TriggerPrice: [ZQML69]5[ZQML63]',
    ],
    [
      'an immediate stop-loss order on a contract',
      { ...contract, SelOrderTypes: 'SL', SelTriggerPrice: '250', SelValidity: 'IOC' },
      'Validity: [ZQML80]',
    ],
    ['a share at market within the protection', { ...share, SelPrice: '', SelProdPer: '5' }],
    [
      'a share at market beyond the protection',
      { ...share, SelPrice: '', SelProdPer: '6' },
      'ProtPerc: [ZQML352]5 %',
    ],
    ['a currency at market, however protected', { ...currency, SelPrice: '', SelProdPer: '6' }],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_MCXSX(''), entries)).toEqual(expected);
  });

  it('asks more in the pre-open sessions', () => {
    const rules = new fn_MCXSX('');
    // The scrip is marked for both pre-open sessions. Disclosing 5 of 10 is well above the 25 %
    // asked of shares, so the refusal of `DiscQty` comes from the session and not from the share.
    const order: Entries = {
      ...share,
      SPOS: '1',
      POS: '1',
      SelOrderTypes: 'SL',
      SelTriggerPrice: '250',
      SelPrice: '',
      SelValidity: 'GTC',
      SelDiscQty: 5,
    };
    // The checks learn which sessions are open from status fields on the rules object, so the
    // status goes in before the first order.
    rules.PopulateMarketStatus('15', '10', '0');
    const both = ['OrderType: [ZQML307]', 'DiscQty: [ZQML311]', 'Validity: [ZQML309]'];
    expect(refusals(rules, order)).toEqual([...both, 'Price: [ZQML310]']);
    // Writing the field directly changes the outcome for the same order on the same object: the
    // refusal of the price goes away and the other three stay. That price rule therefore depends
    // on this status.
    rules.sMCXSXEQSPOSStatus = 'Pre Open';
    expect(refusals(rules, order)).toEqual(both);
  });
});

describe('BFX', () => {
  // Both kinds of future share segment 25, so the instrument has to tell them apart.
  const currency: Entries = { ...future, MarketSegmentId: 25 };
  const commodity: Entries = { ...currency, SelInstrument: 'FUTCOM', SelPrice: '100' };

  // Of 10 lots, a currency order may not disclose 2, while a commodity order may disclose 1. In
  // the bracket order the buying price is 100 and the last price 105: the trigger of 101 is
  // refused for being above 100, and the profit price of 104 passes for the same reason. Measured
  // against 105, both results would be the other way round. A price with five decimals is too fine
  // even with a locator of 0.
  it.each<Case>([
    ['a currency future', currency],
    ['a commodity future', commodity],
    ['a price off the tick', { ...currency, SelPrice: '83.2512' }, 'Price: [ZQML62]25[ZQML63]'],
    ['a commodity off the tick', { ...commodity, SelPrice: '83.2512' }, 'Price: [ZQML62]25[ZQML63]'],
    [
      'a price that is too fine where no locator is given',
      { ...currency, SelPrice: '83.25251', SelDecimalloc: 0 },
      'Price: [ZQML60]',
    ],
    [
      'a trigger off the tick',
      { ...currency, ...stopLoss, SelTriggerPrice: '82.0001' },
      'TriggerPrice: [ZQML62]25[ZQML63]',
    ],
    [
      'less than a quarter of a currency disclosed',
      { ...currency, SelDiscQty: 2 },
      'DiscQty: [ZQML51]Disclosed Lot. The Disclosed Lot.[ZQML53]Lot.',
    ],
    ['a tenth of a commodity disclosed', { ...commodity, SelDiscQty: 1 }],
    ['a call auction for the day', { ...currency, SelOrderTypes: 'CA' }],
    [
      'a commodity bracket order, whose legs lie around its own price',
      {
        ...commodity,
        SelProduct: 'BRACKET ORDER',
        MPSuccessFailure: true,
        MPOrderType: 'SL',
        MPTriggerPrice: '101',
        MPLTP: 105,
        ProfitOrderPrice: '104',
      },
      'TriggerPrice: [ZQML363 Trigger Price]',
    ],
  ])('%s', (_, entries, ...expected) => {
    expect(refusals(new fn_BFX(''), entries)).toEqual(expected);
  });
});
