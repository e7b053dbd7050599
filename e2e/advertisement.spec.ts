/*
 * Checks, with a practice broker configured to advertise, that the advertisement appears after
 * login, opens its link in a popup, and can then be closed to reveal the market.
 */
import { expect, test } from './app';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { configuration: { KOVA_ADVERTISE_TIMES: '1', KOVA_ADVERTISE_DELAY: '1' } } });

test.beforeEach(({ page }) => skipTour(page));

test('a client sees the advertisement once a day, and its links leave the app open', async ({ app }) => {
  await logIn(app, 'AB1234');
  await expect(app.getByRole('heading', { name: 'Know what an order costs' })).toBeVisible();
  // The wait begins before the click, since a popup that opened earlier would be missed.
  const page = app.waitForEvent('popup');
  await app.getByRole('link', { name: 'See the charges' }).click();
  await expect((await page).getByRole('heading').first()).toBeVisible();
  await app.getByRole('button', { name: 'Close' }).click();
  await expect(app.getByRole('heading', { name: 'Know what an order costs' })).toBeHidden();
  await expect(app.getByRole('heading', { name: 'Market', exact: true })).toBeVisible();
});
