/*
 * Runs the app's order requests against a practice broker and checks both ends: the messages
 * collected from `OLRES` and the broker's own state. Each test gets a new broker and session, so
 * orders can be picked by their place in the desk's list. Requests give prices in rupees, whereas
 * the broker's quotes and orders here hold hundredths of them. Answers arrive asynchronously, so a
 * test waits with `hears` or `eventually` before it reads the state that a request should have
 * changed.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { PosConvRequest } from '@/channel/records/PosConvRequest';
import { C_S_MSGCODES_MULTILEGORDER_RESPONSE } from '@/core/constants';
import { fn_LegInfo } from '@/core/fn_LegInfo';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { eventually } from '@/testing/fakeServices';
import { requestFor } from '@/testing/orderChanges';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { collect } from '@/testing/topics';
import { type Broker, startBroker } from '../../broker';
import type { Quote } from '../../market/Market';
import { changeStamp, isOpen, netQuantity } from '../orders';
import { daysLeft } from '../StandingOrders';

let broker: Broker;
let quote: Quote;
let told: fn_OnlineResponse[];

beforeEach(async () => {
  // Expected prices are reckoned from `last`, so the quotes must not move unless a test trades.
  broker = await startBroker({ updatesPerSecond: 0 });
  quote = broker.market.find('BRIGHTWAY', 1);
  openPracticeSession(broker, { user: { SITemplateId: 'HTML5' } });
  await connected(broker, 1);
  told = collect('OLRES');
});
afterEach(() => closePracticeSession(broker));

function send(given: Partial<fn_OrderEntryRequest>): void {
  // One rupee below the last price: a last price of 25000 gives 249. A buy with these defaults
  // therefore waits in the book until a test changes or cancels it.
  const Price = (quote.last - 100) / 100;
  Global.pubsub.publish('OEREQ', requestFor(quote, { Price, ...given }));
}

const texts = () => told.map(({ MsgData }) => MsgData).join('\n');
/**
 * Looks through everything told since the test began, in any order. A text that has come once
 * satisfies later waits too, so each wait needs words that are new at that point.
 */
const hears = (...parts: string[]) =>
  eventually(() => parts.forEach((part) => expect(texts()).toContain(part)));

it('places, changes and cancels an order, and tells each step', async () => {
  send({});
  await hears('submitted', 'GATEWAY XMITTED', 'PENDING');
  // The same request again, as a network might bring it twice. Waiting for the second call
  // matters: without it, the check for a single order could pass before the repeat had reached the
  // broker.
  send({});
  await eventually(() =>
    expect(broker.calls.filter((call) => call === 'ProcessCommRequest')).toHaveLength(2),
  );
  const [order, ...others] = broker.desk.orders;
  expect(others).toEqual([]);
  const { id, exchangeNumber } = order!;
  // The stamp counts the steps of the order so far, and it is taken before the change to 4. That
  // change adds a step, so the same stamp no longer fits when 5 is asked for.
  const known = { GatewayOrderNo: id, ExchangeOrderNo: exchangeNumber, OrderTime: changeStamp(order!) };
  send({ ...known, ModifyFlag: true, Qty: 4 });
  await hears('Modify Order Ack');
  expect(order).toMatchObject({ quantity: 4, status: 'pending' });
  send({ ...known, ModifyFlag: true, Qty: 5 });
  await hears('Gateway Error:The order has changed since you opened it');
  // The old stamp does no harm here: a cancellation goes through even if the order has changed
  // since. The quantity is still 4 because the change to 5 was refused.
  send({ ...known, CancelFlag: true });
  await hears('Cancel Order Ack', 'CANCELLED');
  expect(order).toMatchObject({ quantity: 4, status: 'cancelled' });
});

it('trades at market and says at what price', async () => {
  send({ OrderType: 2, Price: 0 });
  await hears('BOUGHT', 'EXECUTED');
  expect(broker.desk.positions).toMatchObject([{ bought: 10, product: 'D' }]);
});

// The "Gateway Error" cases are thrown as a `Refusal` before any order comes of them; the margin
// shortfall is told as a rejection instead. None of the three may leave a position.
it.each<[string, Partial<fn_OrderEntryRequest>]>([
  ['OMS REJECT Margin shortfall', { Qty: 1_000_000 }],
  ['Gateway Error:There is no such scrip', { TokenNo: '1' }],
  ['Gateway Error:There is no such order', { CancelFlag: true, GatewayOrderNo: '5' }],
])('refuses with "%s"', async (reason, given) => {
  send(given);
  await hears(reason);
  expect(broker.desk.positions).toEqual([]);
});

