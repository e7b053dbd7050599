/*
 * Checks the market screens: toppers, most active, indices and their constituents, the option
 * chain, the chosen indices and the view before login. Small locators find tabs, lists and rows by
 * their accessible names, and the tests act through those. Where exact prices or rankings matter,
 * the broker's own updates are switched off and the test makes the trades itself; elsewhere prices
 * may move, so patterns check just their form or leading digits.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, screenTitle, shortcut } from './controls';
import { logIn, openMenu, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

const tab = (app: Page, name: string) => app.getByRole('tab', { name, exact: true });
/**
 * Exact, because "Indices" would otherwise match "Chosen indices" as well.
 */
const list = (app: Page, name: string) => app.getByRole('list', { name, exact: true });
/**
 * The text matches by part and may fit several rows; a caller who expects more than one takes the
 * first.
 */
const rowOf = (app: Page, name: string, symbol: string) =>
  list(app, name).getByRole('listitem').filter({ hasText: symbol });

test.describe('a still market', () => {
  // With no updates of its own the market moves just by the trades made here, so exact prices and
  // counts can be expected.
  test.use({ brokerOptions: { updatesPerSecond: 0 } });

  test('gainers and losers change places as prices do, and the most active follow the exchange', async ({
    app,
    broker,
  }) => {
    await logIn(app);
    await tab(app, 'Toppers').click();
    const astera = broker.market.find('ASTERA', 1);
    // Prices are whole numbers in hundredths: 200_000 is shown as 2,000.00.
    broker.market.trade(astera, 200_000);
    await app.getByRole('radio', { name: 'Losers' }).click();
    // A list that is still empty would satisfy the count of 0 below, so a first row is awaited.
    await expect(list(app, 'Losers').getByRole('listitem').first()).toBeVisible();
    await expect(rowOf(app, 'Losers', 'ASTERA')).toHaveCount(0);
    await app.getByRole('radio', { name: 'Gainers' }).click();
    await expect(rowOf(app, 'Gainers', 'ASTERA')).toContainText('2,000.00');
    // At 1,700.00 the scrip has to leave the list while it is open, without a change of tab.
    broker.market.trade(astera, 170_000);
    await expect(rowOf(app, 'Gainers', 'ASTERA')).toHaveCount(0);

    await tab(app, 'Most Active').click();
    await expect(list(app, 'Most active')).toContainText('Val: ');
    await app.getByRole('button', { name: /^Exchange/ }).click();
    await app.getByRole('option', { name: 'MCX DERIVATIVES' }).click();
    await expect(rowOf(app, 'Most active', 'GOLDM').first()).toBeVisible();
  });

  test('an index shows its scrips; whoever comes back from one finds the index that he chose', async ({
    app,
    broker,
  }) => {
    await logIn(app);
    await list(app, 'Chosen indices')
      .getByRole('button', { name: /Nifty 50/ })
      .click();
    await expect(list(app, 'Constituents').getByRole('listitem')).toHaveCount(20);
    await app.getByRole('button', { name: /^Index: / }).click();
    // Counted from 0, this is the tenth option: the opened choice must have room for that many.
    await expect(app.getByRole('option').nth(9)).toBeInViewport();
    await app.getByRole('option', { name: 'Nifty Bank' }).click();
    await expect(list(app, 'Constituents').getByRole('listitem')).toHaveCount(2);
    // The index has two constituents. One trade sends the first up and the other sends the second
    // down, which gives the 1 advance and 1 decline expected below.
    broker.market.trade(broker.market.find('HARBOURBNK', 1), 110_000);
    broker.market.trade(broker.market.find('MERUFIN', 1), 30_000);
    await expect(app.getByRole('button', { name: '1 Advances' })).toBeVisible();
    await app.getByRole('button', { name: '1 Declines' }).click();
    await expect(list(app, 'Constituents').getByRole('listitem').first()).toContainText('MERUFIN');

    await rowOf(app, 'Constituents', 'HARBOURBNK').getByRole('button').first().click();
    await button(app, 'Buy').click();
    await expect(screenTitle(app, 'Order')).toBeVisible();
    await app.goBack();
    // Two rows instead of the 20 of Nifty 50 prove that the chosen index outlasted the way to the
    // order screen.
    await expect(list(app, 'Constituents').getByRole('listitem')).toHaveCount(2);
  });
});

