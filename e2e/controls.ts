import { expect, type Page } from '@playwright/test';

/** Controls by the whole name that people hear or read. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
export const choice = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
export const shortcut = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name });

export const screenTitle = (page: Page, name: string) =>
  page.getByRole('heading', { name, level: 1, exact: true });

/** Texts of the rows alone: the ticker shows the same prices. */
export const inRow = (page: Page, text: string) =>
  page.getByRole('listitem').getByText(text, { exact: true });

/** What the result screen says of an order. */
export const outcome = (page: Page, text: string | RegExp) =>
  expect(page.getByRole('heading', { name: text })).toBeVisible();
