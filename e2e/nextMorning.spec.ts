/*
 * Tests what becomes of an app left open overnight: expired contracts, charts, a reviewed order
 * and funds. Two clocks are in play, that of the broker, given as `now`, and that of the page,
 * installed before each test; `sleepUntil` moves both to the same morning. A test sets up its
 * screen on Thursday, sleeps, and checks the same screen without loading it again. The group at
 * the end replaces the broker's clock by one it can set to an early hour before the login.
 */
import type { Page } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import { watchListsOf } from '../practice/accounts/watchLists';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { button, choice, outcome, screenTitle, shortcut } from './controls';
import { future, openOrderForm, place } from './orders';
import { logIn, skipTour } from './users';

/** On this Thursday contracts expire. */
const thursday = new Date(2027, 0, 28, 14);
/**
 * Months count from zero, so this is 29 January, at half past nine on the morning after.
 */
const friday = new Date(2027, 0, 29, 9, 30);

const started = Date.now();
/**
 * The time runs on from Thursday at the real pace: three seconds after `started` it is 14:00:03.
 */
const now = () => new Date(thursday.getTime() + Date.now() - started);

test.use({ brokerOptions: { updatesPerSecond: 0, now } });
// The hook asks for `page` and not for `app`: Playwright sets fixtures up on demand, so the clock
// is in place before `app` is made.
test.beforeEach(async ({ page }) => {
  await skipTour(page);
  await page.clock.install({ time: now() });
});

/** The phone lies there with the app open, and the broker keeps the session. */
async function sleepUntil(morning: Date, app: Page, broker: Broker): Promise<void> {
  // `fastForward` takes a span, not a time, so the page is asked how late it is. From 14:00 to
  // 9:30 that is 19.5 hours. The broker moves first, because the page's overdue timers fire during
  // the jump and must find it in the morning already.
  const evening = await app.evaluate(() => Date.now());
  broker.sleepUntil(morning);
  await app.clock.fastForward(morning.getTime() - evening);
}

async function openList(app: Page, name: string): Promise<void> {
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, name).click();
}

const rows = (app: Page, name = 'Watchlist') =>
  app.getByRole('list', { name, exact: true }).getByRole('listitem');

test('a watch list no longer has the contracts that have expired', async ({ app, broker }) => {
  const futures = broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter(({ segment, symbol }) => segment === segments.C_V_NSE_DERIVATIVES && symbol === 'CALDERA');
  // Put in at the broker before the login, so that the app gets them with the list. The first two
  // futures have to be those of 28 January and 25 February, so the order of `quotes` matters.
  watchListsOf(broker.clients[0]!, broker.market)[0]!.scrips.push(...futures.slice(0, 2));
  await logIn(app);
  await openList(app, 'TECH');
  const contracts = rows(app).filter({ hasText: 'CALDERA' });
  await expect(contracts).toHaveText([/28 Jan/i, /25 Feb/i]);
  await sleepUntil(friday, app, broker);
  // A list of one text also demands that there is just one row, so the January contract has to be
  // gone.
  await expect(contracts).toHaveText([/25 Feb/i]);
  await contracts.click();
  await button(app, 'Buy').click();
});

test('a contract that has expired has no price, and can not be bought', async ({ app, broker }) => {
  const { instrument } = broker.market.find('CALDERA', segments.C_V_NSE_DERIVATIVES);
  watchListsOf(broker.clients[0]!, broker.market)[0]!.scrips.push(instrument);
  await logIn(app);
  await openList(app, 'TECH');
  await rows(app).filter({ hasText: 'CALDERA' }).getByRole('button').first().click();
  await button(app, 'Quote').click();
  // A price has to be there first, or "No price yet" would prove nothing after the night.
  await expect(app.getByRole('table', { name: 'Market depth' })).toContainText(/\d\.\d\d/);
  await sleepUntil(friday, app, broker);
  await expect(app.getByText('No price yet')).toBeVisible();
  await button(app, 'Buy').click();
  await expect(app.getByText('This scrip can not be traded any more.')).toBeVisible();
});

test('an order for a contract that has expired is given up, and one for several asks for another', async ({
  app,
  broker,
}) => {
  const nifty = future(broker, 'NSE', segments.C_V_NSE_DERIVATIVES, 'NIFTY');
  await logIn(app);
  await openOrderForm(app, nifty);
  await expect(app.getByText(/28 Jan.* FUT/i)).toBeVisible();
  await sleepUntil(friday, app, broker);
  await expect(app.getByText("NIFTY 28 JAN'27 FUT has expired.")).toBeVisible();
  await button(app, 'OK').click();
  await expect(screenTitle(app, 'Market')).toBeVisible();

  const crude = future(broker, 'MCX', segments.C_V_MCX_DERIVATIVES, 'CRUDEOIL');
  await openOrderForm(app, crude, 'Main.MultiLegOE');
  const leg = (number: number) => app.getByRole('region', { name: `Leg ${number}` });
  await expect(leg(2)).toBeVisible();
  // Month 1 is February: the nearest crude contract has to expire before the 26th.
  await sleepUntil(new Date(2027, 1, 26, 9, 30), app, broker);
  await expect(app.getByText(/^CRUDEOIL .* FUT has expired\.$/)).toBeVisible();
  await expect(leg(1)).toBeHidden();
  // Unlike the form for one contract, this one stays open, without its first leg, and the review
  // asks for that leg.
  await button(app, 'Review order').click();
  await expect(app.getByText('Choose the contract of leg 1', { exact: true }).last()).toBeVisible();
});

