import type { Locator } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import { expect, test } from './app';
import { button, choice, field, swipeFrom } from './controls';
import { future, openOrderForm, share } from './orders';
import { logIn, openFromMenu, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(async ({ page, broker }) => {
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
});

const colourOf = (element: Locator) => element.evaluate((it) => getComputedStyle(it).backgroundColor);

test.describe('on the smallest phone', () => {
  test.use({ viewport: { width: 320, height: 568 } });

  test('a price of more than a lakh is seen whole', async ({ page, broker }) => {
    const showWhole = async (price: Locator) => {
      await price.fill('109854.45');
      await price.scrollIntoViewIfNeeded();
      await expect(price).toBeInViewport({ ratio: 1 });
      // Until the app's own font is there, another stands in.
      const hidden = () => price.evaluate((it) => it.scrollWidth - it.clientWidth);
      await expect.poll(hidden).toBeLessThanOrEqual(0);
    };
    await openOrderForm(page, share(broker, 'BUY', 'ASTERA'));
    await showWhole(field(page, 'Price'));
    const index = future(broker, 'NSE', segments.C_V_NSE_DERIVATIVES, 'NIFTY');
    await openOrderForm(page, index, 'Main.MultiLegOE');
    await showWhole(page.getByRole('region', { name: 'Leg 2' }).getByLabel('Price'));
  });
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('large numbers of the market depth stand apart', async ({ page, broker }) => {
    const [best] = broker.market.find('ASTERA', segments.C_V_NSE_CASH).bids;
    Object.assign(best!, { quantity: 12_345_678, orders: 1234 });
    await page.getByRole('button', { name: /ASTERA/ }).click();
    await button(page, 'Quote').click();
    const cells = page.getByRole('row').filter({ hasText: '1,23,45,678' }).getByRole('cell');
    await expect(cells.filter({ hasText: '1,23,45,678' })).toBeVisible();
    const distances = () =>
      cells.evaluateAll((all) => {
        const texts = all.map((cell) => {
          const range = document.createRange();
          range.selectNodeContents(cell);
          return range.getBoundingClientRect();
        });
        const seen = texts.filter(({ width }) => width > 0).sort((one, other) => one.x - other.x);
        return seen.slice(1).map(({ left }, index) => left - seen[index]!.right);
      });
    await expect.poll(async () => Math.min(...(await distances()))).toBeGreaterThan(3);
  });
});

test.describe('on a laptop whose browser shows pages larger', () => {
  test.use({ viewport: { width: 800, height: 360 }, hasTouch: false });

  test('the shortcuts are there', async ({ page }) => {
    const shortcuts = page.getByRole('navigation', { name: 'Shortcuts' }).getByRole('button');
    await expect(shortcuts.last()).toBeInViewport({ ratio: 1 });
  });
});

test.describe('on a desk', () => {
  test.use({ viewport: { width: 1440, height: 900 } });

  test('forms stand in one place, above their buttons', async ({ page }) => {
    /** In the middle of what the shortcuts leave free. Screens slide there. */
    const expectInPlace = (element: Locator) =>
      expect
        .poll(async () => {
          const { x, width } = (await element.boundingBox())!;
          return { x, width };
        })
        .toEqual({ x: 522, width: 480 });
    await openFromMenu(page, 'Tools', 'Option value');
    await expectInPlace(page.locator('form'));
    await expectInPlace(page.locator('ion-footer .buttons'));
    await openFromMenu(page, 'Transfers', 'Transfer funds');
    await expectInPlace(button(page, 'Pay'));
  });
});

test('a price alert that goes off covers nothing of an order', async ({ page, broker }) => {
  await page.getByRole('button', { name: /ASTERA/ }).click();
  await button(page, 'Alert').click();
  await page.getByLabel('With', { exact: true }).selectOption('Use Value');
  await field(page, 'Value').fill('2500');
  await field(page, 'Remark :').fill('sell');
  await button(page, 'Add Alert').click();
  await button(page, 'OK').click();
  await openOrderForm(page, share(broker, 'BUY', 'ASTERA'));
  await expect(choice(page, 'Buy')).toBeVisible();
  broker.market.trade(broker.market.find('ASTERA', segments.C_V_NSE_CASH), 250_000);
  const notice = await page.getByRole('status').filter({ hasText: '>= 2500' }).boundingBox();
  const form = await page.locator('form').boundingBox();
  expect(notice!.y + notice!.height).toBeLessThanOrEqual(form!.y);
});

test('who has the device choose the colours sees what is chosen', async ({ page, broker }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await openOrderForm(page, share(broker, 'SELL', 'ASTERA'));
  await expect(choice(page, 'Sell')).toBeChecked();
  expect(await colourOf(choice(page, 'Sell'))).not.toBe(await colourOf(choice(page, 'Buy')));
});

test('who draws more indices into sight keeps the list below them', async ({ page }) => {
  const index = page.getByRole('button', { name: /^SENSEX/ }).first();
  const before = (await index.boundingBox())!;
  await swipeFrom(page, { x: before.x + 60, y: before.y + 20 }, { x: -120, y: 0 });
  await expect.poll(async () => (await index.boundingBox())!.x).toBeLessThan(before.x);
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Watchlist');
});
