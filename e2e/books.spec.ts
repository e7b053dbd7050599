/*
 * Drives the order book and the positions as a client would, against a practice broker whose
 * prices stand still unless a test moves them. Tests put orders straight into the broker, open a
 * screen from the market, act on its rows, and check the screen, the broker's own records or both.
 * Planned faults delay, hold or refuse answers, for the moments when a request is under way or
 * lost. The last tests scroll through a client's two thousand orders, to see that rows and pages
 * come only as needed.
 */
import type { Page } from '@playwright/test';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { button, field, screenTitle, swipeFrom } from './controls';
import { place, trade } from './orders';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

/**
 * Quotes are in paise, so five rupees below a last price of 250,000 is 249,500. A purchase at that
 * price stays open instead of trading at once.
 */
const below = (broker: Broker, symbol: string, rupees: number) =>
  broker.market.find(symbol, 1).last - rupees * 100;

async function open(app: Page, screen: string, userId?: string): Promise<void> {
  await logIn(app, userId);
  await button(app, screen).click();
  await expect(screenTitle(app, screen)).toBeVisible();
}

const rows = (app: Page) => app.locator('ion-content').getByRole('listitem');
const row = (app: Page, symbol: string) => rows(app).filter({ hasText: symbol });
/**
 * The first button of a row opens it, which brings out actions such as Cancel, Modify or Convert.
 */
const line = (app: Page, symbol: string) => row(app, symbol).getByRole('button').first();

test('an order moves from open to completed as it trades, without a touch', async ({ app, broker }) => {
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await expect(row(app, 'BRIGHTWAY')).toContainText('0 of 10');
  await expect(row(app, 'BRIGHTWAY')).toContainText('Pending');
  // At price 0 the order trades at once, and the screen has to learn of it from the broker, as
  // nothing is tapped.
  broker.desk.modify(order, { price: 0 });
  await expect(app.getByText('No open orders.')).toBeVisible();
  await app.getByRole('tab', { name: /Completed 1/ }).click();
  await expect(row(app, 'BRIGHTWAY')).toContainText('Executed');
});

test('a swipe leads to the next tab and back, and one along the list to none', async ({ app, page }) => {
  await open(app, 'Orders');
  const chosen = app.getByRole('tab', { selected: true });
  // The screen before has tabs too, until it has gone.
  await expect(chosen).toHaveCount(1);
  await expect(chosen).toHaveText(/Open/);
  const swipe = (by: { x: number; y: number }) => swipeFrom(page, { x: 200, y: 400 }, by);
  // Mostly sideways: 120 across and 20 down leads on, while 90 across and 150 up, further below,
  // is a scroll and must not.
  await swipe({ x: -120, y: 20 });
  await expect(chosen).toHaveText(/Completed/);
  await swipe({ x: -90, y: -150 });
  await expect(chosen).toHaveText(/Completed/);
  await swipe({ x: 120, y: 0 });
  await expect(chosen).toHaveText(/Open/);
  await swipe({ x: 120, y: 0 });
  await expect(chosen).toHaveText(/Open/);
});

test('an order is cancelled from its row, after a question that names it', async ({ app, broker }) => {
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  place(broker, 'ASTERA', { price: below(broker, 'ASTERA', 5) });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').click();
  await button(app, 'Cancel').click();
  await expect(app.getByText(/^BUY 10 BRIGHTWAY/)).toBeVisible();
  await button(app, 'No').click();
  // No must leave the order untouched at the broker, not just close the question.
  expect(order.status).toBe('pending');
  // Held back until `answer` is called, or the state in between could pass too fast to be seen.
  const answer = broker.faults.hold('ProcessCommRequest');
  await button(app, 'Cancel').click();
  await button(app, 'Yes').click();
  await expect(row(app, 'BRIGHTWAY')).toContainText('Cancelling');
  await expect(button(app, 'Cancel')).toBeDisabled();
  answer();
  await expect.poll(() => order.status).toBe('cancelled');
  await expect(row(app, 'BRIGHTWAY')).toHaveCount(0);
  await expect(row(app, 'ASTERA')).toBeVisible();
});

test('who cancels an order and flicks on down a long book comes to its end', async ({ app, broker }) => {
  const price = below(broker, 'BRIGHTWAY', 5);
  for (let count = 0; count < 60; count++) place(broker, 'BRIGHTWAY', { price });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').first().click();
  // Planned only after the book is open, so the first load is quick and the one after the
  // cancellation arrives 600 ms late, while the list is already being scrolled.
  broker.faults.plan('GetOrderBookEmberonApp', 'late', { milliseconds: 600 });
  await button(app, 'Cancel').click();
  await button(app, 'Yes').click();
  await app.mouse.move(200, 400);
  // A turn of the wheel may bring in further rows and push the end away, so turn and look are
  // repeated together until the end is in sight.
  await expect(async () => {
    await app.mouse.wheel(0, 2000);
    await expect(app.getByText('That is all that is open.')).toBeInViewport({ timeout: 200 });
  }).toPass({ timeout: 60_000 });
  await expect(rows(app).last()).toHaveAttribute('aria-posinset', '59');
});

