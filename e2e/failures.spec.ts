import type { BrowserContext, Page } from '@playwright/test';
import * as reasons from '@/core/constants/logOff';
import { causesFailureIn, expect, test } from './app';
import { button, field, inRow, outcome, shortcut } from './controls';
import { openOrderForm, place, share, trade } from './orders';
import { logIn, logInByMPIN, signUpAsGuest, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 }, loadsAhead: true });
test.beforeEach(async ({ page }) => {
  await skipTour(page);
  await page.clock.install();
});

const minute = 60_000;

/** In steps, so that what the app begins in one of them is answered before the next. */
async function waitAMinute(app: Page): Promise<void> {
  for (let passed = 0; passed < minute; passed += 5_000) await app.clock.runFor(5_000);
}

async function offline(app: Page, context: BrowserContext, milliseconds: number, meanwhile = () => {}) {
  await context.setOffline(true);
  const notice = app.getByRole('heading', { name: 'Network error!' });
  await expect(notice).toBeVisible();
  await expect(app.getByText('Offline: prices stand still').last()).toBeVisible();
  meanwhile();
  await app.clock.fastForward(milliseconds);
  await context.setOffline(false);
  await expect(notice).toBeHidden();
}

for (const [length, milliseconds] of [
  ['a second', 1_000],
  ['a minute', minute],
] as const) {
  test(`a client trades on though the network is gone for ${length} at every step`, async ({
    app,
    broker,
    context,
  }) => {
    const { desk } = broker;
    await field(app, 'User ID').fill('AB1234');
    await app.getByLabel('Password', { exact: true }).fill('Practice1!');
    await offline(app, context, milliseconds);
    await button(app, 'Log in').click();

    await expect(app.getByText('ASTERA', { exact: true })).toBeVisible();
    let price = '';
    await offline(app, context, milliseconds, () => (price = trade(broker, 'ASTERA', 7)));
    await expect(inRow(app, price)).toBeVisible();

    await app.getByText('ASTERA', { exact: true }).click();
    await button(app, 'Buy').click();
    await field(app, 'Quantity').fill('1');
    await field(app, 'Price').fill('1800');
    await offline(app, context, milliseconds);
    await button(app, 'Review buy order').click();
    await offline(app, context, milliseconds);
    await button(app, 'Buy 1 ASTERA').click();
    await outcome(app, 'Order placed');
    await offline(app, context, milliseconds, () => trade(broker, 'ASTERA', -60));
    await outcome(app, 'Order executed');

    await shortcut(app, 'Positions').click();
    await expect(app.getByText(/^\+1 at/)).toBeVisible();
    await offline(app, context, milliseconds, () => place(broker, 'BRIGHTWAY'));
    await expect(app.getByText(/^\+10 at/)).toBeVisible();

    const resting = place(broker, 'BRIGHTWAY', { price: 40000 });
    await shortcut(app, 'Orders').click();
    await expect(app.getByText('400.00')).toBeVisible();
    await offline(app, context, milliseconds, () => desk.cancel(resting));
    await expect(app.getByText('No open orders.')).toBeVisible();
    expect(desk.orders).toHaveLength(3);
  });
}

test.describe('what an order has come to is known', () => {
  test.beforeEach(async ({ app, broker }) => {
    await logIn(app);
    await expect.poll(() => broker.streaming.connections.size).toBe(2);
    await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
    await button(app, 'Review buy order').click();
  });

  test('when its answer and its messages are lost', async ({ app, broker }) => {
    broker.streaming.faults.refusing = true;
    broker.streaming.drop();
    broker.faults.plan('ProcessCommRequest', 'unheard');
    broker.faults.plan('GetOrderBookEmberonApp', 'dropped');
    await button(app, 'Buy 1 BRIGHTWAY').click();
    await outcome(app, 'It is not known if your order was placed');
    broker.faults.clear();
    await app.clock.fastForward(5_000);
    await outcome(app, 'Order executed');
    expect(broker.desk.orders).toHaveLength(1);
  });

  test('when it never arrived', async ({ app, broker }) => {
    broker.faults.plan('ProcessCommRequest', 'dropped');
    await button(app, 'Buy 1 BRIGHTWAY').click();
    await outcome(app, 'It is not known if your order was placed');
    await app.clock.fastForward(5_000);
    await expect(app.getByText('It is not in the order book so far.')).toBeVisible();
    expect(broker.desk.orders).toHaveLength(0);
  });
});

