/*
 * Walks one client through the app, from signing up as a guest to a login by MPIN on the next day,
 * once for each of three screen sizes. The steps of a run share one page and one practice broker,
 * so they can not be reordered or run singly: one login serves up to the reload, and the last
 * check counts the orders of the whole run. The steps work through the screen and turn to `broker`
 * for what the screen can not give: the code of a text message, or a trade that moves a price.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { button, choice, field, outcome, shortcut } from './controls';
import { enterPlan } from './orders';
import { logIn, logInByMPIN, openFromMenu, openMenu, signUpAsGuest } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });

async function openTransfers(app: Page): Promise<void> {
  await openFromMenu(app, 'Transfers', 'Transfer funds');
}

for (const [width, height] of [
  [360, 640],
  [390, 844],
  [1024, 768],
] as const) {
  // The size belongs in the title, because Playwright refuses two tests of the same title in one
  // file.
  test(`a client’s month at ${width} × ${height}`, async ({ app, broker }) => {
    await app.setViewportSize({ width, height });
    const client = broker.clients.find(({ userId }) => userId === 'AB1234')!;

    await test.step('signs up to look around, then logs in', async () => {
      await button(app, 'Skip Intro').click();
      await signUpAsGuest(app, '9800000077');
      await expect(field(app, 'One-time password')).toBeVisible();
      // The code is read once, without retries, so the field has to be on show before this line
      // asks the broker for it.
      await field(app, 'One-time password').fill(broker.textMessages.codeFor('9800000077')!);
      await (await openMenu(app)).getByRole('button', { name: 'Log in' }).click();
      await logIn(app, client.userId);
      await expect(app.getByRole('button', { name: /ASTERA/ }).last()).toBeVisible();
    });

    await test.step('adds money', async () => {
      await openTransfers(app);
      await field(app, 'Amount').fill('25000');
      // The wait starts before the tap and is awaited after it; started later, it could miss a
      // popup that opens at once.
      const opened = app.waitForEvent('popup');
      await app.getByRole('button', { name: /^Pay ₹/ }).click();
      await (await opened).getByRole('link', { name: 'Pay' }).click();
      // The payment comes to 10 rupees more than was typed: 25,000 + 10 = 25,010.
      await expect(app.getByText(/^Your transfer of Rs. 25,010.00 was successful/)).toBeVisible();
      await button(app, 'OK').click();
    });

    await test.step('finds a share, reads its chart and quote, and buys it', async () => {
      await shortcut(app, 'Market').click();
      await button(app, 'Search').click();
      await app.getByPlaceholder('Name or symbol').fill('calder');
      await app
        .getByRole('button', { name: /^CALDERA/ })
        .first()
        .click();
      await button(app, 'Quote').click();
      await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
      // A wide screen shows it beside the depth.
      if (width < 768) await app.getByRole('tab', { name: 'Chart' }).click();
      await expect(app.getByRole('figure', { name: /^Line chart of CALDERA/ })).toBeVisible();
      await button(app, 'Buy').click();
      await field(app, 'Quantity').fill('5');
      // This "Market" is the kind of price in the order form, not the shortcut of that name.
      await choice(app, 'Market').click();
      await button(app, 'Review buy order').click();
      // The label repeats quantity and symbol, so finding the button also proves that the 5
      // reached the review.
      await button(app, 'Buy 5 CALDERA').click();
      await outcome(app, 'Order executed');
    });

    await test.step('sets an alert, which comes true', async () => {
      await shortcut(app, 'Market').click();
      await app
        .getByRole('button', { name: /ASTERA/ })
        .last()
        .click();
      await button(app, 'Alert').click();
      // Without `exact`, "With" would match any label that contains it, such as one that begins
      // with "Withdraw".
      await app.getByLabel('With', { exact: true }).selectOption('Use Value');
      await field(app, 'Value').fill('2500');
      await field(app, 'Remark :').fill('sell');
      await button(app, 'Add Alert').click();
      await button(app, 'OK').click();
      // The broker counts in paise: 250,000 are the 2,500 rupees of the alert. The price only
      // equals the limit, which is enough for ">=". The trade has to follow the alert, or there
      // would be nothing to come true.
      broker.market.trade(broker.market.find('ASTERA', 1), 250_000);
      await expect(app.getByRole('status').getByText('ASTERA: Last Traded Price >= 2500')).toBeVisible();
    });

    await test.step('sells from the holdings', async () => {
      await shortcut(app, 'Holdings').click();
      await app.getByRole('button', { name: /^HARBOURBNK/ }).click();
      await button(app, 'Sell').click();
      await app.getByRole('radio', { name: /NSE/ }).check();
      await app.getByRole('button', { name: /^Sell \d+$/ }).click();
      // The button before this one offers a quantity of its own, which `fill` replaces.
      await field(app, 'Quantity').fill('10');
      await choice(app, 'Market').click();
      await button(app, 'Review sell order').click();
      await button(app, 'Hold Request').click();
      await button(app, 'OK').click();
      await button(app, 'Sell 10 HARBOURBNK').click();
      await outcome(app, 'Order executed');
      await shortcut(app, 'Holdings').click();
      // The two numbers differ by the 10 just sold. The space before 70 keeps a number such as 170
      // from matching.
      await expect(app.getByRole('button', { name: /^HARBOURBNK.* 70 free of 80/ })).toBeVisible();
      await expect(app.getByRole('region', { name: 'Current value of free shares' })).toBeVisible();
      await button(app, 'Back').click();
    });

    await test.step('starts a plan', async () => {
      await shortcut(app, 'Market').click();
      await openFromMenu(app, 'Systematic plans', 'New plan');
      // This stops short of "Submit": three shares of CALDERA a week, eight times.
      await enterPlan(app, 8);
      await button(app, 'Submit').click();
      await button(app, 'Confirm').click();
      await expect(app.getByText('Your plan in CALDERA is registered')).toBeVisible();
    });

    await test.step('reads the ledger', async () => {
      await button(app, 'My plans').click();
      await openFromMenu(app, 'Reports', 'Ledger');
      await expect(app.locator('ion-content').getByRole('listitem').first()).toBeVisible();
    });

    await test.step('withdraws money', async () => {
      await openTransfers(app);
      await app.getByRole('tab', { name: 'Fund Allocation/Withdrawal' }).click();
      await choice(app, 'Withdraw Funds').click();
      await app.getByLabel('Withdraw from').selectOption('Trading');
      await expect(app.getByLabel('Bank account')).toContainText('50100244821');
      await field(app, 'Amount').fill('1500.50');
      await button(app, 'Withdraw ₹1,500.50').click();
      await expect(app.getByText('Your withdrawal of 1,500.50 is requested.')).toBeVisible();
    });

    await test.step('logs in by MPIN the next day', async () => {
      // The clock is set before the reload, so that the app starts anew with tomorrow's time. It
      // is the page's clock alone; that of the test process stays.
      await app.clock.install({ time: new Date(Date.now() + 24 * 3600_000) });
      await app.reload();
      await logInByMPIN(app);
      await expect(app.getByRole('button', { name: /ASTERA/ }).last()).toBeVisible();
    });
    // The two are the purchase of CALDERA and the sale of HARBOURBNK; registering the plan must
    // add none.
    expect(broker.desk.orders).toHaveLength(2);
  });
}
