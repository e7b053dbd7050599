/*
 * Follows a client through the tools outside plain trading: the option calculator, the span
 * margin, the branch finder and the scanners. The first test visits them in one session, so the
 * menu and the screens carry their state from one tool to the next. The second repeats branches
 * and scanners against a broker with long lists and awkward names. Both end in an order form
 * opened from a scan result, and neither sends the order.
 */
import { expect, test } from './app';
import { button, field, screenTitle } from './controls';
import { logIn, openFromMenu, openMenu, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

test('a client trades what a scan has found, works out an option and finds a branch', async ({ app }) => {
  await logIn(app);
  const openTool = async (group: string, name: string) => {
    const menu = await openMenu(app);
    const entry = menu.getByText(name, { exact: true });
    // An entry of a closed group lies inside an inert element. The group is tapped just in that
    // case, because “Tools” is visited three times and may still be open from the visit before.
    if (await entry.evaluate((element) => !!element.closest('[inert]'))) await menu.getByText(group).click();
    await entry.click();
    await expect(screenTitle(app, name)).toBeVisible();
  };

  await openTool('Tools', 'Option value');
  const option = { 'Spot Price': '100', 'Strike Price': '100', Volatility: '20', 'Interest Rate': '10' };
  for (const [name, value] of Object.entries(option)) await field(app, name).fill(value);
  await field(app, 'Dividend Yield').fill('0');
  await field(app, 'Days Until Expiration').fill('365');
  await button(app, 'Calculate').click();
  // The two values differ by 9.5162, which is 100 − 90.4837: the parity of a call and a put at the
  // same strike, over 365 days at 10% with no dividend.
  await expect(app.getByRole('row', { name: 'Theoretical value 13.2668 3.7506' })).toBeVisible();

  await openTool('Tools', 'Span margin');
  await app.getByLabel('Market').selectOption('OPTION');
  await field(app, 'Symbol').fill('BANKNIFTY');
  await app.getByRole('list', { name: 'Results' }).getByRole('button').first().click();
  await button(app, 'Calculate').click();
  // The amounts are held to their form, two figures side by side, and not to a value.
  await expect(app.getByRole('row', { name: /^Total margin [\d,.]+ [\d,.]+$/ })).toBeVisible();

  await openTool('Help and information', 'Branches');
  await app.getByRole('button', { name: /^City/ }).click();
  await app.getByRole('option', { name: 'Nashik' }).click();
  await button(app, 'Old Market').click();
  // The link drops the spaces that the visible number has.
  await expect(app.getByRole('link', { name: '020 5550 1400' })).toHaveAttribute('href', 'tel:02055501400');

  await openTool('Tools', 'Scanners');
  await button(app, 'Volume shockers').click();
  const found = app.getByRole('list', { name: 'Volume shockers' });
  await found.getByRole('button').first().click();
  await button(app, 'Buy').click();
  await expect(field(app, 'Price')).not.toHaveValue('');
  await button(app, 'Close').click();
  // Closing the form must lead back to the results, not to an empty scanner.
  await expect(found).toBeVisible();
});

test.describe('with a broker of a real size', () => {
  test.use({ isBrokerUntidy: true, brokerOptions: { updatesPerSecond: 0 } });

  test('a client finds a branch among two hundred cities, scans a sector with a "/" in its name, and buys on BSE', async ({
    app,
  }) => {
    await logIn(app);
    await openFromMenu(app, 'Help and information', 'Branches');
    await button(app, /^City/).click();
    const cities = app.getByRole('listbox', { name: 'City' }).getByRole('option');
    await expect(cities).toHaveCount(200);
    // The tenth city has to be in view at once, so a list that opens as a sliver fails here.
    await expect(cities.nth(9)).toBeInViewport();
    await cities.last().click();
    await expect(button(app, /^City/)).toContainText('Gangatal');

    await openFromMenu(app, 'Tools', 'Scanners');
    await app.getByLabel('Exchange').selectOption('NSE Sector');
    // A "/" separates the parts of an address, so this sector tests that the name reaches the
    // broker whole.
    await app.getByLabel('Index or sector').selectOption('OIL/GAS');
    await button(app, 'Volume shockers').click();
    const found = app.getByRole('list', { name: 'Volume shockers' });
    await expect(found).toContainText('GANGOTRI');

    await app.getByLabel('Exchange').selectOption('BSE All');
    await found.getByRole('button').first().click();
    await button(app, 'Buy').click();
    await expect(field(app, 'Price')).not.toHaveValue('');
    // `exact` keeps “BSE All” from passing for the exchange of the order.
    await expect(app.getByText('BSE', { exact: true })).toBeVisible();
  });
});
