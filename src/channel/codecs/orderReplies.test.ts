/*
 * Checks the texts and categories that the codec makes from replies of the trading server: order
 * updates, trades, acknowledgements, position conversions, multi-leg orders, alerts, news and
 * logons. Each test glues a header and tagged fields into a raw message, passes it through
 * fn_QCParser and compares the record. Before each test the services are faked anew and the user
 * settings that affect time and product names are set. The expected texts are exact, doubled
 * spaces included, so a change in wording shows up here.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_QCParser, type OrderUpdateKind } from './fn_QCParser';

/**
 * Replaced before each test, so calls logged by one test are not seen by the next.
 */
let services: FakeServices;
const codec = new fn_QCParser();

beforeEach(() => {
  services = startWithFakeServices();
  // The difference of 2 is added to message times in seconds, which is why 23:59:59 in the header
  // is expected as 00:00:01, past midnight.
  Object.assign(Global.User, { ServerDiff: '2', ManagerVersion: '10.0.0.5' });
});

const header = (code: number) => `63=JX3.0|64=${code}|65=300|66=12-Mar-2026 235959`;
/**
 * The base order: 50 shares bought at 181845, worded as 1818.45. Cases append fields to it, and
 * for a repeated tag the later value counts, so "|72=3" turns the order type from 1 into 3.
 */
const share =
  '1=1|7=22|31=ASTERA|32=EQ|11=1|12=50|13=5|14=181845|15=181900|18=9001|20=5|23=1|72=1|368=D|16=1';
/**
 * By default an order update with code 122; trades and triggered stop losses pass their own kind
 * and code.
 */
const update = (fields: string, kind: OrderUpdateKind = 2, code = 122) =>
  codec.ProcessOrdResp(`${header(code)}|${fields}`, kind);
const scrip = 'NSE EQUITIES 22 ASTERA EQ';
/**
 * The opening shared by the cases on shares; those in other segments spell theirs out, as the
 * scrip and the currency sign differ.
 */
const start = `New Order Resp. 00:00:01 ${scrip} BUY 50 at Rs. 1818.45`;

it.each([
  [
    'a new order',
    share,
    `${start} RL Normal Order no 9001 Disc Qty:5 Validity: DAY  DELIVERY ProductType PENDING `,
  ],
  [
    'a stop loss till a date, with a routing id',
    `${share}|72=3|16=2|21=5|424=7`,
    `${start} SL SORID: 7 Normal Order no 9001 Disc Qty:5 Trig Price:Rs. 1819.00 Days: 5` +
      ' Validity: GTD Days: 5 DELIVERY ProductType PENDING ',
  ],
  [
    'a refusal, its text kept whole',
    `${share}|20=10|19=Limit @^ 5 = low|497=1`,
    `${start} RL Normal Order no 9001 Disc Qty:5 Validity: DAY  DELIVERY ProductType` +
      ' OMS REJECT Limit = 5 = low ORDER TERMS MODIFIED',
  ],
  [
    'the main leg of a bracket order',
    `${share}|368=B|471=9|491=180000|492=180100|493=190000|16=9`,
    `${start} RL Normal Order no 9001 Disc Qty:5 SL Price:Rs. 1800.00 SL Trigger Price:Rs.1801.00` +
      ' SL Jump Price:Rs.0.00 LTP Jump Price:Rs.0.00 Profit Order Price:Rs.1900.00 ' +
      ' BRACKET ORDER ProductType MAIN LEG PENDING ',
  ],
  [
    'an order in lots',
    `${share}|1=5|43=FUTCOM|33=30Jan2027|72=4|16=1`,
    'New Order Resp. 00:00:01 MCX FUTCOM ASTERA 30JAN2027 BUY 50 at Rs. 1818.45 SL MKT Normal Order no 9001' +
      '  Disc Lot: 5 Trig Price:Rs. 1819.00 Validity: DAY CARRYFORWARD ProductType PENDING ',
  ],
  [
    'an order in dollars',
    `${share}|1=25|43=FUTCOM|33=30Jan2027|72=3|23=3`,
    'Cancel Order Resp. 00:00:01 BFX FUTCOM ASTERA 30JAN2027 BUY 50 at $ 1818.45 SL Normal Order no 9001' +
      '  Disc Lot: 5 Trig Price: $ 1819.00 Validity: DAY CARRYFORWARD ProductType PENDING ',
  ],
  ['a spot market', `${share}|1=6|23=2`, 'Modify Order Resp.  CARRYFORWARD ProductType PENDING '],
])('words %s', (_name, fields, text) => {
  // Only the listed properties are compared. Each case keeps side 1 from the base order, so the
  // category and side are the same for all.
  expect(update(fields)).toMatchObject({
    MsgCode: '122',
    MsgData: text,
    MsgTime: '00:00:01',
    MsgCategory: 'ORDERBUY',
    OrderSide: 'BUY',
  });
});