/** Changes the price of the one order that stands, up to the last tap. */
async function changePrice(app: Page, price: string): Promise<void> {
  await shortcut(app, 'Orders').click();
  await app.getByText('400.00').click();
  await button(app, 'Modify').click();
  await field(app, 'Price').fill(price);
  await button(app, 'Review changes').click();
}

test('a change whose answer and messages are lost is found in the order book', async ({ app, broker }) => {
  const order = place(broker, 'BRIGHTWAY', { price: 40000 });
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await changePrice(app, '401');
  broker.streaming.faults.refusing = true;
  broker.streaming.drop();
  broker.faults.plan('ProcessCommRequest', 'unheard');
  broker.faults.plan('GetOrderBookEmberonApp', 'dropped');
  await button(app, 'Change the order').click();
  await outcome(app, 'It is not known if your order was changed');
  broker.faults.clear();
  await app.clock.fastForward(5_000);
  await outcome(app, 'Order changed');
  expect(order.price).toBe(40100);
});

test('news of an order is not taken for news of its change, which was lost', async ({ app, broker }) => {
  const { last } = broker.market.find('BRIGHTWAY', 1);
  const order = place(broker, 'BRIGHTWAY', { price: last + 1_000, trigger: last + 500 });
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await shortcut(app, 'Orders').click();
  await app.getByText('BRIGHTWAY', { exact: true }).click();
  await button(app, 'Modify').click();
  await field(app, 'Price').fill(((last + 1_500) / 100).toFixed(2));
  await button(app, 'Review changes').click();
  broker.faults.plan('ProcessCommRequest', 'dropped');
  await button(app, 'Change the order').click();
  await outcome(app, 'It is not known if your order was changed');
  broker.desk.modify(order, { quantity: 12 });
  await app.clock.runFor(5_000);
  await expect(app.getByText('The order book does not show your change so far.')).toBeVisible();
  await outcome(app, 'It is not known if your order was changed');
});

test('what has changed while no order updates come is read from the books', async ({ app, broker }) => {
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await field(app, 'Price').fill('400');
  await button(app, 'Review buy order').click();
  await button(app, 'Buy 1 BRIGHTWAY').click();
  await outcome(app, 'Order placed');
  broker.streaming.faults.refusing = true;
  broker.streaming.drop();
  broker.desk.modify(broker.desk.orders[0]!, { price: 0 });
  await app.clock.runFor(11_000);
  await outcome(app, 'Order executed');
  await button(app, 'Positions').first().click();
  await expect(app.getByText(/^\+1 at/)).toBeVisible();
  place(broker, 'BRIGHTWAY');
  await app.clock.runFor(11_000);
  await expect(app.getByText(/^\+11 at/)).toBeVisible();
});

test('no more is sold than is left of a position, though no news has come of it', async ({ app, broker }) => {
  const sell = (quantity: number) => place(broker, 'BRIGHTWAY', { side: 'sell', quantity, product: 'M' });
  place(broker, 'BRIGHTWAY', { quantity: 20, product: 'M' });
  await logIn(app);
  await shortcut(app, 'Positions').click();
  await app.getByText('BRIGHTWAY', { exact: true }).click();
  broker.streaming.faults.silent = true;
  sell(4);
  await button(app, 'Square off').click();
  await expect(field(app, 'Quantity')).toHaveValue('16');
  sell(16);
  await button(app, 'Review sell order').click();
  await expect(app.getByText('Nothing is left to square off.')).toBeVisible();
  await expect(button(app, 'Sell 16 BRIGHTWAY')).toBeHidden();
});

test('a position is not closed twice unasked while it is not known if the first order arrived', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  await logIn(app);
  const review = async () => {
    await shortcut(app, 'Positions').click();
    await app.getByText(/^\+10 at/).click();
    await button(app, 'Square off').click();
    await button(app, 'Review sell order').click();
  };
  const confirm = button(app, 'Sell 10 BRIGHTWAY');
  await review();
  broker.faults.plan('ProcessCommRequest', 'dropped');
  await confirm.click();
  await outcome(app, 'It is not known if your order was placed');
  await review();
  await expect(app.getByText('has not answered another order of yours')).toBeVisible();
  await button(app, 'No').click();
  await expect(confirm).toBeHidden();
  await app.clock.fastForward(2 * minute);
  await button(app, 'Review sell order').click();
  await expect(confirm).toBeVisible();
});

