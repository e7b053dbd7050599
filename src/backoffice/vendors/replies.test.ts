/*
 * Runs vendor reports from a faked service reply to the rows, totals and note they end up with.
 * Each test constructs a view model and hands it to a shared helper, which sets the vendor, its
 * configuration and the reply before it refreshes the report. The expectations then pin down how
 * raw reply text is split and cleaned.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { readConfiguration } from '../configuration/readConfiguration';
import type { ReportList } from '../report/ReportList';
import {
  fn_FinancialStatementViewModel,
  fn_QuorleyLedgerViewModel,
  fn_TorvaneProfitLossViewModel,
} from '../screens';

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  Global.User.QCToken = 'token';
});

/**
 * The configuration and the answer must be in place before doRefresh, which is awaited so that the
 * caller can look at the rows straight away.
 */
async function read(vendor: string, report: ReportList<object>, method: string, reply: WebServiceResponse) {
  Global.dConfigMaster.BACKOFFICE_VENDOR = vendor;
  Global.BackOffice = readConfiguration(vendor, '3|1$Shares=1$NSE=1$Shares=1$NSE=1');
  services.answer(method, reply);
  await report.doRefresh();
  return report;
}

// Balances stand before the first "$" and entries after it. In the first case 100 and -20 become
// '100', '-20 DR' and '-20', while the entry's own fields leave the totals alone.
it.each<[string, WebServiceResponse, entries: number, balances: string[]]>([
  [
    'balances and entries',
    { ResponseStatus: true, ResponseString: '100|-20$Bill|-20|0|120|2026-06-08T00:00' },
    1,
    ['100', '-20 DR', '-20'],
  ],
  [
    'entries without balances before them',
    { ResponseStatus: true, ResponseString: '$Bill|-20|0|120|2026-06-08T00:00' },
    1,
    ['-', '- CR', '-20'],
  ],
  ['the words of a refusal', { ResponseStatus: false, ResponseString: 'No ledger today' }, 0, []],
])('takes %s for what they are', async (_what, reply, entries, balances) => {
  const ledger = new fn_QuorleyLedgerViewModel();
  await read('QUORLEY', ledger, 'GetBackOfficeQuorleyLedger', reply);
  expect(ledger.rows).toHaveLength(entries);
  expect(ledger.totals.map(([, value]) => value)).toEqual(balances);
  // The note starts with a date such as 08-Jun-2026 in all three cases, the refusal included.
  expect(ledger.note).toMatch(/^\d\d-[A-Z][a-z]{2}-\d{4} – /);
});

// The sides are debit, then credit. A debit shows only if it is above zero, and then as it was
// written, so the comma in 1,250.00 survives.
it.each([
  ['250|40', '250'],
  ['1,250.00|0', '1,250.00'],
  ['-40|100', ''],
  ['N.A.|100', ''],
])('of the sides %s of an entry takes "%s" for its debit', async (sides, debit) => {
  const ledger = new fn_FinancialStatementViewModel();
  const ResponseString = `08/06/2026 00:00:00|${sides}|Bill|0`;
  const reply = { ResponseStatus: true, ResponseString };
  await read('WELTA-JORVA', ledger, 'GetWJBackOfficeFinancialStatement', reply);
  expect(ledger.rows).toMatchObject([{ debit }]);
});

it('shows the gains of shares that are not sold yet', async () => {
  const gains = new fn_TorvaneProfitLossViewModel();
  // A null SaleDate must come out as an empty SellDate and not fail the whole row.
  const share = { ScripName: 'ASTERA', BuyDate: '2026-06-08T00:00:00', SaleDate: null };
  const ResponseString = JSON.stringify([share]);
  await read('TORVANE', gains, 'GetTorvaneBOProfitLossStatement', { ResponseStatus: true, ResponseString });
  expect(gains.rows).toMatchObject([{ BuyDate: '2026-06-08', SellDate: '' }]);
});
