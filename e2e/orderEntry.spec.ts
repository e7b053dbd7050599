/*
 * Tests the form for a single order, from its hand-over through review and confirmation to the
 * result. A test mostly opens the form with `openOrderForm`, fills it in, calls `review` and taps
 * the button that names side, quantity and symbol; then it checks the result on screen, the order
 * at `broker.desk`, or both. Money is typed in rupees and kept by the broker in paise. Several
 * tests hold back or drop an answer of the broker, or tap twice, to show that an order goes out
 * once and only as it was read.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, field, outcome, screenTitle, thumbAt } from './controls';
import { openOrderForm, share } from './orders';
import { logIn, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

const choose = (app: Page, name: string) => choice(app, name).click();
/**
 * The pattern fits both "Review buy order" and "Review sell order".
 */
const review = (app: Page) => button(app, /^Review/).click();

test('a client picks a contract and buys it at market', async ({ app, broker }) => {
  await logIn(app);
  // Written by hand and not by `share`, because it must lack the symbol (31) and the token (7):
  // the client is to pick the contract in the form.
  await openOrderForm(app, '11=BUY|200=NSE|43=EQUITIES|9999=MANUAL');
  await app.getByLabel('Instrument').selectOption('FUTIDX');
  await field(app, 'Symbol').fill('nifty');
  await field(app, 'Symbol').press('Enter');
  await expect(app.getByLabel('Expiry')).toBeVisible();
  // The quantity comes with the contract and is left as it is, so the order below is for 75 too.
  await expect(field(app, 'Quantity')).toHaveValue('75');
  await choose(app, 'Market');
  await review(app);
  await expect(app.getByText('At market', { exact: true })).toBeVisible();
  await button(app, /^Buy 75 NIFTY/).click();
  await outcome(app, 'Order executed');
  expect(broker.desk.orders.at(-1)).toMatchObject({ side: 'buy', quantity: 75, status: 'executed' });
});

test('a limit sale stands at its price; what is wrong with it is said at its field first', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'BRIGHTWAY'));
  await choose(app, 'Margin');
  await field(app, 'Quantity').fill('10');
  // 450.02 rupees are 45,002 paise, 2 more than a multiple of 5. The order that goes out in the
  // end is at 45,000.
  await field(app, 'Price').fill('450.02');
  await review(app);
  await expect(field(app, 'Price')).toHaveAccessibleDescription('Price must be a multiple of 5 paisa');
  await field(app, 'Price').fill('450');
  await review(app);
  await expect(app.getByText('450.00', { exact: true })).toBeVisible();
  await button(app, 'Sell 10 BRIGHTWAY').click();
  await outcome(app, 'Order placed');
  expect(broker.desk.orders.at(-1)).toMatchObject({ side: 'sell', price: 45000, status: 'pending' });
});

test('by keyboard, Enter reviews an order as it was typed, and Escape leaves one thing after the other', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await field(app, 'Quantity').fill('12');
  await field(app, 'Price').fill('400');
  await app.keyboard.press('Enter');
  await expect(button(app, 'Buy 12 BRIGHTWAY')).toBeVisible();
  // The first Escape closes only the review and puts the focus back where Enter was pressed; the
  // second leaves the form.
  await app.keyboard.press('Escape');
  await expect(button(app, 'Buy 12 BRIGHTWAY')).toBeHidden();
  await expect(field(app, 'Price')).toBeFocused();
  await app.keyboard.press('Escape');
  await expect(screenTitle(app, 'Market')).toBeVisible();
  expect(broker.desk.orders).toHaveLength(0);
});

test('a tap replaces a number, and a second one changes it; a decimal comma is one', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await field(app, 'Quantity').tap();
  // The tap has selected the number, so typing replaces it.
  await app.keyboard.type('50');
  await expect(field(app, 'Quantity')).toHaveValue('50');
  // Two taps at one place would be a double tap.
  await field(app, 'Quantity').tap({ position: { x: 16, y: 20 } });
  // The second tap, near the left edge, sets the cursor before the 50, and the 1 makes it 150.
  await app.keyboard.type('1');
  await expect(field(app, 'Quantity')).toHaveValue('150');
  await field(app, 'Price').tap();
  // With two commas it is unclear which, if any, is the decimal one, so the price is refused and
  // stays as typed.
  await app.keyboard.type('1,400,50');
  await review(app);
  await expect(field(app, 'Price')).toHaveAccessibleDescription(/^Enter a number without commas/);
  await expect(field(app, 'Price')).toHaveValue('1,400,50');
  // In a price a single comma is the decimal one, so 400,5 becomes 40,050 paise; in a quantity it
  // groups thousands, so 1,500 is 1500.
  await field(app, 'Price').fill('400,5');
  await field(app, 'Quantity').fill('1,500');
  await review(app);
  await button(app, 'Buy 1,500 BRIGHTWAY').click();
  await outcome(app, 'Order placed');
  expect(broker.desk.orders.at(-1)).toMatchObject({ quantity: 1500, price: 40050 });
});

