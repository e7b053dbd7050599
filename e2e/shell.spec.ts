/*
 * Tests what surrounds the single screens: the tour, the menu, going back, logging in and out,
 * dialogs and the loss of the network. The device is prepared first with `skipTour` or `beGuest`,
 * then the page is loaded, and then the menu, the shortcuts and the browser's history are used as
 * a user would. Where the server's side matters, the test looks up the client's session in the
 * practice broker, so a message on the screen is checked against what the broker holds.
 */
import { C_V_LOGOUT_ERRORCODE_FORCE_LOGOUT } from '@/core/constants';
import { causesFailureIn, expect, test } from './app';
import { button, screenTitle, shortcut } from './controls';
import { place, viewOf } from './orders';
import { beGuest, logIn, openFromMenu, openMenu, skipTour } from './users';

test('the tour is shown once, and a guest comes back as a guest', async ({ app }) => {
  await app.getByRole('button', { name: 'Skip Intro' }).click();
  await expect(app.getByLabel('User ID')).toBeVisible();
  await app.reload();
  // The login comes up with no second “Skip Intro”, so the device has remembered that the tour was
  // seen.
  await expect(app.getByLabel('User ID')).toBeVisible();

  // Being a guest takes effect with the next load, hence the reload after it.
  await beGuest(app);
  await app.reload();
  await expect(screenTitle(app, 'Market')).toBeVisible();
  await expect((await openMenu(app)).getByText('meera.k')).toBeVisible();
});

test('the menu opens screens and pages, and asks a guest to log in first', async ({ page, broker }) => {
  await beGuest(page);
  await page.goto(broker.address);
  const menu = await openMenu(page);
  await menu.getByRole('button', { name: 'Help and information' }).click();
  await menu.getByRole('button', { name: 'About us' }).click();
  await expect(page.getByText('A broker to practise with')).toBeVisible();

  await openMenu(page);
  await menu.getByRole('button', { name: 'Charges' }).click();
  await expect(screenTitle(page, 'Charges')).toBeVisible();
  await expect(page.frameLocator('iframe').getByText('Brokerage')).toBeVisible();

  await page.goBack();
  await openMenu(page);
  // The name is matched in part and in any case, so “Multi-leg orders” fits as well once the group
  // is open; the group itself comes first.
  await menu.getByRole('button', { name: 'Orders' }).first().click();
  await menu.getByRole('button', { name: 'Trades' }).click();
  await expect(screenTitle(page, 'Trades')).toBeVisible();
  await expect(page.getByText('You need to login or register')).toBeVisible();
  await page.goBack();

  const shortcuts = page.getByRole('navigation', { name: 'Shortcuts' });
  await shortcuts.getByRole('button', { name: 'Positions' }).click();
  await expect(page.getByText('You need to login or register')).toBeVisible();
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(page.getByLabel('User ID')).toBeVisible();
  await expect(shortcuts).toBeHidden();
});

test('who looks for his orders before he logs in finds the way there, and then them', async ({
  page,
  broker,
}) => {
  // The order is put straight into the broker before the page is loaded, so it is there to be
  // found after the login.
  place(broker, 'ELMWOOD', { price: 8000 });
  await beGuest(page);
  await page.goto(broker.address);
  await openFromMenu(page, 'Alerts and messages', 'Alerts');
  await openFromMenu(page, 'Orders', 'Multi-leg orders');
  // The group is open by now, and has an entry of its own name.
  const menu = await openMenu(page);
  // `nth` counts from zero, so this is the second “Orders”: the entry below its group. `exact`
  // leaves out “Multi-leg orders”.
  await menu.getByRole('button', { name: 'Orders', exact: true }).nth(1).click();
  await expect(screenTitle(page, 'Orders')).toBeVisible();
  await button(page, 'Login').click();
  await logIn(page);
  await shortcut(page, 'Orders').click();
  await expect(button(page, /ELMWOOD/)).toBeVisible();
});

