/*
 * Checks how an exchange manager turns the fields of an order form into a request for the channel.
 * Most cases lay a few changes over one complete share order, fill the request and compare only
 * the fields that the case is about. Others call the price derivation directly or fill a multi-leg
 * order. The manager and the user data in Global are set up again before each test, because order
 * numbers, market status, captions and settings all influence the result.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { UserPreferenceRow } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import type { OrderValue } from '../exchanges/ExchangeRules';
import { fn_ExchManager } from '../fn_ExchManager';

type Values = Record<string, OrderValue>;

let manager: fn_ExchManager;

beforeEach(() => {
  startWithFakeServices();
  manager = new fn_ExchManager();
  // The counter stands at 40 before each test, so the first fresh order gets number 41. The
  // participants are what the cases below expect back, such as EQ1 for NSE cash and CLI for BSE.
  Object.assign(Global.User, {
    ClientOrderNumber: 40,
    NSEEQParticipantID: 'EQ1',
    NSXParticipantID: 'CD1',
    BSEPartType: 'CLI',
    HarnCategory: 1,
  });
});

/** A fresh limit order in NSE cash, as the order form hands it over. */
const shareOrder: Values = {
  SelOperation: 'BUY',
  SelExchange: 'NSE',
  SelInstrument: 'EQUITIES',
  SelSymbol: 'ASTERA',
  SelSeries: 'EQ',
  SelOrderTypes: 'RL',
  SelQty: '100',
  SelPrice: '1818.45',
  SelDiscQty: '',
  SelTriggerPrice: '',
  SelProduct: 'DELIVERY',
  SelValidity: 'DAY',
  SelProdPer: '2',
  SelDecimalloc: 100,
  SelPriceTick: '5',
  SelCOL: false,
  MarketSegmentId: 1,
  MapMarketSegmentId: 1,
  GatewayOrderNo: '',
  IsSpread: '0',
  ModifyFlag: false,
  BuyPrice: 100,
  SellPrice: 100.5,
  MPLTP: 100.25,
  MPClosePrice: 95,
  MPLowPr: 0,
  MPHighPr: 0,
};

const commodity: Values = { MarketSegmentId: 5, SelExchange: 'MCX', SelInstrument: 'FUTCOM' };
/**
 * Price and MPPrice are both 0, so the price has to come from the band of 90 to 110. MPDPRFlag is
 * 2 because only then is MPBasePrice carried over.
 */
const marginPlus: Values = {
  SelProduct: 'MARGINPLUS',
  SelPrice: '0',
  MPOrderType: 'SL',
  MPPrice: '0',
  MPTriggerPrice: '98',
  MPActualLowPr: 90,
  MPActualHighPr: 110,
  MPDPRFlag: 2,
  MPBasePrice: '101',
};
/**
 * A buy with its target at 103 and its stop loss triggered at 95. The range of 94 to 96 limits the
 * derived stop-loss price: 5% below 95 would be 90.25, so the request gets 94, while 1% below
 * gives 94.05, which is inside the range.
 */
const bracket: Values = {
  SelProduct: 'BRACKET ORDER',
  SelPrice: '0',
  MPOrderType: 'SL',
  MPPrice: '',
  MPLTP: 100,
  SLTriggerPrice: '95',
  ProfitOrderPrice: '103',
  MPLimitPriceLowRange: '94',
  MPLimitPriceHighRange: '96',
};

/**
 * The changes are spread last, so they win over the share order. A change to undefined also
 * counts: it hides the default value, which is how a case takes away the last price.
 */
function fill(changes: Values = {}): fn_OrderEntryRequest {
  return manager.FillOrderRequest(new fn_HashTable({ ...shareOrder, ...changes }))!;
}

