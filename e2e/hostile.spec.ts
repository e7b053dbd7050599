/*
 * Runs the app against a broker that sends markup and scripts where texts and links belong, and
 * checks that they are shown as text, open nothing and add nothing to a request. The list `faults`
 * ties the tests together: it is emptied before each one, filled by listeners on the page and its
 * context, and has to be empty afterwards. The observer in the page reaches it by a detour, as its
 * `reportError` arrives as a page error.
 */
import type { Page } from '@playwright/test';
import { readTagValues } from '@/core/records';
import { hostileSymbol, markup } from '../practice/hostile';
import { causesFailureIn, expect, test } from './app';
import { beGuest, logIn, openMenu, skipTour } from './users';

test.use({ brokerOptions: { hostile: true, earlierTrading: true, updatesPerSecond: 0 } });

/** What must never happen, whatever a server sends. */
const faults: string[] = [];

test.beforeEach(async ({ page, context }) => {
  // Its menu names screens that can't be.
  causesFailureIn('AddStates');
  // The array is shared by the tests of this file and captured by the listeners, so it is emptied
  // in place.
  faults.length = 0;
  page.on('dialog', (dialog) => {
    faults.push(`a script has opened a dialog: ${dialog.message()}`);
    // Once there is a listener, Playwright leaves the dialog to it. An open dialog would block the
    // page and the test with it.
    void dialog.dismiss();
  });
  page.on('pageerror', (error) => faults.push(String(error.stack)));
  page.on('console', (message) => {
    // The policy stops what would have run. Some browsers also report handlers in markup that is only being cleaned,
    // outside the page, where nothing runs.
    const isFault = /Content Security Policy|sandboxed/.test(message.text());
    if (isFault && !/inline event handler/.test(message.text())) faults.push(message.text());
  });
  // Runs in each new document before the app's own scripts. Playwright sends the function as
  // source text, so it can use nothing from outside its body.
  await page.addInitScript(reportHandlers);
  // The test's own page exists already, so only further ones are reported.
  context.on('page', (opened) => faults.push(`a window has opened: ${opened.url()}`));
  await skipTour(page);
});

test.afterEach(async ({ page }) => {
  // The markup may appear as text, but must never become an element.
  await expect(page.locator('planted-text')).toHaveCount(0);
  expect(faults).toEqual([]);
});

/** Says so when an element with a handler of its own gets into the page. */
function reportHandlers(): void {
  // A change lists only the top node of what was inserted, so its descendants are searched as
  // well. Text nodes have no attributes and give an empty list.
  const handlersIn = (node: Node) =>
    node instanceof Element
      ? [node, ...node.querySelectorAll('*')].flatMap((element) =>
          element.getAttributeNames().filter((name) => name.startsWith('on')),
        )
      : [];
  new MutationObserver((changes) => {
    const handlers = changes.flatMap(({ addedNodes }) => [...addedNodes].flatMap(handlersIn));
    // Reports without throwing, so that the remaining names are still handled.
    for (const name of handlers) reportError(new Error(`An element with ${name} is in the page`));
  }).observe(document, { subtree: true, childList: true });
}

const button = (app: Page, name: string | RegExp) => app.getByRole('button', { name });
/** A screen by the part of its title that the broker means. */
const title = (app: Page, name: string) => app.getByRole('heading', { name: name + markup, level: 1 });

test('a client finds, buys and follows a share whose name is markup', async ({ app, broker }) => {
  await logIn(app);
  await expect(app.getByRole('list', { name: 'Watchlist' })).toContainText('<planted-text>');
  await app.getByRole('button', { name: 'Search', exact: true }).click();
  await app.getByLabel('Name or symbol').fill('m&m');
  const found = app.getByRole('list', { name: 'Results' }).getByRole('listitem').first();
  await found.getByRole('button', { name: hostileSymbol }).first().click();
  await found.getByRole('button', { name: 'Buy', exact: true }).click();
  await button(app, /^Review/).click();
  await button(app, `Buy 1 ${hostileSymbol}`).click();
  await expect(app.getByRole('heading', { name: 'Order executed' })).toBeVisible();
  // The order must carry the symbol character for character, neither escaped nor cleaned. The last
  // order is taken, as the broker may have earlier ones.
  expect(broker.desk.orders.at(-1)!.quote.instrument.symbol).toBe(hostileSymbol);
  // Sends markup in an announcement too. What it might set off is caught by the check after the
  // test.
  broker.streaming.announce(markup, markup);

  for (const entry of ['Orders', 'Positions', 'Holdings']) {
    await button(app, entry + markup)
      .last()
      .click();
    await expect(title(app, entry)).toBeVisible();
    await expect(app.getByText(hostileSymbol).first()).toBeVisible();
  }
});

