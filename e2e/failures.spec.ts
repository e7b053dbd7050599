import type { BrowserContext, Page } from '@playwright/test';
import * as reasons from '@/core/constants/logOff';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { openOrderForm, share } from './orders';
import { logIn, openMenu, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(async ({ page }) => {
  await skipTour(page);
  await page.clock.install();
});

const button = (app: Page, name: string | RegExp) => app.getByRole('button', { name, exact: true });
const field = (app: Page, name: string) => app.getByRole('textbox', { name, exact: true });
const shortcut = (app: Page, name: string) => app.getByRole('navigation').getByRole('button', { name });
const outcome = (app: Page, text: string) => expect(app.getByRole('heading', { name: text })).toBeVisible();
const minute = 60_000;

/** Trades a share so many rupees above its last price, and returns the new one as the screens write it. */
function trade({ market }: Broker, symbol: string, rupees: number): string {
  const quote = market.find(symbol, 1);
  market.trade(quote, quote.last + rupees * 100);
  return (quote.last / 100).toLocaleString('en-IN', { minimumFractionDigits: 2 });
}

async function offline(app: Page, context: BrowserContext, milliseconds: number, meanwhile = () => {}) {
  await context.setOffline(true);
  await expect(app.getByText('Your device is offline.')).toBeVisible();
  await expect(app.getByText('Offline: prices stand still').last()).toBeVisible();
  meanwhile();
  await app.clock.fastForward(milliseconds);
  await context.setOffline(false);
  await expect(app.getByText('Your device is offline.')).toBeHidden();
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
    await field(app, 'User id').fill('AB1234');
    await app.getByLabel('Password', { exact: true }).fill('Practice1!');
    await offline(app, context, milliseconds);
    await button(app, 'Log in').click();

    await expect(app.getByText('ASTERA', { exact: true })).toBeVisible();
    let price = '';
    await offline(app, context, milliseconds, () => (price = trade(broker, 'ASTERA', 7)));
    await expect(app.getByText(price)).toBeVisible();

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
    await offline(app, context, milliseconds, () => desk.cancel(desk.orders[0]!));
    await shortcut(app, 'Orders').click();
    await expect(app.getByText('No open orders.')).toBeVisible();
    expect(desk.orders).toHaveLength(1);
  });
}