test('a screen that is left before it has loaded leaves nothing behind, and loads when asked for again', async ({
  page,
  broker,
}) => {
  let release = () => {};
  // A promise runs its function at once, so `release` is already the real one on the next line.
  const held = new Promise<void>((resolve) => (release = resolve));
  // The script of the Market screen waits here until `release` is called; other requests are not
  // touched. The star stands for the changing part of the built file's name.
  await page.route('**/assets/MarketMain-*.js', async (route) => {
    await held;
    await route.continue();
  });
  // The screen must still be on its way out when it arrives.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await skipTour(page);
  await page.goto(broker.address);
  // The transition is stretched to a second, so that the screen being left is still there when its
  // script arrives. The style comes after the load, because a new document would drop it.
  await page.addStyleTag({ content: ':root { --quick: 1s !important }' });
  await logIn(page);
  await shortcut(page, 'Orders').click();
  // Released after the tap on “Orders”: the Market script now arrives for a screen that the user
  // has already left.
  release();
  await expect(screenTitle(page, 'Orders')).toBeVisible();
  // A selected tab left behind by another screen would make this locator match two elements, and
  // the check would fail.
  await expect(page.getByRole('tab', { selected: true })).toHaveText(/Open/);
  await shortcut(page, 'Market').click();
  await expect(page.getByRole('button', { name: /ASTERA/ })).toBeVisible();
});

test('back closes a menu that has not quite opened, and leaves the screen below', async ({
  page,
  broker,
}) => {
  // With motion reduced there would be no half-open menu to go back from.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await beGuest(page);
  await page.goto(broker.address);
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  const menu = page.locator('ion-menu').first();
  // Ionic sets this class before the menu starts to slide, so the step back falls into the
  // opening.
  await expect(menu).toHaveClass(/show-menu/);
  await page.goBack();
  await expect(menu).not.toHaveClass(/show-menu/);
  // On the first screen a step back asks about leaving. The question stays away because the menu
  // has used up the step.
  await expect(page.getByText('Are you sure you want to exit')).toBeHidden();
});

test('a menu and a dialog that are done with before they stand go, and the screen below can be read', async ({
  page,
  broker,
}) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await beGuest(page);
  await page.goto(broker.address);
  const menu = await openMenu(page);
  await page.goBack();
  await expect(menu).not.toHaveClass(/show-menu/);
  await page.getByRole('button', { name: 'Menu', exact: true }).click();
  await expect(menu).toHaveClass(/show-menu/);
  // A click from inside the page does not wait for the entry to stand still, as Playwright's own
  // click would, so it lands while the menu is moving.
  await menu.getByText('Links', { exact: true }).evaluate((entry) => (entry as HTMLElement).click());
  await expect(screenTitle(page, 'Links')).toBeVisible();
  await expect(menu).not.toHaveClass(/show-menu/);

  // The step back comes at several moments of the dialog's opening, from the next task up to 40 ms
  // later. The timer runs in the page, so the time Playwright needs to reach the browser does not
  // blur the gap.
  for (const milliseconds of [0, 10, 20, 40]) {
    await shortcut(page, 'Positions').evaluate((entry, wait) => {
      (entry as HTMLElement).click();
      setTimeout(() => history.back(), wait);
    }, milliseconds);
    await expect(page.locator('ion-modal')).toHaveCount(0);
    // The step was spent on the dialog; had it gone to the screens, “Links” would have been left.
    await expect(screenTitle(page, 'Links')).toBeVisible();
  }
});