test('a chart shows the new day, and earlier ones up to it', async ({ app, broker }) => {
  await logIn(app);
  await rows(app).filter({ hasText: 'ASTERA' }).getByRole('button').first().click();
  await button(app, 'More').click();
  await button(app, 'Chart').click();
  // Opened before the night, so that the check at the end is of a chart already seen on Thursday.
  await choice(app, 'Historic').click();
  const days = app.getByRole('figure', { name: 'Line chart of ASTERA, 5D' });
  await expect(days).toBeVisible();
  await choice(app, 'Intraday').click();
  const day = app.getByRole('figure', { name: 'Line chart of ASTERA, Intraday' });
  await day.hover();
  await expect(app.locator('output')).toHaveText(/^1[12]:/);
  await sleepUntil(friday, app, broker);
  // The middle of the chart, where `hover` points, lay at eleven or twelve on Thursday and lies
  // near 9:20 on Friday. The new data may come after a hover, so each try points anew and waits
  // only briefly.
  await expect(async () => {
    await day.hover();
    await expect(app.locator('output')).toHaveText(/^09:2/, { timeout: 500 });
  }).toPass();
  await choice(app, 'Historic').click();
  await days.hover({ position: { x: 300, y: 100 } });
  await expect(app.locator('output')).toHaveText(/^29 Jan 2027/);
});

test('an order that was read yesterday is not sent, but read again', async ({ app, broker }) => {
  await logIn(app);
  await rows(app).filter({ hasText: 'ASTERA' }).getByRole('button').first().click();
  await button(app, 'Buy').click();
  await button(app, 'Review buy order').click();
  // A locator looks anew at each use, so this one also finds the button after the order is read
  // again.
  const send = button(app, 'Buy 1 ASTERA');
  await expect(send).toBeVisible();
  await sleepUntil(friday, app, broker);
  await send.click();
  await expect(app.getByText('Your order was not sent: read it again.')).toBeVisible();
  expect(broker.desk.orders).toEqual([]);
  await button(app, 'OK').click();
  await send.click();
  await outcome(app, 'Order placed');
});

/**
 * The text is made from the funds at the moment of the call, so a later call can look for another
 * amount. Paise become rupees in Indian grouping: 12,345,678 give "1,23,456.78".
 */
const limit = (app: Page, broker: Broker) => {
  const rupees = broker.clients[0]!.funds / 100;
  const text = rupees.toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  return app.getByText(`of ${text} in use`);
};

test('funds are those of today, as the client has them on show', async ({ app, broker }) => {
  place(broker, 'CALDERA');
  await logIn(app);
  await shortcut(app, 'Funds').click();
  await expect(limit(app, broker)).toBeVisible();
  await sleepUntil(friday, app, broker);
  await expect(limit(app, broker)).toBeVisible();
});

test.describe('while the broker has the data of yesterday until the market opens', () => {
  let morning = thursday;
  // `morning` is read at each call, so assigning it moves the broker's time in the middle of a
  // test. It outlives the test, hence the reset after each.
  const clock = () => new Date(morning.getTime() + Date.now() - started);
  test.use({ brokerOptions: { updatesPerSecond: 0, now: clock } });
  test.afterEach(() => void (morning = thursday));

  async function openFundsAt(time: Date, app: Page, broker: Broker): Promise<void> {
    // The order has to trade while it is still Thursday and the desk is open; only then does the
    // morning begin.
    place(broker, 'CALDERA');
    broker.desk.open = false;
    morning = time;
    // `setSystemTime` changes the time without firing timers, unlike `fastForward`.
    await app.clock.setSystemTime(clock());
    await logIn(app);
    await expect.poll(() => broker.streaming.connections.size).toBe(2);
    await shortcut(app, 'Funds').click();
    await expect(limit(app, broker)).toBeVisible();
  }

  test('who has logged in at seven gets that of today by himself', async ({ app, broker }) => {
    await openFundsAt(new Date(2027, 0, 29, 7), app, broker);
    // Kept from before the opening: a call to `limit` after it would look for the new amount.
    const ofYesterday = limit(app, broker);
    await sleepUntil(new Date(2027, 0, 29, 9, 15), app, broker);
    await expect(async () => {
      await app.clock.runFor(60_000);
      await expect(limit(app, broker)).toBeVisible({ timeout: 1000 });
    }).toPass();
    await expect(ofYesterday).toBeHidden();
  });

  test('who has logged in at five past nine asks for nothing again but prices', async ({ app, broker }) => {
    await openFundsAt(new Date(2027, 0, 29, 9, 5), app, broker);
    let before = 0;
    // The left side is read before the assignment. With 12 calls made, the first try compares 0
    // with 12 and stores 12; the next, half a second later, is true if there are still 12.
    const asksNothing = () => before === (before = broker.calls.length);
    // What a login asks for may still be on its way.
    await expect.poll(asksNothing, { intervals: [500] }).toBe(true);
    // Only the broker jumps here. The page runs on for 125 seconds, and `runFor` fires each timer
    // that falls due in them.
    broker.sleepUntil(new Date(2027, 0, 29, 9, 15));
    await app.clock.runFor(5_000);
    await app.clock.runFor(60_000);
    await app.clock.runFor(60_000);
    // Comparing the names, not just their number, lets a failure show what was asked for.
    expect(broker.calls.slice(before)).toEqual([]);
  });
});