const rupees = (price: number) => price / 100;
const orders = () => broker.desk.orders;
/**
 * Leg 9 is the main order, 10 the stop loss, 11 the profit order and 12 the order that leaves the
 * position when the client gives up the bracket.
 */
const legs = () => orders().map(({ leg, side, status, quantity }) => [leg, side, status, quantity]);

it('protects what a bracket order trades, until one of its exits has traded', async () => {
  const { last } = quote;
  const bracket = { ProductType: 'B', LegIndicator: '9', OrderType: 2, Price: 0, SLOrderType: 4 };
  const prices = { SLTriggerPrice: rupees(last - 500), ProfitOrderPrice: rupees(last + 500) };
  // The later `SLTriggerPrice` overrides the one in `prices`. A stop loss for a buy has to lie
  // below the market, so 500 above it is refused.
  send({ ...bracket, ...prices, SLTriggerPrice: rupees(last + 500) });
  await hears('wrong side');
  send({ ...bracket, ...prices });
  await hears(' MAIN LEG EXECUTED', ' SL LEG PENDING', ' PROFIT LEG PENDING');
  const [main, stopLoss, profit] = orders();
  const known = { GatewayOrderNo: main!.id, OrderTime: changeStamp(main!) };
  // The change names the main order, yet it is the trigger of the stop loss that moves.
  send({ ...bracket, ...prices, ...known, ModifyFlag: true, SLTriggerPrice: rupees(last - 300) });
  await eventually(() => expect(stopLoss!.trigger).toBe(last - 300));
  // The profit order trades 4 of its 10. It keeps its quantity of 10, while the stop loss shrinks
  // to the 6 still held, so that the two can't sell more than was bought.
  broker.market.trade(quote, profit!.price, 4);
  expect(legs()).toEqual([
    [9, 'buy', 'executed', 10],
    [10, 'sell', 'pending', 6],
    [11, 'sell', 'pending', 10],
  ]);
  // Cancelling the main order, long executed, ends both exits and sells the remaining 6 at once
  // through a fourth order.
  send({ ...bracket, ...known, CancelFlag: true });
  await eventually(() => expect(legs()[3]).toEqual([12, 'sell', 'executed', 6]));
  expect(
    legs()
      .slice(1, 3)
      .map(([, , status]) => status),
  ).toEqual(['cancelled', 'cancelled']);
});

it('lets the stop loss of a bracket order follow the price', async () => {
  const { last } = quote;
  // The profit price is far away, so that the rise below doesn't reach it and end the bracket.
  const prices = { SLTriggerPrice: rupees(last - 500), ProfitOrderPrice: rupees(last + 5000) };
  const jumps = { SLJumpPrice: 1, LTPJumpPrice: 2 };
  send({ ProductType: 'B', LegIndicator: '9', OrderType: 2, Price: 0, SLOrderType: 4, ...prices, ...jumps });
  await hears(' SL LEG PENDING');
  const [main, stopLoss] = orders();
  // The rise is counted from the price at which the main order traded. 450 holds two full jumps of
  // 200, each worth 100 to the stop loss, so the trigger rises by 200 and the odd 50 does nothing.
  broker.market.trade(quote, main!.trades[0]!.price + 450);
  expect(stopLoss!.trigger).toBe(last - 500 + 200);
  // The trigger follows the price in one direction only; when the price falls back, it stays.
  broker.market.trade(quote, last);
  expect(stopLoss!.trigger).toBe(last - 500 + 200);
});

it('opens a margin-plus position at market with its stop loss', async () => {
  const stop = rupees(quote.last - 500);
  // Price and trigger both belong to the stop loss: the main order trades at once, although the
  // price given is below the market.
  send({ ProductType: 'MP', OrderType: 3, Price: stop - 1, TriggerPrice: stop });
  await hears('BOUGHT', 'MARGINPLUS');
  expect(legs()).toEqual([
    [9, 'buy', 'executed', 10],
    [10, 'sell', 'pending', 10],
  ]);
  // The cancellation names the stop loss, not the main order. It doesn't leave the position
  // unprotected but sells it.
  send({ ProductType: 'MP', CancelFlag: true, GatewayOrderNo: orders()[1]!.id });
  await hears('SOLD');
  expect(broker.desk.positions).toMatchObject([{ bought: 10, sold: 10 }]);
});

