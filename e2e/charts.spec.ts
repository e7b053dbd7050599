import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, field } from './controls';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

const chart = (app: Page, name: string) => app.getByRole('img', { name, exact: true });

async function openChart(app: Page, symbol = 'ASTERA'): Promise<void> {
  const rows = app.getByRole('list', { name: 'Watch list', exact: true }).getByRole('listitem');
  await rows.filter({ hasText: symbol }).getByRole('button').first().click();
  await button(app, 'Chart').click();
}

async function choose(app: Page, list: RegExp, option: string): Promise<void> {
  await app.getByRole('button', { name: list }).click();
  await app.getByRole('option', { name: option }).click();
}

test('a client reads a scrip’s prices of today and of earlier days, and buys from there', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openChart(app);
  const today = chart(app, 'Line chart of ASTERA, Intraday');
  await today.hover();
  await expect(app.locator('output')).toHaveText(/^\d\d:\d\d:\d\d {3}1,[78]\d\d\.\d\d$/);
  broker.market.trade(broker.market.find('ASTERA', 1), 190_000);
  await expect(app.getByText('1,900.00')).toBeVisible();

  await choice(app, 'Historic').click();
  await choose(app, /^Range/, '1Y');
  await choose(app, /^Chart type/, 'Candle');
  await chart(app, 'Candle chart of ASTERA, 1Y').hover();
  await expect(app.locator('output')).toHaveText(/^\d\d \w{3} \d{4} {3}O [\d,.]+ {2}H [\d,.]+ {2}L/);

  await button(app, 'Buy').click();
  await expect(field(app, 'Price')).toHaveValue('1900.00');
  await button(app, 'Close').click();
  await expect(today).toBeVisible();
});

test('a chart that does not come can be asked for again', async ({ app, broker }) => {
  await logIn(app);
  broker.faults.plan('GetChartDataApps', 'refused', { times: 1 });
  await openChart(app);
  await button(app, 'Retry').click();
  await expect(chart(app, 'Line chart of ASTERA, Intraday')).toBeVisible();
});
