/*
 * Checks the watchlists of clients and guests: live prices, news, sorting, editing, dragging,
 * favourites and visited scrips. Helpers open or edit a list, add a scrip and close messages, and
 * they wait for the screen to settle where the next step depends on it. Tests prepare the broker's
 * data, trades and connections directly and then watch the rows change. Exact prices are expected
 * where updates are switched off; elsewhere patterns allow for movement.
 */
import type { Locator, Page } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import { watchListsOf } from '../practice/accounts/watchLists';
import type { Broker } from '../practice/broker';
import { newsItem } from '../practice/streaming/news';
import { expect, test } from './app';
import { button, field, outcome, screenTitle } from './controls';
import { beGuest, logIn, openMenu, sendLogin, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

const list = (app: Page, name = 'Watchlist') => app.getByRole('list', { name, exact: true });
const rowOf = (app: Page, symbol: string, name?: string) =>
  list(app, name).getByRole('listitem').filter({ hasText: symbol });
/**
 * Reads the rows as they stand, without waiting, so comparisons after a change are polled.
 */
const symbols = (app: Page) => list(app).locator('.symbol').allTextContents();

async function openList(app: Page, name: string): Promise<void> {
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, name).click();
  // Until the button bears the new name the old list may still be shown, and a row looked up too
  // early could belong to it.
  await expect(app.getByRole('button', { name: `Watchlist ${name}` })).toBeVisible();
}

async function editLists(app: Page): Promise<void> {
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, 'New list, rename, delete').click();
}

/**
 * Waits for the text to go as well. The same message comes several times in a row when scrips are
 * added in a loop, and a leftover would pass for the next one.
 */
async function acknowledge(app: Page, text: string): Promise<void> {
  await expect(app.getByText(text)).toBeVisible();
  await button(app, 'OK').click();
  await expect(app.getByText(text)).toBeHidden();
}

async function addScrip(app: Page, search: string, name: string): Promise<void> {
  await button(app, 'Search').click();
  await app.getByLabel('Name or symbol').fill(search);
  // Several results can bear the same name, for instance on different exchanges, so the first is
  // taken.
  await button(app, `Add ${name} to a watchlist`).first().click();
}

/** A finger that lies on an element, moves and lifts. */
async function drag(app: Page, from: Locator, to: Locator): Promise<void> {
  // Both places are measured before the finger goes down, as the rows may shift during the move.
  // An element that isn't visible has no box, and the helper then fails at once.
  const [start, end] = [(await from.boundingBox())!, (await to.boundingBox())!];
  // As a fixed pair the result can be spread into the two arguments of move.
  const middle = (box: typeof start) => [box.x + box.width / 2, box.y + box.height / 2] as const;
  await app.mouse.move(...middle(start));
  await app.mouse.down();
  // Twelve steps give a series of moves, as a finger does, where a single jump would give one.
  await app.mouse.move(...middle(end), { steps: 12 });
  // Lets the list respond to the last move before the finger lifts.
  await app.waitForTimeout(100);
  await app.mouse.up();
}

const quoteOf = (broker: Broker, symbol: string) => broker.market.find(symbol, 1);

test.describe('a still market', () => {
  test.use({ brokerOptions: { updatesPerSecond: 0 } });

  test('a client sees prices move, by their own colour and sign', async ({ app, broker }) => {
    await logIn(app);
    const astera = quoteOf(broker, 'ASTERA');
    // Prices are in hundredths. The last close follows from the figures: 1,900.00 less 81.55 is
    // 1,818.45, and 81.55 is 4.48% of that. The trade at 1,800.00 is 18.45 below it, or 1.01%.
    broker.market.trade(astera, 190_000);
    await expect(rowOf(app, 'ASTERA')).toContainText('1,900.00');
    await expect(rowOf(app, 'ASTERA').locator('.mwgridbuy')).toContainText('81.55 (4.48%)');
    broker.market.trade(astera, 180_000);
    await expect(rowOf(app, 'ASTERA').locator('.mwgridsell')).toContainText('18.45 (1.01%)');
  });

  test('prices come back after the connection has dropped', async ({ app, broker }) => {
    await logIn(app);
    await expect.poll(() => broker.streaming.connections.size).toBe(2);
    for (const { socket } of broker.streaming.connections) socket.terminate();
    // The trade must come after the old connections are gone; otherwise the price could have
    // travelled over them and would say nothing about reconnecting.
    await expect.poll(() => broker.streaming.connections.size).toBe(0);
    broker.market.trade(quoteOf(broker, 'ASTERA'), 191_000);
    // The longer limit leaves time for the app to connect again.
    await expect(rowOf(app, 'ASTERA')).toContainText('1,910.00', { timeout: 20_000 });
  });

  test('a tap hits the row that was under the finger, though the list has moved since', async ({ app }) => {
    await logIn(app);
    await openList(app, 'BANKS');
    await rowOf(app, 'ASTERA').getByRole('button').first().click();
    // Measured while the row of ASTERA is unfolded above it, which pushes this row down.
    const target = (await rowOf(app, 'HARBOURBNK').boundingBox())!;
    await app.mouse.move(target.x + 40, target.y + 30);
    await app.mouse.down();
    // The mouse is held down on the other row, so the keyboard folds ASTERA up, and the rows below
    // move under the finger.
    await rowOf(app, 'ASTERA').getByRole('button').first().press('Enter');
    // Proves that the list has moved before the finger lifts. Without this wait the release might
    // come first and the case wouldn't be tested.
    await expect(button(app, 'Buy')).toBeHidden();
    await app.mouse.up();
    await rowOf(app, 'HARBOURBNK').getByRole('button', { name: 'Sell', exact: true }).click();
    await expect(screenTitle(app, 'Order')).toBeVisible();
    await expect(app.getByRole('region', { name: 'Scrip' })).toContainText('HARBOURBNK');
  });
});