it('converts a position once, and a bracket order with what is left of it', async () => {
  const convert = (given: Partial<PosConvRequest>) => {
    const { instrument } = quote;
    const scrip = { MktSegID: 1, Token: instrument.token, Symbol: instrument.symbol, Series: 'EQ' };
    const terms = { Quantity: 4, BuySell: '1', ProductType: 'D', SourceProductType: 'M' };
    Global.pubsub.publish('POSCONVREQ', Object.assign(new PosConvRequest(), scrip, terms, given));
  };
  send({ OrderType: 2, Price: 0, ProductType: 'M' });
  await hears('EXECUTED');
  // A conversion whose number has been used already is dropped without a word, so these must not
  // share a number with the order above.
  Global.User.ClientOrderNumber = 7;
  convert({});
  await hears('Quantity = 4 converted to  DELIVERY');
  // After 4 of the 10 have moved, only 6 are left under "M", too few for 7.
  convert({ Quantity: 7 });
  await hears('There is no such quantity');
  const exits = { SLTriggerPrice: rupees(quote.last - 500), ProfitOrderPrice: rupees(quote.last + 500) };
  send({
    ...exits,
    ClientOrderNumber: 20,
    ProductType: 'B',
    LegIndicator: '9',
    OrderType: 2,
    Price: 0,
    SLOrderType: 4,
  });
  await hears('PROFIT LEG PENDING');
  // `orders()[0]` is the order under "M", so the main order of the bracket comes second.
  convert({ Quantity: 10, SourceProductType: 'B', LegIndicator: '9', BOGatewayOrderNo: orders()[1]!.id });
  await hears('Quantity = 10 converted to  DELIVERY');
  // "M" keeps 10 - 4 = 6, and "D" has 4 + 10 = 14. The bracket's position stays in the list with
  // nothing in it.
  expect(broker.desk.positions.map(({ product, bought }) => [product, bought])).toEqual([
    ['M', 6],
    ['D', 14],
    ['B', 0],
  ]);
  // Exits that were still open would sell a position that has moved to another product.
  expect(orders().filter(isOpen)).toEqual([]);
});

it('keeps a good-till-date order when only its order of the day is cancelled', async () => {
  const standing = { IsGTD: true, Validity: 11, Days: 5 } as const;
  // The refused request leaves neither an order nor a standing order, so the next one is the first
  // in both lists.
  send({ ...standing, Days: 400 });
  await hears('30 days at most');
  send(standing);
  await eventually(() => expect(told.map(({ MsgCode }) => MsgCode)).toContain('522'));
  const [order] = orders();
  // The order of the day first, then the standing order around it; the two can end separately.
  const status = () => [order!.status, broker.standingOrders.all[0]!.status];
  const known = { ...standing, GatewayOrderNo: order!.id, OrderTime: changeStamp(order!) };
  send({ ...known, ModifyFlag: true, Days: 9 });
  await hears('Modify Order Ack');
  expect([...status(), daysLeft(broker.standingOrders.all[0]!)]).toEqual(['pending', 'ACTIVE', 9]);
  // Another validity makes it an order for today: the record remains, with 0 days left. The stamp
  // is taken anew because the change to 9 days added a step.
  send({ ...known, ModifyFlag: true, Validity: 1, OrderTime: changeStamp(order!) });
  await eventually(() => expect(daysLeft(broker.standingOrders.all[0]!)).toBe(0));
  // From this page only the order of the day ends, and the record stays active. The same request
  // from page 18 withdraws the whole, though no order is open any more.
  send({ ...known, CancelFlag: true, PageSource: 3 });
  await eventually(() => expect(status()).toEqual(['cancelled', 'ACTIVE']));
  send({ ...known, CancelFlag: true, PageSource: 18 });
  await eventually(() => expect(status()).toEqual(['cancelled', 'WITHDRAWN']));
});