// An equals sign separates a tag from its value, so within a text it travels as "@^" and has to be
// turned back, both in an update and in a gateway's acknowledgement.
it('tells the reason of a refusal as it was written', () => {
  expect(update(`${share}|20=10|19=Price @^ 0`)?.Refusal).toBe('Price = 0');
  const gateway = codec.ProcessOrderAck(`${header(123)}|22=1|19=Price @^ 0`);
  expect(gateway?.MsgData).toMatch(/Gateway Error:Price = 0$/);
});

it('words a trade and a triggered stop loss', () => {
  // Side 2 overrides the buy of the base order and must show in both the wording and the category.
  // The amount is 50 times 1818.45, that is 90922.50.
  const trade = update(`${share}|11=2|25=77|101=90922.50`, 3, 124);
  expect(trade).toMatchObject({
    MsgData:
      `Trade  00:00:01 ${scrip}  SOLD  against 9001 RL Normal, 50 at Rs.1818.45 Amount Rs. 90922.50` +
      ' Trade No 77',
    MsgCategory: 'TRADESELL',
    SubMsgCategory: '',
  });
  expect(update(`${share}|497=1`, 6, 150)?.MsgData).toMatch(/ ORDER TERMS MODIFIED STOP LOSS TRIGGERED$/);
});

it.each([
  ['77', '77'],
  ['0', undefined],
  ['', undefined],
])('a trade with the number "%s" is known by %s', (given, number) => {
  // Zero and empty both mean that the trade has no number; quantity and price are given all the
  // same.
  const trade = update(`${share}|25=${given}`, 3, 124)?.Trade;
  expect(trade).toEqual({ quantity: 50, price: '1818.45', number });
});

it('ignores the second copy of a market order', () => {
  // The tag is present with an empty value, so its presence alone must be enough to drop the
  // update.
  expect(update(`${share}|457=`)).toBeUndefined();
});

it('drops and logs an update whose time can not be read', async () => {
  // The header's time is overridden by one without a date.
  expect(update(`${share}|66=235959`)).toBeUndefined();
  // The log entry is sent asynchronously, so the test waits before it looks for it.
  await settled();
  expect(services.sent('LogError')[0]).toContain('FUNCTIONNAME=ProcessOrdResp|FILENAME=QCParser');
});

it.each([
  ['22=1|28=1200', 'New Order Ack 00:00:01 Ref no 1200 GATEWAY XMITTED'],
  ['22=2', 'Modify Order Ack 00:00:01 GATEWAY XMITTED'],
  ['22=3|19=Price = 0 is refused', 'Cancel Order Ack 00:00:01 Gateway Error:Price = 0 is refused'],
])('words the acknowledgement %s', (fields, text) => {
  // Code 423 comes in and 123 is expected in the record.
  expect(codec.ProcessOrderAck(`${header(423)}|${fields}`)).toMatchObject({ MsgCode: '123', MsgData: text });
});