test('a currency is bought from a list at a price with four decimals', async ({ app, broker }) => {
  const quote = broker.market.find('USDINR', segments.C_V_NSX_DERIVATIVES);
  // Put into the client's first list before login, so that the app finds it there when it loads.
  // This relies on logIn using the broker's first client and on TECH being his first list.
  watchListsOf(broker.clients[0]!, broker.market)[0]!.scrips.push(quote.instrument);
  await logIn(app);
  await openList(app, 'TECH');
  await rowOf(app, 'USDINR').getByRole('button').first().click();
  await button(app, 'Buy').click();
  await field(app, 'Price').fill('86.0025');
  await button(app, 'Review buy order').click();
  await app.getByRole('button', { name: /^Buy 1 / }).click();
  await outcome(app, 'Order placed');
  const [order] = broker.desk.orders;
  // The order holds its price as a whole number; dividing by the instrument's locator gives back
  // what was typed, all four decimals included.
  expect([order!.quote, order!.price / quote.instrument.locator]).toEqual([quote, 86.0025]);
});

test('a scrip shows its news until it has been read, and its pivot points', async ({ app, broker }) => {
  await logIn(app);
  await openList(app, 'BANKS');
  // News reported before the connections are open would have nobody to reach.
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  const quote = quoteOf(broker, 'ASTERA');
  broker.streaming.report(newsItem('Astera wins an order', quote.instrument));
  const row = rowOf(app, 'ASTERA');
  // Attached rather than visible, as the mark needs to be in the document but may be meant for
  // screen readers.
  await expect(row.getByText('Unread news')).toBeAttached();
  await row.getByRole('button').first().click();
  await expect(row).toContainText('Astera wins an order');
  await button(app, 'More').click();
  await button(app, 'Pivot points').click();
  const { high, low, close } = broker.market.yesterday(quote);
  // The pivot is the mean of yesterday's three prices. Dividing by 300 takes the mean of three and
  // turns hundredths into rupees at once. A trailing zero is dropped, but 1,818.5 is still found
  // within 1,818.50.
  const pivot = ((high + low + close) / 300).toLocaleString('en-IN', { maximumFractionDigits: 2 });
  await expect(app.getByText('Pivot point', { exact: true }).locator('..')).toContainText(pivot);
  await button(app, 'Close').click();
  // A second click folds the row up again, and the mark must not return.
  await row.getByRole('button').first().click();
  await expect(row.getByText('Unread news')).toBeHidden();
});

test.describe('a wide screen', () => {
  test.use({ viewport: { width: 1024, height: 768 } });

  test('has columns, whose heads sort the list', async ({ app }) => {
    await logIn(app);
    await openList(app, 'BANKS');
    const own = await symbols(app);
    // Sorts a copy, because the list's own order is needed once more below.
    const byName = [...own].sort();
    // Three clicks on the same head go through ascending, descending and back to the list's own
    // order.
    for (const order of [byName, [...byName].reverse(), own]) {
      await app.getByRole('button', { name: /^Symbol/ }).click();
      await expect.poll(() => symbols(app)).toEqual(order);
    }
  });
});

