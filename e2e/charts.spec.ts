import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, field } from './controls';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

const chart = (app: Page, name: string) => app.getByRole('figure', { name, exact: true });

/** From the menu of the open row. */
async function goToChart(app: Page): Promise<void> {
  await button(app, 'More').click();
  await button(app, 'Chart').click();
}

async function openChart(app: Page, symbol = 'ASTERA'): Promise<void> {
  const rows = app.getByRole('list', { name: 'Watchlist', exact: true }).getByRole('listitem');
  await rows.filter({ hasText: symbol }).getByRole('button').first().click();
  await goToChart(app);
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
  const year = chart(app, 'Candle chart of ASTERA, 1Y');
  await year.hover();
  await expect(app.locator('output')).toHaveText(/^\d\d \w{3} \d{4} {3}O [\d,.]+ {2}H [\d,.]+ {2}L/);
  const inTheMiddle = await app.locator('output').textContent();
  await year.hover({ position: { x: 9, y: 99 } });
  await expect(app.locator('output')).not.toHaveText(inTheMiddle!);

  await button(app, 'Buy').click();
  await expect(field(app, 'Price')).toHaveValue(/^1900\.0/);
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

test.describe('with the outside chart page', () => {
  test.use({ brokerOptions: { updatesPerSecond: 0, configuration: { CHART_IQ_DISPLAY_FLAG: '1' } } });
  // A browser for tests keeps nothing for pages of other sites.
  test.beforeEach(({ broker }) => {
    broker.configuration.APP_CHART_URL = `${broker.address}charts/?`;
  });

  test('a quote has the line alone, and asks for it again', async ({ app, broker }) => {
    await logIn(app);
    broker.faults.plan('GetChartDataApps', 'refused', { times: 1 });
    await app.getByRole('button', { name: /ASTERA/ }).click();
    await button(app, 'Quote').click();
    await app.getByRole('tab', { name: 'Chart', exact: true }).click();
    const page = app.frameLocator('iframe');
    await page.getByRole('button', { name: 'Retry' }).click();
    await expect(page.getByRole('figure', { name: 'Chart of ASTERA' })).toBeVisible();
    await expect(page.getByRole('status')).toBeHidden();
    await expect(page.getByRole('button')).toHaveCount(0);
  });

  test('a client reads indicators, keeps them as a template and sells from there', async ({
    app,
    broker,
  }) => {
    await logIn(app);
    await openChart(app);
    const page = app.frameLocator('iframe');
    await expect(page.getByRole('figure', { name: 'Chart of ASTERA' })).toBeVisible();
    // Else the bar under the mouse is told, not the last one.
    await app.mouse.move(0, 0);
    const close = page.locator('.values');
    await expect(close).toContainText(/C [\d,]+\.\d\d/);
    broker.market.trade(broker.market.find('ASTERA', 1), 190_000);
    await expect(close).toContainText('C 1,900.00');

    await page.getByRole('button', { name: 'Indicators' }).click();
    await page.getByLabel('Indicator', { exact: true }).selectOption('Bollinger Bands');
    await page.getByLabel('Std. Deviation').fill('12');
    await page.getByRole('button', { name: 'Add', exact: true }).click();
    await expect(page.getByText('Std. Deviation: value range is [1-10].')).toBeVisible();
    await page.getByLabel('Std. Deviation').fill('3');
    await page.getByRole('button', { name: 'Add', exact: true }).click();
    const bands = page.getByRole('button', { name: 'Bollinger Bands (20 3.00)' });
    await expect(bands).toBeVisible();

    await page.getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: 'Save indicators as a template' }).click();
    await page.getByLabel('Name', { exact: true }).fill('Swing');
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await bands.click();
    await page.getByRole('button', { name: 'Delete', exact: true }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await expect(bands).toBeHidden();

    // A template outlives the page. The row that the chart was opened from is still open.
    await button(app, 'Back').click();
    await goToChart(app);
    await page.getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: 'Templates', exact: true }).click();
    await page.getByRole('radio', { name: 'SWING' }).check();
    await page.getByRole('button', { name: 'Load' }).click();
    await expect(bands).toBeVisible();

    await button(app, 'Sell').click();
    await expect(choice(app, 'Sell')).toBeChecked();
  });
});
