import type { Page } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import { watchListsOf } from '../practice/accounts/watchLists';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { button } from './controls';
import { logIn, skipTour } from './users';

/** On this Thursday contracts expire. */
const thursday = new Date(2027, 0, 28, 14);
const friday = new Date(2027, 0, 29, 9, 30);

const started = Date.now();
const now = () => new Date(thursday.getTime() + Date.now() - started);

test.use({ brokerOptions: { updatesPerSecond: 0, now } });
test.beforeEach(async ({ page }) => {
  await skipTour(page);
  await page.clock.install({ time: now() });
});

/** The phone lies there with the app open, and the broker keeps the session. */
async function sleepUntil(morning: Date, app: Page, broker: Broker): Promise<void> {
  const evening = await app.evaluate(() => Date.now());
  broker.sleepUntil(morning);
  await app.clock.fastForward(morning.getTime() - evening);
}

const rows = (app: Page, name = 'Watchlist') =>
  app.getByRole('list', { name, exact: true }).getByRole('listitem');

test('a watch list no longer has the contracts that have expired', async ({ app, broker }) => {
  const futures = broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter(({ segment, symbol }) => segment === segments.C_V_NSE_DERIVATIVES && symbol === 'CALDERA');
  watchListsOf(broker.clients[0]!, broker.market)[0]!.scrips.push(...futures.slice(0, 2));
  await logIn(app);
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, 'TECH').click();
  const contracts = rows(app).filter({ hasText: 'CALDERA' });
  await expect(contracts).toHaveText([/28 Jan/i, /25 Feb/i]);
  await sleepUntil(friday, app, broker);
  await expect(contracts).toHaveText([/25 Feb/i]);
  await contracts.click();
  await button(app, 'Buy').click();
});

test('a quote begins anew, and a contract that has expired can not be bought', async ({ app, broker }) => {
  const quote = broker.market.find('CALDERA', segments.C_V_NSE_DERIVATIVES);
  watchListsOf(broker.clients[0]!, broker.market)[0]!.scrips.push(quote.instrument);
  await logIn(app);
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, 'TECH').click();
  await rows(app).filter({ hasText: 'CALDERA' }).getByRole('button').first().click();
  await button(app, 'Quote').click();
  await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
  await app.waitForTimeout(500);
  await app.screenshot({ path: '/tmp/q1.png' });
  await sleepUntil(friday, app, broker);
  await app.waitForTimeout(1000);
  await app.screenshot({ path: '/tmp/q2.png' });
  await button(app, 'Buy').click();
  await app.waitForTimeout(1000);
  await app.screenshot({ path: '/tmp/q3.png' });
});

test('q2', async ({ app, broker }) => {
  await logIn(app);
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, 'TECH').click();
  await rows(app).filter({ hasText: 'JALTECH' }).getByRole('button').first().click();
  await button(app, 'Quote').click();
  await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
  await app.waitForTimeout(500);
  await app.screenshot({ path: '/tmp/r1.png' });
  await sleepUntil(friday, app, broker);
  await app.waitForTimeout(1000);
  await app.screenshot({ path: '/tmp/r2.png' });
});
