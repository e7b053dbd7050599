/*
 * Follows changes of orders through to what the client is told, with a practice broker whose
 * replies and streaming can be held, lost or silenced. The tests cover changes that overtake each
 * other, exits of bracket and margin-plus orders, orders that were over before their change
 * arrived, and trades told late. Each reads the title and hint of `lastOrder`, which is shared by
 * the whole module, so a session has to be ended before the next broker starts. Prices at the
 * broker are in paise, those in requests in rupees.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { watchOrders } from '@/orders/orderNews';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled } from '@/testing/fakeServices';
import { asBooked, changeOrder, placeOrder, sendOrder } from '@/testing/orderChanges';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { hintOf, titleOf } from './resultTexts';
import { lastOrder } from './sentOrder';

let broker: Broker;
let told: () => unknown[];
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
  openPracticeSession(broker, { user: { SITemplateId: 'HTML5' } });
  await connected(broker, 1);
  // Each session begins with one of its own.
  await eventually(() => expect(requests()).toBe(1));
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  told = () => alert.mock.calls.map(([, text]) => text);
  watchOrders();
  // Only these two methods are stubbed; `as never` lets the partial object pass for the whole
  // type.
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
});
afterEach(async () => {
  // The next broker counts his orders from the beginning, too.
  endSession();
  await closePracticeSession(broker);
});

const requests = () => broker.calls.filter((method) => method === 'ProcessCommRequest').length;
const title = () => titleOf(lastOrder.order!);
const isTitled = (text: string) => eventually(() => expect(title()).toBe(text));
const notKnown = 'It is not known if your order was changed';

describe('of two changes in a row, the first of them slow,', () => {
  it('the refusal of the first is not taken for that of the second, which stands', async () => {
    const order = placeOrder(broker);
    const booked = asBooked(order);
    const answerFirst = broker.faults.hold('ProcessCommRequest');
    changeOrder(order, { Price: 401 }, booked);
    await settled(50);
    changeOrder(order, { Price: 402 }, booked);
    await isTitled('Order changed');
    answerFirst();
    // The second line of the popup names the order concerned, so that a late refusal can't be read
    // as one of the change that stands.
    const refusal = expect.stringMatching(/has changed since you opened it\n\(order change: BUY 60/);
    await eventually(() => expect(told()).toEqual([refusal]));
    await settled(50);
    expect([title(), order.price]).toEqual(['Order changed', 40_200]);
  });

  it('news of the first is not taken for that of the second, which was lost', async () => {
    const order = placeOrder(broker);
    const booked = asBooked(order);
    const answerFirst = broker.faults.hold('ProcessCommRequest');
    changeOrder(order, { Qty: 80 }, booked);
    await settled(50);
    broker.faults.plan('ProcessCommRequest', 'dropped');
    changeOrder(order, { Qty: 100 }, booked);
    await isTitled(notKnown);
    // Now the first change takes effect and the order has 80. Measured against the original 60
    // alone, 80 would pass as a sign of the change to 100, being more than 60 and not above 100.
    // Measured against the other change as well, it has to be more than 80, and so it is not taken
    // for the second.
    answerFirst();
    await eventually(() => expect(order.quantity).toBe(80));
    await eventually(() => expect(hintOf(lastOrder.order!)).toContain('does not show your change'));
    expect(title()).toBe(notKnown);
  });
});

const bracket = { ProductType: 'B', LegIndicator: '9', OrderType: 2, Price: 0, SLOrderType: 4 } as const;
/**
 * Turns a distance in paise from the last price into rupees: with a last price of 40_000, -500
 * gives 395. It needs a running broker, which is why the table below holds functions and not
 * finished requests.
 */
const rupeesFrom = (paise: number) => (broker.market.find('BRIGHTWAY', 1).last + paise) / 100;

it.each<[string, () => Partial<fn_OrderEntryRequest>, () => Partial<fn_OrderEntryRequest>]>([
  [
    'bracket order, with its profit order',
    () => ({ ...bracket, SLTriggerPrice: rupeesFrom(-500), ProfitOrderPrice: rupeesFrom(500) }),
    () => ({
      ...bracket,
      SLTriggerPrice: rupeesFrom(-300),
      ProfitOrderPrice: rupeesFrom(500),
      BOModifyTerms: 4,
    }),
  ],
  [
    'margin-plus order',
    () => ({ ProductType: 'MP', OrderType: 3, Price: rupeesFrom(-900), TriggerPrice: rupeesFrom(-500) }),
    () => ({ OrderSide: 'BUY', TriggerPrice: rupeesFrom(-300) }),
  ],
])('a stop loss that was changed and has sold is told as that: %s', async (_kind, order, change) => {
  const { desk, market } = broker;
  sendOrder(market.find('BRIGHTWAY', 1), order());
  await eventually(() => expect(desk.orders.length).toBeGreaterThan(1));
  await isTitled('Order executed');
  const [main, stopLoss] = desk.orders;
  // The stop loss of a bracket order is changed through its main order, that of a margin-plus
  // order directly.
  changeOrder(main!.product === 'B' ? main! : stopLoss!, change());
  await isTitled('Order changed');
  market.trade(stopLoss!.quote, stopLoss!.trigger, 10);
  await isTitled('Order executed');
  // Leaves time for news of the other exit, whose cancelling must not replace the title.
  await settled(50);
  expect(desk.orders.map(({ status }) => status)).toEqual(
    main!.product === 'B' ? ['executed', 'executed', 'cancelled'] : ['executed', 'executed'],
  );
  expect(title()).toBe('Order executed');
});

