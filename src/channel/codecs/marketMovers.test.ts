/*
 * Feeds hand-written messages to the socket parser and the web service parser and checks the
 * records that come out. The sample rows are shared by both, each wrapped in the envelope that its
 * parser expects. Later tests cover publishing, the order reply and the logon text, which go
 * through the service parser alone.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { eventually, startWithFakeServices } from '@/testing/fakeServices';
import { ResponseStore } from '../ResponseStore';
import { fn_QCParser } from './fn_QCParser';
import { fn_WCFParser } from './fn_WCFParser';

/**
 * The parsers are made once and kept; what starts afresh before each test is the fake services and
 * the response store.
 */
const socket = new fn_QCParser();
const service = new fn_WCFParser();

beforeEach(() => {
  startWithFakeServices();
  ResponseStore.ClearStore();
  Global.IsGuestUser = true;
});

/**
 * With no locator tag the prices are divided by 100: 10150 against a close of 10000 reads as
 * 101.50 and +1.50.
 */
const riser = '7=22$31=ASTERA$32=EQ$43=$34=0$8=10150$92=10000$87=+$99=2.5$79=1200$91=abc';
const faller = '7=23$31=CALDERA$34=0$8=9900$92=10000$87=-$99=1$79=7$91=9.5';

it('reads the movers and the most active securities of a socket', () => {
  // The count says 9 whatever the number of rows, which shows that NoOfRecords is copied and not
  // counted.
  const reply = (code: number, segment: number, rows: string[]) =>
    `63=JX3.0|64=${code}|1=${segment}|38=1|95=2|36=9|${rows.join('|')}`;
  // The middle row has no token and must vanish. toMatchObject also compares array lengths, so a
  // third row would fail the test.
  const gainers = socket.ProcessTopGainerResponse(reply(158, 1, [riser, '31=NOTOKEN', faller]));
  expect(gainers).toMatchObject({ SegmentId: '1', MarketType: 1, NoOfRecords: '9', ResponseType: '1' });
  expect(gainers.TopGainerData).toMatchObject([
    { TradedPrice: '101.50', PercentChanged: '+ 2.50', NetChangeInRs: '(+1.50)' },
    { TradedPrice: '99.00', PercentChanged: '- 1.00', NetChangeInRs: '(-1.00)' },
  ]);
  // The strike is divided by a thousand times the row's locator: 835000000 / 10000000 = 83.5. The
  // value 'abc' is no number and must come out as 0.00.
  const option = '7=5$34=835000000$399=10000$79=1200$91=abc$8=1$92=1';
  expect(socket.ProcessMostActiveResponse(reply(160, 13, [option]))).toMatchObject({
    Mode: 2,
    MostActiveData: [{ ScripDetail: { StrikePrice: '83.5000' }, Volume: '1200.00', Value: '0.00' }],
  });
  // The same row on segment 5 is read two ways: the most active list passes over its locator of
  // 10000 and uses 100, the movers list applies it.
  const onMcx = (code: 'ProcessMostActiveResponse' | 'ProcessTopGainerResponse') =>
    socket[code](reply(1, 5, [option]));
  expect(onMcx('ProcessMostActiveResponse')).toMatchObject({
    MostActiveData: [{ ScripDetail: { DecimalLocator: '100' } }],
  });
  expect(onMcx('ProcessTopGainerResponse')).toMatchObject({
    TopGainerData: [{ ScripDetail: { DecimalLocator: '10000' } }],
  });
});

/**
 * The header ends at the first '#'. The closing '#' leaves an empty last piece that the parser has
 * to skip.
 */
const answer = (segment: number, ...rows: string[]) => `64=161|1=${segment}|38=2#36=2|${rows.join('|')}#`;

it('sorts the movers of the web service by their first row', () => {
  expect(service.ProcessTGLResponse(answer(1, riser, faller))).toMatchObject({
    SegmentId: '1',
    MarketType: 2,
    NoOfRecords: '2',
    ResponseType: '1',
    TopGainerData: [{ NetChangeInRs: '(+1.50)', Volume: '1200', PriceFormat: 2 }, {}],
    TopLoserData: [],
  });
  // With the faller first, the riser goes among the losers too, since the first row decides for
  // the list.
  expect(service.ProcessTGLResponse(answer(1, faller, riser))).toMatchObject({
    ResponseType: '2',
    TopGainerData: [],
    TopLoserData: [{ ScripDetail: { Symbol: 'CALDERA', ExchangeName: 'NSE', StrikePrice: 'NA' } }, {}],
  });
});

// Segment 2 uses the plain locator, 180000 / 100 = 1800.00. Segment 13 takes the row's own locator
// times a thousand, and a strike of 0 reads as NA.
it.each([
  [2, '43=OPTSTK$33=26Mar2026$35=CE$34=180000', { StrikePrice: '1800.00', ExpiryDate: '26MAR2026' }],
  [
    13,
    '43=OPTCUR$33=26Mar2026$35=CE$34=835000000$399=10000',
    { StrikePrice: '83.5000', DecimalLocator: '10000000' },
  ],
  [1, '43=$34=0', { StrikePrice: 'NA', InstrumentName: 'EQUITIES', Series: 'NA' }],
])(
  'gives every most active security of segment %i, its strike converted once',
  (segment, fields, expected) => {
    // The signs differ on purpose: most active rows stay in one list whatever their direction. A
    // strike converted twice would read 18.00 instead of 1800.00.
    const rows = ['+', '-'].map((sign) => `7=1$8=100$92=100$87=${sign}$${fields}`);
    const { MostActiveData } = service.ProcessMASResponse(answer(segment, ...rows));
    expect(MostActiveData).toHaveLength(2);
    expect(MostActiveData[1]?.ScripDetail).toMatchObject(expected);
  },
);

it('publishes each reply of a list, and tells whether an order was submitted', async () => {
  const published: unknown[] = [];
  for (const topic of ['MTLRES', 'INDEXINFORES'] as const) {
    Global.pubsub.subscribe(topic, (_topic, record) => published.push(record));
  }
  // Two replies in one text must be published separately, so the three calls make four records.
  service.HandleTouchLineResponse('64=209|1=1|7=22|8=100#64=209|1=1|7=23|8=200#');
  service.HandleLTPTouchLineResponse('64=348|1=1|7=22|8=300');
  service.HandleIndexInfoResponse('64=222|26=1|7=26000|27=100#');
  // Subscribers may be called later than the handler returns, so the test waits for the count
  // before it compares the order.
  await eventually(() => expect(published).toHaveLength(4));
  expect(published).toMatchObject([
    { LTP: '1.00' },
    { LTP: '2.00' },
    { LTP: '3.00' },
    { IndexValue: '1.00' },
  ]);
  expect(service.HandleOrderResponse('64=121|5022=Order sent')).toMatchObject({
    MsgCode: '121',
    MsgData: 'Order sent',
    MsgCategory: 'ACK',
  });
});

it('words the logon of the web service from what the login told', () => {
  // No MAC is set at first, so the opening check covers the wording without a device.
  Object.assign(Global.User, { LastLoginTime: '12-Mar', LastLoginIP: '10.0.0.1', AuthMsg: 'Welcome' });
  const text = 'You last logged in at 12-Mar from IP: 10.0.0.1';
  expect(service.ProcessLogonResponse()?.MsgData).toBe(`${text} >> Welcome`);
  Global.User.LastLoginMAC = 'AA';
  expect(service.ProcessLogonResponse()?.MsgData).toBe(`${text}, AA >> Welcome`);
});
