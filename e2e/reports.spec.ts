/*
 * Drives the report screens in a browser against a practice broker and takes the expected ledger
 * total and holdings from the broker's own back office functions, so that page and broker are
 * compared directly. A test logs in, opens a report by its menu title, and then reads the list
 * rows or the footer. The describe blocks give the broker another vendor, and two of them narrow
 * the window to see how long figures fit.
 */
import type { Page } from '@playwright/test';
import { sharesOf } from '../practice/backOffice/deals';
import { entriesOf } from '../practice/backOffice/ledger';
import { expect, test } from './app';
import { button } from './controls';
import { logIn, openFromMenu, skipTour } from './users';

test.use({ brokerOptions: { updatesPerSecond: 0 } });
// The hook asks for `page` and not for `app`, so it runs before Playwright sets up the `app`
// fixture.
test.beforeEach(({ page }) => skipTour(page));

const openReport = (app: Page, title: string) => openFromMenu(app, 'Reports', title);

const rows = (app: Page) => app.locator('ion-content').getByRole('listitem');
/**
 * Amounts are kept in paise and grouped the Indian way: 12345678 becomes 1,23,456.78.
 */
const inRupees = (paise: number) =>
  (paise / 100).toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

test('a ledger is narrowed down to other exchanges, and its total is what the broker has', async ({
  app,
  broker,
}) => {
  await logIn(app);
  await openReport(app, 'Ledger');
  // The last entry carries the running balance, so it is the closing total that the footer must
  // show. The dates stay the same between calls; the exchanges do the narrowing.
  const balance = (...exchanges: string[]) => {
    const terms = { from: '2000-01-01', to: '2100-01-01', exchanges };
    return inRupees(entriesOf(broker.clients[0]!, broker, terms).at(-1)!.balance);
  };
  const total = app.locator('ion-footer');
  await expect(total).toContainText(balance('NSE'));
  await button(app, 'Filter').click();
  // NSE is ticked at first, so this click leaves no exchange chosen, and the filter has to stay
  // open after the message.
  await app.getByRole('checkbox', { name: 'NSE' }).click();
  await button(app, 'Submit').click();
  await expect(app.getByText('Select Atleast One Exchange')).toBeVisible();
  await button(app, 'OK').click();
  await app.getByRole('checkbox', { name: 'BSE' }).click();
  await app.getByRole('checkbox', { name: 'MCX' }).click();
  await button(app, 'Submit').click();
  await expect(button(app, 'Submit')).toBeHidden();
  await expect(total).toContainText(balance('BSE', 'MCX'));
  // The dot and the `$` hold the caption to these two: "· NSE, BSE, MCX" would not match.
  await expect(app.getByText(/· BSE, MCX$/)).toBeVisible();
});

test('a report that could not be had is asked for again, and its rows open', async ({ app, broker }) => {
  await logIn(app);
  broker.faults.plan('GetBackOfficeHoldingStatementReports', 'dropped');
  await openReport(app, 'Holding statement');
  await expect(button(app, 'Retry')).toBeVisible();
  broker.faults.clear();
  await button(app, 'Retry').click();
  const shares = sharesOf(broker.clients[0]!, broker.market);
  await expect(rows(app)).toHaveCount(shares.length);
  await rows(app).first().getByRole('button').click();
  await expect(rows(app).first()).toContainText(shares[0]!.isin);
  // A refresh that fails must keep the rows already read, where the first failure had none to
  // keep.
  broker.faults.plan('GetBackOfficeHoldingStatementReports', 'refused');
  await button(app, 'Refresh').click();
  await expect(app.getByText('could not be read again')).toBeVisible();
  await expect(rows(app)).toHaveCount(shares.length);
});

test.describe('a vendor who answers in the status line', () => {
  // `test.use` replaces the whole option and merges nothing, so the update rate is given again.
  test.use({ brokerOptions: { updatesPerSecond: 0, configuration: { BACKOFFICE_VENDOR: 'KIVREN' } } });

  test('is understood by a browser', async ({ app }) => {
    await logIn(app);
    await openReport(app, 'Balance');
    await expect(rows(app)).toHaveCount(3);
    await app.getByRole('tab', { name: 'Margin Balance' }).click();
    await expect(rows(app).first()).toContainText('NFO');
  });
});

test.describe('a report whose rows don’t open', () => {
  test.use({
    viewport: { width: 320, height: 568 },
    brokerOptions: { updatesPerSecond: 0, configuration: { BACKOFFICE_VENDOR: 'QUORLEY' } },
  });

  test('shows its figures whole on the smallest phone', async ({ app }) => {
    await logIn(app);
    await openReport(app, 'Last five days');
    const figures = rows(app).getByText('Net Rate');
    // `all()` does not wait, and over an empty list the loop would pass without checking anything.
    await expect(figures.first()).toBeVisible();
    for (const line of await figures.all()) {
      // Above zero, the figure sticks out of its parent: a right edge at 310 in a parent ending at
      // 304 gives 6 and fails.
      const beyond = () =>
        line.evaluate(
          (it) => it.getBoundingClientRect().right - it.parentElement!.getBoundingClientRect().right,
        );
      await expect.poll(beyond).toBeLessThanOrEqual(0);
    }
  });
});

test.describe('a report whose rows open', () => {
  test.use({
    viewport: { width: 320, height: 568 },
    brokerOptions: { updatesPerSecond: 0, configuration: { BACKOFFICE_VENDOR: 'TRESKO' } },
  });

  test('names its amounts, and shows whole what was cut', async ({ app }) => {
    await logIn(app);
    await openReport(app, 'Holding statement');
    await expect(app.getByText('Total Value')).toBeVisible();
    const row = rows(app).filter({ hasText: 'CALDERA' });
    const note = row.getByText('Total Qty').locator('..');
    // Text 240 wide in a box of 180 gives 60 cut off; zero means that it shows whole.
    const hidden = () => note.evaluate((it) => it.scrollWidth - it.clientWidth);
    // Without a cut to begin with, the zero after the tap would prove nothing.
    expect(await hidden()).toBeGreaterThan(0);
    await row.getByRole('button').click();
    await expect.poll(hidden).toBe(0);
  });
});