test('an option is found by its strike, and each button acts on the one that is named', async ({ app }) => {
  await logIn(app);
  await button(app, 'Search').click();
  await app.getByLabel('Name or symbol').fill('nif');
  await tab(app, 'OPTION').click();
  await list(app, 'Results')
    .getByRole('button', { name: /^NIFTY/ })
    .click();
  // However many there are, those near the price are in sight.
  const call = app.getByRole('button', { name: '24800 call' });
  await expect(call).toBeInViewport();
  await call.click();
  // The price stands beside its label, so the search goes up to the parent that holds both.
  await expect(app.getByText('Spot price').locator('..')).toContainText(/24,\d{3}/);
  // Strikes are written with a comma here, "24,800", but without one in the chain, "24800 call".
  const strike = (name: string) => app.getByRole('group', { name: 'Strike' }).getByRole('button', { name });
  await expect(strike('24,800')).toBeInViewport({ ratio: 0.9 });
  await app.getByRole('radio', { name: 'PUT' }).click();
  await strike('24,700').click();
  await button(app, 'Sell').click();
  const scrip = app.getByRole('region', { name: 'Scrip' });
  await expect(scrip).toContainText('NIFTY');
  // The order screen must follow the last choice, the put at 24700, and not the call at 24800
  // through which the client came.
  await expect(scrip).toContainText(/24700.*Put/i);
});

test('a client chooses what stands over the lists, and finds it again after the next login', async ({
  app,
}) => {
  const chosen = list(app, 'Chosen indices');
  const expectGold = async () => {
    // A newly added index stands at the end.
    const last = chosen.getByRole('listitem').last();
    // What is out of sight shows no prices.
    await last.scrollIntoViewIfNeeded();
    await expect(last).toContainText(/GOLDM.*\d,\d{3}\.\d\d/);
  };
  await logIn(app);
  await expect(chosen).toContainText('Nifty IT');
  // openMenu has to be awaited first; what it resolves to is then searched, which keeps the click
  // within the menu.
  await (await openMenu(app)).getByText('Preferences', { exact: true }).click();
  await tab(app, 'Index Preference').click();
  await button(app, 'Take indices out').click();
  await button(app, 'Take out Nifty IT').click();
  await button(app, 'Yes').click();
  await app.getByRole('combobox', { name: 'Add an index' }).fill('gold');
  await app.getByRole('option', { name: 'GOLDM' }).click();
  await button(app, 'Add').click();
  await button(app, 'OK').click();
  await shortcut(app, 'Market').click();
  await expectGold();
  await expect(chosen).not.toContainText('Nifty IT');

  // The reload needs a new login, so the choice must come back from where it was kept and not from
  // the page's memory.
  await app.reload();
  await logIn(app);
  await expectGold();
  await chosen.getByRole('button', { name: /GOLDM/ }).click();
  await expect(app.getByText('Best Five')).toBeVisible();
});

test('before login the market is open to everybody, and tells whether the exchanges are', async ({ app }) => {
  await app.getByRole('button', { name: 'Menu', exact: true }).click();
  // Limited to the menu, since other buttons on the screen may be called Market too.
  await app.locator('ion-menu').getByRole('button', { name: 'Market', exact: true }).first().click();
  await expect(tab(app, 'Toppers')).toHaveAttribute('aria-selected', 'true');
  // Absence is checked after another tab has been seen, when the row of tabs is known to be there.
  await expect(tab(app, 'Watchlist')).toHaveCount(0);
  await expect(list(app, 'Gainers').getByRole('listitem').first()).toContainText(/\d\.\d\d/);
  await expect(list(app, 'Chosen indices')).toContainText(/24,\d{3}/);
  await tab(app, 'Indices').click();
  await expect(rowOf(app, 'Indices', 'Nifty Auto')).toContainText(/23,\d{3}/);
  await button(app, 'Log in').click();
  await logIn(app);
  await app.getByRole('button', { name: 'Menu', exact: true }).click();
  await app.locator('ion-menu').getByRole('button', { name: 'Market status' }).click();
  await expect(rowOf(app, 'Markets', 'NSE CASH')).toContainText(/open|close/i);
});
