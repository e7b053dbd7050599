/*
 * Runs single orders end to end: a request is published as the app does it, a broker started for
 * each test handles it, and the replies are compared as text. Replies arrive asynchronously, so
 * the checks wait for them before they look at the desk.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { collect, openPracticeSession } from '@/testing/practiceSession';
import { type Broker, startBroker } from '../../broker';
import type { Quote } from '../../market/Market';
import { changeStamp } from '../orders';

let broker: Broker;
let quote: Quote;
let told: fn_OnlineResponse[];

beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
  quote = broker.market.find('BRIGHTWAY', 1);
  openPracticeSession(broker, { user: { SITemplateId: 'HTML5' } });
  // Wait until one streaming connection has a session, or replies could be sent before anybody is
  // there to hear them.
  await vi.waitFor(() =>
    expect([...broker.streaming.connections].filter(({ session }) => session)).toHaveLength(1),
  );
  told = collect<fn_OnlineResponse>('OLRES');
});
// The order matters: refreshing ends first, then the connections close, and only then does the
// broker stop.
afterEach(async () => {
  Global.pubsub.publish('StopAutoRefresh');
  await vi.waitFor(() => expect(broker.streaming.connections.size).toBe(0));
  await broker.stop();
});

/**
 * The defaults make a limit buy one rupee below the last price, so it stays pending: a last price
 * of 25000 gives 249.
 */
function send(given: Partial<fn_OrderEntryRequest>): void {
  const { instrument } = quote;
  const order: Partial<fn_OrderEntryRequest> = {
    OrderSide: 'BUY',
    Exchange: 'NSE',
    Instrument: 'EQUITIES',
    MarketSegID: 1,
    TokenNo: instrument.token,
    Symbol: instrument.symbol,
    Series: 'EQ',
    Qty: 10,
    DiscQty: 0,
    OrderType: 1,
    Price: (quote.last - 100) / 100,
    ProductType: 'D',
    Validity: 1,
    ClientOrderNumber: 7,
    ...given,
  };
  Global.pubsub.publish('OEREQ', Object.assign(new fn_OrderEntryRequest(), order));
}

/**
 * Texts pile up during a test, so a part heard once keeps matching. A later step needs wording
 * that has not been heard before.
 */
const texts = () => told.map(({ MsgData }) => MsgData).join('\n');
const hears = (...parts: string[]) =>
  vi.waitFor(() => parts.forEach((part) => expect(texts()).toContain(part)));

it('places, changes and cancels an order, and tells each step', async () => {
  send({});
  await hears('submitted', 'GATEWAY XMITTED', 'PENDING');
  // The same client order number goes out again. No new text would show its arrival, so the test
  // counts the broker's calls and then expects a single order.
  send({});
  await vi.waitFor(() =>
    expect(broker.calls.filter((call) => call === 'ProcessCommRequest')).toHaveLength(2),
  );
  const [order, ...others] = broker.desk.orders;
  expect(others).toEqual([]);
  const { id, exchangeNumber } = order!;
  const known = { GatewayOrderNo: id, ExchangeOrderNo: exchangeNumber, OrderTime: changeStamp(order!) };
  send({ ...known, ModifyFlag: true, Qty: 4 });
  await hears('Modify Order Ack');
  expect(order).toMatchObject({ quantity: 4, status: 'pending' });
  // The stamp in known dates from before the change to 4, so this change is refused. The
  // cancellation below passes with the same stamp.
  send({ ...known, ModifyFlag: true, Qty: 5 });
  await hears('Gateway Error:The order has changed since you opened it');
  send({ ...known, CancelFlag: true });
  await hears('Cancel Order Ack', 'CANCELLED');
  expect(order).toMatchObject({ quantity: 4, status: 'cancelled' });
});

it('trades at market and says at what price', async () => {
  send({ OrderType: 2, Price: 0 });
  await hears('BOUGHT', 'EXECUTED');
  expect(broker.desk.positions).toMatchObject([{ bought: 10, product: 'D' }]);
});

// The first case has valid terms and fails on funds; the others fail when the scrip or the order
// is looked up.
it.each<[string, Partial<fn_OrderEntryRequest>]>([
  ['OMS REJECT Margin shortfall', { Qty: 1_000_000 }],
  ['Gateway Error:There is no such scrip', { TokenNo: '1' }],
  ['Gateway Error:There is no such order', { CancelFlag: true, GatewayOrderNo: '5' }],
])('refuses with "%s"', async (reason, given) => {
  send(given);
  await hears(reason);
  expect(broker.desk.positions).toEqual([]);
});
