/*
 * Tests quick and repeated taps on a small phone screen, where a new button may stand just where
 * the thumb was. `thumbAt` fixes a spot while the first button is there, and the function it
 * returns taps that spot again, whatever has come to lie under it. An early second tap must not
 * act on something the user has not seen, while a later one must count. The last two tests use a
 * played phone to report gaps in the network and to press its back button.
 */
import { watchListsOf } from '../practice/accounts/watchLists';
import { causesFailureIn, expect, test } from './app';
import { button, choice, field, screenTitle, thumbAt } from './controls';
import { enterPlan, openOrderForm, share } from './orders';
import { playPhone } from './phone';
import { logIn, openFromMenu, openMenu, skipTour } from './users';

test.use({ viewport: { width: 360, height: 640 }, brokerOptions: { updatesPerSecond: 0 } });
test.beforeEach(({ page }) => skipTour(page));

test('a double tap on “Sell” opens an order that sells, and two on “Back” lead back twice', async ({
  app,
  broker,
}) => {
  const shares = broker.market.quotes.filter(({ instrument }) => instrument.segment === 1);
  const [list] = watchListsOf(broker.clients[0]!, broker.market);
  // The watch list gets the shares of one segment before the login, so that it is long enough to
  // scroll and has a thirteenth row.
  list!.scrips = shares.map(({ instrument }) => instrument);
  await logIn(app);
  await openOrderForm(app, share(broker, 'BUY', 'ASTERA'));
  // The form is opened once just to learn where its choice of side stands; this height is needed
  // below.
  const sides = (await choice(app, 'Buy').boundingBox())!;
  await button(app, 'Close').click();
  await app.getByRole('button', { name: /^Watchlist/ }).click();
  await button(app, list!.name).click();
  await app.getByRole('listitem').nth(12).getByRole('button').first().click();
  // Where the button stands, the form will have its choice of side.
  await button(app, 'Sell').evaluate((sell, y) => {
    const content = sell.closest('ion-content')!;
    // Scrolls by the distance between the two: a button at 500 and a choice at 180 give 320, which
    // brings the button up to 180.
    return content.scrollByPoint(0, sell.getBoundingClientRect().y - y, 0);
  }, sides.y);
  const sell = await thumbAt(app, button(app, 'Sell'));
  await sell();
  await expect(button(app, 'Review sell order')).toBeVisible();
  const top = async () => Math.round((await choice(app, 'Buy').boundingBox())!.y);
  // The form has to come to rest with its choice at the measured height, or the second tap would
  // miss what is being tested.
  await expect.poll(top).toBe(Math.round(sides.y));
  await sell(200);
  // That nothing happens cannot be waited for, so a wrongly accepted tap gets time to show.
  await app.waitForTimeout(300);
  await expect(choice(app, 'Sell')).toBeChecked();
  // Whoever has seen the form chooses there.
  await sell(800);
  await expect(choice(app, 'Buy')).toBeChecked();

  await button(app, 'Close').click();
  await button(app, 'Search').click();
  await app.getByLabel('Name or symbol').fill('goldm');
  await app.getByRole('list', { name: 'Results' }).getByRole('button').first().click();
  await button(app, 'Quote').click();
  await expect(app.getByRole('table', { name: 'Market depth' })).toBeVisible();
  const back = await thumbAt(app, button(app, 'Back'));
  await back();
  await expect(app.getByLabel('Name or symbol')).toBeVisible();
  // Unlike on “Sell”, a second early tap counts here: it goes back once more, from the search to
  // the market.
  await back(200);
  await expect(screenTitle(app, 'Market')).toBeVisible();
});

test('a double tap on “Menu” opens the menu alone', async ({ page: app, broker }) => {
  // The phone is set up before the load, so that the app finds it when it starts.
  await playPhone(app);
  await app.goto(broker.address);
  await logIn(app);
  const tap = await thumbAt(app, button(app, 'Menu'));
  await tap();
  // Nearly the whole button must be in view, which means that the menu has slid in; the missing
  // hundredth leaves room for rounding.
  await expect(button(app, 'Change the profile picture')).toBeInViewport({ ratio: 0.99 });
  await tap(200);
  await app.waitForTimeout(500);
  // A single count after the pause. A waiting check for absence could pass before a late dialog
  // appeared.
  expect(await app.getByRole('heading', { name: 'Profile Picture' }).count()).toBe(0);
});

test('a double tap on “Back” opens no menu where “Menu” stands then; one more tap does', async ({ app }) => {
  await logIn(app);
  await app.getByRole('listitem').filter({ hasText: 'ASTERA' }).getByRole('button').first().click();
  await button(app, 'Quote').click();
  const tap = await thumbAt(app, button(app, 'Back'));
  const profile = button(app, 'Change the profile picture');
  await tap(1);
  await expect(screenTitle(app, 'Market')).toBeVisible();
  // “Menu” now stands where “Back” was, and this tap still belongs to the one before. The tap at
  // 400 below is taken as meant.
  await tap(200);
  await app.waitForTimeout(500);
  await expect(profile).not.toBeInViewport();
  await tap(400);
  await expect(profile).toBeInViewport({ ratio: 0.99 });
});