test('a stop-loss order from the watch list waits for its trigger', async ({ app, broker }) => {
  await logIn(app);
  await button(app, /^ASTERA/).click();
  await button(app, 'Buy').click();
  await choose(app, 'Stop loss');
  await field(app, 'Trigger price').fill('1900');
  await field(app, 'Price').fill('1901');
  await review(app);
  await button(app, 'Buy 1 ASTERA').click();
  await outcome(app, 'Order placed');
  // 1,900 and 1,901 rupees in paise. The order is placed but must not count as triggered yet.
  expect(broker.desk.orders.at(-1)).toMatchObject({ trigger: 190000, price: 190100, triggered: false });
});

test('a stop loss at market is told with its trigger, from its result to its end', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'ASTERA'));
  await choose(app, 'SL-M');
  await choose(app, 'Margin');
  await field(app, 'Quantity').fill('20');
  await field(app, 'Trigger price').fill('1700');
  await review(app);
  await button(app, 'Sell 20 ASTERA').click();
  await outcome(app, 'Order placed');
  // There is no price to show, so the trigger stands in its place. The book and the question
  // before cancelling have to say the same.
  await expect(app.getByText('20 at market from 1,700.00')).toBeVisible();
  await button(app, 'Order book').click();
  const row = app.locator('ion-content').getByRole('listitem').filter({ hasText: 'ASTERA' });
  await expect(row).toContainText('market from 1,700.00');
  await row.getByRole('button').first().click();
  await button(app, 'Cancel').click();
  await expect(app.getByText('SELL 20 ASTERA at market from 1,700.00')).toBeVisible();
});

test('a margin-plus order needs no more than the trigger of its stop loss', async ({ app, broker }) => {
  await logIn(app);
  // The hand-over brings 420 in field 6, yet the limit price has to be empty once "Margin plus" is
  // chosen.
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY', { 6: 420 }));
  await choose(app, 'Margin plus');
  await expect(field(app, 'Limit price')).toHaveValue('');
  const { last } = broker.market.find('BRIGHTWAY', 1);
  // Two percent below the last price, rounded to a multiple of 5 paise. From 42,137 that is
  // 41,294.26, then 41,295, typed as "412.95".
  const trigger = Math.round((last * 0.98) / 5) * 5;
  await field(app, 'Trigger price').fill((trigger / 100).toFixed(2));
  await review(app);
  await button(app, 'Buy 1 BRIGHTWAY').click();
  await outcome(app, 'Order executed');
  // The latest order is not the purchase but the sale that guards it, waiting at the trigger that
  // was typed.
  expect(broker.desk.orders.at(-1)).toMatchObject({
    side: 'sell',
    trigger,
    atMarket: true,
    status: 'pending',
  });
});

test('what was typed survives a look at other products, and is confirmed as it stands', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'BRIGHTWAY'));
  await choose(app, 'Delivery');
  await choose(app, 'Stop loss');
  await field(app, 'Trigger price').fill('400.00');
  await field(app, 'Price').fill('399.00');
  // Other products show other fields; coming back to "Delivery" has to bring back both prices
  // typed there.
  await choose(app, 'Bracket order');
  await expect(field(app, 'Profit price')).toBeVisible();
  await choose(app, 'Margin plus');
  await choose(app, 'Delivery');
  await expect(field(app, 'Trigger price')).toHaveValue('400.00');
  await expect(field(app, 'Price')).toHaveValue('399.00');

  // `hold` keeps the answer back until the function it returns is called. That leaves time to
  // change the price while the review is waiting.
  const answerReview = broker.faults.hold('GetDPAutoHoldStockDetails');
  const asked = app.waitForRequest('**/GetDPAutoHoldStockDetails');
  await review(app);
  await asked;
  await field(app, 'Price').fill('398.00');
  answerReview();
  await (await asked).response();
  // A check that something is hidden passes at once, so the app first gets time to react, wrongly,
  // to the late answer.
  await app.waitForTimeout(500);
  await expect(app.getByText('Place this order?')).toBeHidden();
  await review(app);
  await expect(app.getByText('398.00', { exact: true })).toBeVisible();
});

