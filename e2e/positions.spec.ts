/*
 * Checks that closing or converting a position goes by what is left of it at the broker, even when
 * the app's own picture is out of date. The tests buy directly at the broker's desk, open the
 * position in the app, and then change it behind the app's back, silence the stream or delay the
 * answer. The page's clock is moved by hand to let positions grow old and waits run out. What
 * counts in the end is mostly read from the desk itself, through held.
 */
import type { Page } from '@playwright/test';
import { C_V_NSE_DERIVATIVES } from '@/core/constants/segments';
import type { Broker } from '../practice/broker';
import { netQuantity } from '../practice/orders/orders';
import { expect, test } from './app';
import { button, field, outcome, screenTitle } from './controls';
import { place } from './orders';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
// The clock has to be installed before a test can skip, run or pause time.
test.beforeEach(async ({ page }) => {
  await skipTour(page);
  await page.clock.install();
});

const positions = 'GetNetPositionEmberonApp';
/**
 * In milliseconds. After this long the app no longer relies on the positions it has and asks the
 * broker again before it sells.
 */
const longerThanPositionsLast = 4_000;

/**
 * Pairs of product and net quantity, straight from the desk. A position sold out stays in the list
 * with 0.
 */
const held = ({ desk }: Broker) =>
  desk.positions.map((position) => [position.product, netQuantity(position)]);

/** A stop loss or another device sells a part of the position; the app never gives its orders such a number. */
function sell({ desk }: Broker, quantity: number, trigger = 0): void {
  // Works on the desk's first position, so a test has to place its purchase before it calls this.
  const { client, quote, product } = desk.positions[0]!;
  const terms = { quote, side: 'sell', quantity, disclosed: 0, price: 0, trigger, product } as const;
  // The number of orders so far makes the name differ from call to call: after one purchase it is
  // "elsewhere 1".
  desk.place(client, `elsewhere ${desk.orders.length}`, { ...terms, immediate: false }, {});
}

/**
 * Limited to the content of the screen, and to the first button of the first match, because a row
 * may hold several and a click needs exactly one.
 */
const openRow = (app: Page, symbol: string) =>
  app
    .locator('ion-content')
    .getByRole('listitem')
    .filter({ hasText: symbol })
    .getByRole('button')
    .first()
    .click();

/** The client sees his positions, with what he can do to one of them. */
async function openPosition(app: Page, symbol: string): Promise<void> {
  await logIn(app);
  await button(app, 'Positions').click();
  await expect(screenTitle(app, 'Positions')).toBeVisible();
  await openRow(app, symbol);
}

test('what a stop loss has sold unheard is not sold once more', async ({ app, broker }) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  await openPosition(app, 'BRIGHTWAY');
  await button(app, 'Square off').click();
  await button(app, 'Review sell order').click();
  await expect(button(app, 'Sell 10 BRIGHTWAY')).toBeEnabled();
  // Must come before the sale, or the stream could tell the app of it and the check at the last
  // press would go untested.
  broker.streaming.faults.silent = true;
  sell(broker, 10);
  await app.clock.fastForward(longerThanPositionsLast);
  await button(app, 'Sell 10 BRIGHTWAY').click();
  await expect(app.getByText('Nothing is left to square off.')).toBeVisible();
  // Zero shows that the 10 were sold once; a second sale would have moved the quantity past it.
  expect(held(broker)).toEqual([['M', 0]]);
});

test('a stop loss that outlives its position is told once that is closed', async ({ app, broker }) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  // The trigger keeps this order waiting, so the position is still 10 when the client closes it.
  sell(broker, 10, 400_00);
  await openPosition(app, 'BRIGHTWAY');
  await button(app, 'Square off').click();
  await button(app, 'Review sell order').click();
  await button(app, 'Sell 10 BRIGHTWAY').click();
  await outcome(app, 'Order executed');
  await expect(app.getByText(/^SELL 10 BRIGHTWAY .* still waits/)).toBeVisible();
  await button(app, 'Order book').click();
  await openRow(app, 'BRIGHTWAY');
  await expect(button(app, 'Cancel')).toBeVisible();
});

test('a position that another order closes in parts is closed after one question', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { quantity: 100, product: 'M' });
  await openPosition(app, 'BRIGHTWAY');
  await button(app, 'Square off').click();
  // The first sale takes 100 down to 90 before the review, and the button shows it. The second
  // comes after the button is drawn and leaves 80, so the press has to ask about the new number.
  sell(broker, 10);
  await button(app, 'Review sell order').click();
  const confirm = button(app, 'Sell 90 BRIGHTWAY');
  await expect(confirm).toBeEnabled();
  sell(broker, 10);
  await app.clock.fastForward(longerThanPositionsLast);
  await confirm.click();
  await expect(app.getByText('80 are left now. Close 80?')).toBeVisible();
  await button(app, 'Yes').click();
  await outcome(app, 'Order executed');
  expect(held(broker)).toEqual([['M', 0]]);
});

