import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { openOrderForm, share } from './orders';
import { logIn, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

const field = (app: Page, name: string) => app.getByRole('textbox', { name, exact: true });
const choose = (app: Page, name: string) => app.getByRole('radio', { name, exact: true }).click();
const button = (app: Page, name: string | RegExp) => app.getByRole('button', { name });

/** Through the question that may stand before the confirmation. */
async function review(app: Page): Promise<void> {
  await button(app, /^Review/).click();
  const confirmation = app.getByRole('heading', { name: 'Place this order?' });
  const question = app.getByText('under surveillance');
  await expect(confirmation.or(question)).toBeVisible();
  if (await question.isVisible()) await button(app, 'OK').click();
  await expect(confirmation).toBeVisible();
}

test('a client buys a share at market', async ({ app, broker }) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await field(app, 'Quantity').fill('25');
  await choose(app, 'Market');
  await review(app);
  await expect(app.getByText('At market', { exact: true })).toBeVisible();
  await button(app, 'Buy 25 BRIGHTWAY').click();
  await expect(app.getByRole('heading', { name: 'Order executed' })).toBeVisible();
  expect(broker.desk.orders).toMatchObject([{ side: 'buy', quantity: 25, status: 'executed' }]);
});
