/*
 * Drives login in a browser and checks both what the screen shows and what the practice broker
 * holds. The app and broker fixtures belong together: a test acts on the page, then reads or
 * changes the broker's clients, sessions, log, text messages and planned faults directly in its
 * own process. Expectations on locators wait and retry, whereas a plain expect on a broker value
 * reads it once. Such a read therefore follows an awaited sign on the screen, or is wrapped in
 * expect.poll. Broker options that a test needs are set for its describe group.
 */
import type { Page } from '@playwright/test';
import { noticesOf } from '../practice/accounts/notices';
import type { Broker } from '../practice/broker';
import { expect, test } from './app';
import { button, screenTitle } from './controls';
import { logInByMPIN, signUpAsGuest, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

/**
 * Tests also search the broker's log and localStorage for this text, and one pattern further down
 * spells out its beginning, Practice1. Whoever changes the value has to change that pattern too,
 * or it would go on passing without checking anything.
 */
const password = 'Practice1!';

/**
 * Sends the form and returns without waiting for a result, because callers expect different ones:
 * the market, a message, a second factor or a one-time password. The caller has to await the sign
 * that it needs.
 */
async function logIn(app: Page, userId: string, typed = password): Promise<void> {
  await app.getByLabel('User ID').fill(userId);
  // Without exact, a label matches by part and regardless of case, so "New password" would be
  // found as well.
  await app.getByLabel('Password', { exact: true }).fill(typed);
  await app.getByLabel('Password', { exact: true }).press('Enter');
}

const market = (app: Page) => screenTitle(app, 'Market');
const ok = (app: Page) => button(app, 'OK');
/**
 * An unknown ID gives undefined in spite of the exclamation mark, which convinces the compiler
 * alone. The comparison is exact, so IDs are written here in capitals.
 */
const client = (broker: Broker, userId: string) => broker.clients.find((known) => known.userId === userId)!;

test('a client logs in, and the channel opens with the new session', async ({ app, broker }) => {
  // A keyboard has put a blank behind the word that it completed.
  await logIn(app, 'ab1234 ');
  // The market has to be there before the plain expectations below, which don't retry.
  await expect(market(app)).toBeVisible();
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  // The ID was typed as "ab1234 ", yet the session is found under AB1234: neither case nor the
  // blank got in the way.
  expect(broker.sessions.of(client(broker, 'AB1234'))).toBeDefined();
  expect(broker.log.join()).not.toContain(password);
  expect(await app.evaluate(() => JSON.stringify(localStorage))).not.toContain(password);
});

test('nothing of a client is left for the next one on the same device', async ({ app, broker }) => {
  // Besides the market's title this waits for the password field to go, so that the click isn't
  // made while the login screen is still in sight.
  const openMenu = async () => {
    await expect(market(app)).toBeVisible();
    await expect(app.getByLabel('Password', { exact: true })).toBeHidden();
    await app.getByRole('button', { name: 'Menu' }).click();
  };
  await logIn(app, 'AB1234');
  await openMenu();
  await app.getByRole('button', { name: 'Log out' }).click();
  await button(app, 'Yes').click();
  // The count must fall to 0 before the next login; otherwise the 2 expected further down could
  // still be the first client's connections.
  await expect.poll(() => broker.streaming.connections.size).toBe(0);
  await app.getByRole('button', { name: 'Other user?' }).click();
  await logIn(app, 'CD5678');
  await openMenu();
  await expect.poll(() => broker.streaming.connections.size).toBe(2);
  // The second client's name proves that his data has arrived before the search for remains of the
  // first.
  await expect(app.getByText('Chetan Desai')).toBeVisible();
  // textContent includes text that is in the document but hidden, so a screen left behind out of
  // sight would be found too.
  const left = await app.evaluate(() => JSON.stringify(localStorage) + document.body.textContent);
  expect(left).not.toMatch(/AB1234|Asha/i);
});

test('a password that the broker would refuse is explained', async ({ app }) => {
  await app.getByRole('button', { name: 'Change password' }).click();
  await app.getByRole('button', { name: 'Password policy' }).click();
  await expect(app.getByText('A password has 6 to 12 characters')).toBeVisible();
  await app.getByRole('button', { name: 'Close' }).click();
  await expect(app.getByText('A password has 6 to 12 characters')).toBeHidden();
  // Seven characters are within the 6 to 12 allowed, so the refusal comes from another rule than
  // length.
  await app.getByLabel('New password', { exact: true }).fill('letters');
  await app.getByRole('button', { name: 'Change password and log in' }).click();
  await expect(app.getByText(/^\d error\(s\) as follows/)).toBeVisible();
});

test('a new password that is too long is refused, not cut, and told how long it may be', async ({
  app,
  broker,
}) => {
  const fill = async () => {
    await app.getByLabel('Password', { exact: true }).fill(password);
    for (const name of ['New password', 'New password again']) {
      // Eighteen characters are typed key by key. A field that cut them at 12 would keep
      // "Harvest7!Har", whose length is allowed, and the explanation expected below would be
      // missing.
      await app.getByLabel(name, { exact: true }).pressSequentially('Harvest7!Harvest7!');
    }
  };
  // Looks at the description tied to the field for assistive technology, not merely at text
  // somewhere on the screen. The length has to come first and the policy after it.
  const isExplained = () =>
    expect(app.getByLabel('New password', { exact: true })).toHaveAccessibleDescription(
      /6 to 12 characters.*policy/,
    );
  await app.getByRole('button', { name: 'Change password' }).click();
  await app.getByLabel('User ID').fill('AB1234');
  await fill();
  await app.getByRole('button', { name: 'Change password and log in' }).click();
  await isExplained();
  await ok(app).click();
  await app.getByRole('button', { name: 'Back to Login' }).click();

  // Logging in with the old password shows that the refused change left it in force.
  await logIn(app, 'AB1234');
  await expect(market(app)).toBeVisible();
  await app.getByRole('button', { name: 'Menu' }).click();
  await app.getByRole('button', { name: 'Preferences' }).click();
  await app.getByRole('tab', { name: 'Change Password' }).click();
  // The same helper serves both forms, because their fields carry the same labels.
  await fill();
  await button(app, 'Change password').click();
  await isExplained();
  expect(client(broker, 'AB1234').password).toBe(password);
});

test('a wrong password says at its field how many tries are left; the third locks the account', async ({
  app,
}) => {
  // The order of the texts is the order of attempts: the first wrong password leaves 2 tries, the
  // second 1, and the third locks the account.
  for (const text of ['2 tries are left', '1 try is left', 'Your account is locked']) {
    const field = app.getByLabel('Password', { exact: true });
    await logIn(app, 'AB1234', 'Practice2!');
    // Enter closes the message only if OK has the focus. Afterwards the focus must be back in the
    // field, where the next round types.
    await expect(ok(app)).toBeFocused();
    await app.keyboard.press('Enter');
    await expect(field).toBeFocused();
    await expect(field).toHaveAccessibleDescription(new RegExp(text));
  }
  await expect(app.getByLabel('User ID')).toHaveValue('AB1234');
  // Told once, it isn't told again on the way out.
  await app.goBack();
  await expect(market(app)).toBeVisible();
  // toBeHidden also passes when nothing matches, so it comes after the market is seen; earlier it
  // would prove nothing.
  await expect(ok(app)).toBeHidden();
});

test('an expired password is changed on the way', async ({ app, broker }) => {
  await logIn(app, 'EF9012');
  await ok(app).click();
  await app.getByLabel('New password', { exact: true }).fill('Harvest7!');
  await app.getByLabel('New password again', { exact: true }).fill('Harvest7!');
  await app.getByRole('button', { name: 'Change password and log in' }).click();
  await expect(app.getByText('Your new password is in force.')).toBeVisible();
  await ok(app).click();
  await expect(market(app)).toBeVisible();
  expect(client(broker, 'EF9012').password).toBe('Harvest7!');
});

test.describe('a session that is open elsewhere', () => {
  test('is taken over', async ({ app, broker }) => {
    // Started at the broker itself, as if from another device. The token is kept to look for this
    // very session later.
    const elsewhere = broker.sessions.start(client(broker, 'AB1234'), new Date());
    await logIn(app, 'AB1234');
    await expect(market(app)).toBeVisible();
    // Looked up by token, since a search by client would find the new session that has just
    // replaced it.
    expect(broker.sessions.find(elsewhere.token)).toBeUndefined();
  });

  // Options are set for a group, so this nameless one confines the setting to a single test.
  test.describe(() => {
    test.use({ brokerOptions: { configuration: { CONST_FORCE_LOGOUT: 'OFF' } } });
    test('stays where the broker wants it so', async ({ app, broker }) => {
      broker.sessions.start(client(broker, 'AB1234'), new Date());
      await logIn(app, 'AB1234');
      await expect(app.getByText('You are logged in on another device.')).toBeVisible();
    });
  });
});

test('the second factor comes between login and market; without it the session ends', async ({
  app,
  broker,
}) => {
  await logIn(app, 'IJ7890');
  await app.getByRole('button', { name: 'Close' }).click();
  // Polled, because the session ends at the broker some time after the click.
  await expect.poll(() => broker.sessions.of(client(broker, 'IJ7890'))).toBeUndefined();
  await expect(app.getByLabel('Password', { exact: true })).toHaveValue('');

  await logIn(app, 'IJ7890');
  await app.getByLabel('PTN', { exact: true }).fill('1111');
  await app.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.getByText('That is not the code.')).toBeVisible();
  // Planned after the wrong code and before the right one, and for one call, so that the first
  // Confirm fails and the second gets through.
  broker.faults.plan('AuthenticateUser', 'refused', { times: 1 });
  await app.getByLabel('PTN', { exact: true }).fill('2468');
  await app.getByRole('button', { name: 'Confirm' }).click();
  await expect(app.getByText('The broker did not answer')).toBeVisible();
  // The code isn't typed again: it has to have survived the failed call.
  await app.getByRole('button', { name: 'Confirm' }).click();
  await expect(market(app)).toBeVisible();
});

