/*
 * Follows a client, and at the end a guest, through the market information of the app: news,
 * institutional activity, corporate actions, fund dividends and prices. Failures are switched on
 * at the practice broker and end before a retry, so that each test sees both the notice and the
 * recovery. `rows` reads whatever list is on the screen in front.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, screenTitle } from './controls';
import { beGuest, logIn, openFromMenu, openMenu, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0, settings: { vendorPricesBeforeLogin: true } } });
test.beforeEach(({ page }) => skipTour(page));

/**
 * Ionic keeps earlier pages in the document and marks them `aria-hidden`. Without this filter,
 * their rows would be counted too.
 */
const rows = (app: Page) => app.locator('.ion-page:not([aria-hidden]) ion-content').getByRole('listitem');
const tab = (app: Page, name: string) => app.getByRole('tab', { name });

test('a client reads what companies announce, on either exchange and page by page', async ({ app }) => {
  await logIn(app);
  await openFromMenu(app, 'Market', 'News and events');
  await rows(app).filter({ hasText: 'Astera' }).getByRole('button').click();
  await expect(app.getByText('The limited review report is enclosed.')).toBeVisible();
  await expect(rows(app).filter({ hasText: 'Vindhya' })).toHaveCount(0);
  await choice(app, 'BSE').click();
  await expect(app.getByText('The limited review report is enclosed.')).toBeHidden();
  await expect(async () => {
    // The wheel acts where the mouse is, so it is first moved over the list.
    await app.mouse.move(180, 500);
    await app.mouse.wheel(0, 3000);
    // The next page of news may need several turns of the wheel. The short timeout ends a try
    // quickly, so that `toPass` can scroll again.
    await expect(rows(app).filter({ hasText: 'Vindhya' }).first()).toBeVisible({ timeout: 500 });
  }).toPass();
  await tab(app, 'Sector News').click();
  await button(app, /^Sector: /).click();
  await app.getByRole('option', { name: 'Banks and finance' }).click();
  await rows(app).filter({ hasText: 'Harbour Bank Ltd plans to grow' }).getByRole('button').click();
  await expect(app.getByText('Work begins in April.')).toBeVisible();
});

test('a list that the vendor did not give is asked for again', async ({ app, broker }) => {
  await logIn(app);
  // Planned after the login and for one answer only, so that the list opened next gets the
  // nonsense and its retry doesn't.
  broker.faults.plan('vendor', 'nonsense', { times: 1 });
  await openFromMenu(app, 'Market', 'Institutional activity');
  await button(app, 'Retry').click();
  await expect(rows(app).first()).toContainText('Cumulative Net Investment');
  await tab(app, 'DII').click();
  await expect(app.getByText('Buy value').first()).toBeVisible();
});

test('a kind of corporate action that did not come hides none of the others', async ({ app, broker }) => {
  // While this is set, the bonus issues fail to load but the dividends still come. It is cleared
  // before the retry, which then has to bring the missing kind.
  broker.isUntidy = true;
  await logIn(app);
  await openFromMenu(app, 'Market', 'News and events');
  await tab(app, 'Corporate Actions').click();
  await choice(app, 'Month').click();
  const notice = app.getByText('Could not be loaded: Bonus');
  await expect(notice).toBeVisible();
  await expect(rows(app).first()).toContainText('Dividend');
  broker.isUntidy = false;
  await button(app, 'Retry').first().click();
  await expect(notice).toBeHidden();
  await expect(rows(app).filter({ hasText: 'Bonus issue' }).first()).toBeVisible();
});

test('the dividends of a fund are found by its house and scheme', async ({ app }) => {
  await logIn(app);
  await openFromMenu(app, 'Market', 'Mutual funds');
  await button(app, /^Fund house: /).click();
  await app.getByRole('option', { name: 'Narmada Mutual Fund' }).click();
  await tab(app, 'Dividend').click();
  await expect(app.getByText('No Data Found!')).toBeVisible();
  // The scheme shown first has no dividends, so the empty notice comes before another one is
  // chosen.
  await button(app, /^Scheme: Narmada/).click();
  await app
    .getByRole('option', { name: /Income/ })
    .first()
    .click();
  await expect(rows(app)).toHaveCount(4);
  await expect(rows(app).first()).toContainText('15.00%');
});

test('a guest sees the prices of the vendor until he logs in', async ({ page, broker }) => {
  await beGuest(page);
  // Prices are given in hundredths: 190,000 is shown as 1,900.00.
  broker.market.trade(broker.market.find('ASTERA', 1), 190_000);
  await page.goto(broker.address);
  await tab(page, 'Toppers').click();
  await expect(rows(page).filter({ hasText: 'ASTERA' })).toContainText('1,900.00');
  // Nothing is reloaded after this second trade, so the guest's list has to fetch the new price by
  // itself.
  broker.market.trade(broker.market.find('ASTERA', 1), 191_000);
  await expect(rows(page).filter({ hasText: 'ASTERA' })).toContainText('1,910.00');

  const menu = await openMenu(page);
  await expect(menu.getByText('Institutional activity')).toHaveCount(0);
  // It hears the keyboard once it has the focus.
  await expect(menu).toBeFocused();
  await page.keyboard.press('Escape');
  // The menu has such a button too, until it has closed.
  await expect(button(page, 'Menu')).toBeFocused();
  await button(page, 'Log in').click();
  await logIn(page);
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await expect(rows(page).filter({ hasText: 'ASTERA' }).first()).toContainText('1,910.00');
  // Counts the requests to the vendor so far. After the login this number must stop growing.
  const asked = () => broker.calls.filter((call) => call.startsWith('vendor/')).length;
  // What was asked before the login may still arrive.
  await expect(async () => {
    const before = asked();
    // Long enough for a list that still asked regularly to give itself away. A late request spoils
    // one try only, and the 15 seconds leave room for further ones.
    await page.waitForTimeout(3500);
    expect(asked()).toBe(before);
  }).toPass({ timeout: 15_000 });
});