// Kinds 1 to 3 are worded above; another yields no record, not one with an empty text.
it('has no words for an acknowledgement of another kind', () => {
  expect(codec.ProcessOrderAck(`${header(123)}|22=4`)).toBeUndefined();
});

it.each([
  ['251', '20=3', ' Position Conversion: OMS XMITTED'],
  [
    '252',
    '20=5|1=1|43=|31=ASTERA|32=EQ|12=50|368=D',
    ' Position Converted: NSE EQUITIES ASTERA EQ    Quantity = 50 converted to  DELIVERY ProductType',
  ],
  [
    '251',
    '20=22|1=13|43=OPTCUR|31=USDINR|32=XX|33=28Mar2026|34=725000|399=10000|35=CE|12=2',
    ' Position Converted: NSECDS OPTCUR USDINR  28MAR2026 72.5000 CE Lot = 2 converted to ',
  ],
  [
    '251',
    '20=22|1=11|43=OPTCUR|31=USDINR|32=XX|33=28Mar2026|34=725000|35=CE|12=2',
    ' Position Converted: MSE OPTCUR USDINR  28MAR2026 72.5000 CE Lot = 2 converted to ',
  ],
  ['252', '20=9|7=|19=No such position', ' Position Conversion Rejected: No such position'],
  [
    '252',
    '20=10|1=2|7=35|43=FUTSTK|31=ASTERA|19=a COMDTY  FUT b',
    ' Position Conversion Rejected for NSE FUTSTK ASTERA     35 a COMDTY  b',
  ],
  ['252', '20=9', ''],
])('words the position conversion reply %s with %s', (code, fields, text) => {
  // Unlike an acknowledgement of an unknown kind, a reply without details still gives a record
  // with an empty text, as the last case shows. The two currency cases expect the same strike,
  // 72.5000, with and without a locator in tag 399.
  const record = codec.ProcessPosConvResp(`${header(Number(code))}|${fields}`);
  expect(record).toMatchObject({ MsgCode: code, MsgData: text, MsgCategory: 'ACK', MsgTime: '00:00:01' });
});

/**
 * Values of the two legs are parted by "$". With a locator of 100, prices 12050 and 300 become
 * 120.50 and 3.00. The first leg is a future, so its strike is left empty.
 */
const legs =
  '1=2|7=35$36|11=1$2|12=50$75|14=12050$300|18=91$92|31=ASTERA$ASTERA|32=XX$XX|33=26Mar2026$30Apr2026' +
  '|35=XX$CE|43=FUTSTK$OPTSTK|34=$180000|368=D$D|399=100$100|16=1|20=5|71=12-Mar-2026 101500';

it('words two-leg and spread orders', () => {
  const first = 'NSE FUTSTK ASTERA 26MAR2026 BUY  50';
  const second = 'NSE OPTSTK ASTERA 30APR2026 1800.00 CE SELL  75';
  // The time comes from tag 71, not from the header: 10:15:00 plus the 2 seconds. The category
  // follows the second leg, which sells.
  expect(codec.ProcessMultiLegOrdResp(`${header(322)}|${legs}|471=5`)).toMatchObject({
    MsgData:
      ` ${first} at Rs. 120.50 Order no 91 CARRYFORWARD AND  ${second} at Rs. 3.00 Order no 92 CARRYFORWARD ` +
      ' Validity :DAY PENDING ',
    MsgTime: '10:15:02',
    MsgCategory: 'ORDERSELL',
    SubMsgCategory: '5',
  });
  // Only the kind in tag 471 differs from the case above, yet the first leg loses its price and
  // the second tells it as a difference.
  expect(codec.ProcessMultiLegOrdResp(`${header(322)}|${legs}|471=4`)?.MsgData).toBe(
    ` ${first} Order no 91 CARRYFORWARD AND  ${second} at price difference Rs. 120.50 Order no 92 CARRYFORWARD ` +
      ' Validity :DAY PENDING ',
  );
});