test('notices are read and answered one by one', async ({ app, broker }) => {
  await logIn(app, 'KL1357');
  await expect(app.getByText('Peak margin from 1 February')).toBeVisible();
  await app.getByRole('button', { name: 'Accept' }).click();
  await expect(app.getByText('Kindly select the check box.')).toBeVisible();
  await app.getByRole('checkbox').check();
  await app.getByRole('button', { name: 'Accept' }).click();
  await expect(app.getByText('Statements by e-mail')).toBeVisible();
  await app.getByRole('button', { name: 'Reject' }).click();
  await expect(app.getByText('Statements by e-mail')).toBeHidden();
  // Rejecting counts as an answer here, so nothing is left open.
  expect(noticesOf(client(broker, 'KL1357'))).toEqual([]);
});

test('who rejects a notice that must be accepted is logged off, whatever the server answers', async ({
  app,
  broker,
}) => {
  // Planned before login, so that it is in place when the rejection leads to the log-off.
  broker.faults.plan('LogOff', 'refused');
  await logIn(app, 'KL1357');
  await app.getByRole('button', { name: 'Reject' }).click();
  await app.getByRole('button', { name: 'YES' }).click();
  await expect(app.getByLabel('Password', { exact: true })).toBeVisible();
  await expect(app.getByText('your session may still be open there')).toBeVisible();
  await expect(app.getByText('You have successfully logout!')).toBeHidden();
  // Both notices are still open: refusing the compulsory one isn't recorded as an answer.
  expect(noticesOf(client(broker, 'KL1357'))).toHaveLength(2);
});