test('a client makes a list, fills, sorts, renames, rearranges and deletes it; it outlives a reload', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await editLists(app);
  await app.getByLabel('New list').fill('growth');
  await button(app, 'Add').click();
  await acknowledge(app, 'New Watchlist Added Successfully');
  await button(app, 'Close').click();
  await openList(app, 'GROWTH');
  await expect(app.getByText('This list is empty.')).toBeVisible();

  // Searched by the first five letters, such as KESAR, but added by the full symbol.
  for (const symbol of ['KESARFOODS', 'ELMWOOD', 'CALDERA']) {
    await addScrip(app, symbol.slice(0, 5), symbol);
    await button(app, 'Add').click();
    await acknowledge(app, 'New Scrip successfully added to watchlist(GROWTH).');
    await button(app, 'Back').click();
  }
  await expect(rowOf(app, 'CALDERA')).toBeVisible();

  await button(app, 'Sort').click();
  await app.getByRole('radio', { name: 'LTP' }).click();
  await app.getByRole('radio', { name: 'Descending' }).click();
  // The button that opened the form is called Sort too, hence the search within the form.
  await app.locator('form').getByRole('button', { name: 'Sort' }).click();
  // Updates aren't switched off here, so the order rests on prices that lie far apart: KESARFOODS
  // is above two thousand and ELMWOOD in the eighties.
  await expect.poll(() => symbols(app)).toEqual(['KESARFOODS', 'CALDERA', 'ELMWOOD']);

  await button(app, 'Rearrange').click();
  // Dropped on KESARFOODS, ELMWOOD takes the place before it. The removal belongs to the same
  // edit, and both are saved by Done and Yes.
  await drag(app, button(app, 'Move ELMWOOD'), button(app, 'Move KESARFOODS'));
  await button(app, 'Remove CALDERA').click();
  await button(app, 'Done').click();
  await button(app, 'Yes').click();
  await acknowledge(app, 'Watchlist updated successfully.');
  await expect.poll(() => symbols(app)).toEqual(['ELMWOOD', 'KESARFOODS']);

  await editLists(app);
  await button(app, 'Rename GROWTH').click();
  await app.getByLabel('New name of GROWTH').fill('value');
  await button(app, 'Save').click();
  await acknowledge(app, 'Profile renamed successfully');
  await button(app, 'Close').click();
  await expect(app.getByRole('button', { name: 'Watchlist VALUE' })).toBeVisible();

  await app.reload();
  await logIn(app);
  await openList(app, 'VALUE');
  // New name and new order must both have been stored, since the reload discards what the page
  // held.
  await expect.poll(() => symbols(app)).toEqual(['ELMWOOD', 'KESARFOODS']);

  await editLists(app);
  await button(app, 'Delete VALUE').click();
  await button(app, 'Yes').click();
  await acknowledge(app, 'Profile deleted successfully');
  await button(app, 'Close').click();
  // With the open list deleted, the app shows MY STOCK, which isn't among the broker's lists
  // below.
  await expect(app.getByRole('button', { name: 'Watchlist MY STOCK' })).toBeVisible();
  const names = watchListsOf(broker.clients[0]!, broker.market).map(({ name }) => name);
  expect(names).toEqual(['TECH', 'BANKS']);
});

// Takes the bare page instead of the app fixture, so that the guest is set up before the test
// opens the address itself.
test('a guest keeps a list on the device, with prices', async ({ page: app, broker }) => {
  await beGuest(app);
  await app.goto(broker.address);
  await expect(app.getByText('Device Watchlist')).toBeVisible();
  await addScrip(app, 'elm', 'ELMWOOD');
  await button(app, 'Yes').click();
  await acknowledge(app, 'New Script successfully added to watchlist.');
  await button(app, 'Back').click();
  await expect(rowOf(app, 'ELMWOOD')).toContainText(/8\d\.\d\d/);
  await app.reload();
  await expect(rowOf(app, 'ELMWOOD')).toContainText(/8\d\.\d\d/);

  // A login that the broker refuses takes nothing of it away.
  await (await openMenu(app)).getByRole('button', { name: 'Log in', exact: true }).click();
  await app.getByLabel('User ID').fill('AB1234');
  await app.getByLabel('Password', { exact: true }).fill('Practice2!');
  await sendLogin(app);
  await button(app, 'OK').click();
  await button(app, 'Look around as a guest').click();
  await expect(rowOf(app, 'ELMWOOD')).toContainText(/8\d\.\d\d/);
  // The refusal's message must not follow the guest. The row seen just before shows that the list
  // is back on the screen.
  await expect(app.getByText(/tries are left/)).toBeHidden();
});

test('favourites and visited scrips have tabs of their own', async ({ app }) => {
  await logIn(app);
  await rowOf(app, 'KESARFOODS').getByRole('button').first().click();
  await button(app, 'More').click();
  await button(app, 'Add to Favourite').click();
  await acknowledge(app, 'Scrip added in Favourite successfully');
  await app.getByRole('tab', { name: 'Favourites' }).click();
  // Just the beginning of the price is compared, since the rest may move.
  await expect(rowOf(app, 'KESARFOODS', 'Favourites')).toContainText('2,2');

  await button(app, 'Search').click();
  await app.getByLabel('Name or symbol').fill('goldm');
  await list(app, 'Results').getByRole('button').first().click();
  // Opening the quote is what makes the scrip a visited one.
  await button(app, 'Quote').click();
  await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
  await button(app, 'Market').click();
  await app.getByRole('tab', { name: 'Last Visited' }).click();
  await expect(rowOf(app, 'GOLDM', 'Last visited')).toContainText(/7\d,\d{3}\.00/);
});