it.each<[what: string, order: Values, request: Partial<fn_OrderEntryRequest>]>([
  [
    'a limit order',
    {},
    {
      Price: '1818.45',
      OrderType: 1,
      ProductType: 'D',
      Validity: 1,
      DiscQty: 0,
      ParticipantID: 'EQ1',
      COL: 1,
    },
  ],
  ['an order at market goes with a protection price', { SelPrice: '0' }, { OrderType: 2, Price: 102.5 }],
  ['an empty price is left to the exchange', { SelPrice: '' }, { OrderType: 2, Price: '' }],
  [
    'a stop loss at market goes at its trigger price',
    { SelOrderTypes: 'SL', SelPrice: 0, SelTriggerPrice: 250 },
    { OrderType: 4, Price: 250 },
  ],
  ['a price that cannot be derived', { SelPrice: '0', MPLTP: undefined }, { OrderType: 2, Price: 0 }],
  [
    'a spread keeps a price of zero',
    { ...commodity, SelPrice: '0', IsSpread: '1', LegIndicator: '3' },
    { OrderType: 1, Price: '0', IsSpread: true, LegIndicator: '3' },
  ],
  ['good till date in cash', { SelValidity: 'GTD' }, { Validity: 11 }],
  ['good till date elsewhere', { ...commodity, SelValidity: 'GTD' }, { Validity: 2 }],
  ['cancel on logout', { SelCOL: true }, { COL: 2 }],
  ['cancel on logout is for the day only', { SelCOL: true, SelValidity: 'IOC' }, { Validity: 4, COL: 1 }],
  ['all disclosed, on NSE', { SelDiscQty: '100' }, { DiscQty: 0 }],
  ['all disclosed, on MCX', { ...commodity, SelProduct: 'INTRADAY' }, { DiscQty: 100, ProductType: 'M' }],
  [
    'equity derivatives of MSE are carried forward like others',
    { MarketSegmentId: 16, SelExchange: 'MSE', SelProduct: 'CARRYFORWARD' },
    { ProductType: 'D' },
  ],
  ['an auction discloses nothing', { ...commodity, SelInstrument: 'AUCTSO' }, { OrderType: 11, DiscQty: 0 }],
  [
    'a currency order that is modified keeps its participant',
    {
      MarketSegmentId: 13,
      ModifyFlag: true,
      ParticipantID: 'OWN',
      GatewayOrderNo: 'G1',
      ClientOrderNumber: '7',
    },
    { ParticipantIDTag: '60', ParticipantID: 'OWN', ClientOrderNumber: '7' },
  ],
  [
    'BSE wants the kind of participant',
    { MarketSegmentId: 3 },
    { ParticipantIDTag: '404', ParticipantID: 'CLI' },
  ],
  [
    'margin plus: the stop-loss leg, at the near end of its band',
    marginPlus,
    { ProductType: 'MP', OrderType: 4, Price: 90, TriggerPrice: '98', MPMFFlag: '1', MPBasePrice: '101' },
  ],
  [
    'margin plus, modified: at the far end',
    { ...marginPlus, ModifyFlag: true, GatewayOrderNo: 'G1' },
    { Price: 110, MPFirstLegPrice: 100.25, MPExpiryValue: '-1' },
  ],
  [
    'bracket: entry below the target, stop loss within its range',
    { ...bracket, SelProdPer: '5' },
    { ProductType: 'B', Price: 102.95, SLOrderPrice: 94, SLOrderType: 4 },
  ],
  [
    'bracket, cancelled: the position is sold at market',
    { ...bracket, SelProdPer: '1', SelPrice: '100', CancelFlag: true, GatewayOrderNo: 'G1' },
    { Price: '100', SLOrderPrice: 94.05, MPBasePrice: 99 },
  ],
  [
    'an offer for sale at cut-off takes the set price',
    {
      SelExchange: 'NSE-OTS',
      MarketSegmentId: 33,
      SelPrice: '0',
      ChkCutOff: true,
      IsCutOffAllowed: 1,
      hasCutOff: true,
      IsSetPrice: 1,
      SetPrice: '215.50',
      SelMargin: 'FULL',
    },
    { Price: 215.5, SelMargin: '0' },
  ],
  [
    'an offer for sale at no price',
    { SelExchange: 'NSE-OTS', MarketSegmentId: 33, SelPrice: '0' },
    { Price: '0' },
  ],
])('%s', (_what, order, request) => {
  // Fields that a row does not name are not compared, so a row fails only for what its title is
  // about.
  expect(fill(order)).toMatchObject(request);
});

it('numbers fresh orders, single or not, and no others', () => {
  // The second order already has a gateway number, so it keeps its own "12" and uses up nothing.
  // The multi-leg order draws from the same counter as the single ones, which gives 41, 42 and 43
  // for the three fresh orders.
  const numbers = [
    fill(),
    fill({ GatewayOrderNo: 'G1', ClientOrderNumber: '12' }),
    manager.FillMultiLegOrderRequest(new fn_HashTable<OrderValue>({ MarketSegID: 2, GatewayOrderNo: '' }))!,
    fill(),
  ].map((request) => request.ClientOrderNumber);
  expect(numbers).toEqual([41, '12', 42, 43]);
  expect(Global.User.ClientOrderNumber).toBe(43);
});

it('after market hours products become those of the next day', () => {
  // Cash and derivatives have separate statuses; the share order depends on the first, the order
  // in segment 2 on the second.
  manager.sNSEStatus = 'AMO';
  manager.sNSEDervStatus = 'AMO';
  expect(fill().ProductType).toBe('AD');
  expect(fill({ SelProduct: 'INTRADAY', MarketSegmentId: 2 }).ProductType).toBe('AM');
  // Margin trading has no next-day form, so its code stays the same even after hours.
  expect(fill({ SelProduct: 'MTF' }).ProductType).toBe('MF');
});