test('a guest signs up with a one-time password and is recognised at the next start', async ({
  app,
  broker,
}) => {
  await signUpAsGuest(app, '9800000077');
  const code = app.getByLabel('One-time password', { exact: true });
  // No button is pressed: filling the field is enough to have the code checked, and a blank within
  // it does no harm.
  await code.fill('000 000');
  await expect(app.getByText('Invalid otp attempts remaining 2')).toBeVisible();
  await code.fill(broker.textMessages.codeFor('9800000077')!);
  await expect(market(app)).toBeVisible();

  await app.reload();
  await expect(market(app)).toBeVisible();
});

test.describe('single sign-on', () => {
  test.use({ brokerOptions: { configuration: { THIRD_PARTY_SSOKEY: 'ON' } } });

  test('changes an expired password on the way', async ({ app, broker }) => {
    await logIn(app, 'EF9012');
    await ok(app).click();
    await app.getByLabel('New password', { exact: true }).fill('Harvest7!');
    await app.getByLabel('New password again', { exact: true }).fill('Harvest7!');
    await app.getByRole('button', { name: 'Change password and log in' }).click();
    const code = app.getByLabel('One-time password', { exact: true });
    await expect(code).toBeVisible();
    // Read once the field is visible, since a code can be looked up only after the broker has sent
    // it.
    await code.fill(broker.textMessages.codeFor(client(broker, 'EF9012').mobile)!);
    await app.getByRole('button', { name: 'Authenticate' }).click();
    await expect(market(app)).toBeVisible();
    expect(client(broker, 'EF9012').password).toBe('Harvest7!');
  });

  test('asks for the password and a one-time password, then logs in by token', async ({ app, broker }) => {
    await logIn(app, 'CD5678');
    await app.getByLabel('One-time password', { exact: true }).fill('000000');
    await app.getByRole('button', { name: 'Authenticate' }).click();
    await expect(app.getByText('That is not the one-time password.')).toBeVisible();
    await ok(app).click();

    // User ID and password are still in the form and aren't typed again. Without exact, "Change
    // password and log in" would match this name too.
    await app.getByRole('button', { name: 'Log in', exact: true }).click();
    const code = app.getByLabel('One-time password', { exact: true });
    await expect(code).toBeVisible();
    await code.fill(broker.textMessages.codeFor(client(broker, 'CD5678').mobile)!);
    await app.getByRole('button', { name: 'Authenticate' }).click();
    await expect(market(app)).toBeVisible();
    expect(broker.sessions.of(client(broker, 'CD5678'))).toBeDefined();
    // Neither the beginning of the password nor a JSON key that ends in OTP may appear in the log.
    expect(broker.log.join()).not.toMatch(/Practice1|OTP":/);
  });

  test('has no say where a client logs in by MPIN', async ({ app, broker }) => {
    await logIn(app, 'AB1234');
    const code = app.getByLabel('One-time password', { exact: true });
    await expect(code).toBeVisible();
    await code.fill(broker.textMessages.codeFor(client(broker, 'AB1234').mobile)!);
    await app.getByRole('button', { name: 'Authenticate' }).click();
    await expect(market(app)).toBeVisible();
    await app.reload();
    // The first login needed a one-time password; after the reload the MPIN alone leads to the
    // market.
    await logInByMPIN(app);
    await expect(market(app)).toBeVisible();
    await app.getByRole('button', { name: 'Menu' }).click();
    await expect(app.getByText(/Day\(s\)/)).toBeHidden();
    await app.getByRole('button', { name: 'Log out' }).click();
    await button(app, 'Yes').click();
    await expect(app.getByText('You have successfully logout!')).toBeVisible();
  });
});