test('who knows the menu taps a group while it slides in, and then its first entry', async ({ app }) => {
  await logIn(app);
  const menu = await openMenu(app);
  const group = menu.getByRole('button', { name: 'Systematic plans', exact: true });
  const tapGroup = await thumbAt(app, group);
  await tapGroup();
  const entry = menu.getByRole('button', { name: 'New plan', exact: true });
  await expect(entry).toBeVisible();
  const tapEntry = await thumbAt(app, entry);
  // The event is sent by hand between finding the entry and tapping it, as if the menu had
  // finished opening at that moment. The tap must still count.
  await menu.first().dispatchEvent('ionDidOpen');
  await tapEntry(1);
  await expect(screenTitle(app, 'New plan')).toBeVisible();
});

test('a double tap on “Submit” leaves a plan to be confirmed', async ({ app, broker }) => {
  await logIn(app);
  await openFromMenu(app, 'Systematic plans', 'New plan');
  await enterPlan(app, 8);
  const tap = await thumbAt(app, button(app, 'Submit'));
  await tap();
  await expect(button(app, 'Confirm')).toBeVisible();
  await tap(200);
  await app.waitForTimeout(500);
  // The early tap fell where “Confirm” now is; if it had been accepted, the broker would have been
  // asked to save the plan.
  expect(broker.calls).not.toContain('SaveEQSIPOrderDetails');
  await tap(800);
  await expect(app.getByText('Your plan in CALDERA is registered')).toBeVisible();
});

test('a double tap on “Stop” leaves a plan stopped; a later one starts it again', async ({
  page: app,
  broker,
}) => {
  // The clock is replaced before the load, so that the app's timers run on it.
  await app.clock.install();
  await app.goto(broker.address);
  await logIn(app);
  await openFromMenu(app, 'Systematic plans', 'My plans');
  await app.getByRole('listitem').filter({ hasText: 'HARBOURBNK' }).getByRole('button').first().click();
  // Counts the requests sent so far, which tells a tap that was ignored from one that stopped and
  // started the plan again.
  const sent = () => broker.calls.filter((call) => call === 'ModifyOrderStatus').length;
  const tap = await thumbAt(app, button(app, 'Stop'));
  // The clock can be paused at a time still to come, hence the second added to the page's own
  // time. From there timers wait for `runFor`, and the two taps fall within one moment.
  await app.clock.pauseAt(await app.evaluate(() => Date.now() + 1000));
  await tap();
  await expect(button(app, 'Start')).toBeDisabled();
  await tap();
  // Half a second on the clock ends the pause in which “Start” was disabled; the count of one
  // shows that the second tap sent nothing.
  await app.clock.runFor(500);
  await expect(button(app, 'Start')).toBeEnabled();
  expect(sent()).toBe(1);
  await button(app, 'Start').click();
  await expect(button(app, 'Stop')).toBeVisible();
  expect(sent()).toBe(2);
});

test('what is being typed goes on after a gap of the network', async ({ page, broker }) => {
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await logIn(page);
  await openOrderForm(page, share(broker, 'BUY', 'ASTERA'));
  const quantity = field(page, 'Quantity');
  const notice = page.getByText('Network error!');
  await quantity.tap();
  await page.keyboard.type('1');
  await phone.emit('Network.networkStatusChange', { connected: false });
  // The network is back at once, so typing must go on without the notice getting in between.
  await phone.emit('Network.networkStatusChange', { connected: true });
  await page.keyboard.type('8');
  await phone.emit('Network.networkStatusChange', { connected: false });
  await expect(notice).toBeVisible();
  // This gap lasted until the notice was up. Once it closes, the field must have the focus again,
  // since the next keys go to whatever has it.
  await phone.emit('Network.networkStatusChange', { connected: true });
  await expect(notice).toBeHidden();
  await expect(quantity).toBeFocused();
  await page.keyboard.type('30');
  // The pieces 1, 8 and 30 join to 1830: no key was lost, and the cursor stayed at the end.
  await expect(quantity).toHaveValue('1830');
});

test('a dialog whose script can’t be fetched can be closed', async ({ page, broker }) => {
  causesFailureIn('https//vuejs.org/error-reference/#runtime-13');
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await logIn(page);
  // Blocked after the login and before the first “Alert”, so the dialog fails and the screens
  // before it do not.
  await page.route('**/assets/AlertUI-*.js', (route) => route.abort());
  await page.getByRole('listitem').filter({ hasText: 'ASTERA' }).getByRole('button').first().click();
  const failure = page.getByText('This could not be loaded.');
  // Both ways out are functions, so that each is taken in its own round; the second round also
  // shows that the dialog can be asked for again after a failure.
  for (const leave of [() => button(page, 'Close').click(), () => phone.emit('App.backButton')]) {
    await button(page, 'Alert').click();
    await expect(failure).toBeVisible();
    await leave();
    await expect(failure).toBeHidden();
  }
  // The phone's back button was used up by the dialog, and the screen below is still there.
  await expect(screenTitle(page, 'Market')).toBeVisible();
});