test('a position is squared off although the broker does not say what is left of it', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  await openPosition(app, 'BRIGHTWAY');
  await button(app, 'Square off').click();
  const review = button(app, 'Review sell order');
  const confirm = button(app, 'Sell 10 BRIGHTWAY');
  const question = app.getByText('The broker does not say what is left of your position.');
  await review.click();
  await expect(confirm).toBeEnabled();
  // Ten minutes is far more than the test lets pass, so the app has to give up waiting by itself.
  // Planned after the first review, which still needed a prompt answer.
  broker.faults.plan(positions, 'late', { milliseconds: 600_000 });
  await app.clock.fastForward(longerThanPositionsLast);

  await test.step('not when the client closes the confirmation meanwhile', async () => {
    await confirm.click();
    await expect(confirm).toBeDisabled();
    await button(app, 'Close').click();
    // Long enough for the app's wait to run out. The question must not turn up for a confirmation
    // that is already closed.
    await app.clock.runFor(3_500);
    await expect(confirm).toBeHidden();
    await expect(question).toBeHidden();
  });

  await test.step('nor when he says no', async () => {
    // The positions are old by now, so the question comes at the review already, before any
    // confirmation.
    await review.click();
    await app.clock.runFor(3_500);
    await expect(question).toBeVisible();
    await button(app, 'No').click();
    await expect(question).toBeHidden();
    await expect(confirm).toBeHidden();
  });

  await test.step('but once he has said yes, and he is not asked again', async () => {
    await review.click();
    await app.clock.runFor(3_500);
    await button(app, 'Yes').click();
    await confirm.click();
    await app.clock.runFor(3_500);
    await outcome(app, 'Order executed');
    expect(held(broker)).toEqual([['M', 0]]);
    // The purchase and one closing order: neither the closed confirmation nor the No has sent
    // anything.
    expect(broker.desk.orders).toHaveLength(2);
  });
});

test('a position that is gone is not converted', async ({ app, broker }) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  await openPosition(app, 'BRIGHTWAY');
  await button(app, 'Convert').click();
  broker.streaming.faults.silent = true;
  // 10 less 6 leaves 4, unknown to the app because the stream is silent. Submit has to find out.
  sell(broker, 6);
  await button(app, 'Submit').click();
  await expect(app.getByText('4 are left to convert.')).toBeVisible();
  await field(app, 'Quantity').fill('4');
  broker.faults.plan(positions, 'late', { milliseconds: 600_000 });
  await button(app, 'Submit').click();
  await app.clock.runFor(3_500);
  await expect(app.getByText('The broker does not say what is left of your position.')).toBeVisible();
  await button(app, 'No').click();
  // After No the desk is unchanged: the 4 are still under M.
  expect(held(broker)).toEqual([['M', 4]]);
  await button(app, 'Submit').click();
  await app.clock.runFor(3_500);
  await button(app, 'Yes').click();
  // Polled, since the desk changes some time after the press. The 4 have moved from M to D, and
  // the emptied position remains.
  await expect
    .poll(() => held(broker))
    .toEqual([
      ['M', 0],
      ['D', 4],
    ]);
});

test('a conversion is sent as it was submitted, or not at all', async ({ app, broker }) => {
  const quote = broker.market.find('ASTERA', C_V_NSE_DERIVATIVES);
  const { lot } = quote.instrument;
  place(broker, 'ASTERA', { quote, quantity: 2 * lot, product: 'M' });
  await openPosition(app, 'ASTERA');
  // Holds back this answer until the returned function is called, which leaves time to edit the
  // form while the submission is under way.
  const answer = broker.faults.hold('GetSettlementTypeStatus');
  await button(app, 'Convert').click();
  await field(app, 'Quantity').fill(String(lot));
  // However slow the machine is, the app does not give up waiting.
  await app.clock.pauseAt(Date.now() + 10_000);
  await button(app, 'Submit').click();
  // The quantity changes between Submit and the answer. Neither the old number nor the new one may
  // then be converted.
  await field(app, 'Quantity').fill('1');
  answer();
  await app.clock.resume();
  await expect(button(app, 'Submit')).toBeEnabled();
  expect(held(broker)).toEqual([['M', 2 * lot]]);
  await field(app, 'Quantity').fill(String(lot));
  await button(app, 'Submit').click();
  // With a lot of 50, the 100 held under M would become 50 under M and 50 under D.
  await expect
    .poll(() => held(broker))
    .toEqual([
      ['M', lot],
      ['D', lot],
    ]);
});

test('a position that an order closes as the market opens is not closed by another unasked', async ({
  app,
  broker,
}) => {
  place(broker, 'BRIGHTWAY', { product: 'M' });
  // Closed only after the purchase, so the position exists while the client's sale has to wait.
  broker.desk.open = false;
  await openPosition(app, 'BRIGHTWAY');
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  // The app learns how the markets stand a while after the login.
  await app.clock.runFor(5_000);
  const review = button(app, 'Review sell order');
  const confirm = button(app, 'Sell 10 BRIGHTWAY');
  await button(app, 'Square off').click();
  await review.click();
  await confirm.click();
  await outcome(app, 'Order placed');

  await button(app, 'Positions').first().click();
  // The position is still there, since the waiting order has sold nothing yet. A second sale would
  // sell it twice, hence the question.
  await openRow(app, 'BRIGHTWAY');
  await button(app, 'Square off').click();
  await review.click();
  await expect(app.getByText('waits for the market to open')).toBeVisible();
  await button(app, 'No').click();
  // Order 0 is the purchase and order 1 the waiting sale. With that cancelled, the review leads to
  // the confirmation without a question.
  broker.desk.cancel(broker.desk.orders[1]!);
  await review.click();
  await expect(confirm).toBeVisible();
});