test.describe('links that are no web pages', () => {
  // This replaces the options given at the top and does not merge with them, so those still needed
  // are repeated.
  test.use({
    brokerOptions: { hostile: true, updatesPerSecond: 0, configuration: { IFRAME_MODE_FOR_LINKS: 'ON' } },
  });

  test('open nothing, and say so', async ({ app }) => {
    await logIn(app);
    const refused = app.getByText('Please enter a valid URL with http/https');
    const menu = app.getByRole('navigation', { name: 'Menu', exact: true });
    await openMenu(app);
    await button(app, `Help and information${markup}`).click();
    // Each kind of link is refused alike: the message appears, the menu closes and no frame is
    // added. The menu is opened again for the next one.
    for (const kind of ['EXTERNAL', 'INAPP', 'IFRAME']) {
      await button(app, `A script: ${kind}`).click();
      await expect(refused).toBeVisible();
      await expect(menu).toBeHidden();
      await button(app, 'OK').click();
      await expect(refused).toBeHidden();
      await expect(app.locator('iframe')).toHaveCount(0);
      await app.getByRole('button', { name: 'Menu', exact: true }).click();
    }
  });
});

test("a broker's text stays in its place, and its links leave the client in the app", async ({ app }) => {
  await logIn(app, 'KL1357');
  // This client has something to accept before the app opens, which the other logins here don't
  // have.
  await app.getByRole('checkbox').check();
  await button(app, 'Accept').click();
  await button(app, 'Accept').click();
  await openMenu(app);
  await button(app, `Help and information${markup}`).click();
  await button(app, `About us${markup}`).click();
  await expect(app.getByText('Over everything')).toBeVisible();
  await expect(app.locator('.rich-text [href]')).toHaveCount(0);
  // Sends the event straight to the link, without Playwright's checks that it can be clicked. If
  // the app had been left, the menu below could not be found.
  await app.locator('.rich-text a').dispatchEvent('click');
  // A real click fails if something else lies on top, so this also proves that the broker's text
  // doesn't cover the app.
  await app.getByRole('button', { name: 'Menu', exact: true }).click();
  await button(app, 'Log out').click();
  await expect(button(app, 'Yes')).toBeVisible();
});

const type = (app: Page, label: string, text: string) => app.getByLabel(label, { exact: true }).fill(text);

/** Where a client types a text, and the web method that hears of it. */
const fields: Record<string, [method: string, send: (app: Page, text: string) => Promise<void>]> = {
  'a password': [
    'Login',
    async (app, text) => {
      await type(app, 'User ID', 'CD5678');
      await type(app, 'Password', text);
      await app.getByLabel('Password', { exact: true }).press('Enter');
    },
  ],
  'a search': [
    'GetUniversalLookUpForKova',
    async (app, text) => {
      await app.getByRole('button', { name: 'Search', exact: true }).click();
      await type(app, 'Name or symbol', text);
    },
  ],
};

for (const [field, [method, send]] of Object.entries(fields)) {
  test(`what is typed as ${field} adds nothing to the request`, async ({ page, broker }) => {
    // The password is typed on the login page itself, while a search needs a way into the app
    // without a login.
    if (method !== 'Login') await beGuest(page);
    // Gives the names in the request and in the envelope around it, not the values, which are
    // meant to differ. Each call loads the app again, so that the second text meets the same start
    // as the first.
    const namesSent = async (text: string) => {
      await page.goto(broker.address);
      const request = page.waitForRequest((sent) => sent.url().endsWith(`/${method}`));
      await send(page, text);
      const { strRequest, ...envelope } = (await request).postDataJSON() as Record<string, string>;
      return [Object.keys(readTagValues(strRequest!)), Object.keys(envelope)];
    };
    const usual = await namesSent('ASTERA1');
    // The text is full of characters that could pass for separators. If one of them split the
    // value, the names would differ from those of the plain text.
    expect(await namesSent('A|1=2/3$4=5')).toEqual(usual);
  });
}
