/*
 * Checks that a broker started with earlier trading has the expected orders before anybody logs
 * in. Each test gets a broker of its own, stopped afterwards to free its port.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { type Broker, startBroker } from '../broker';

let broker: Broker;

beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0, earlierTrading: true });
});
afterEach(() => broker.stop());

it('gives a client an example of each state of an order', () => {
  const [client] = broker.clients;
  const orders = broker.desk.orders.filter((order) => order.client === client);
  const reasons = orders.filter(({ status }) => status === 'refused').map(({ reason }) => reason);
  // The one refusal is the purchase of 500 shares that costs more than the client has.
  expect(reasons).toEqual([expect.stringContaining('Margin shortfall')]);
  expect(new Set(orders.map(({ status }) => status))).toEqual(
    new Set(['executed', 'pending', 'cancelled', 'refused']),
  );
  // Yesterday's order, added by hand, and the one of today.
  expect(broker.standingOrders.all[0]!.orders).toHaveLength(2);
  expect(broker.multiLegOrders.all).toMatchObject([{ status: 'pending' }]);
  expect(broker.desk.usedFunds(client!)).toBeLessThan(client!.funds / 2);
});

it('gives another one 2000 orders', () => {
  const busy = broker.desk.orders.filter(({ client }) => client.userId === 'MN2468');
  expect(busy).toHaveLength(2000);
  // A refusal here would mean that the client's funds no longer cover the pattern.
  expect(busy.filter(({ status }) => status === 'refused')).toEqual([]);
});