test('the second tap of a hasty yes does nothing to what the question covered', async ({ app, broker }) => {
  const price = below(broker, 'ASTERA', 5);
  // Enough rows to lie beneath the question, so that a stray second tap would open one.
  for (let count = 0; count < 12; count++) place(broker, 'ASTERA', { price });
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').click();
  await button(app, 'Cancel').click();
  await button(app, 'Yes').dblclick();
  await expect.poll(() => order.status).toBe('cancelled');
  await expect(row(app, 'BRIGHTWAY')).toHaveCount(0);
  await expect(rows(app).getByRole('button', { expanded: true })).toHaveCount(0);
});

test('a cancellation that got no answer is told once, and can be repeated', async ({ app, broker }) => {
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').click();
  // Fails once; the second attempt below then goes through.
  broker.faults.plan('ProcessCommRequest', 'refused', { times: 1 });
  await button(app, 'Cancel').click();
  await button(app, 'Yes').click();
  await expect(app.getByText(/your cancellation may have arrived/)).toBeVisible();
  await button(app, 'OK').click();
  // A second message about the same failure would show an OK of its own.
  await expect(button(app, 'OK')).toHaveCount(0);
  await button(app, 'Cancel').click();
  await button(app, 'Yes').click();
  await expect.poll(() => order.status).toBe('cancelled');
});

test('a cancellation that comes too late is told as refused', async ({ app, broker }) => {
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').click();
  await button(app, 'Cancel').click();
  // The order trades while the question is still on show, so the Yes that follows comes too late.
  broker.desk.modify(order, { price: 0 });
  await button(app, 'Yes').click();
  await expect(app.getByText('Your request was refused: The order is not open any more')).toBeVisible();
  await button(app, 'OK').click();
  await expect(app.getByText('No open orders.')).toBeVisible();
});

test('an order is changed through its form, and the way back from the book leads to the market', async ({
  app,
  broker,
}) => {
  const order = place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  await open(app, 'Orders');
  await line(app, 'BRIGHTWAY').click();
  await button(app, 'Modify').click();
  await field(app, 'Quantity').fill('12');
  await button(app, 'Review changes').click();
  await button(app, 'Change the order').click();
  await button(app, 'Order book').click();
  // The result names the order too, until it has gone.
  await expect(button(app, 'Order book')).toBeHidden();
  await expect(row(app, 'BRIGHTWAY')).toContainText('0 of 12');
  expect(order.quantity).toBe(12);
  // One step back from the book must skip the order form, which came before it.
  await app.goBack();
  await expect(screenTitle(app, 'Market')).toBeVisible();
});

test('a book that could not be loaded says so, and loads when it is asked again', async ({ app, broker }) => {
  place(broker, 'BRIGHTWAY', { price: below(broker, 'BRIGHTWAY', 5) });
  // Planned before the screen opens, so that the very first load is the one refused; Retry meets
  // no fault.
  broker.faults.plan('GetOrderBookEmberonApp', 'refused', { times: 1 });
  await open(app, 'Orders');
  await expect(app.getByText('This could not be loaded.')).toBeVisible();
  await button(app, 'Retry').click();
  await expect(row(app, 'BRIGHTWAY')).toBeVisible();
});

/** What the screen shows of an amount, in paise. */
const paise = (text: string) => Math.round(Number(text.replace('−', '-').replaceAll(/[₹+,\s]/g, '')) * 100);

test('the result of all positions is the sum of what they show, as prices move', async ({ app, broker }) => {
  const symbols = ['ASTERA', 'BRIGHTWAY', 'CALDERA'];
  for (const symbol of symbols) place(broker, symbol);
  await open(app, 'Positions');
  const total = app.getByRole('region', { name: 'Result' }).getByRole('paragraph').first();
  // Gives the total and the sum of the rows as a pair in paise, read anew at each poll, since the
  // screen follows the broker with a delay.
  const shown = async () => {
    const gains = await rows(app).locator('.value').allInnerTexts();
    return [paise(await total.innerText()), gains.reduce((sum, gain) => sum + paise(gain), 0)];
  };
  // Up, down and by a little, in paise: with three positions of ten, the first move adds 4,050 to
  // the result.
  for (const move of [135, -270, 5]) {
    for (const symbol of symbols) {
      const quote = broker.market.find(symbol, 1);
      broker.market.trade(quote, quote.last + move);
    }
    // Worked out from the broker's own positions, so that total and rows cannot agree on a wrong
    // figure unnoticed.
    const gain = broker.desk.positions.reduce(
      (sum, { quote, bought, boughtValue }) => sum + bought * quote.last - boughtValue,
      0,
    );
    await expect.poll(shown).toEqual([gain, gain]);
  }
});

