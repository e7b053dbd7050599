/*
 * Plays two whole journeys through the app against a practice broker: a client's trading day, and
 * a guest whose list outlives a reload. The steps of a journey share one page and one broker, so
 * each starts on the screen, and with the orders and lists, that the step before it left. They
 * can't be reordered or run alone. `trade` moves a price at the broker, and the screen is then
 * expected to follow.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, field, inRow, outcome, shortcut } from './controls';
import { trade } from './orders';
import { openMenu, signUpAsGuest } from './users';

// With no updates of the broker's own, prices move when a test calls `trade`, which the checks for
// gain and loss rely on.
test.use({ brokerOptions: { updatesPerSecond: 0 } });

const ok = (app: Page) => button(app, 'OK').click();

/** Finds a share with the search of the market screen and asks to add it to a watch list. */
async function findAndAdd(app: Page, symbol: string): Promise<void> {
  await button(app, 'Find scrips').click();
  // Part of the symbol in small letters has to be enough: BRIGHTWAY is searched for as "brigh".
  await app.getByPlaceholder('Name or symbol').fill(symbol.slice(0, 5).toLowerCase());
  // The question that follows is left to the caller, as a client answers it with Add and a guest
  // with Yes.
  await button(app, `Add ${symbol} to a watchlist`).first().click();
}

/** Prices run across the top of the market too. */
const watchList = (app: Page) => app.getByRole('list', { name: 'Watchlist', exact: true });

test('a client trades from the first start to the logout', async ({ app, broker }) => {
  const { desk } = broker;
  const bright = (part: string | RegExp) => app.getByRole('listitem').getByText(part).first();

  await test.step('takes the tour and logs in', async () => {
    await button(app, 'Skip Intro').click();
    await field(app, 'User ID').fill('AB1234');
    await app.getByLabel('Password', { exact: true }).fill('Practice1!');
    await button(app, 'Log in').click();
    await expect(bright('ASTERA')).toBeVisible();
    // `trade` runs once, before the waiting starts; the retries look for that one result.
    await expect(inRow(app, trade(broker, 'ASTERA', 7))).toBeVisible();
  });

  await test.step('makes a watch list with a share', async () => {
    await button(app, 'Watchlist MY STOCK').click();
    await button(app, 'New list, rename, delete').click();
    await field(app, 'New list').fill('MINE');
    await button(app, 'Add').click();
    await ok(app);
    await button(app, 'Close').click();
    // Making a list does not switch to it: the button still bears the old name, and MINE has to be
    // picked.
    await button(app, 'Watchlist MY STOCK').click();
    await button(app, 'MINE').click();
    await findAndAdd(app, 'BRIGHTWAY');
    await button(app, 'Add').click();
    await ok(app);
    await button(app, 'Back').click();
    await expect(inRow(app, trade(broker, 'BRIGHTWAY', 3))).toBeVisible();
  });

  await test.step('buys it at market', async () => {
    await watchList(app).getByText('BRIGHTWAY', { exact: true }).click();
    await button(app, 'Buy').click();
    await field(app, 'Quantity').fill('10');
    await choice(app, 'Market').click();
    await button(app, 'Review buy order').click();
    // The button names quantity and share, so a review of any other order fails here.
    await button(app, 'Buy 10 BRIGHTWAY').click();
    await outcome(app, 'Order executed');
    await button(app, 'Order book').click();
    // The count in the tab's name requires that the client starts the day without completed
    // orders.
    await app.getByRole('tab', { name: 'Completed 1' }).click();
    await expect(app.getByText('Executed')).toBeVisible();
  });

  await test.step('sees the position gain and lose', async () => {
    await shortcut(app, 'Positions').click();
    trade(broker, 'BRIGHTWAY', 10);
    await expect(app.getByText(/^\+₹/)).toBeVisible();
    // The fall is larger than the rise before it, so the position ends in loss and not back at
    // zero.
    trade(broker, 'BRIGHTWAY', -30);
    // This is the true minus sign, not a hyphen, which would not match.
    await expect(app.getByText(/^−₹/)).toBeVisible();
  });

  await test.step('sells at a limit, modifies the order and cancels it', async () => {
    await shortcut(app, 'Market').click();
    // No share is picked here: the market still shows the one opened for buying.
    await button(app, 'Sell').click();
    await field(app, 'Quantity').fill('10');
    // The limit has to stay above the market price, or the order would execute at once and leave
    // nothing to modify.
    await field(app, 'Price').fill('450');
    await button(app, 'Review sell order').click();
    await button(app, 'Sell 10 BRIGHTWAY').click();
    await outcome(app, 'Order placed');
    await button(app, 'Order book').click();
    await bright('BRIGHTWAY').click();
    await button(app, 'Modify').click();
    await field(app, 'Price').fill('455');
    await button(app, 'Review changes').click();
    await button(app, 'Change the order').click();
    await outcome(app, 'Order changed');
    await button(app, 'Order book').click();
    // Finding the order by its new price proves that the change has reached the book.
    await bright('455.00').click();
    await button(app, 'Cancel').click();
    await button(app, 'Yes').click();
    await expect(app.getByText('No open orders.')).toBeVisible();
    // Prices at the desk are in paise: 455 × 100 = 45500. This check does not retry, so it has to
    // come after the wait for the empty book.
    expect(desk.orders.at(-1)).toMatchObject({ price: 45500, status: 'cancelled' });
  });

  await test.step('converts the position and squares it off', async () => {
    await shortcut(app, 'Positions').click();
    await bright('BRIGHTWAY').click();
    await button(app, 'Convert').click();
    await button(app, 'Submit').click();
    await expect(app.getByText('Position conversion request sent')).toBeVisible();
    await ok(app);
    await expect(app.getByText('Position Converted')).toBeVisible();
    await ok(app);
    await expect(app.getByText(/Margin/)).toBeVisible();
    await bright('BRIGHTWAY').click();
    await button(app, 'Square off').click();
    // Squaring off fills in the form itself: nothing is typed, yet the next button must read 10.
    await button(app, 'Review sell order').click();
    await button(app, 'Sell 10 BRIGHTWAY').click();
    await outcome(app, 'Order executed');
    await button(app, 'Positions').first().click();
    await expect(app.getByText(/^Closed/)).toBeVisible();
  });

  await test.step('logs out', async () => {
    await (await openMenu(app)).getByRole('button', { name: 'Log out' }).click();
    await button(app, 'Yes').click();
    await expect(app.getByText('Welcome Back')).toBeVisible();
  });
  // The purchase, the cancelled sale and the squaring off; modifying and converting add no order.
  expect(desk.orders).toHaveLength(3);
});

