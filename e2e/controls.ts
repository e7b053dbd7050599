import { expect, type Locator, type Page } from '@playwright/test';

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

/**
 * A thumb that goes on tapping where a button stands now. On a phone each tap is a first one, and this machine may be
 * slower than a thumb: the page is told how many milliseconds after the first one a tap comes.
 */
export async function thumbAt(page: Page, target: Locator) {
  // No dialog that closed before has a part in it.
  await page.waitForTimeout(600);
  const start = await page.evaluate(() => {
    Object.defineProperty(UIEvent.prototype, 'detail', { value: 1, configurable: true });
    return performance.now();
  });
  const { x, y, width, height } = (await target.boundingBox())!;
  return async (after?: number) => {
    await page.evaluate(
      (value) => {
        if (value) Object.defineProperty(Event.prototype, 'timeStamp', { value, configurable: true });
      },
      after && start + after,
    );
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  };
}

interface Point {
  x: number;
  y: number;
}

export async function swipeFrom(page: Page, from: Point, by: Point): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const points = [0, 0.5, 1].map((part) => ({ x: from.x + by.x * part, y: from.y + by.y * part }));
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [points[0]!] });
  for (const point of points) {
    await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
  }
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