it('trades the contracts of a multi-leg order together or not at all', async () => {
  const [near, far] = broker.market.quotes.filter(
    ({ instrument }) => instrument.symbol === 'NIFTY' && instrument.kind === 'FUTIDX',
  ) as [Quote, Quote];
  // With the usual funds a margin shortfall could refuse the orders before their prices matter.
  broker.clients[0]!.funds *= 100;
  const leg = ({ instrument }: Quote, OrderSide: string, price: number): fn_LegInfo =>
    Object.assign(new fn_LegInfo(), {
      OrderSide,
      TokenNo: instrument.token,
      Symbol: instrument.symbol,
      Instrument: instrument.kind,
      Qty: instrument.lot,
      Price: rupees(price),
      Decimalloc: 100,
    });
  // The first leg sells 500 below the last price and could trade at once, so the price of the
  // second decides what becomes of both.
  const order = (ClientOrderNumber: number, second: number, given: Partial<fn_MultiLegOrderRequest>) => {
    const legs = { Leg1: leg(near, 'SELL', near.last - 500), Leg2: leg(far, 'BUY', second) };
    const request = { MarketSegmentId: 2, Validity: 4, ClientOrderNumber, ...legs, ...given } as const;
    Global.pubsub.publish('MLOEREQ', Object.assign(new fn_MultiLegOrderRequest(), request));
  };
  const statuses = () => broker.multiLegOrders.all.map(({ status }) => status);
  order(31, far.last - 500, { IsTwoLeg: true });
  await hears('Ref no 900001 GATEWAY XMITTED', 'CANCELLED');
  order(32, far.last + 500, { IsTwoLeg: true });
  await hears('EXECUTED', 'BOUGHT', 'SOLD');
  expect(statuses()).toEqual(['cancelled', 'executed']);
  // A spread has the difference of its legs as the price of the first.
  const Leg1 = leg(near, 'SELL', far.last - near.last - 1000);
  // The difference asked for is 1000 less than the market's, so the spread waits. The far contract
  // then falls by 2000, which brings the difference 1000 below the one asked for.
  order(33, 0, { IsSpread: true, Validity: 1, Leg1 });
  await hears('at price difference Rs.');
  expect(statuses()[2]).toBe('pending');
  broker.market.trade(far, far.last - 2000);
  expect(statuses()[2]).toBe('executed');
  // Two of the three orders traded, each selling one near lot and buying one far lot. The
  // cancelled one adds nothing.
  expect(broker.desk.positions.map((position) => netQuantity(position) / near.instrument.lot)).toEqual([
    -2, 2,
  ]);
});

it('as an untidy broker fills half of a multi-leg order first, and names it neither in the answer nor in the news', async () => {
  // `beforeEach` has opened a session with a tidy broker, which must be closed before another
  // opens. `afterEach` closes the new one, since `broker` then refers to it.
  await closePracticeSession(broker);
  broker = await startBroker({ updatesPerSecond: 0, untidy: true });
  openPracticeSession(broker, { user: { SITemplateId: 'HTML5' } });
  await connected(broker, 1);
  told = collect('OLRES');
  const legs = broker.market.quotes.filter(
    ({ instrument }) => instrument.symbol === 'GOLDM' && instrument.kind === 'FUTCOM',
  );
  broker.clients[0]!.funds *= 100;
  const leg = ({ instrument, last }: Quote): fn_LegInfo =>
    Object.assign(new fn_LegInfo(), {
      OrderSide: 'BUY',
      TokenNo: instrument.token,
      Symbol: instrument.symbol,
      Instrument: instrument.kind,
      Qty: 3,
      Price: rupees(last + 10_000),
      Decimalloc: instrument.locator,
    });
  const request = { MarketSegmentId: 5, Validity: 4, ClientOrderNumber: 41, IsTwoLeg: true } as const;
  const order = { ...request, Leg1: leg(legs[0]!), Leg2: leg(legs[1]!) };
  Global.pubsub.publish('MLOEREQ', Object.assign(new fn_MultiLegOrderRequest(), order));
  await hears('GATEWAY XMITTED', 'CANCELLED');
  // Half of 3 contracts, rounded down, is 1 for each leg. The order counts as cancelled although
  // it has traded in part.
  expect(broker.multiLegOrders.all).toMatchObject([{ status: 'cancelled', filled: [1, 1] }]);
  const news = told.filter(({ MsgCode }) => MsgCode === C_S_MSGCODES_MULTILEGORDER_RESPONSE);
  // The set also proves that such news came at all: without any it would be empty and not equal to
  // one empty number.
  expect(new Set(news.map(({ ClientOrderNumber }) => ClientOrderNumber))).toEqual(new Set(['']));
  // This broker answers with the code for multi-leg orders, to which the app doesn't listen, so
  // the text never reaches the topic.
  expect(texts()).not.toContain('submitted');
});
