/*
 * Follows clients through the ways in and back: choosing, forgetting, changing and locking an
 * MPIN, opening an account as a guest, and altering preferences and the second factor. A reload
 * plays the next start of the app, which then asks for the MPIN instead of the password. Codes and
 * captchas are not fixed: the tests read them from the broker's text messages and from the picture
 * on the screen. The user IDs matter, because the accounts behind them start in different states.
 */
import type { Page } from '@playwright/test';
import { readCaptcha } from '../practice/accounts/captchas';
import { expect, test } from './app';
import { button, screenTitle, shortcut } from './controls';
import { logIn, logInByMPIN, openMenu, signUpAsGuest, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

/**
 * Looks the picture up anew at each use, so it follows when the app puts another in its place.
 */
const captcha = (app: Page) => app.getByAltText('Characters to type');

async function answerCaptcha(app: Page): Promise<void> {
  const source = (await captcha(app).getAttribute('src'))!;
  // The part after the comma in the source is the picture's data, from which the characters are
  // read. They are typed in small letters, so the answer has to be accepted whatever its case.
  await app.getByLabel('Captcha Value').fill(readCaptcha(source.split(',')[1]!)!.toLowerCase());
}

test('a client chooses an MPIN and comes back with it; a forgotten one is replaced', async ({
  app,
  broker,
}) => {
  const mpin = (label: string) => app.getByLabel(label, { exact: true });
  await logIn(app, 'NP1470');
  // Refused once: the first opening shows the failure, and the second, after Close, has to fetch
  // the text again.
  broker.faults.plan('GetTermsConditionApps', 'refused', { times: 1 });
  for (const text of ['This text could not be had', 'This is a broker to practise with.']) {
    await button(app, /terms/i).click();
    await expect(app.getByText(text)).toBeVisible();
    await button(app, 'Close').click();
  }
  await mpin('New MPIN').fill('1379');
  await mpin('Confirm MPIN').fill('1378');
  await app.getByRole('checkbox').check();
  await button(app, 'Submit').click();
  await expect(app.getByText('The two MPINs differ.')).toBeVisible();
  // The refusal has also taken back the consent, so Submit stays disabled until the box is ticked
  // once more.
  await mpin('New MPIN').fill('1379');
  await mpin('Confirm MPIN').fill('1379');
  await expect(button(app, 'Submit')).toBeDisabled();
  await app.getByRole('checkbox').check();
  await button(app, 'Submit').click();
  await expect(screenTitle(app, 'Market')).toBeVisible();

  await app.reload();
  // A wrong MPIN uses up one of five tries and leaves the way to Forgot MPIN open.
  await logInByMPIN(app, '1111');
  await expect(app.getByText('1 of 5 tries used')).toBeVisible();
  await button(app, 'Forgot MPIN').click();
  await button(app, 'Generate OTP').click();
  await app.getByLabel('Enter OTP').fill('000000');
  await button(app, 'Submit').click();
  await expect(app.getByText('Entered OTP is incorrect.')).toBeVisible();
  await app.getByLabel('Enter OTP').fill(broker.textMessages.codeFor('9800000001')!);
  await button(app, 'Submit').click();
  await mpin('New MPIN').fill('8642');
  await mpin('Confirm MPIN').fill('8642');
  await button(app, 'Submit').click();

  // Replacing the MPIN does not log the client in; he has to enter the new one first.
  await expect(app.getByText('Welcome Back')).toBeVisible();
  await logInByMPIN(app, '8642');
  await expect(screenTitle(app, 'Market')).toBeVisible();
  // Neither the first MPIN nor its replacement may be found in the storage as typed.
  expect(await app.evaluate(() => JSON.stringify(localStorage))).not.toMatch(/1379|8642/);
});

test('a guest opens an account, logs in and comes back by MPIN the next day', async ({ app, broker }) => {
  const fill = (label: string, text: string) => app.getByLabel(label, { exact: true }).fill(text);
  await signUpAsGuest(app, '9800000077');
  const code = app.getByLabel('One-time password', { exact: true });
  await expect(code).toBeVisible();
  // No button follows: the complete code is enough to go on.
  await code.fill(broker.textMessages.codeFor('9800000077')!);
  await expect(screenTitle(app, 'Market')).toBeVisible();
  await shortcut(app, 'Holdings').click();
  await button(app, 'Register').click();
  await fill('User Name', 'Meera');
  await fill('Pin-Code', '560001');
  await fill('E-mail ID', 'meera.k@example.com');
  await fill('Mobile', '9800000077');
  await app.getByRole('checkbox').check();
  await button(app, 'Submit Form').click();
  await button(app, 'OK').click();

  await button(app, 'Log in').click();
  // The new user ID is known only from the latest text message. The match's first element is the
  // whole ID, QN with its digits.
  const [userId] = /QN\d+/.exec(broker.textMessages.sent.at(-1)!.text)!;
  await logIn(app, userId);
  await fill('New MPIN', '1379');
  await fill('Confirm MPIN', '1379');
  await app.getByRole('checkbox').check();
  await button(app, 'Submit').click();
  await expect(screenTitle(app, 'Market')).toBeVisible();

  // Set before the reload, so that the app starts a full day later, 86,400,000 milliseconds on.
  await app.clock.install({ time: Date.now() + 24 * 60 * 60 * 1000 });
  await app.reload();
  await logInByMPIN(app, '1379');
  await expect(screenTitle(app, 'Market')).toBeVisible();
  // The same ID in the menu shows that the MPIN led back to the new account.
  await expect((await openMenu(app)).getByText(userId)).toBeVisible();
});

test('an expired MPIN is changed; the fifth wrong one locks the account, which the client unlocks', async ({
  app,
}) => {
  await logIn(app, 'CD5678');
  await expect(screenTitle(app, 'Market')).toBeVisible();
  await app.reload();
  // This MPIN is accepted but has expired, so the app asks for a new one before it goes on.
  await logInByMPIN(app);
  await app.getByLabel('Old MPIN').fill('2580');
  await app.getByLabel('New MPIN').fill('1379');
  await app.getByLabel('Confirm MPIN').fill('1379');
  await button(app, 'Submit').click();
  // Four wrong tries, each with its own text: three counts, then a warning. The fifth, after the
  // loop, locks the account.
  for (const text of ['1 of 5', '2 of 5', '3 of 5', 'The next wrong one locks your account']) {
    // The app has to be back at the MPIN screen before the next try can be typed.
    await expect(app.getByText('Welcome Back')).toBeVisible();
    await logInByMPIN(app, '0000');
    await expect(app.getByText(text)).toBeVisible();
  }
  await logInByMPIN(app, '0000');
  await expect(app.getByText('Your account is locked after too many wrong MPINs.')).toBeVisible();

  await button(app, 'Forgot password').click();
  await app.getByRole('radio', { name: 'Unlock' }).click();
  const fill = (label: string, text: string) => app.getByLabel(label, { exact: true }).fill(text);
  await fill('User ID', 'cd5678');
  await fill('E-mail ID', 'cd5678@practice.example');
  await fill('Mobile', '9800000001');
  await fill('Secret Answer', 'practice');
  await fill('Captcha Value', 'wrong');
  // Kept so that the test can tell when the picture has changed. Without that wait, answerCaptcha
  // could read the refused one again.
  const refused = (await captcha(app).getAttribute('src'))!;
  await button(app, 'Submit').click();
  await expect(app.getByText('Those are not the characters of the picture.')).toBeVisible();
  await button(app, 'OK').click();
  await expect(captcha(app)).not.toHaveAttribute('src', refused);
  await answerCaptcha(app);
  await button(app, 'Submit').click();
  await expect(app.getByText('Your account is unlocked.')).toBeVisible();
  // Limited to the dialog, so that a button of the same name on the screen below cannot match.
  await app.locator('ion-modal').getByRole('button', { name: 'Back to Login' }).click();
  await logIn(app, 'CD5678');
  await expect(screenTitle(app, 'Market')).toBeVisible();
});

test('preferences hold in order entry and after the next start', async ({ app }) => {
  const openPreferences = async () =>
    (await openMenu(app)).getByRole('button', { name: 'Preferences' }).click();
  await logIn(app);
  await openPreferences();
  await app.getByLabel('Default product').selectOption({ label: 'MTF' });
  await button(app, 'Save').click();
  await expect(app.getByText('Preferences Updated Successfully.')).toBeVisible();
  await app.reload();
  await logInByMPIN(app);
  await expect(screenTitle(app, 'Market')).toBeVisible();
  await openPreferences();
  // Read after a reload and a new login, so the choice must have outlived the page.
  await expect(app.getByLabel('Default product')).toHaveValue('MTF');

  const lastTab = app.getByRole('tab', { name: 'Index Preference' });
  await expect(lastTab).not.toBeInViewport();
  // The wheel acts where the mouse is, so it has to rest on the row of tabs. Turning it downwards
  // must move the row sideways until the last tab shows.
  await app.getByRole('tab', { name: 'Information' }).hover();
  await app.mouse.wheel(0, 1000);
  await expect(lastTab).toBeInViewport();
  await app.getByRole('tab', { name: 'Information' }).click();
  await button(app, 'Memberships').click();
  await expect(app.getByText('INZ000000731')).toBeVisible();
});

test('the second factor is changed while logged in', async ({ app, broker }) => {
  // The broker's own record of the client, read again at the end to see what was stored.
  const client = broker.clients.find(({ userId }) => userId === 'IJ7890')!;
  await app.getByLabel('User ID').fill('IJ7890');
  await app.getByLabel('Password', { exact: true }).fill('Practice1!');
  await app.getByLabel('Password', { exact: true }).press('Enter');
  await app.getByLabel('PTN', { exact: true }).fill('2468');
  await button(app, 'Confirm').click();
  await (await openMenu(app)).getByRole('button', { name: 'Preferences' }).click();
  await app.getByRole('tab', { name: 'Change 2FA' }).click();
  const fill = (label: string, text: string) => app.getByLabel(label, { exact: true }).fill(text);
  await fill('Old 2FA', '2468');
  // The two signs in the middle are chosen for the way the app sends them: "/" arrives as "::" and
  // "=" as "**", so 0/=0 is stored as 0::**0.
  await fill('New 2FA', '0/=0');
  await fill('Confirm 2FA', '0/=0');
  await answerCaptcha(app);
  await button(app, 'Submit').click();
  await expect(app.getByText('Your new 2FA is in force.')).toBeVisible();
  expect(client.secondFactor?.code).toBe('0::**0');
});