test.describe('an order that is refused before its result is on show', () => {
  test.use({ loadsAhead: false });
  test.beforeEach(async ({ app, broker }) => {
    await logIn(app);
    broker.clients[0]!.funds = 0;
    await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
    await button(app, 'Review buy order').click();
    await expect(button(app, 'Buy 1 BRIGHTWAY')).toBeVisible();
  });
  const resultScreen = '**/OrderResult-*.js';

  test('is told there, as the back key leads nowhere until then', async ({ app }) => {
    let load = () => {};
    await app.route(resultScreen, async (route) => {
      await new Promise<void>((resolve) => (load = resolve));
      await route.continue();
    });
    const asked = app.waitForRequest(resultScreen);
    await button(app, 'Buy 1 BRIGHTWAY').click();
    await asked;
    await app.goBack();
    load();
    await outcome(app, 'Order refused');
  });

  test('is told where the client is, if that can not be opened', async ({ app }) => {
    causesFailureIn('screenHost');
    await app.route(resultScreen, (route) => route.abort());
    await button(app, 'Buy 1 BRIGHTWAY').click();
    await app.clock.runFor(6_000);
    await expect(app.getByText(/^Your request was refused: /)).toBeVisible();
  });
});

test('a refusal that comes late is told of the order that was refused, not of the next', async ({
  app,
  broker,
}) => {
  const { desk, faults } = broker;
  const order = place(broker, 'BRIGHTWAY', { price: 40000 });
  await logIn(app);
  // Until then prices are asked for in the same way as orders.
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await changePrice(app, '401');
  desk.modify(order, { quantity: 12 });
  const answerChange = faults.hold('ProcessCommRequest');
  await button(app, 'Change the order').click();
  await outcome(app, 'Sending your change');
  await openOrderForm(app, share(broker, 'BUY', 'ASTERA'));
  await button(app, 'Review buy order').click();
  const answerOrder = faults.hold('ProcessCommRequest');
  await button(app, 'Buy 1 ASTERA').click();
  await outcome(app, 'Sending your order');
  answerChange();
  await expect(app.getByText('refused: The order has changed since you opened it')).toBeVisible();
  await button(app, 'OK').click();
  await expect(button(app, 'OK')).toHaveCount(0);
  answerOrder();
  await outcome(app, 'Order executed');
});

test('of two changes in a row each is told for itself, though the first comes after the second', async ({
  app,
  broker,
}) => {
  const order = place(broker, 'BRIGHTWAY', { price: 40000 });
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await changePrice(app, '401');
  const answerFirst = broker.faults.hold('ProcessCommRequest');
  await button(app, 'Change the order').click();
  await outcome(app, 'Sending your change');
  await changePrice(app, '402');
  await button(app, 'Change the order').click();
  await outcome(app, 'Order changed');
  answerFirst();
  await expect(app.getByText('refused: The order has changed since you opened it')).toBeVisible();
  await button(app, 'OK').click();
  await outcome(app, 'Order changed');
  expect(order.price).toBe(40200);
});

test.describe('a broker who says no by the status of his answer alone', () => {
  test.use({ isBrokerUntidy: true });

  test('is read at once and later, while it is in doubt what became of the change', async ({
    app,
    broker,
  }) => {
    const order = place(broker, 'BRIGHTWAY', { price: 40000 });
    await logIn(app);
    await expect.poll(() => broker.streaming.connections.size).toBe(2);
    await changePrice(app, '401');
    broker.streaming.faults.silent = true;
    broker.desk.modify(order, { quantity: 12 });
    await button(app, 'Change the order').click();
    await outcome(app, 'It is not known if your order was changed');
    const words = app.getByText('The broker said “The order has changed since you opened it”.');
    await expect(words).toBeVisible();
    await app.clock.runFor(6_000);
    await expect(app.getByText('does not show your change so far')).toBeVisible();
    await expect(words).toBeVisible();
  });
});

test('an order that was read while the market closed is read again before it goes out', async ({
  app,
  broker,
}) => {
  const { desk } = broker;
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await button(app, 'Review buy order').click();
  await expect(button(app, 'Buy 1 BRIGHTWAY')).toBeVisible();
  desk.open = false;
  await app.clock.runFor(5_000);
  await button(app, 'Buy 1 BRIGHTWAY').click();
  await expect(app.getByText('The market has opened or closed since you were asked.')).toBeVisible();
  expect(desk.orders).toHaveLength(0);
  await button(app, 'OK').click();
  await expect(app.getByText('When the market opens')).toBeVisible();
  await button(app, 'Buy 1 BRIGHTWAY').click();
  await outcome(app, 'Order placed');
  await expect(app.getByText('It goes to the exchange when the market opens.')).toBeVisible();
  desk.open = true;
  await outcome(app, 'Order executed');
});