it('knows products by the captions that the login gave them', () => {
  // The caption is looked up when the order is filled, so changing it after the manager was made
  // still works. The old caption DELIVERY then matches no product and gives an empty code.
  Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT = 'CNC';
  expect([fill({ SelProduct: 'CNC' }), fill()].map((request) => request.ProductType)).toEqual(['D', '']);
});

it('a bracket order without protection takes the preferred one', () => {
  const row: UserPreferenceRow = { sExchangeName: '1', nDefaultProtPerc: 1 };
  // The preferences are keyed by segment, here 1 as in the share order. With 1% the entry is 100 *
  // 1.01 = 101 and the stop loss 95 * 0.99 = 94.05. The request itself still carries the empty
  // percentage.
  Global.User.OrderPrefDic = new fn_HashTable({ '1': row });
  expect(fill({ ...bracket, SelProdPer: '' })).toMatchObject({
    Price: 101,
    SLOrderPrice: 94.05,
    ProtPerc: '',
  });
});

describe('the price of an order at market', () => {
  // A tick of 5 with a locator of 100 means steps of 0.05.
  const rule = { protection: 2, priceTick: '5', decimalLocator: '100' };
  const nothing = { bid: 0, ask: 0, lastPrice: 0, close: 0, lowest: 0, highest: 0 };
  const traded = { ...nothing, bid: 100, ask: 100.5, lastPrice: 100.25, close: 95 };
  const price = (side: string, quote: typeof nothing) =>
    manager.DerivePriceforMarketOrder(side, 2, '', rule, quote);

  // With 2% protection the buyer gets 100.5 * 1.02 = 102.51, which becomes 102.5 on the tick. The
  // seller starts from the lowest price, 100 * 0.98 = 98; without a bid the last price counts, and
  // 98.245 becomes 98.25. A limit of 0 in the quote means that there is no band.
  it.each([
    ['buyers pay up to more than the highest price', 'BUY', traded, 102.5],
    ['sellers take down to less than the lowest', 'SELL', traded, 98],
    ['a side without offers does not count', 'SELL', { ...traded, bid: 0 }, 98.25],
    ['without any trade the close counts', 'SELL', { ...nothing, close: 95 }, 93.1],
    ['no price leaves the band', 'BUY', { ...traded, highest: 102 }, 102],
    ['nothing is known but the band', 'SELL', { ...nothing, lowest: 80, highest: 120 }, 80],
  ])('%s', (_what, side, quote, expected) => {
    // The prices are products of decimal fractions, so they are compared closely rather than
    // exactly.
    expect(price(side, quote)).toBeCloseTo(expected, 10);
  });

  // One percent around the last price of 120 gives 121.2 for a buyer and 118.8 for a seller. The
  // band then caps the buyer at 121, unless both of its ends are 0.
  it.each([
    ['without a setting it is the last price', undefined, [110, 130], 'BUY', 120],
    ['with one it goes to meet the market', '1', [110, 130], 'SELL', 118.8],
    ['inside the band', '1', [110, 121], 'BUY', 121],
    ['a scrip without band has no limit', '1', [0, 0], 'BUY', 121.2],
  ])('BSE commodity, first leg of margin plus: %s', (_what, protection, [low, high], side, expected) => {
    // The row without a setting leaves the configuration untouched, so that the missing key itself
    // is tested.
    if (protection) Global.dConfigMaster.MARGINPLUS_PROTPERC = protection;
    const request = fill({
      ...marginPlus,
      SelOperation: side,
      SelExchange: 'BSECOMM',
      MarketSegmentId: 18,
      MPLTP: 120,
      MPLowPr: low,
      MPHighPr: high,
    });
    expect(request.MPFirstLegPrice).toBeCloseTo(expected, 10);
  });
});

it('fills the legs that a multi-leg order has, all as limit orders', () => {
  const request = manager.FillMultiLegOrderRequest(
    new fn_HashTable<OrderValue>({
      MarketSegID: 2,
      Validity: 'IOC',
      ProductType1: 'CARRYFORWARD',
      GatewayOrderNo: '',
      IsTwoLeg: true,
      COL: '2',
      Price1: '0',
      Series1: '',
      Decimalloc1: 100,
      Symbol2: 'NIFTY',
      Symbol3: 'BANKNIFTY',
    }),
  )!;
  // Cancel on logout stays 2 here although the validity is IOC; a single order would fall back to
  // 1.
  expect(request).toMatchObject({ Validity: 4, ProductType: 'D', COL: 2, MarketStatus: '-', IsTwoLeg: true });
  // The price of 0 is kept and no market price is derived for it. An empty series is sent as XX.
  expect(request.Leg1).toMatchObject({ OrderType: 1, Price: '0', Series: 'XX', Decimalloc: 100 });
  // The third symbol was given, but IsTwoLeg keeps it out of the request.
  expect([request.Leg2.Symbol, request.Leg3.Symbol]).toEqual(['NIFTY', '']);
});
