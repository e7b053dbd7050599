import type { Page } from '@playwright/test';
import { markup } from '../practice/hostile';
import { expect, test } from './app';
import { logIn, openMenu, screenTitle, skipTour } from './users';

test.use({ brokerOptions: { hostile: true, history: true } });

/** All that must never happen, whatever a server sends. */
const faults: string[] = [];

test.beforeEach(async ({ page }) => {
  faults.length = 0;
  page.on('dialog', (dialog) => {
    faults.push(`a dialog: ${dialog.message()}`);
    void dialog.dismiss();
  });
  page.on('pageerror', (error) => faults.push(`an error: ${error.stack}`));
  page.on('console', (message) => {
    if (/Content Security Policy/.test(message.text())) faults.push(message.text());
  });
  await skipTour(page);
});

test.afterEach(async ({ page }) => {
  await expect(page.locator('planted-text')).toHaveCount(0);
  expect(faults).toEqual([]);
});

const button = (app: Page, name: string | RegExp) => app.getByRole('button', { name });

test('a client trades while names and captions are markup', async ({ app, broker }) => {
  await logIn(app);
  await expect(app.getByText(/^EQ · /).first()).toContainText('<planted-text>');
});