test('back closes what lies on top, then retraces the screens, then asks to leave', async ({
  page,
  broker,
}) => {
  await beGuest(page);
  await page.goto(broker.address);
  const menu = await openMenu(page);
  await menu.getByRole('button', { name: 'Help and information' }).click();
  await menu.getByRole('button', { name: 'About us' }).click();
  // Screen readers and the keyboard go on from where the user is.
  await expect(screenTitle(page, 'About us')).toBeFocused();
  await openMenu(page);
  await menu.getByRole('button', { name: 'Links', exact: true }).click();
  await expect(screenTitle(page, 'Links')).toBeVisible();
  await openMenu(page);

  // This first step closes the menu and leaves “Links” where it is. The next two go back through
  // “About us” to “Market”, and the one after that finds nothing left and asks about leaving.
  await page.goBack();
  await expect(menu.getByRole('button', { name: 'Talk to us' })).not.toBeInViewport();
  await expect(page.getByRole('button', { name: 'Menu', exact: true })).toBeFocused();
  await expect(screenTitle(page, 'Links')).toBeVisible();
  await page.goBack();
  await expect(screenTitle(page, 'About us')).toBeVisible();
  await page.goBack();
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await page.goBack();
  const question = page.getByText('Are you sure you want to exit the application?');
  await expect(question).toBeVisible();
  // The question itself counts as something on top: one step back closes it, and the next brings
  // it up again.
  await page.goBack();
  await expect(question).toBeHidden();
  await page.goBack();
  await expect(question).toBeVisible();
  // The key reaches the question once that has taken the focus.
  await expect(async () => {
    await page.keyboard.press('Escape');
    await expect(question).toBeHidden({ timeout: 500 });
  }).toPass();
  await expect(screenTitle(page, 'Market')).toBeVisible();
});

test('who leaves the app in a tab of its own finds it as at its start', async ({ page, broker }) => {
  await skipTour(page);
  await page.goto(broker.address);
  // As in a tab that was opened with the app: there is no page to go back to.
  await (await page.context().newCDPSession(page)).send('Page.resetNavigationHistory');
  await logIn(page);
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await expect(page.getByText('Welcome Back')).toBeVisible();
  // Leaving the app also ends the session at the broker, as logging out does.
  expect(broker.sessions.of(broker.clients.find(({ userId }) => userId === 'AB1234')!)).toBeUndefined();
});

test('a client who is logged in elsewhere is logged off here, and leaves nothing', async ({
  page,
  broker,
}) => {
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
  await expect((await openMenu(page)).getByText('Asha Bhandari')).toBeVisible();

  const session = broker.sessions.of(broker.clients.find((client) => client.userId === 'AB1234')!)!;
  // The reason is the app's own constant, so broker and app mean the same code when the session
  // ends.
  broker.sessions.end(session, C_V_LOGOUT_ERRORCODE_FORCE_LOGOUT);
  await expect(page.getByText('logged off due to successful login from another device')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page.getByText('Asha Bhandari')).toBeHidden();
  await expect(screenTitle(page, 'Market')).toBeHidden();
});

test('logging out ends the session on the server too', async ({ page, broker }) => {
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
  const client = broker.clients.find(({ userId }) => userId === 'AB1234')!;

  // The refusal holds for one call, so the second log-out goes through without clearing the fault.
  broker.faults.plan('LogOff', 'refused', { times: 1 });
  const logOut = async () => {
    await (await openMenu(page)).getByRole('button', { name: 'Log out' }).click();
    await page.getByRole('button', { name: 'Yes', exact: true }).click();
  };
  await logOut();
  await expect(page.getByText('so you may still be logged in')).toBeVisible();
  // The warning is true: after the refusal the broker still has the session.
  expect(broker.sessions.of(client)).toBeDefined();
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  await logOut();
  await expect(page.getByText('You have successfully logout!')).toBeVisible();
  expect(broker.sessions.of(client)).toBeUndefined();
  await page.getByRole('button', { name: 'Other user?' }).click();
  await expect(screenTitle(page, 'Log in')).toBeVisible();
  await expect((await openMenu(page)).getByText('Not logged in')).toBeVisible();
});