test('further taps on "Review" do not ask the depository again', async ({ app, broker }) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'BRIGHTWAY'));
  await choose(app, 'Delivery');
  const method = 'GetDPAutoHoldStockDetails';
  const answerReview = broker.faults.hold(method);
  const asked = app.waitForRequest(`**/${method}`);
  await review(app);
  await asked;
  for (let tap = 0; tap < 2; tap++) {
    // The pause makes these taps of their own and not parts of a double tap. Three taps in all
    // must lead to one request.
    await app.waitForTimeout(600);
    await review(app);
  }
  answerReview();
  await expect(button(app, 'Sell 1 BRIGHTWAY')).toBeVisible();
  expect(broker.calls.filter((name) => name === method)).toHaveLength(1);
});

test('a hold of shares that answers late leaves the order alone that went out without it', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'BRIGHTWAY'));
  await choose(app, 'Delivery');
  // The sale is for 150, but the hold asked for below is for 50 only.
  await field(app, 'Quantity').fill('150');
  await review(app);
  const answerHold = broker.faults.hold('ProcessDPHoldRequest');
  await button(app, 'Hold Request').click();
  await expect(app.getByText('Your hold of 50 BRIGHTWAY is on its way.')).toBeVisible();
  await expect(button(app, 'Hold Request')).toBeDisabled();
  await button(app, 'Close').last().click();
  // The order goes out while the hold has no answer yet; the answer may then bring a notice but no
  // second order.
  await button(app, 'Sell 150 BRIGHTWAY').click();
  await outcome(app, /^Order (executed|placed|trading)/);
  answerHold();
  await expect(app.getByText('Your hold of 50 BRIGHTWAY: The shares are held.')).toBeVisible();
  expect(broker.desk.orders).toHaveLength(1);
});

test('a double tap sends one order, and there is no way back to its form', async ({ app, broker }) => {
  const before = broker.desk.orders.length;
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'FERNHILL'));
  // Each button on the way is clicked twice, since the second click could also land on what opens
  // after the first. The warning has to appear once, not twice.
  await button(app, /^Review/).dblclick();
  await expect(app.getByText(/under graded surveillance on NSE, stage 3/)).toHaveCount(1);
  await button(app, 'Yes').dblclick();
  await button(app, 'Buy 1 FERNHILL').dblclick();
  // How the order ends does not matter here, only how many there are.
  await outcome(app, /^Order (executed|placed|trading)/);
  expect(broker.desk.orders).toHaveLength(before + 1);
  await app.goBack();
  await expect(app.getByRole('heading', { name: 'Your order' })).toBeHidden();
  await expect(button(app, /^Review/)).toBeHidden();
});

test('a double tap on a phone, which counts no taps, leaves the order to be confirmed', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  // The place is fixed now, and the button that confirms comes to stand there, so each later tap
  // meets that button and not "Review".
  const tap = await thumbAt(app, button(app, /^Review/));
  await tap();
  await expect(button(app, 'Buy 1 BRIGHTWAY')).toBeVisible();
  await tap(200);
  // An order sent by mistake gets time to reach the broker before the count.
  await app.waitForTimeout(600);
  expect(broker.desk.orders).toHaveLength(0);
  await tap(800);
  await outcome(app, 'Order executed');
});

test('an order that the network swallows is told as unknown', async ({ app, broker }) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  await review(app);
  // Planned only after the review, so that it is the order itself that gets no answer. The app can
  // then claim neither success nor failure and has to point to the order book.
  broker.faults.plan('ProcessCommRequest', 'dropped');
  await button(app, 'Buy 1 BRIGHTWAY').click();
  await outcome(app, 'It is not known if your order was placed');
  await expect(app.getByText(/in the order book .*before you repeat it/)).toBeVisible();
  await expect(button(app, 'Order book')).toBeVisible();
});

test('a refusal is told with its reason', async ({ app, broker }) => {
  await logIn(app, 'CD5678');
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY'));
  // More than this client's margin allows, so the form accepts the order and the refusal comes
  // from the broker.
  await field(app, 'Quantity').fill('5000');
  await review(app);
  await button(app, 'Buy 5,000 BRIGHTWAY').click();
  await outcome(app, 'Order refused');
  await expect(app.getByText('Margin shortfall').first()).toBeVisible();
});

test('what is wrong without a field of its own is told in a notice', async ({ app, broker }) => {
  await logIn(app);
  // This replaces the series that `share` takes from the instrument. The form has no field at
  // which to say so, hence the notice.
  await openOrderForm(app, share(broker, 'BUY', 'BRIGHTWAY', { 32: 'NA' }));
  await review(app);
  await expect(app.getByText('Choose a series')).toBeVisible();
});
