/*
 * Opens a report screen for a vendor on a fixed day and compares the one request it sends, as a
 * whole text, with the expected one. Before each case the fake services are started and the user
 * and key are set. The case then fixes the date, puts the vendor's configuration in place, builds
 * the screen by its exported name and enters it. Since whole texts are compared, the order of the
 * fields counts as much as their values.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { eventually, type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { readConfiguration } from '../configuration/readConfiguration';
import * as screens from '../screens';

const years = '3|2';
/**
 * The order within a list matters: Norvex and Oska begin with the last exchange or firm, hence
 * EXCHANGE=C2 and PRODUCT=CO below. The blanks in " Main = A1 " must not reach the request, which
 * expects FIRMDETAILS=A1.
 */
const configurations: Record<string, string> = {
  NORVEX: `${years}$C1=N1|C2=N2$True|True|True$True|True|True|True|True$True|True$True`,
  TAMBER: 'N=NSE=Shares|M=MCX=Metals$Shares=S|Metals=M|Grain=G$One=1|Two=2|Three=3',
  'WELTA-JORVA': `${years}$ Main = A1 |Second=B2$True|True|True|True|True$True|True|True|True|True|True`,
  OSKA: `${years}$EQ=Equity|CO=Combined$N=NSE=EQ|A=All=CO$7=Depot=EQ|0=All=CO$True|True|True|True$True|True|True|True$True|True`,
  TORVANE: `${years}$Shares=1|Metals=2$NSE=1|MCX=2$Shares=1$NSE=1$Shares=1$NSE=1`,
  TRESKO: `${years}$NSE=N|BSE=B$True|True|True$Equity=EQ|ALL=ALL`,
  QUORLEY: years,
};

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  Object.assign(Global.User, { UserId: 'AB1', QCToken: 'token' });
  // The slash and the equals sign must arrive unescaped in the Quorley request.
  Global.dConfigMaster.BACKOFFICE_VENDOR_QUORLEY_APIKEY = 'a/b=';
});

const june = '2024-06-15';
/**
 * Before April, so still in the year that began on 2023-04-01: the cases expect
 * FINANCIALYEAR=2023.
 */
const february = '2024-02-10';
/**
 * Thirty days back would reach into March, so the cases for this day expect a period that starts
 * on 1 April instead.
 */
const april = '2024-04-10';

/** What each report asks for when it is opened. */
it.each<[vendor: string, screen: keyof typeof screens, day: string, sent: string]>([
  ['NORVEX', 'HoldingStatmentCtrl', june, 'TODATE=2024-06-15|FINANCIALYEAR=2024|CLIENTCODE=AB1'],
  ['NORVEX', 'HoldingStatmentCtrl', february, 'TODATE=2024-03-31|FINANCIALYEAR=2023|CLIENTCODE=AB1'],
  [
    'NORVEX',
    'LedgerStatmentCtrl',
    june,
    'EXCHANGE=C2|FROMDATE=2024-06-01|TODATE=2024-06-15|FINANCIALYEAR=2024|MARGIN=Y|CLIENTCODE=AB1',
  ],
  [
    'NORVEX',
    'LedgerStatmentCtrl',
    february,
    'EXCHANGE=C2|FROMDATE=2023-04-01|TODATE=2024-03-31|FINANCIALYEAR=2023|MARGIN=Y|CLIENTCODE=AB1',
  ],
  ['NORVEX', 'ProfitLossCtrl', june, 'EXCHANGE=C2|TODATE=2024-06-15|FINANCIALYEAR=2024|CLIENTCODE=AB1'],
  ['TAMBER', 'LedgerStatmentCtrl', june, 'GSTATUS=1|MARGIN=1|CLIENTCODE=AB1'],
  ['TAMBER', 'TradeDetailsCtrl', june, 'UNAME=AB1|GSTATUS=S|EXCHANGE=NSE'],
  [
    'WELTA-JORVA',
    'WJFinantialStatementCtrl',
    april,
    'FINANCIALYEAR=2024-2025|CLIENTCODE=AB1|FROMDATE=01-04-2024|TODATE=10-04-2024|FIRMDETAILS=A1|INCLUDEMARGINE=0',
  ],
  [
    'WELTA-JORVA',
    'WJNetPositionCtrl',
    february,
    'FINANCIALYEAR=2023-2024|CLIENTCODE=AB1|FROMDATE=11-01-2024|TODATE=10-02-2024|FIRMDETAILS=A1|MARKETHISTORY=0|MARKETDATE=10-02-2024',
  ],
  [
    'OSKA',
    'LedgerStatmentCtrl',
    april,
    'PRODUCT=CO|DPID=0|FROMDATE=2024-04-01|TODATE=2024-04-16|CLIENTCODE=AB1',
  ],
  [
    'OSKA',
    'LedgerStatmentCtrl',
    june,
    'PRODUCT=CO|DPID=0|FROMDATE=2024-05-16|TODATE=2024-06-21|CLIENTCODE=AB1',
  ],
  [
    'OSKA',
    'ProfitLossCtrl',
    february,
    'PRODUCT=CO|SEGMENT=A|FROMDATE=2023-04-01|TODATE=2024-02-10|CLIENTCODE=AB1',
  ],
  ['OSKA', 'WJNetPositionCtrl', june, 'PRODUCT=CO|TODATE=2024-06-15|CLIENTCODE=AB1'],
  [
    'TORVANE',
    'TorvaneLedgerStatmentCtrl',
    april,
    'FIRM=EQUITY|SEGMENT=NSE|FROMDATE=2024-04-01|TODATE=2024-04-20|CLIENTCODE=AB1',
  ],
  [
    'TORVANE',
    'TorvaneProfitLossCtrl',
    february,
    'FIRM=EQUITY|SEGMENT=|FROMDATE=2024-01-11|TODATE=2024-02-10|CLIENTCODE=AB1',
  ],
  ['TRESKO', 'TreskoBONetPositionCtrl', june, 'CLIENTCODE=AB1|SEGMENTS=EQ|4=token'],
  [
    'QUORLEY',
    'QUORLEYLedgerCtrl',
    june,
    'FROMDATE=16-05-2024|TODATE=19-06-2024|APIKEY=a/b=|CLIENTCODE=AB1|DATA=LEDGER|SEGMENTS=ALL',
  ],
])('%s: %s asks on %s for %s', async (vendor, name, day, sent) => {
  // Only Date is faked; timers run on, so waiting for the request still works. A time without a
  // zone is local, which keeps the day the same in every time zone.
  vi.useFakeTimers({ now: new Date(`${day}T11:00`), toFake: ['Date'] });
  Global.dConfigMaster.BACKOFFICE_VENDOR = vendor;
  // Must be in place before the screen is built, as the reports take their lists and first choices
  // from it.
  Global.BackOffice = readConfiguration(vendor, configurations[vendor]!);
  const screen = new (screens[name] as unknown as new () => { entering(): void })();
  screen.entering();
  // Tried again until there is exactly one request; a second one would fail the case too.
  const texts = await eventually(() => {
    expect(services.requests).toHaveLength(1);
    return services.requests.map(({ text }) => text);
  });
  vi.useRealTimers();
  expect(texts).toEqual([`VENDORNAME=${vendor}|${sent}`]);
});
