/*
 * Follows a price alert from its form to the message and on to the list of triggered alerts, with
 * a look at a recommendation's order form on the way. The test moves the market itself through the
 * practice broker, so that the alert fires while the client is on another screen.
 */
import { expect, test } from './app';
import { button, field } from './controls';
import { logIn, openMenu, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

test('a client hears of a price alert wherever he is, and acts on a recommendation', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await app.getByRole('button', { name: /ASTERA/ }).click();
  await button(app, 'Alert').click();
  const comparedWith = app.getByLabel('With', { exact: true });
  await field(app, 'Value').click();
  // Emptying the field puts the comparison at Previous Close, which shows that the typing below is
  // what changes it.
  await app.keyboard.press('Backspace');
  await expect(comparedWith).toHaveValue('Previous Close');
  // Whoever types a value need not choose "Use Value" first.
  await app.keyboard.type('2500');
  await expect(comparedWith).toHaveValue('Use Value');
  await field(app, 'Remark :').fill('sell');
  await button(app, 'Add Alert').click();
  await expect(app.getByText('Alert added Succesfully')).toBeVisible();
  await button(app, 'OK').click();

  let menu = await openMenu(app);
  await menu.getByText('Alerts and messages').click();
  await menu.getByText('Notifications').click();
  // In paise: 250,000 is 2,500.00 rupees, just enough for an alert that fires at or above its
  // value.
  broker.market.trade(broker.market.find('ASTERA', 1), 250_000);
  await expect(app.getByRole('status').getByText('ASTERA: Last Traded Price >= 2500')).toBeVisible();

  await app.getByRole('tab', { name: 'Research' }).click();
  await app.getByRole('button', { name: /JALTECH/ }).click();
  await button(app, 'Buy at 3,410').click();
  await expect(field(app, 'Price')).toHaveValue('3410.00');
  await button(app, 'Close').click();

  menu = await openMenu(app);
  await menu.getByText('Alerts', { exact: true }).click();
  // An untidy broker still lists an alert on an option that has expired.
  const pending = broker.isUntidy ? /\d{5}\.00 CALL/ : 'No Pending Alert data found!';
  await expect(app.getByText(pending)).toBeVisible();
  // Hidden is also true of a list that has not loaded yet, so the wait above must come first.
  await expect(app.getByRole('list', { name: 'Pending Alert' }).getByText('ASTERA')).toBeHidden();
  const triggered = app.getByRole('list', { name: 'Triggered Alert' });
  await expect(triggered).toBeHidden();
  // Only the wider screen shows the triggered alerts without another tap.
  await app.setViewportSize({ width: 1024, height: 768 });
  await expect(triggered.getByText('ASTERA')).toBeVisible();
});
