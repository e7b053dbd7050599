/*
 * Runs the app in a browser page that believes it is on an Android phone, and checks what passes
 * between app, phone and broker. The tests first choose who is visiting, then call playPhone, then
 * open the broker's address, because the phone has to be in place before the app's own scripts
 * run. After that a test changes the phone's answers or emits events, and reads the result from
 * the page, from the recorded plugin calls and from the broker's list of calls.
 */
import { causesFailureIn, expect, test } from './app';
import { screenTitle } from './controls';
import { playPhone } from './phone';
import { beGuest, logIn, skipTour } from './users';

test.use({ brokerOptions: { settings: { notifications: true } } });

test('a phone that starts offline asks until it is online', async ({ page, broker }) => {
  await skipTour(page);
  const phone = await playPhone(page, { 'Network.getStatus': { connected: false } });
  await page.goto(broker.address);
  // The phone answers yes to Dialog.confirm by default, so the app tries again, still finds no
  // network and has to ask once more. A single call would not prove the repetition.
  await expect.poll(async () => (await phone.calls('Dialog.confirm')).length).toBeGreaterThan(1);
  expect(broker.calls).toEqual([]);
  // The phone looks its answer up at the time of a call, so the next try already finds the
  // network.
  await phone.answer('Network.getStatus', { connected: true });
  await expect(page.getByLabel('User ID')).toBeVisible();
  // Several tries went before, yet the start itself must run once, with one request for the menu.
  expect(broker.calls.filter((call) => call === 'GetAppsMenu')).toHaveLength(1);
});

test('a phone shows what went wrong at the start, not the picture before it', async ({ page, broker }) => {
  causesFailureIn('LoadDataAfterNWAvailable');
  broker.faults.plan('LoadApplicationConfigurationForApps', 'refused', { times: 1 });
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await expect(page.getByRole('button', { name: 'Retry' })).toBeVisible();
  const splash = await phone.calls('SplashScreen.hide');
  // One entry is recorded per call, so this fails both when the splash screen stays and when it is
  // hidden twice.
  expect(splash).toHaveLength(1);
});

test('a phone is registered for notifications, and joins the topics wished for before', async ({
  page,
  broker,
}) => {
  await beGuest(page);
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await expect.poll(() => phone.calls('PushNotifications.register')).toHaveLength(1);
  // An event without a listener is dropped silently, which is why the test waits for the register
  // call before it emits the key.
  await phone.emit('PushNotifications.registration', { value: 'key-1' });
  // The comparison is exact: these three topics, in this order and without repeats.
  await expect
    .poll(() => phone.calls('FCM.subscribeTo'))
    .toEqual([{ topic: 'guest' }, { topic: 'market' }, { topic: 'research' }]);
  await expect.poll(() => broker.calls).toContain('SetMobileRegKeyForApp');
});

