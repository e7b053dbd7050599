/*
 * Runs the reports of each vendor against a practice broker and expects every one of them to come
 * back with rows. A case starts a broker for its vendor, copies the broker's configuration and a
 * fresh session into Global, and then opens the vendor's screens one after another. It also
 * expects that the broker has logged no exception.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { Global } from '@/core/Global';
import { eventually, startWithBroker } from '@/testing/fakeServices';
import * as kivren from './kivren/screens';
import type { ReportCtrl } from './report/ReportCtrl';
import * as screens from './screens';

let broker: Broker;
afterEach(() => broker.stop());

async function open(name: string): Promise<ReportCtrl> {
  // Kivren's screens live in a module of their own, so both are merged for the lookup. The name is
  // a plain string and the cast hides a wrong one from the compiler: it gives undefined, and "new"
  // then throws.
  const Controller = { ...screens, ...kivren }[
    name as keyof typeof screens
  ] as unknown as new () => ReportCtrl;
  const screen = new Controller();
  screen.entering();
  // Waits for any end of loading, a failure included; whether the report was filled is checked by
  // the caller.
  await eventually(() => expect(screen.report.state).not.toBe('loading'));
  return screen;
}

const reports = [
  ['NORVEX', 'LedgerStatmentCtrl ProfitLossCtrl HoldingStatmentCtrl FinancialInformationCtrl'],
  ['TAMBER', 'LedgerStatmentCtrl TradeDetailsCtrl'],
  ['WELTA-JORVA', 'WJFinantialStatementCtrl WJNetPositionCtrl WJShortLongTermReportCtrl WJInitialMarginCtrl'],
  ['OSKA', 'LedgerStatmentCtrl ProfitLossCtrl HoldingStatmentCtrl WJNetPositionCtrl OSKAUserProfileCtrl'],
  [
    'TORVANE',
    'TorvaneLedgerStatmentCtrl TorvaneProfitLossCtrl TorvaneHoldingStatementCtrl TorvaneNetPositionCtrl',
  ],
  ['TRESKO', 'LedgerStatmentCtrl TreskoBOProfitAndLossCtrl TreskoBOHoldingCtrl TreskoBONetPositionCtrl'],
  ['QUORLEY', 'QUORLEYLedgerCtrl QUORLEYHoldingCtrl QUORLEYLastFiveDaysCtrl'],
  ['KIVREN', 'KivrenLedgerCtrl KivrenBalanceCtrl KivrenDematCtrl KivrenOpenPositionCtrl'],
] as const;

describe.each(reports)('with the back office of %s', (BACKOFFICE_VENDOR, names) => {
  it('every report has its rows', async () => {
    broker = await startBroker({ updatesPerSecond: 0, configuration: { BACKOFFICE_VENDOR } });
    startWithBroker(broker);
    Object.assign(Global.dConfigMaster, broker.configuration);
    // Global outlives a case, so without this the configuration of the vendor before would still
    // be there.
    Global.BackOffice = undefined;
    const client = broker.clients[0]!;
    Object.assign(Global.User, {
      UserId: client.userId,
      QCToken: broker.sessions.start(client, new Date()).token,
    });
    // Collected first and compared at the end, so a failing case shows the state of all its
    // screens, not just of the first bad one.
    const found = [];
    for (const name of names.split(' ')) {
      const { report } = await open(name);
      found.push(`${name} ${report.state}`);
    }
    expect(found).toEqual(names.split(' ').map((name) => `${name} filled`));
    expect(broker.log.filter((line) => line.includes('Exception'))).toEqual([]);
  });
});
