/*
 * Tests orders for several contracts, with two or three legs or as a spread, from the form to the
 * multi-leg order book. Each test logs in and opens the form by a hand-over, as another screen
 * would, then compares what the screen says with what `broker.multiLegOrders` holds or with the
 * hint it gives. The last two tests cut the app off from the broker after the review, to see what
 * it tells the client when the fate of an order is unclear.
 */
import type { Page } from '@playwright/test';
import * as segments from '@/core/constants/segments';
import { expect, test } from './app';
import { button, choice, field, outcome } from './controls';
import { future, openOrderForm } from './orders';
import { logIn, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

const leg = (app: Page, number: number) => app.getByRole('region', { name: `Leg ${number}` });

test('a client builds an order of three legs, is told what is wrong, and sends it once', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, future(broker, 'NSE', segments.C_V_NSE_DERIVATIVES, 'NIFTY'), 'Main.MultiLegOE');
  await expect(leg(app, 2)).toBeVisible();
  await app.getByRole('tab', { name: 'Three legs' }).click();
  await button(app, 'Choose the contract of leg 3').click();
  await expect(field(app, 'Symbol or name')).toBeFocused();
  await field(app, 'Symbol or name').fill('nifty');
  // The first future of the list is already in another leg, which is what brings up the notice.
  // `nth` counts from zero, so the next choice is the third of the list.
  await app.getByRole('button', { name: / FUT$/ }).first().click();
  await expect(app.getByText('Scrip already selected, Kindly select another Scrip')).toBeVisible();
  await button(app, 'OK').click();
  await app.getByRole('button', { name: / FUT$/ }).nth(2).click();
  await leg(app, 2).getByRole('radio', { name: 'Sell' }).click();
  // 25,000.03 is no multiple of 0.05, so the review has to stop at the form and say so at the
  // price of this leg; 26,000 passes.
  await leg(app, 3).getByLabel('Price').fill('25000.03');
  await button(app, 'Review order').click();
  await expect(leg(app, 3).getByLabel('Price')).toHaveAccessibleDescription(/multiple of 0.05/);
  await leg(app, 3).getByLabel('Price').fill('26000');
  await button(app, 'Review order').click();
  await button(app, 'Place order').dblclick();
  await outcome(app, 'Order executed');
  // The outer list has one entry for each order, so this also proves that the double click sent
  // just one. The middle side is the one changed to "Sell" above.
  expect(broker.multiLegOrders.all.map(({ legs }) => legs.map(({ side }) => side))).toEqual([
    ['buy', 'sell', 'buy'],
  ]);
  await button(app, 'Order book').click();
  await expect(app.getByRole('tab', { name: 'Three legs' })).toHaveAttribute('aria-selected', 'true');
  await expect(app.getByRole('listitem').getByText('Executed')).toBeVisible();
});

test('a spread stands in its book and is changed from there, also to less than nothing', async ({
  app,
  broker,
}) => {
  // The texts below name GOLDM, so the first spread of the market has to be one of that symbol.
  const spread = broker.market.spreads[0]!;
  await logIn(app);
  await openOrderForm(app, '', 'Main.MultiLegOE');
  await app.getByRole('tab', { name: 'Spread' }).click();
  await button(app, 'Choose a spread').click();
  await choice(app, 'Commodity').click();
  await field(app, 'Symbol or name').fill(spread.instrument.symbol);
  await app.getByRole('button', { name: / FUT$/ }).first().click();
  // The decimal keypad of a phone has no minus.
  await expect(field(app, 'Price')).not.toHaveAttribute('inputmode');
  await field(app, 'Price').fill('100');
  await button(app, 'Review buy order').click();
  await button(app, 'Buy 1 lot GOLDM').click();
  await outcome(app, 'Order placed');
  await expect(app.getByText(/^GOLDM spread \d\d [A-Z]{3}'\d\d-\d\d [A-Z]{3}'\d\d$/)).toBeVisible();
  await button(app, 'Order book').click();
  await app.getByRole('listitem').getByRole('button').first().click();
  await button(app, 'Modify').click();
  await expect(field(app, 'Price')).toHaveValue('100.00');
  await field(app, 'Price').fill('-20');
  // Enter in the field takes the place of the review button.
  await app.keyboard.press('Enter');
  await expect(app.getByText('100.00 → -20.00')).toBeVisible();
  await button(app, 'Change the order').click();
  await outcome(app, 'Order changed');
  // The price is kept in paise: -20 × 100 = -2000. One entry means that the change altered the
  // order and did not add a second.
  expect(broker.multiLegOrders.all).toMatchObject([{ difference: -2000, status: 'pending' }]);
});

test('an order for several contracts that the network swallows is told as unknown', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, future(broker, 'MCX', segments.C_V_MCX_DERIVATIVES, 'GOLDM'), 'Main.MultiLegOE');
  // The price of this leg arrives after the form has opened; a review before that would meet an
  // empty field.
  await expect(leg(app, 2).getByLabel('Price')).not.toHaveValue('');
  await button(app, 'Review order').click();
  // Planned after the review, so that the fault meets the sending of the order.
  broker.faults.plan('ProcessCommRequest', 'dropped');
  await button(app, 'Place order').click();
  await outcome(app, 'It is not known if your order was placed');
  await expect(app.getByText(/in the multi-leg order book .*before you repeat it/)).toBeVisible();
});

test('an order of which no news comes points to its book, where it is found as soon as that can be had', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openOrderForm(app, future(broker, 'MCX', segments.C_V_MCX_DERIVATIVES, 'GOLDM'), 'Main.MultiLegOE');
  await expect(leg(app, 2).getByLabel('Price')).not.toHaveValue('');
  await button(app, 'Review order').click();
  // Refusing goes with the drop, or the app could connect again and hear of the order that way.
  // With the request for the book dropped as well, neither source can tell.
  broker.streaming.faults.refusing = true;
  broker.streaming.drop();
  broker.faults.plan('GetMultiOrderBookEmberonApp', 'dropped');
  await button(app, 'Place order').click();
  const hint = 'No news of it yet. The multi-leg order book shows how it stands.';
  await expect(app.getByText(hint)).toBeVisible();
  // From here on the book can answer, and the result has to change without another tap.
  broker.faults.clear();
  await outcome(app, 'Order executed');
});