test('a position is converted to another product, and squared off through the order form', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  await open(app, 'Positions');
  await line(app, 'BRIGHTWAY').click();
  await button(app, 'Convert').click();
  // Four of ten change over, which leaves six in M and makes a new position of four in D.
  await app.getByLabel('Quantity', { exact: true }).fill('4');
  await button(app, 'Submit').click();
  await expect(app.getByText('Position conversion request sent')).toBeVisible();
  await expect
    .poll(() => broker.desk.positions.map(({ product, bought }) => [product, bought]))
    .toEqual([
      ['M', 6],
      ['D', 4],
    ]);
  // That it was sent, and what the broker says of it.
  await expect(app.getByText('Position conversion request sent')).toBeVisible();
  await button(app, 'OK').click();
  await expect(app.getByText('Position Converted')).toBeVisible();
  await button(app, 'OK').click();
  await expect(row(app, 'BRIGHTWAY')).toHaveCount(2);
  // The row that was open is open still.
  await button(app, 'Square off').click();
  // Six tells the opened row from the new one, whose quantity is four.
  await expect(field(app, 'Quantity')).toHaveValue('6');
  await expect(button(app, 'Review sell order')).toBeVisible();
});

test.describe('on an upright tablet', () => {
  test.use({ viewport: { width: 820, height: 1180 } });

  test('positions stand in even columns under names in one piece, however their gains grow', async ({
    app,
    broker,
  }) => {
    const [client] = broker.clients;
    // Very unequal quantities make gains of very different width, which would push the columns
    // apart if each row set its own.
    for (const [symbol, quantity] of Object.entries({ ASTERA: 10, HARBOURBNK: 90_000, LOTUSPHARM: 20_000 })) {
      const quote = broker.market.find(symbol, 1);
      broker.desk.book.carry(client!, quote, 'D', quantity, quote.close);
    }
    await open(app, 'Positions');
    const columns = app.locator('ion-content').getByText(/^(Product|Delivery)$/);
    // A set of the left edges: if all these cells stand in line, it holds one number.
    const places = () =>
      columns.evaluateAll((cells) => [...new Set(cells.map((cell) => cell.getBoundingClientRect().left))]);
    for (const rupees of [0, 50]) {
      const price = trade(broker, 'HARBOURBNK', rupees);
      await expect(row(app, 'HARBOURBNK')).toContainText(price);
      await expect.poll(places).toHaveLength(1);
      const name = await row(app, 'LOTUSPHARM').getByText('LOTUSPHARM').boundingBox();
      // Less than 25 pixels leaves room for one line of text; a name broken in two would be
      // higher.
      expect(name!.height).toBeLessThan(25);
    }
  });
});

test.describe('a client with two thousand orders', () => {
  test.use({ brokerOptions: { updatesPerSecond: 0, earlierTrading: true } });

  test('scrolls through them while only those in sight exist', async ({ app }) => {
    await open(app, 'Orders', 'MN2468');
    await app.getByRole('tab', { name: /All/ }).click();
    await expect(rows(app).first()).toBeVisible();
    // The place in the whole list, not among the rows that exist in the page just now.
    const position = () => rows(app).last().getAttribute('aria-posinset').then(Number);
    while ((await position()) < 100) {
      await app.mouse.move(200, 400);
      await app.mouse.wheel(0, 2000);
      await expect(rows(app).last()).toBeVisible();
    }
    // Past the hundredth order fewer than 60 rows may exist, so those scrolled out of sight must
    // have been removed.
    expect(await rows(app).count()).toBeLessThan(60);
  });

  test('gets one more page at the end of what is there, and stays where it is', async ({ app, broker }) => {
    await open(app, 'Orders', 'MN2468');
    await app.getByRole('tab', { name: /All/ }).click();
    await expect(rows(app).first()).toHaveAttribute('aria-setsize', '20');
    const pagesAsked = () => broker.calls.filter((call) => call === 'GetOrderBookEmberonApp').length;
    const before = pagesAsked();
    await app.mouse.move(200, 400);
    await app.mouse.wheel(0, 3000);
    await expect(rows(app).first()).toHaveAttribute('aria-setsize', '40');
    await expect(row(app, 'ASTERA').first()).toBeInViewport();
    // Gives a surplus request time to show up before the calls are counted.
    await app.waitForTimeout(500);
    expect(pagesAsked()).toBe(before + 1);
  });
});
