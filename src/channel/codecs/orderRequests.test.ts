/*
 * Pins down the exact text that the codec writes for single orders, multi-leg orders and position
 * conversions. Each test starts from fresh fake services and the same user, lays a few changed
 * fields over a base request and hands it to the codec. Full messages are compared as one string,
 * so field order counts there, while the table of variants reads the message back and compares
 * only the tags that a row names. Requests that cannot be written have to give undefined.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { PosConvRequest } from '../records/PosConvRequest';
import { fn_WCFParser } from './fn_WCFParser';

let services: FakeServices;
const codec = new fn_WCFParser();

beforeEach(() => {
  services = startWithFakeServices();
  Object.assign(Global.User, { UserId: 'C7', QCToken: 'T', SITemplateId: 'HTML5', ClientOrderNumber: 41 });
});

/**
 * The input is rougher than the output: the series "eq" is written as 32=EQ, and the price text
 * "1818.45" as 14=181845, that is 1818.45 times 100. LegIndicator is 9, yet the plain order
 * expects 471=0; the 9 shows up in the bracket order below.
 */
const order = {
  OrderSide: 'BUY',
  Instrument: 'EQUITIES',
  Symbol: 'Astera',
  Series: 'eq',
  OrderType: 1,
  Qty: 50,
  DiscQty: 5,
  Price: '1818.45',
  ProductType: 'D',
  Validity: 1,
  MarketSegID: 1,
  ClientOrderNumber: 42,
  MarketLot: 1,
  PriceTick: 5,
  TokenNo: '22',
  ParticipantIDTag: '60',
  LegIndicator: '9',
};
type OrderFields = Partial<Record<keyof fn_OrderEntryRequest, unknown>>;
/**
 * Later sources win in Object.assign, and a property that is present but undefined overwrites too;
 * the case without a symbol depends on that.
 */
const build = (fields: OrderFields) =>
  codec.CreateOrderEntryRequest(Object.assign(new fn_OrderEntryRequest(), order, fields));

it('writes a new order', () => {
  expect(build({})).toBe(
    '64=121|471=0|1=1|4=T|7=22|72=1|11=1|12=50|13=5|14=181845|15=0|16=1|59=C7|368=D|22=1|43=|31=ASTERA|32=EQ' +
      '|33=|34=0|35=|47=1|48=5|254=0|60=|10=42|462=0|486=0|5015=HTML5',
  );
});

/**
 * Both flags are set and the modification expects 22=2, so modifying takes precedence; a cancel
 * flag without it gives 22=3 in the table below.
 */
const change = {
  ModifyFlag: true,
  CancelFlag: true,
  ExchangeOrderNo: '9001',
  GatewayOrderNo: '1200',
  OrderTime: '5',
};

it('writes the modification of a bracket order', () => {
  const bracket = {
    ProductType: 'B',
    SLOrderType: 3,
    SLOrderPrice: 1800,
    SLTriggerPrice: 1801,
    BOModifyTerms: '1',
  };
  // For leg 9, field 496 repeats the gateway order number 1200, whereas the row for leg 10 below
  // takes it from BOGatewayOrderNo. Stop-loss prices are scaled by 100 like the order price: 1801
  // becomes 492=180100.
  expect(build({ ...change, ...bracket, ParticipantIDTag: '', BracketOrderId: '8' })).toBe(
    '64=421|471=9|1=1|4=T|7=22|72=1|11=1|12=50|13=5|14=181845|15=0|16=1|59=C7|18=9001|368=B|22=2|43=|31=ASTERA' +
      '|32=EQ|33=|34=0|35=|47=1|48=5|254=5|28=1200|10=42|458=|459=|460=0|461=|463=0|498=3|491=180000|492=180100' +
      '|493=0|489=0|490=0|494=8|496=1200|497=1|462=0|486=0|5015=HTML5',
  );
});

// An expected undefined means that the tag must be absent. Some numbers are scaled before writing:
// ProtPerc 2.5 gives 486=250, and with a locator of 10000 the strike 83.5 gives 34=835000 and the
// price 1.5 gives 14=15000.
it.each<[string, OrderFields, Record<string, string | undefined>]>([
  ['a bracket order till a date', { ProductType: 'B', IsGTD: true }, { '64': '421', '471': '9' }],
  [
    'an order till a date',
    { IsGTD: true, Validity: 11, Days: 4 },
    { '64': '521', '471': undefined, '21': '4' },
  ],
  [
    'its cancellation from the order book',
    { IsGTD: true, CancelFlag: true, PageSource: '3' },
    { '64': '121', '471': undefined, '22': '3' },
  ],
  [
    'a spread as one order',
    { MarketSegID: 5, IsSpread: '1', LegIndicator: '3', FIILimit: '7', NRILimit: '8' },
    { '471': '3', '472': '7', '473': '8' },
  ],
  ['no spread', { IsSpread: '0' }, { '471': '0', '472': undefined }],
  ['a date in BSE cash', { MarketSegID: 3, Validity: 2, Days: 4 }, { '21': '0' }],
  ['a date elsewhere', { MarketSegID: 2, Validity: 2, Days: 4 }, { '21': '4', '57': undefined }],
  ['cancel on logout', { MarketSegID: '2', COL: 2 }, { '57': '2' }],
  [
    'a modified margin-plus order',
    { ModifyFlag: true, ProductType: 'MP' },
    { '11': '2', '458': '', '498': undefined },
  ],
  [
    'another leg of a bracket',
    { ProductType: 'B', LegIndicator: 10, BOGatewayOrderNo: '77' },
    { '496': '77' },
  ],
  [
    'a special pre-open scrip',
    { SPOSType: '12', ProtPerc: 2.5, RecoId: 'R1' },
    { '462': '1', '486': '250', '495': 'R1' },
  ],
  ['an offer for sale', { MarketSegID: 33 }, { '503': '', '495': undefined }],
  [
    'a currency option',
    { MarketSegID: 13, DecimalLocator: 10000, StrikePrice: '83.5', Price: 1.5 },
    { '34': '835000', '14': '15000' },
  ],
])('writes %s', (_name, fields, expected) => {
  const written = readTagValues(build(fields)!);
  expect(Object.fromEntries(Object.keys(expected).map((tag) => [tag, written[tag]]))).toEqual(expected);
});

