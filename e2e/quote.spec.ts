/*
 * Walks through the quote screen, once as a client who goes from a share to its future and an
 * order, once as a guest who arrives from an index. Visitor and tour are settled before the
 * address is opened. The tests wait for something visible on one tab before they turn to the next,
 * so each step starts from a loaded screen.
 */
import { expect, test } from './app';
import { button } from './controls';
import { beGuest, logIn, skipTour } from './users';

test('a client sees a share whole, goes on to its future, and buys that', async ({ page: app, broker }) => {
  await skipTour(app);
  await app.goto(broker.address);
  await logIn(app);
  await app.getByRole('button', { name: /ASTERA/ }).click();
  await button(app, 'Quote').click();
  const tab = (name: string) => app.getByRole('tab', { name, exact: true });
  await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
  await tab('Details').click();
  await expect(app.getByText('Pivot point')).toBeVisible();
  await tab('Scrip Info').click();
  await expect(app.getByText('INE100A01010')).toBeVisible();
  await tab('News').click();
  await expect(app.getByText('Astera Laboratories gets approval for its new plant')).toBeVisible();

  await button(app, 'BSE').click();
  // The exchange must have switched before the test goes on to the contracts.
  await expect(button(app, 'BSE')).toHaveAttribute('aria-pressed', 'true');
  await app.getByRole('button', { name: 'FNO' }).click();
  await button(app, 'Show contract').click();
  await expect(app.getByText(/Spot/)).toBeVisible();
  await button(app, 'Favourite').click();
  await button(app, 'Buy').click();
  await expect(app.getByRole('heading', { name: 'Order' })).toBeVisible();
  // Several places on the screen may name the future; the last match is taken.
  await expect(app.getByText(/FUT/).last()).toBeVisible();
  await button(app, 'Close').click();
  // Closing the order returns to the same quote, with the favourite kept and the News tab still
  // chosen.
  await expect(button(app, 'Favourite')).toHaveAttribute('aria-pressed', 'true');
  await expect(tab('News')).toHaveAttribute('aria-selected', 'true');
});

test.describe('with an untidy broker', () => {
  test.use({ isBrokerUntidy: true, brokerOptions: { settings: { vendorPricesBeforeLogin: true } } });

  test('a guest reads about a company of an index, and sees its chart', async ({ page: app, broker }) => {
    await beGuest(app);
    await app.goto(broker.address);
    await app.getByRole('tab', { name: 'Toppers' }).click();
    await app
      .getByRole('button', { name: /Nifty 50/ })
      .first()
      .click();
    await app.getByRole('button', { name: /ASTERA/ }).click();
    const tab = (name: string) => app.getByRole('tab', { name, exact: true });
    await tab('Company OverView').click();
    await expect(app.getByText('Pharmaceuticals').first()).toBeVisible();
    // Checked after the company's data has appeared, so the tab is not merely late.
    await expect(tab('Mutual Fund Holdings')).toBeHidden();
    await tab('Scrip Info').click();
    await expect(app.getByText('INE100A01010')).toBeVisible();
    await tab('Chart').click();
    // The figure's name carries symbol and period, which proves that the chart belongs to this
    // share.
    await expect(app.getByRole('figure', { name: 'Line chart of ASTERA, Intraday' })).toBeVisible();
  });
});