test('a recommendation in a notification opens the order once the client is logged in', async ({
  page,
  broker,
}) => {
  await skipTour(page);
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await expect(page.getByLabel('User ID')).toBeVisible();
  const { segment, token } = broker.market.quotes[0]!.instrument;
  // The scrip is segment and token with a dollar sign between them: segment 1 and token 22 would
  // give "1$22".
  const callbackData = { action: 'BUY', scrip: `${segment}$${token}`, recoId: 7, price: 250 };
  await expect.poll(() => phone.calls('PushNotifications.register')).toHaveLength(1);
  await phone.emit('PushNotifications.pushNotificationActionPerformed', {
    actionId: 'order',
    notification: { title: 'Buy', body: 'A recommendation', data: { callbackData } },
  });
  // Waiting for this call makes sure that the app has taken up the press before the login starts,
  // so the order has to survive the login.
  await expect.poll(() => broker.calls).toContain('LoadScripDetailsForApp');
  await logIn(page);
  await expect(screenTitle(page, 'Order')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Buy', exact: true })).toBeChecked();
  // The pattern leaves the decimals open: 250 and 250.00 both pass.
  await expect(page.getByRole('textbox', { name: 'Price', exact: true })).toHaveValue(/^250/);
});

test('a notification is shown to a client, who may read all of them', async ({ page, broker }) => {
  await skipTour(page);
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await expect(page.getByLabel('User ID')).toBeVisible();
  const arrive = () =>
    phone.emit('PushNotifications.pushNotificationReceived', {
      title: 'Margin',
      body: 'Add funds today',
      data: {},
    });
  await expect.poll(() => phone.calls('PushNotifications.register')).toHaveLength(1);
  await arrive();
  // Before the login the text comes in the phone's own dialog. The list must hold exactly one
  // alert, though that may have further options.
  await expect
    .poll(() => phone.calls('Dialog.alert'))
    .toMatchObject([{ title: 'Margin', message: 'Add funds today' }]);

  await logIn(page);
  // The same notification now has to appear within the page, with a button that leads to the list.
  await arrive();
  await expect(page.getByText('Add funds today')).toBeVisible();
  await page.getByRole('button', { name: 'Go to Notification.' }).click();
  await expect(screenTitle(page, 'Notifications')).toBeVisible();

  // Pressed in the phone's own list it comes without its text.
  await phone.emit('App.backButton');
  // Leaving the list first matters: otherwise the last check would pass without the press having
  // done anything.
  await expect(screenTitle(page, 'Market')).toBeVisible();
  await phone.emit('PushNotifications.pushNotificationActionPerformed', {
    actionId: 'tap',
    notification: { id: '1', data: { 'google.message_id': '1' } },
  });
  await expect(screenTitle(page, 'Notifications')).toBeVisible();
});

test('what is pressed while a code is asked for waits until the client is in', async ({ page, broker }) => {
  await skipTour(page);
  const phone = await playPhone(page);
  await page.goto(broker.address);
  await expect.poll(() => phone.calls('PushNotifications.register')).toHaveLength(1);
  const press = (data: object) =>
    phone.emit('PushNotifications.pushNotificationActionPerformed', {
      actionId: 'tap',
      notification: { id: '1', data },
    });
  const { segment, token } = broker.market.quotes[0]!.instrument;
  // The login is typed out here because the test has to stop halfway, where the code is asked for.
  await page.getByLabel('User ID').fill('IJ7890');
  await page.getByLabel('Password', { exact: true }).fill('Practice1!');
  await page.getByRole('button', { name: 'Log in', exact: true }).click();
  const code = page.getByLabel('PTN', { exact: true });
  await expect(code).toBeVisible();
  // Two presses wait at once: the empty one leads to the notifications, the one with callbackData
  // to an order.
  await press({});
  await press({ callbackData: { action: 'SELL', scrip: `${segment}$${token}` } });
  await code.fill('2468');
  await page.getByRole('button', { name: 'Confirm' }).click();
  // The later press ends on top, and going back uncovers the screen of the earlier one, so neither
  // is lost.
  await expect(screenTitle(page, 'Order')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'Sell', exact: true })).toBeChecked();
  await phone.emit('App.backButton');
  await expect(screenTitle(page, 'Notifications')).toBeVisible();
});

test.describe('with a newer version out', () => {
  // The phone reports 1.0.5, so the parts must be compared as numbers: 10 is more than 5, while as
  // text "1.0.10" sorts before "1.0.5". These options replace those at the top of the file as a
  // whole, so the notifications setting does not apply here.
  test.use({
    brokerOptions: { configuration: { EMBR_ANDROID_APPVERSION: '1.0.10', EMBR_APPVERSION_FORCEMODE: '1' } },
  });

  test('an update that the broker insists on stays, whatever is pressed', async ({ page, broker }) => {
    await skipTour(page);
    const phone = await playPhone(page);
    await page.goto(broker.address);
    await expect(page.getByRole('heading', { name: 'Version Update' })).toBeVisible();
    await phone.emit('App.backButton');
    await expect(page.getByRole('button', { name: 'Update now' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Later' })).toBeHidden();
    // Nobody has said that this broker sends notifications.
    expect(await phone.calls('PushNotifications.requestPermissions')).toEqual([]);
  });
});