test('partner pages know who is logged in', async ({ page, broker }) => {
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
  const menu = await openMenu(page);
  // The wait starts before the click and is awaited afterwards; a popup that opened before anyone
  // listened would be missed.
  const assistant = page.waitForEvent('popup');
  await menu.getByRole('button', { name: 'Assistant' }).dblclick();
  await expect((await assistant).getByText('You are signed in, Asha Bhandari.')).toBeVisible();
  // The app and one popup: the second click of the double click must not open another.
  expect(page.context().pages()).toHaveLength(2);

  await openMenu(page);
  await menu.getByRole('button', { name: 'Reports' }).click();
  await menu.getByRole('button', { name: 'Back office' }).click();
  await page.getByRole('button', { name: 'Statements' }).click();
  await expect(page.frameLocator('iframe').getByText('You are signed in, Asha Bhandari.')).toBeVisible();
});

test('the next client on a device finds nothing of the one before', async ({ page, broker }) => {
  await skipTour(page);
  await page.goto(broker.address);
  await logIn(page);
  await expect(page.getByText('KESARFOODS', { exact: true })).toBeVisible();
  const quantity = page.getByRole('textbox', { name: 'Quantity', exact: true });
  // Opens the order form but sends nothing; what matters is what the form holds when it appears.
  const buy = async () => {
    await page.getByText('ASTERA', { exact: true }).click();
    await page.getByRole('button', { name: 'Buy', exact: true }).click();
  };
  await buy();
  // A quantity that is easy to recognise. If the form kept it past the log-out, the next client
  // would find 77 and not 1.
  await quantity.fill('77');
  await page.goBack();
  const menu = await openMenu(page);
  await menu.getByRole('button', { name: 'Log out' }).click();
  await page.getByRole('button', { name: 'Yes', exact: true }).click();

  await logIn(page, 'CD5678');
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await expect((await openMenu(page)).getByText('Asha Bhandari')).toBeHidden();
  // Closes the menu that the check above has opened, so that the share can be tapped.
  await page.goBack();
  await buy();
  await expect(quantity).toHaveValue('1');
  await page.goBack();
  // This share was on the first client's screen before, so its absence shows that the list has
  // been changed as well.
  await expect(page.getByText('KESARFOODS', { exact: true })).toBeHidden();
  // Nothing lies behind the first screen, either.
  await page.goBack();
  await expect(page.getByText('Are you sure you want to exit the application?')).toBeVisible();
  expect(broker.sessions.of(broker.clients.find(({ userId }) => userId === 'AB1234')!)).toBeUndefined();
});

test('the app says while it is offline', async ({ page, broker, context }) => {
  await beGuest(page);
  await page.goto(broker.address);
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await context.setOffline(true);
  await expect(page.getByText('Network error!')).toBeVisible();
  // Trying again without a network must say so and leave the notice in place.
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Still offline.')).toBeVisible();
  await context.setOffline(false);
  // Nobody taps here: the notice has to go by itself when the network is back.
  await expect(page.getByText('Network error!')).toBeHidden();
});

test('screen readers find the screens again when two dialogs have closed at once', async ({ app }) => {
  causesFailureIn('LoadDataAfterNWAvailable');
  await skipTour(app);
  await app.reload();
  await expect(button(app, 'Log in')).toBeVisible();
  const view = await viewOf(app);
  // A handle keeps both dialogs as live objects in the page, so that the later step can call their
  // methods; a plain result would be copied and lose them.
  const dialogs = await view.evaluateHandle(({ ModalDialog, Popup }) => {
    const modal = ModalDialog.fromTemplateUrl('NetworkError');
    modal.show();
    return { modal, notice: Popup.show({ title: 'Notice', buttons: [{ text: 'OK' }] }) };
  });
  await expect(button(app, 'OK')).toBeFocused();
  // The modal starts to close now and the notice one task later, so the second closing begins
  // while the first may still be under way.
  await dialogs.evaluate(({ modal, notice }) => {
    modal.hide();
    setTimeout(() => notice.close());
  });
  await expect(button(app, 'Log in')).toBeVisible();
});
