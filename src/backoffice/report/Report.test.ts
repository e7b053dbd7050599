/*
 * Tests the reports that go through the broker's servers, using the ledger and the profit and loss
 * report with faked services. A test sets the reply first, then refreshes, submits or retries, and
 * looks at rows, totals, note and state together. Several tests guard one rule: the totals and the
 * note must belong to the rows on show.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { readConfiguration } from '../configuration/readConfiguration';
import { fn_LedgerStatementViewModel, fn_ProfitLossViewModel } from '../screens';

const configuration = '3|3$B=BSE|N=NSE$True|True|True$True|True|True|True|True';
const method = 'GetBackOfficeLedgerStatement';
const rows = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });

let services: FakeServices;
let alerts: string[];
// Only Date is faked, at 5 January 2027, so timers and promises run as usual. The day lies in
// January on purpose for the checks: the calendar year has changed while a year that began in
// April 2026 still goes on.
beforeEach(() => {
  // Reports begin with the financial year.
  vi.useFakeTimers({ now: new Date(2027, 0, 5), toFake: ['Date'] });
  services = startWithFakeServices();
  Global.User.QCToken = 'token';
  Global.dConfigMaster.BACKOFFICE_VENDOR = 'NORVEX';
  Global.BackOffice = readConfiguration('NORVEX', configuration);
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation(
    (title, text) => void alerts.push(`${title}: ${text}`),
  );
});

/**
 * Amounts come with a comma, as '0' and as '-', and one day carries a time, so the default text
 * covers several ways of writing at once.
 */
async function openLedger(
  text = '05/04/2026 00:00|Deposit|0|1,000.50$06/04/2026|Bill|-|$07/04/2026|Bill|300.75|-',
) {
  services.answer(method, rows(text));
  const ledger = new fn_LedgerStatementViewModel();
  await ledger.doRefresh();
  return ledger;
}

// The balance runs 0 + 1000.50 = 1000.50, stays there for the row without amounts, then falls by
// 300.75 to 699.75. The total is that last balance.
it('reads amounts whole, whatever separators they have, and carries the balance', async () => {
  const ledger = await openLedger();
  expect(ledger.rows).toMatchObject([
    { Date: '05/04/2026', CreditAmt: '1000.50', TotalAmt: '1000.50' },
    { DebitAmt: '0.00', CreditAmt: '0.00', TotalAmt: '1000.50' },
    { DebitAmt: '300.75', TotalAmt: '699.75' },
  ]);
  expect(ledger.totals).toEqual([['Total', '699.75']]);
});

// One unreadable '?' makes the whole total '--'. The 12.50 of the other row is not shown as if it
// were the sum.
it('says that a total is not known when an amount can’t be read', async () => {
  services.answer('GetBackOfficeProfitLossReports', rows('A|||||||||12.50$B|||||||||?'));
  const gains = new fn_ProfitLossViewModel();
  await gains.doRefresh();
  expect(gains.totals.map(([, value]) => value)).toEqual(['0.00', '--']);
});

it('asks for nothing that can’t be, and leaves the rows as they are', async () => {
  const ledger = await openLedger();
  ledger.choose('FromDate', '2026-05-02');
  ledger.choose('ToDate', '2026-05-01');
  expect(ledger.submit()).toBe(false);
  ledger.choose('ToDate', '2026-05-02');
  ledger.choose('SelectedExchange', []);
  expect(ledger.submit()).toBe(false);
  expect(alerts).toEqual([
    'Report: From Date should be less than To Date',
    'Report: Select Atleast One Exchange',
  ]);
  // The one request is that of openLedger(); neither refusal sent another.
  expect(services.sent(method)).toHaveLength(1);
  expect([ledger.rows.length, ledger.note.includes('2026')]).toEqual([3, true]);
  ledger.choose('SelectedExchange', ['NSE', 'BSE']);
  expect(ledger.submit()).toBe(true);
  // The same day at both ends is allowed, and the exchanges stand in the order in which they were
  // chosen.
  expect(ledger.note).toBe('02/05/2026 – 02/05/2026 · NSE, BSE');
});

it('shows the answer to what was asked last, however late another comes', async () => {
  const ledger = await openLedger();
  const answers: ((reply: WebServiceResponse) => void)[] = [];
  services.answer(method, () => new Promise((resolve) => answers.push(resolve)));
  ledger.choose('SelectedExchange', ['BSE']);
  ledger.submit();
  ledger.choose('SelectedExchange', ['NSE']);
  ledger.submit();
  // submit() empties rows and totals at once, before a reply comes, so old figures never stand
  // under a new note.
  expect([ledger.state, ledger.totals]).toEqual(['loading', []]);
  // Gives both requests time to reach the fake, which is what fills `answers`.
  await settled();
  answers[1]!(rows('|Second|0|20'));
  await settled();
  // The first request is answered last and with two rows, so a late overwrite would show up in the
  // row count as well as in the total.
  answers[0]!(rows('|First|0|10$|First|0|10'));
  await settled();
  expect([ledger.rows.length, ledger.totals]).toEqual([1, [['Total', '20.00']]]);
});

it('tells an empty report from one that could not be had', async () => {
  const ledger = await openLedger('');
  expect(ledger.state).toBe('empty');
  services.answer(method, new Error('down'));
  await ledger.retry();
  expect(ledger.state).toBe('failed');
  // A refusal with no rows on show counts as an empty report, unlike the error before it, which
  // counts as failed.
  services.answer(method, { ResponseStatus: false, ResponseString: 'None' });
  await ledger.retry();
  expect(ledger.state).toBe('empty');
});

it('keeps rows and total together when they can’t be read again', async () => {
  const ledger = await openLedger();
  services.answer(method, new Error('down'));
  await ledger.doRefresh();
  // A failed request never gets as far as setting the totals, so they stay with the three rows
  // they were made from.
  expect([ledger.hasFailed, ledger.rows.length, ledger.totals]).toEqual([true, 3, [['Total', '699.75']]]);
});

it('asks again what the vendor offers when that was missing at the start', async () => {
  Global.BackOffice = undefined;
  const ledger = await openLedger();
  expect([ledger.state, ledger.controls.length]).toEqual(['failed', 0]);
  services.answer('GetBackOfficeConfig', rows(configuration));
  // No description was kept from the failed start, so retry() asks for the configuration again and
  // then for the rows.
  await ledger.retry();
  expect([ledger.state, ledger.controls.length]).toEqual(['filled', 5]);
});
