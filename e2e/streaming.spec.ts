/*
 * Tests that an open order form keeps its price moving while the streaming connections come and
 * go, and that an unanswered order is explained. The practice broker makes no updates of its own,
 * so a new price on the form comes from a trade made by the test. Each disturbance is therefore
 * followed by such a trade, which shows whether prices arrive again.
 */
import type { Page } from '@playwright/test';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { openOrderForm, share, trade } from './orders';
import { logIn, skipTour } from './users';

const configuration = {
  // Each attempt ends the one before, and a busy machine needs its time to connect.
  SOCKET_RECONNECTION_TIME_VALUE: '1500',
  SOCKET_RECONNECTION_RETRY_COUNT: '3',
  AUTOREFRESH_TIMER_VALUE: '300',
};
test.use({ brokerOptions: { updatesPerSecond: 0, configuration }, loadsAhead: true });
test.beforeEach(({ page }) => skipTour(page));

/** Trades the share that the order form shows, and waits for its new price there. */
const priceMoves = (app: Page, broker: Broker) =>
  expect(app.getByText(trade(broker, 'BRIGHTWAY', 5), { exact: true })).toBeVisible();

test('prices go on when connections drop, when the network goes, and when the servers stay away', async ({
  app,
  broker,
  context,
}) => {
  const { connections, faults } = broker.streaming;
  // Counts the connections that have a session, not those that are merely open.
  const connected = () => [...connections].filter(({ session }) => session).length;
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await expect.poll(connected).toBe(2);
  await priceMoves(app, broker);

  broker.streaming.drop();
  await expect.poll(connected).toBe(2);
  await priceMoves(app, broker);

  await context.setOffline(true);
  // The old connections must be gone first, or the wait for two after the network's return could
  // be met by them.
  await expect.poll(() => connections.size).toBe(0);
  await context.setOffline(false);
  await expect.poll(connected).toBe(2);
  await priceMoves(app, broker);

  // Set before the drop, so that the first attempt to reconnect is refused too.
  faults.refusing = true;
  broker.streaming.drop();
  await priceMoves(app, broker);
  // With no connection left, the price seen just before must have come by refreshing.
  expect(connections.size).toBe(0);
});

test('an order that the broker does not answer leaves nobody guessing', async ({ app, broker }) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await priceMoves(app, broker);
  await app.getByRole('button', { name: /^Review/ }).click();
  // Planned after the review, so the steps up to there get their answers and the order does not.
  broker.faults.plan('ProcessCommRequest', 'dropped');
  await app.getByRole('button', { name: /^Buy 1 / }).click();
  // That has been looked through by then, or not.
  await expect(app.getByText(/Look in the order book|It is not in the order book so far/)).toBeVisible();
});
