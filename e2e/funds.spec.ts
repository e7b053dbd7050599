/*
 * Drives the money and share screens of the app in a browser, and compares what the client reads
 * there with what the practice broker has in its books. Most tests log in through `openTransfers`,
 * act on one screen, and then read the broker's own objects, where amounts are whole hundredths of
 * a rupee. Faults are planned or answers held back before the tap that sends the request, since
 * they must be in place when it arrives. Payments and some holds go on in a second page, which
 * `bankPage` catches.
 */
import type { Page } from '@playwright/test';
import { accountOf, balanceOf, moneyProducts } from '../practice/accounts/money';
import { transfersOf } from '../practice/accounts/transfers';
import { holdingIn } from '../practice/accounts/holdings';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { button, choice, field, outcome, screenTitle, shortcut } from './controls';
import { openOrderForm, place, share, trade } from './orders';
import { logIn, openMenu, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

/**
 * The checks on the broker's books hold only if `logIn` without a user ID logs in this same
 * client. The `!` hides a missing one from the compiler, so a renamed client would fail later,
 * where it is used.
 */
const clientOf = (broker: Broker) => broker.clients.find(({ userId }) => userId === 'AB1234')!;

/**
 * Expects a client who has not logged in yet. It returns only once the title of the screen is
 * visible, so that callers can fill in fields at once.
 */
async function openTransfers(app: Page, screen: string): Promise<void> {
  await logIn(app);
  const menu = await openMenu(app);
  await menu.getByRole('button', { name: 'Transfers' }).click();
  await menu.getByRole('button', { name: screen }).click();
  await expect(screenTitle(app, screen)).toBeVisible();
}

/**
 * Names match by substring unless `exact` is set. The promise of the click is returned and has to
 * be awaited.
 */
const tab = (app: Page, name: string) => app.getByRole('tab', { name, exact: true }).click();

/** The bank's page, which a tap opens over the app. */
async function bankPage(app: Page, tap: () => Promise<void>): Promise<Page> {
  // Listening starts before the tap, as the page could otherwise open unheard. It must not be
  // awaited here, because nothing opens until `tap` has run.
  const opened = app.waitForEvent('popup');
  await tap();
  const page = await opened;
  // The event comes when the page exists, not when it has content, so callers that press a link
  // need this wait.
  await page.getByRole('heading').waitFor();
  return page;
}

// Pays twice: the first bank page is closed without an answer, the second is confirmed. Only the
// second may leave a transfer.
test('money that is paid in can be traded with, and a page closed half-way claims nothing', async ({
  app,
  broker,
}) => {
  await openTransfers(app, 'Transfer funds');
  await expect(app.getByLabel('Bank account')).toContainText('50100244821');
  await field(app, 'Amount').fill('25000');
  // The button shows the amount with 10 rupees added: 25,000 + 10 = 25,010.
  const pay = button(app, 'Pay ₹25,010.00');
  await (await bankPage(app, () => pay.click())).close();
  await expect(app.getByRole('heading', { name: 'It is not known if ₹25,010.00 was paid' })).toBeVisible();
  await expect(field(app, 'Amount')).toHaveValue('25000');

  await button(app, 'Funds Report').click();
  await expect(app.getByText('No transfers on these days.')).toBeVisible();
  await tab(app, 'To Broker Account');
  await field(app, 'Amount').fill('25000');
  const page = await bankPage(app, () => button(app, 'Pay ₹25,010.00 again').click());
  // The bank's page stays open while the client moves on to the report, which is still empty
  // because nothing has been confirmed there.
  await tab(app, 'Funds Report');
  await expect(app.getByText('No transfers on these days.')).toBeVisible();
  await page.getByRole('link', { name: 'Pay' }).click();
  await expect(app.getByText('Your transfer of Rs. 25,010.00 was successful.')).toBeVisible();
  await expect(app.getByText('Harbour Bank')).toBeVisible();
  // Two pages were opened for the same amount, yet one transfer is booked: the abandoned attempt
  // counts for nothing.
  expect(transfersOf(clientOf(broker))).toHaveLength(1);
  await button(app, 'Funds View').click();
  // The 10 rupees are paid but not credited, so 25,000.00 stands here while the report says
  // 25,010.00.
  await expect(app.getByRole('button', { name: 'Funds transferred today 25,000.00' })).toBeVisible();
});

test('a payment stays what the client has chosen, however late its lists come', async ({ app, broker }) => {
  await openTransfers(app, 'Transfer funds');
  await expect(app.getByLabel('Bank account')).toContainText('50100244821');
  // A locator is looked up anew at each use, so this one follows the selection and serves for both
  // halves of the test.
  const product = app.getByLabel('Product').locator('option:checked');
  // Refused once only, so that the retry below gets its list.
  broker.faults.plan('GetBankListForSelectedProduct', 'refused', { times: 1 });
  await app.getByLabel('Product').selectOption('IPO');
  await expect(app.getByText('The banks could not be read.')).toBeVisible();
  await field(app, 'Amount').fill('50000');
  await button(app, 'Retry').click();
  // The amount was typed while the banks were missing. The label proves that the retry has kept
  // it: 50,000 + 10 = 50,010.
  await expect(button(app, 'Pay ₹50,010.00')).toBeEnabled();
  await expect(product).toHaveText('IPO');

  await tab(app, 'Funds Report');
  // Held before the tab is opened, as opening it asks for the products. The returned function lets
  // the answer go.
  const answerProducts = broker.faults.hold('GetToBrokerAccountProductList');
  await tab(app, 'To Broker Account');
  await expect(field(app, 'Amount')).toHaveValue('');
  await expect(product).toHaveText('Trading');
  // Without `exact`, the label "Bank account" would match too.
  await app.getByLabel('Bank', { exact: true }).selectOption('Vale Bank');
  await choice(app, 'Release').click();
  await field(app, 'Amount').fill('5000');
  answerProducts();
  // The late list must reset neither the choice of Release nor the amount. A release has no 10
  // rupees added, so 5,000 stays 5,000.
  await expect(button(app, 'Release ₹5,000.00')).toBeEnabled();
});

test('a withdrawal that nobody confirms may have been made, and keeps no payment waiting', async ({
  app,
  broker,
}) => {
  await openTransfers(app, 'Transfer funds');
  await tab(app, 'To Client Account');
  await app.getByLabel('Product').selectOption('Trading');
  await expect(app.getByLabel('Bank account')).toContainText('50100244821');
  await field(app, 'Amount').fill('100');
  // The broker books the withdrawal, but the app gets another answer in place of the real one. The
  // read of the cancellation table is refused as well, so that it can't settle the matter.
  broker.faults.plan('SubmitToClientAccountRequest', 'replaced', { times: 1 });
  broker.faults.plan('getFundWithdrawalCancellationTable', 'refused', { times: 1 });
  await button(app, 'Request ₹100.00').click();
  await expect(app.getByText('₹100.00 to Harbour Bank, 50100244821')).toBeVisible();
  await button(app, 'Yes').click();
  await expect(app.getByText(/your withdrawal of ₹100.00 may have arrived.*“PENDING”/)).toBeVisible();
  await button(app, 'OK').click();
  // The doubtful request can't be sent a second time from here, while paying in, on the other tab,
  // stays open.
  await expect(button(app, 'Request ₹100.00')).toBeDisabled();
  await tab(app, 'To Broker Account');
  await expect(button(app, 'Pay')).toBeEnabled();
  // The broker did book it, so the app was right to say "may have arrived" and not that it failed.
  expect(transfersOf(clientOf(broker))).toHaveLength(1);
});

test('a withdrawal can be followed and cancelled, which brings the money back', async ({ app, broker }) => {
  await openTransfers(app, 'Transfer funds');
  await tab(app, 'Fund Allocation/Withdrawal');
  await choice(app, 'Periodicity wise').click();
  await app.getByLabel('From').selectOption('Shares and derivatives');
  await choice(app, 'Withdraw Funds').click();
  await app.getByLabel('Withdraw from').selectOption('Trading');
  await field(app, 'Amount').fill('1500.50');
  await expect(app.getByLabel('Bank account')).toContainText('50100244821');
  await button(app, 'Withdraw ₹1,500.50').click();
  await expect(app.getByText('Your withdrawal of 1,500.50 is requested.')).toBeVisible();
  // A function, because the balance is read once after the request and again after the
  // cancellation.
  const balance = () => balanceOf(clientOf(broker), moneyProducts[0]);
  // The money leaves the balance on request: 1,500.50 rupees are 150,050 hundredths, and
  // 100,000,000 − 150,050 = 99,849,950.
  expect(balance()).toBe(99_849_950);

  await tab(app, 'Funds Withdrawal Cancellation');
  await app.getByRole('button', { name: /^Trading 1,500.50/ }).click();
  await button(app, 'Cancel withdrawal').click();
  await button(app, 'Yes').click();
  await expect(app.getByText('No withdrawals on these days.')).toBeVisible();
  expect(balance()).toBe(100_000_000);
  // Money that comes back from a cancelled withdrawal must not be counted as paid in.
  expect(accountOf(clientOf(broker)).paidIn).toEqual([0, 0, 0]);
});

test('shares are held at the depository, and sold where the client wants', async ({ app, broker }) => {
  await openTransfers(app, 'Depository');
  await app.getByRole('checkbox', { name: /HARBOURBNK/ }).check();
  // More than is available, so the app answers with a message and asks for no confirmation.
  await field(app, 'Hold/Release Qty').fill('90');
  await button(app, 'Hold Request').click();
  await expect(app.getByText(/should not be greater than Available/)).toBeVisible();
  await field(app, 'Hold/Release Qty').fill('30');
  await button(app, 'Hold Request').click();
  await button(app, 'Yes').click();
  await expect(app.getByText('The shares are on hold for us.')).toBeVisible();
  // Exactly 30 also shows that the refused 90 has added nothing.
  expect(holdingIn(clientOf(broker), 'HARBOURBNK')!.held).toBe(30);
  await button(app, 'OK').click();
  await tab(app, 'Transaction Report');
  await expect(app.getByRole('button', { name: /Hold HARBOURBNK 30/ })).toBeVisible();

  // Neither screen has the shortcuts.
  await button(app, 'Back').click();
  await shortcut(app, 'Holdings').click();
  await app.getByRole('button', { name: /^HARBOURBNK/ }).click();
  await button(app, 'Sell').click();
  await app.getByRole('radio', { name: /BSE/ }).check();
  await button(app, 'Sell 80').click();
  // The quantity and the exchange chosen on the holding must arrive in the order form without
  // being entered again.
  await expect(field(app, 'Quantity')).toHaveValue('80');
  await expect(app.getByText('BSE', { exact: true }).first()).toBeVisible();
});

test('a hold that a bank confirms on its own page is made there, also for a client who has gone on', async ({
  app,
  broker,
}) => {
  await openTransfers(app, 'Depository');
  await app.getByRole('button', { name: /^Harbour Bank Depository/ }).click();
  await app.getByLabel('DP Bank').selectOption('Orchard Bank');
  // Viewing the holding also goes through a page of the bank. It is closed at once, and the event
  // below tells the app that the client is back.
  await (await bankPage(app, () => button(app, 'View Holding').click())).close();
  // In a test's browser no page is ever hidden, so that none comes back.
  await app.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await app.getByRole('checkbox', { name: /HARBOURBNK/ }).check();
  await field(app, 'Hold/Release Qty').fill('30');
  // Keeps the answer away until the client is on another tab, so that the question has to reach
  // him there.
  const answerHold = broker.faults.hold('ProcessDPHoldRequest');
  await button(app, 'Hold Request').click();
  await button(app, 'Yes').click();
  await tab(app, 'Transaction Report');
  // What opens within half a second of another page counts as the same tap, and no client is so quick.
  await app.waitForTimeout(500);
  answerHold();
  const question = 'Your hold of 30 HARBOURBNK is to be confirmed on the page of Orchard Bank. Open it now?';
  await expect(app.getByText(question)).toBeVisible();
  // The answer comes long after the tap that asked for the hold, so the page is opened by a new
  // tap, on OK.
  const page = await bankPage(app, () => button(app, 'OK').click());
  // The same object is read before and after the confirmation, which relies on the broker changing
  // it in place.
  const holding = holdingIn(clientOf(broker), 'HARBOURBNK')!;
  expect(holding.held).toBe(0);
  await page.getByRole('link', { name: 'Confirm' }).click();
  // Plain values are compared once, without waiting, so the page has to report success before the
  // broker's figure is read.
  await expect(page.getByText('It is done.')).toBeVisible();
  expect(holding.held).toBe(30);
});

// Selling 150 with 100 held leaves 50 to hold. The test asks for them twice, first with a slow
// answer and then with a replaced one.
test('a sale has its missing shares held once, however the depository answers', async ({ app, broker }) => {
  await logIn(app);
  await openOrderForm(app, share(broker, 'SELL', 'BRIGHTWAY'));
  await choice(app, 'Delivery').click();
  await field(app, 'Quantity').fill('150');
  const review = () => button(app, /^Review/).click();
  const holding = holdingIn(clientOf(broker), 'BRIGHTWAY')!;
  const nothingMissing = app.getByText('Nothing more has to be held for this order.');

  await review();
  const answerHold = broker.faults.hold('ProcessDPHoldRequest');
  await button(app, 'Hold Request').click();
  // Leaves the review while the hold is under way. Coming back must show the same request, not
  // offer a new one.
  await button(app, 'Back').last().click();
  await review();
  await expect(app.getByText('Your hold of 50 BRIGHTWAY is on its way.')).toBeVisible();
  await expect(button(app, 'Hold Request')).toBeDisabled();
  answerHold();
  await expect(app.getByText('Your hold of 50 BRIGHTWAY: The shares are held.')).toBeVisible();
  await button(app, 'OK').click();
  await expect(nothingMissing).toBeVisible();
  // 100 + 50 = 150. A second hold would have made it 200.
  expect(holding.held).toBe(150);

  // Sets the broker's books back by hand, so that 50 shares are missing again for the second
  // round.
  holding.held = 100;
  await button(app, 'Back').last().click();
  await review();
  broker.faults.plan('ProcessDPHoldRequest', 'replaced');
  await button(app, 'Hold Request').click();
  await expect(app.getByText(/so your hold of 50 BRIGHTWAY may have arrived/)).toBeVisible();
  await button(app, 'OK').click();
  // The hold did reach the broker although its answer was replaced, and the review now finds
  // nothing missing.
  await expect(nothingMissing).toBeVisible();
  await button(app, 'Close').last().click();
  await button(app, 'Sell 150 BRIGHTWAY').click();
  await outcome(app, /^Order (executed|placed|trading)/);
  expect([holding.held, broker.desk.orders.length]).toEqual([150, 1]);
});

test('as much is in use as the broker says, which the day changes by what it has gained or lost', async ({
  app,
  broker,
}) => {
  // Order and trade are made at the broker before the login, so the first reading of the funds
  // already includes them.
  place(broker, 'BRIGHTWAY');
  trade(broker, 'BRIGHTWAY', 30);
  await logIn(app);
  await shortcut(app, 'Funds').click();
  // 10,00,000.00 − 4,500.50 = 9,95,499.50.
  await expect(app.getByText('₹9,95,499.50')).toBeVisible();
  // The figure is taken from the element after its label, and the summary must repeat it. The test
  // thus checks that both agree, without fixing the amount.
  const used = await app.getByText('Total utilisation').locator('xpath=following-sibling::*[1]').innerText();
  await expect(app.getByText(`${used} of 10,00,000.00 in use`)).toBeVisible();
});

test('limits that can not be read again stay in sight, and say of when they are', async ({ app, broker }) => {
  await logIn(app);
  await shortcut(app, 'Funds').click();
  // Waits for the first reading, as the planned refusal would otherwise hit that one and leave no
  // older limits to show.
  await expect(app.getByText('₹10,00,000.00')).toBeVisible();
  broker.faults.plan('GetAdvanceFundsViewEmberon', 'refused', { times: 1 });
  await button(app, 'Refresh').click();
  await expect(app.getByText(/could not be read again. This is how they stood at/)).toBeVisible();
  await button(app, 'Retry').click();
  await expect(app.getByText(/could not be read again/)).toBeHidden();
  await expect(app.getByText('₹10,00,000.00')).toBeVisible();
});