// "|" separates fields, so the symbol "A|22=3" would add a second field 22 to the message if it
// were written as it is.
it.each([{ Symbol: undefined }, { Symbol: 'A|22=3' }, { TokenNo: '22/T' }])(
  'builds no order from %j and logs that',
  async (fields) => {
    expect(build(fields)).toBeUndefined();
    await settled();
    expect(services.sent('LogError')[0]).toContain('FUNCTIONNAME=CreateOrderEntryRequest|FILENAME=WCFParser');
  },
);

const future = {
  OrderSide: 'BUY',
  Instrument: 'FUTSTK',
  Symbol: 'Astera',
  Series: 'XX',
  ExpDate: '26Mar2026',
  OrderType: 1,
  Qty: 50,
  Price: 120.5,
  TokenNo: 35,
  MarketLot: 25,
  PriceTick: 5,
  Decimalloc: 100,
};
const option = {
  ...future,
  OrderSide: 'SELL',
  Instrument: 'OPTSTK',
  Qty: 75,
  Price: 3,
  StrikePrice: '1800',
  OptionType: 'ce',
  TokenNo: 36,
  Decimalloc: 1000,
};

function multiLeg(fields: Partial<fn_MultiLegOrderRequest>, legs: object[]): string | undefined {
  const request = Object.assign(
    new fn_MultiLegOrderRequest(),
    { MarketSegmentId: 2, Validity: 1, ClientOrderNumber: 42 },
    fields,
  );
  // Legs are matched by position, and the list here has three; a fourth entry would make
  // Object.assign throw on undefined.
  legs.forEach((leg, index) => Object.assign([request.Leg1, request.Leg2, request.Leg3][index]!, leg));
  return codec.CreateMultiLegOrderEntryRequest(request);
}

it('writes spread, two-leg and three-leg orders', () => {
  // Values of the legs share one field, joined by "$" in leg order. A leg without a value keeps
  // its place, as 35=$ shows for two futures.
  expect(multiLeg({ IsSpread: true }, [future, { ...future, OrderSide: 'SELL', TokenNo: 36 }])).toBe(
    '64=321|471=4|1=2|4=T|16=1|59=C7|22=1|254=0|486=0|57=1|7=35$36|72=1$1|11=1$2|14=12050|12=50$50|368=D$D' +
      '|43=FUTSTK$FUTSTK|31=ASTERA$ASTERA|32=XX$XX|33=26MAR2026$26MAR2026|35=$|34=0$0|47=25$25|48=5$5|28=0' +
      '|10=42$42|472=0|473=0|5015=HTML5',
  );
  expect(multiLeg({ IsTwoLeg: true, CancelFlag: true, GatewayOrderNo: '9' }, [future, option])).toBe(
    '64=321|471=5|1=2|4=T|16=1|59=C7|22=3|254=|486=0|57=1|7=35$36|72=1$1|11=1$2|14=12050$3000|12=50$75|368=D$D' +
      '|43=FUTSTK$OPTSTK|31=ASTERA$ASTERA|32=XX$XX|33=26MAR2026$26MAR2026|35=$CE|34=0$0|47=25$25|48=5$5|28=9' +
      '|10=42$42|5015=HTML5',
  );
  expect(multiLeg({ IsThreeLeg: true, MarketSegmentId: 5 }, [future, option, future])).toBe(
    '64=321|471=6|1=5|4=T|16=1|59=C7|22=1|254=0|486=0|7=35$36$35|72=1$1$1|11=1$2$1|12=50$75$50|14=12050$3000$12050' +
      '|368=D$D$D|43=FUTSTK$OPTSTK$FUTSTK|31=ASTERA$ASTERA$ASTERA|32=XX$XX$XX|33=26MAR2026$26MAR2026$26MAR2026' +
      '|34=0$1800000$0|35=$CE$|47=25$25$25|48=5$5$5|10=42$42$42|5015=HTML5',
  );
});

it('takes the next order number for a position conversion, but none for one that can not be built', () => {
  const request = Object.assign(new PosConvRequest(), {
    MktSegID: 1,
    Token: '22',
    Symbol: ' Astera ',
    Series: 'EQ',
    Quantity: 10,
    BuySell: '1',
    ProductType: 'D',
    SourceProductType: 'B',
    LegIndicator: '9',
    BOGatewayOrderNo: '77',
  });
  const message = codec.CreatePositionConvRequest(request)!;
  expect(message).toMatch(
    /^63=JX3\.0\|64=250\|65=(\d+)\|66=..:..:..\|4=T\|1=1\|7=22\|31=Astera\|32=EQ\|10=42\|28=42\|/,
  );
  expect(message).toMatch(/\|11=1\|12=10\|59=C7\|55=\|22=1\|368=D\|455=B\|471=9\|496=77\|5015=HTML5$/);
  // Field 65 states the length of the whole message, its own digits included.
  expect(message).toHaveLength(Number(readTagValues(message)['65']));
  expect(codec.CreatePositionConvRequest({ ...request, Series: 'E|Q' })).toBeUndefined();
  // The first request moved the counter from 41 to 42. The series "E|Q" stops the second one, and
  // a number spent on it would show here as 43.
  expect(Global.User.ClientOrderNumber).toBe(42);
});