test('a guest keeps a list on the device and finds it again the next day', async ({ app, broker }) => {
  const share = app.getByRole('list', { name: 'Watchlist' }).getByText('BRIGHTWAY', { exact: true });

  await test.step('signs up', async () => {
    await button(app, 'Skip Intro').click();
    await signUpAsGuest(app, '9800000077');
    await expect(field(app, 'One-time password')).toBeVisible();
    // The code is read at once, so the field must be visible first: before the broker sends it
    // there is none. Filling it in is enough, no button follows.
    await field(app, 'One-time password').fill(broker.textMessages.codeFor('9800000077')!);
  });

  await test.step('keeps a share', async () => {
    await findAndAdd(app, 'BRIGHTWAY');
    await button(app, 'Yes').click();
    await expect(app.getByText(/successfully added/)).toBeVisible();
    await ok(app);
    await button(app, 'Back').click();
    await expect(share).toBeVisible();
  });

  await test.step('is asked to log in where that is needed', async () => {
    await share.click();
    await button(app, 'Buy').click();
    await expect(app.getByText('You need to login or register to use this facility')).toBeVisible();
    await button(app, 'Skip').click();
    await shortcut(app, 'Positions').click();
    await button(app, 'Login').click();
    await expect(field(app, 'User ID')).toBeVisible();
  });

  await test.step('comes back the next day', async () => {
    const tomorrow = new Date(Date.now() + 24 * 3600_000);
    // Only the page's clock moves on, by 24 × 3,600,000 ms. It has to be set before the reload so
    // that the app starts on the new day.
    await app.clock.install({ time: tomorrow });
    await app.reload();
    await expect(share).toBeVisible();
    await expect(inRow(app, trade(broker, 'BRIGHTWAY', 3))).toBeVisible({ timeout: 10_000 });
  });
});