// Kind 6 calls for a third value in each field; the legs above hold two, so reading the third
// fails and the codec gives nothing.
it('drops a three-leg update that lacks a leg', () => {
  expect(codec.ProcessMultiLegOrdResp(`${header(322)}|${legs}|471=6`)).toBeUndefined();
});

it.each([
  ['22=1|471=4|28=77', '  Ref no 77 GATEWAY XMITTED'],
  ['22=3|471=4|19=Refused', '  Refused'],
  ['22=2|471=5', ''],
])('words the multi-leg acknowledgement %s', (fields, text) => {
  // A kind without words still gives a record here, with an empty text.
  const record = codec.ProcessMultiLegAck(`${header(323)}|${fields}`);
  expect(record).toMatchObject({ MsgCode: '123', MsgData: text, MsgCategory: 'ORDER' });
});

const alert = (fields: string) => codec.ProcessAlerts(`${header(907)}|${fields}`);

it('tells a price alert from a message of the broker', () => {
  // The parts after the first "@" are the mode and the condition; the text before it is shown, and
  // the subject keeps the whole.
  expect(alert('325=durudazoder|19=LTP = 10@2@17@8@22')).toMatchObject({
    MsgData: 'LTP = 10',
    AlertMode: 2,
    AlertTriggerCondition: '17',
    AlertSubject: 'LTP = 10@2@17@8@22',
    MsgCategory: 'ALERT',
    SubMsgCategory: 'SCRIPALERT',
  });
  // A separator inside a text travels as "/~^" and comes back as "|", just as "@^" comes back as
  // "=".
  expect(alert('325=Holiday|19=Closed /~^ 12 /~^ a @^ b')).toMatchObject({
    MsgData: 'Subject: Holiday\r\nMessage: Closed | 12 | a = b',
    MsgCategory: 'ALERTBKR',
    SubMsgCategory: '',
  });
  // The result is an empty record, not undefined.
  expect(alert('325=Holiday|19=Closed|451=33')).toMatchObject({ MsgCode: '', MsgData: '', MsgTime: '' });
});

/**
 * Vendors 7 and 3, categories 101 and 102; a client needs one of each to be given the item.
 */
const item = '|64=301|1=7,3|421=11|424=101,102|427=Y|429=Astera = up|431=H|432=1';

it.each([
  ['3', '102,205', '', true],
  ['5', '102', '', false],
  ['3', '205', '', false],
  ['3', '', '', false],
  ['3', '102', '|427=N', false],
])('gives news of vendors %s and categories %s%s: %s', (NewsVendorId, NewsCategories, withdrawn, given) => {
  Object.assign(Global.User, { NewsVendorId, NewsCategories });
  // The active flag is replaced, not appended, so that the message holds it once.
  const news = codec.ProcessNewsResponse(withdrawn ? item.replace('|427=Y', withdrawn) : item);
  expect(news !== undefined).toBe(given);
  // The item has no ISIN field, which reads as a list with one empty text.
  if (news) expect(news).toMatchObject({ Headline: 'Astera = up', VendorCodes: ['7', '3'], ISINs: [''] });
});

it('confirms a logon, and names the channel when there are two', () => {
  Global.dMsgMaster.ZQML98 = 'Connected';
  // Two messages in one text; the record must carry the code of the first.
  const reply = '63=JX3.0|64=102|70=0|63=JX3.0|64=110|1=1';
  expect(codec.ProcessLogonResponse(reply, 'Broadcast')).toMatchObject({
    MsgCode: '102',
    MsgData: ' Connected',
    OrderSide: 'LOGIN',
  });
  Global.User.MULTIQC = 'ON';
  expect(codec.ProcessLogonResponse(reply, 'Broadcast')?.MsgData).toBe(' Broadcast Connected');
  // An empty result in tag 70 confirms nothing, so the record stays blank.
  expect(codec.ProcessLogonResponse('|64=102|70=', 'Broadcast')).toMatchObject({ MsgCode: '', MsgData: '' });
});