it('new exits of a bracket order are found in the order book, and so is its end', async () => {
  const { desk, market } = broker;
  const exits = (trigger: number) => ({
    ...bracket,
    SLTriggerPrice: rupeesFrom(trigger),
    ProfitOrderPrice: rupeesFrom(500),
    BOModifyTerms: 4,
  });
  sendOrder(market.find('BRIGHTWAY', 1), exits(-500));
  await isTitled('Order executed');
  // From here on no news is streamed, so the later titles have to come from replies and from the
  // order book.
  broker.streaming.faults.silent = true;
  const [main, , profit] = desk.orders;
  broker.faults.plan('ProcessCommRequest', 'unheard', { times: 1 });
  changeOrder(main!, exits(-300));
  await isTitled('Order changed');
  // This change never takes effect: the book goes on showing the trigger at -300 while -200 was
  // asked for, so the exits there are not those of the last change.
  broker.faults.plan('ProcessCommRequest', 'dropped', { times: 1 });
  changeOrder(main!, exits(-200));
  await isTitled(notKnown);
  await eventually(() => expect(hintOf(lastOrder.order!)).toContain('does not show your change'));
  market.trade(profit!.quote, profit!.price, 10);
  await isTitled('Order executed');
});

it('an exit that ends because the other has sold is told by what became of the bracket order', async () => {
  const { desk, market } = broker;
  const exits = { ...bracket, SLTriggerPrice: rupeesFrom(-500), ProfitOrderPrice: rupeesFrom(500) };
  sendOrder(market.find('BRIGHTWAY', 1), exits);
  await isTitled('Order executed');
  const [main, stopLoss] = desk.orders;
  changeOrder(main!, { ...exits, ProfitOrderPrice: rupeesFrom(600), BOModifyTerms: 16 });
  await isTitled('Order changed');
  market.trade(stopLoss!.quote, stopLoss!.trigger, 10);
  // Waits for the first title that differs, whatever it is, and only then compares. Waiting for
  // 'Order executed' itself would let a wrong title in between go unnoticed.
  await eventually(() => expect(title()).not.toBe('Order changed'));
  expect(title()).toBe('Order executed');
});

it.each<[string, Partial<fn_OrderEntryRequest>]>([
  ['to the price of the market', { OrderType: 2, Price: 0 }],
  ['to a smaller quantity', { Qty: 20 }],
])('an order that was over before its change arrived is told as that, changed %s', async (_what, change) => {
  const order = placeOrder(broker, { quantity: 100 });
  broker.market.trade(order.quote, 40_000, 40);
  const booked = asBooked(order);
  broker.streaming.faults.silent = true;
  // With the 40 from before, this makes the full 100, and nobody is told because the streaming is
  // silent. The client still changes the order from a `booked` state in which 60 are left. The
  // book keeps 100 as the whole quantity, so nothing in it looks like a reduction to 20.
  broker.market.trade(order.quote, 40_000, 60);
  broker.faults.plan('ProcessCommRequest', 'dropped');
  changeOrder(order, change, booked);
  await isTitled('Order executed');
  expect(hintOf(lastOrder.order!)).toBe(
    'The order book has it with 100 in all. Its prices stand in the trade book. Your change may have come too late.',
  );
});

it('a trade from before a change that is told after it is not taken for one of the changed order', async () => {
  const order = placeOrder(broker, { quantity: 100 });
  const tellTrade = broker.streaming.holdBack('traded');
  broker.market.trade(order.quote, 40_000, 40);
  changeOrder(order, { Qty: 20 });
  await isTitled('Order changed');
  // The trade of 40 belongs to the order of 100 but is told when the order has 20. Counted against
  // the new quantity it would look like more than the whole, so the hint names no amount.
  tellTrade();
  await eventually(() => expect(lastOrder.order!.trades).toHaveLength(1));
  expect(hintOf(lastOrder.order!)).toBe('At least a part of it has traded. The order book shows how much.');
});
