/*
 * Checks what a night does to the practice broker: its orders, holdings, money, contracts and
 * prices. Each test starts a broker at a fixed time, notes some values, lets it sleep until a
 * later day and compares.
 */
import { afterEach, expect, it } from 'vitest';
import * as constants from '@/core/constants';
import { holdingIn } from './accounts/holdings';
import { accountOf } from './accounts/money';
import { watchListsOf } from './accounts/watchLists';
import { type Broker, startBroker } from './broker';
import { netQuantity } from './orders/orders';
import { daysLeft } from './orders/StandingOrders';

/**
 * Set by start(), which each test has to call first, since the hook below stops whatever stands
 * here.
 */
let broker: Broker;

afterEach(() => broker.stop());

/**
 * The clock it passes stands still, so time moves only by sleepUntil(). Months count from zero: 0
 * is January.
 */
const start = async (now: Date) => {
  broker = await startBroker({ updatesPerSecond: 0, now: () => now, earlierTrading: true });
  return broker.clients[0]!;
};

it('settles a day and begins new books, with the orders that still stand', async () => {
  const client = await start(new Date(2027, 0, 14, 12));
  const { desk, standingOrders, market } = broker;
  // Noted before the night, because `client` is read again afterwards.
  const [before, steel] = [client.funds, holdingIn(client, 'CALDERA')!.quantity];
  // With the desk closed, the order has to wait for the next day instead of trading now.
  desk.open = false;
  const order = { side: 'buy', quantity: 3, product: 'AD', price: 0, trigger: 0 } as const;
  const quote = market.find('CALDERA', constants.C_V_NSE_CASH);
  desk.place(client, '900', { ...order, quote, disclosed: 0, immediate: false }, {});

  broker.sleepUntil(new Date(2027, 0, 15, 10));

  expect(market.now()).toEqual(new Date(2027, 0, 15, 10));
  // The new book has just two orders, the one that waited and the one of the standing order;
  // anything left from yesterday would land in `others`.
  const [waited, standing, ...others] = desk.orders;
  expect([waited!.quote, waited!.status, others]).toEqual([quote, 'executed', []]);
  expect([standing!.quantity, standing!.placedAt.getDate()]).toEqual([25, 15]);
  // toMatchObject compares the length of arrays too, so there are exactly three orders, and the
  // last is today's.
  expect(standingOrders.all[0]).toMatchObject({ status: 'ACTIVE', orders: [{}, {}, standing] });
  // With 11 days left on the 15th, the standing order is over by the 27th, to which the last step
  // sleeps.
  expect(daysLeft(standingOrders.all[0]!)).toBe(11);
  // What was bought yesterday is on its way, and paid for; contracts stay.
  expect(holdingIn(client, 'BRIGHTWAY')).toMatchObject({ quantity: 350, receivable: 50 });
  expect(holdingIn(client, 'HARBOURBNK')).toMatchObject({ quantity: 60, receivable: 0 });
  // The order for 3 has traded this morning, yet the quantity is still the one from before the
  // night.
  expect(holdingIn(client, 'CALDERA')!.quantity).toBe(steel);
  expect(accountOf(client)).toMatchObject({ opening: [client.funds, 2_500_000, 500_000], paidIn: [0, 0, 0] });
  expect(client.funds).not.toBe(before);
  const carried = desk.positions.filter(({ carried }) => carried !== 0);
  // A negative quantity is a position sold short; ASTERA is carried with exactly one lot.
  expect(carried.map((position) => [position.quote.instrument.symbol, netQuantity(position)])).toEqual([
    ['ASTERA', carried[0]!.quote.instrument.lot],
    ['CRUDEOIL', -2],
    ['USDINR', 5],
  ]);

  // One call spans twelve nights here, and an expired standing order puts nothing into the new
  // book.
  broker.sleepUntil(new Date(2027, 0, 27, 10));
  expect([standingOrders.all[0]!.status, desk.orders]).toEqual(['EXPIRED', []]);
});

it('gives the token of an expired contract to another, and prices of their own to all', async () => {
  const client = await start(new Date(2027, 0, 28, 12));
  const { market } = broker;
  // A function, since the list has to be read again after the night. An expiry without an option
  // type leaves futures only.
  const futures = () =>
    market.quotes.filter(
      ({ instrument }) => instrument.symbol === 'ASTERA' && instrument.expiry && !instrument.optionType,
    );
  const [expiring, next] = futures();
  // Kept to look up afterwards which instrument has this token.
  const { token, segment } = expiring!.instrument;
  const [list] = watchListsOf(client, market);
  // Both contracts go into the watch list, to see that the expired one drops out and the other
  // stays.
  list!.scrips.push(expiring!.instrument, next!.instrument);
  const closes = market.quotes.map(({ last }) => last);

  broker.sleepUntil(new Date(2027, 0, 29, 10));

  expect(market.quote(segment, token)!.instrument.symbol).not.toBe('ASTERA');
  // February, March and April: a new month has joined at the far end.
  expect(futures().map(({ instrument }) => instrument.expiry!.getMonth())).toEqual([1, 2, 3]);
  // toBe asks for the very same object, so the quote of the next contract has moved up and was not
  // made anew.
  expect(futures()[0]).toBe(next);
  expect(list!.scrips.at(-1)).toBe(next!.instrument);
  expect(list!.scrips.filter(({ symbol }) => symbol === 'ASTERA')).toHaveLength(1);
  // The last price of the old day becomes the close of the new one, while the new last price
  // differs.
  expect(market.quotes[0]!.close).toBe(closes[0]);
  expect(market.quotes[0]!.last).not.toBe(closes[0]);
  const tokens = market.quotes.map(({ instrument }) => `${instrument.segment}:${instrument.token}`);
  // No two instruments share a segment and token, and there are as many quotes as before the
  // night.
  expect(new Set(tokens).size).toBe(closes.length);
  expect(market.yesterday(market.quotes[0]!).close).toBe(closes[0]);
});