test('a cancellation whose answer and messages are lost is told, and the order book knows of it', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { price: 40000 });
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await shortcut(app, 'Orders').click();
  await app.getByText('400.00').click();
  await button(app, 'Cancel').click();
  broker.streaming.faults.refusing = true;
  broker.streaming.drop();
  broker.faults.plan('ProcessCommRequest', 'unheard');
  await button(app, 'Yes').click();
  await expect(app.getByText('so your cancellation may have arrived')).toBeVisible();
  await button(app, 'OK').click();
  await expect(app.getByText('No open orders.')).toBeVisible();
});

test('streaming servers that were gone for a minute are found again', async ({ app, broker }) => {
  const { connections, faults } = broker.streaming;
  await logIn(app);
  await expect.poll(() => connections.size).toBe(2);
  faults.refusing = true;
  broker.streaming.drop();
  await waitAMinute(app);
  await expect(app.getByText('Order updates are delayed')).toBeVisible();
  await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
  broker.faults.plan('*', 'refused');
  await expect(app.getByText('Connecting again: prices may be old')).toBeVisible({ timeout: 10_000 });
  broker.faults.clear();

  faults.refusing = false;
  // In small steps: a connection that isn't answered within five seconds of the app's clock counts as lost.
  const afterASecond = async () => {
    await app.clock.runFor(1_000);
    return connections.size;
  };
  await expect.poll(afterASecond, { intervals: [50], timeout: 30_000 }).toBe(2);
  await expect(app.getByText('Order updates are delayed')).toBeHidden();
  broker.calls.length = 0;
  await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
  await app.clock.runFor(10_000);
  expect(broker.calls).not.toContain('ProcessCommRequest');
});

test('a session that the broker ends is explained, and the next one begins clean', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await button(app, 'Review buy order').click();
  const session = broker.sessions.of(broker.clients[0]!)!;
  broker.sessions.end(session, reasons.C_V_LOGOUT_ERRORCODE_FORCE_DISCONNECT_ADMIN);
  await expect(app.getByText('User Forcefully Disconnected.')).toBeVisible();
  await button(app, 'OK').click();
  await logInByMPIN(app);
  await expect(app.getByText('ASTERA', { exact: true })).toBeVisible();
  await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
  expect(broker.desk.orders).toHaveLength(0);
});

test('a phone that slept shows the prices of now', async ({ app, broker }) => {
  const sleep = (hidden: boolean) =>
    app.evaluate((isHidden) => {
      Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await logIn(app);
  await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
  await sleep(true);
  await expect.poll(() => [...broker.streaming.connections].some(({ suspended }) => suspended)).toBe(true);
  const price = trade(broker, 'ASTERA', 7);
  broker.streaming.drop();
  await app.clock.fastForward(10 * minute);
  await sleep(false);
  await expect(inRow(app, price)).toBeVisible();
  await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
});

test('a watch list is there although its answer was lost', async ({ app, broker }) => {
  await logIn(app);
  await button(app, 'Watchlist MY STOCK').click();
  await button(app, 'New list, rename, delete').click();
  await field(app, 'New list').fill('MINE');
  broker.faults.plan('SaveMarketWatchProfile', 'unheard');
  await button(app, 'Add').click();
  await expect(app.getByText('New Watchlist Added Successfully')).toBeVisible();
});

test('a guest gets on although each step fails at first', async ({ app, broker }) => {
  const failOnce = (method: string) => broker.faults.plan(method, 'refused', { times: 1 });

  await signUpAsGuest(app, '9800000077');
  await expect(field(app, 'One-time password')).toBeVisible();
  failOnce('OTPValidate');
  await field(app, 'One-time password').fill(broker.textMessages.codeFor('9800000077')!);
  await button(app, 'Try again').click();
  await expect(app.getByText('Device Watchlist')).toBeVisible();

  await button(app, 'Search').click();
  failOnce('*');
  await field(app, 'Name or symbol').fill('brightway');
  await button(app, 'Retry').click();
  await button(app, 'Add BRIGHTWAY to a watchlist').first().click();
  await button(app, 'Yes').click();
  await expect(app.getByText('successfully added')).toBeVisible();

  failOnce('GetDeviceWatchListDetails');
  await app.reload();
  await button(app, 'Retry').click();
  await expect(app.getByText('BRIGHTWAY', { exact: true })).toBeVisible();
});
