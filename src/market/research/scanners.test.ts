/*
 * Drives the scanner screen against fake services, and checks on their own how rows, expiries and
 * contract names are made. The lists of scans and indices are answered at once, but each scan's
 * question is held in a map until the test answers it, so that answers can arrive late or out of
 * order. A test opens the screen, makes choices, lets pending work settle, answers by the exact
 * text of the question and settles again before it looks at the rows.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { GetExpiry, rowOf } from './scanRow';
import { ScannerCtrl } from './ScannerCtrl';

let services: FakeServices;
/** Scans that wait for their answer, by the text of the question. */
let waiting: Map<string, (reply: WebServiceResponse) => void>;

/** Id, name, for whom, equity, derivatives, commodity, currency, kind, key, futures, options. */
const scanners = [
  '3|High|1|True|False|False|False|T|high|False|False',
  '5|Volume|1|True|True|True|True|T|volume|True|False',
  '14|Interest|2|False|True|False|False|T|interest|True|True',
  '20|Hidden|0|True|True|True|True|T|hidden|True|True',
  '21|Fundamental|1|True|True|True|True|F|ratio|True|True',
].join('$');

beforeEach(() => {
  services = startWithFakeServices();
  waiting = new Map();
  // The loaders return these lists whenever they are filled, so one left by an earlier test would
  // keep the next from asking.
  Global.ScannerList = Global.IndexListObject = undefined;
  Global.dConfigMaster.KOVA_SCANNERS_BASEURL = 'http://scanners.test/';
  // The token makes this a client and the exchanges are limited to three segments, which is why
  // only the equity and derivatives tabs appear.
  Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal: '1$3$2' });
  ViewGlobal.RootScope.IsLoggedIn = true;
  fn_InitializeExchManager();
  services.answer('GetKovaScannerDetailsForAPP', { ResponseStatus: true, ResponseString: scanners });
  // Each record is name, flag, mapped segment, exchange and code. SENSEX stands under 8, the
  // mapped id of the BSE segment whose own id is 3.
  services.answer('GetIndexSectorList', {
    ResponseString: 'Nifty 50|1|1|NSE|N50$Oil/Gas|2|1|NSE|SPH$SENSEX|1|8|BSE|SEN',
  });
  // A question repeated word for word replaces the earlier entry, so the map holds the function
  // that answers the latest one.
  services.answer('GetAnalyticsData', (text) => new Promise((answer) => waiting.set(text, answer)));
});

async function opened(): Promise<ScannerCtrl> {
  const screen = new ScannerCtrl();
  screen.entering();
  await settled();
  return screen;
}

/**
 * The rows travel as JSON text inside the reply, so a test can also send text that doesn't parse.
 */
const found = (...KovaScreener: object[]) => ({
  ResponseStatus: true,
  ResponseObject: JSON.stringify({ KovaScreener }),
});
const share = (nToken: string, sSymbol: string, nLTP: string) => ({
  nToken,
  sSymbol,
  nLTP,
  nMarketSegmentId: 1,
  nClose: '100.00',
  nPercChange: '1.00',
  sData: '1234567',
});
const nseCash = { MarketSegmentId: 1, MappedMarketSegmentId: 1 };
const names = (screen: ScannerCtrl) => screen.ScannerList.map(({ scannerName }) => scannerName).join(' ');
const symbols = (screen: ScannerCtrl) => screen.results?.rowsOnShow.map(({ Symbol }) => Symbol).join(' ');

it('lists the scans and the choices of each market', async () => {
  const screen = await opened();
  expect(screen.tabs.map(({ title }) => title)).toEqual(['Equity', 'Derivatives']);
  // Interest is refused for equity, Hidden has 0 for whom it is meant, and Fundamental isn't of
  // kind T.
  expect(names(screen)).toBe('High Volume');
  expect(screen.ExchangeList.map(({ Name }) => Name).join()).toBe(
    'NSE All,BSE All,NSE Index,BSE Index,NSE Sector,BSE Sector',
  );
  screen.OnExchangeChangeData('BSE Index');
  expect([screen.IndexList, screen.SelectedIndex]).toEqual([['SENSEX'], 'SENSEX']);

  screen.onSlideMove('derivatives');
  // High drops out because its derivatives field is False, and Interest comes in because its own
  // is True.
  expect([names(screen), screen.IndexList]).toEqual(['Volume Interest', ['All']]);
  screen.OnFutOptChangeData('CE');
  // A call goes by the option flag, which is False for Volume.
  expect(names(screen)).toBe('Interest');
  screen.OnFutOptChangeData('All');
  ViewGlobal.RootScope.IsLoggedIn = false;
  // Interest is marked 2, for clients only, so it goes once nobody is logged in.
  expect(names(screen)).toBe('Volume');
});

it('shows the answer to the last question only, sorts it and keeps its prices live', async () => {
  const screen = await opened();
  const [high, volume] = screen.ScannerList;
  screen.ToggleAccordian(high!);
  screen.ToggleAccordian(volume!);
  screen.OnExchangeChangeData('NSE Sector');
  await settled();
  // Opening the second scan and then changing the exchange each ask anew. NSE Sector brings its
  // first sector, Oil/Gas, into the question.
  expect([...waiting.keys()]).toEqual([
    'KovaScreener|1|All|high',
    'KovaScreener|1|All|volume',
    'KovaScreener|1|Oil/Gas|volume',
  ]);
  waiting.get('KovaScreener|1|Oil/Gas|volume')!(
    found(share('1', 'AAA', '101.00'), share('2', 'BBB', '99.00')),
  );
  await settled();
  // The first question is answered last; its row must not replace those of the newer one.
  waiting.get('KovaScreener|1|All|high')!(found(share('9', 'LATE', '1.00')));
  await settled();
  expect([symbols(screen), screen.results?.rowsOnShow[0]?.sData]).toEqual(['AAA BBB', 'Vol: 12,34,567']);

  screen.setSortProperty('LTP');
  // The first choice of a column puts the highest first, 101 before 99; the second turns it round.
  expect(symbols(screen)).toBe('AAA BBB');
  screen.setSortProperty('LTP');
  expect(symbols(screen)).toBe('BBB AAA');

  const price = Object.assign(new fn_MultiTouchLineResponse(), { LTP: '110.00', ClosePrice: '100.00' });
  price.Scrip = { MktSegId: '1', Token: '2', MapMktSegId: '1', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', price);
  await settled();
  // BBB stays first although 110 now exceeds AAA's 101: a live price changes the row without
  // sorting again. HighPrice stays empty because neither the scan nor the price line gave one.
  expect(screen.results?.rowsOnShow[0]).toMatchObject({ LTP: '110.00', NetChange: '10.00', HighPrice: '' });

  // The reading is awaited only after its answer has been given below; awaiting it here would
  // never end.
  const reading = screen.results!.readAgain();
  await settled();
  waiting.get('KovaScreener|1|Oil/Gas|volume')!(
    found(share('1', 'AAA', '101.00'), share('3', 'CCC', '105.00'), share('2', 'BBB', '110.00')),
  );
  await reading;
  // Rows already on show keep their places and CCC joins at the end, although by price the order
  // would be AAA, CCC, BBB.
  expect(symbols(screen)).toBe('BBB AAA CCC');
  screen.leaving();
});

it('says that nothing was found, or that the answer can not be read', async () => {
  const screen = await opened();
  screen.ToggleAccordian(screen.ScannerList[0]!);
  await settled();
  waiting.get('KovaScreener|1|All|high')!({ ResponseStatus: false });
  await settled();
  expect(screen.results?.state).toBe('empty');
  // Left unawaited because its answer is given further down.
  void screen.results?.doRefresh();
  await settled();
  waiting.get('KovaScreener|1|All|high')!({ ResponseStatus: true, ResponseObject: '<html>' });
  await settled();
  // A refused request counts as nothing found, while a reply that isn't JSON counts as a failure.
  expect(screen.results?.state).toBe('failed');
});

it('takes what is found for scrips of the scanned exchange, whichever of its ids they name', async () => {
  const screen = await opened();
  screen.OnExchangeChangeData('BSE All');
  screen.ToggleAccordian(screen.ScannerList[0]!);
  await settled();
  // The exchange's own id, its mapped id and the mapped id as text; all three rows must end up
  // with the ids of the scanned segment, 3 and 8.
  const ids = [3, 8, '8'];
  const shares = ids.map((nMarketSegmentId, at) => ({ ...share(`${at}`, 'AAA', '1.00'), nMarketSegmentId }));
  waiting.get('KovaScreener|8|All|high')!(found(...shares));
  await settled();
  const segments = screen.results?.rowsOnShow.map(({ MktSegId, MapMktSegId }) => [MktSegId, MapMktSegId]);
  expect(segments).toEqual([
    [3, 8],
    [3, 8],
    [3, 8],
  ]);
  screen.leaving();
});

it('reads what a scan writes for nothing as nothing', () => {
  const nothing = { sOptionType: 'XX', nStrikePrice: '-0.01', nExpiryDate: '0' };
  // An expiry of 0 ends the naming before strike or option type are looked at, and scan 8 has no
  // caption, so its figure is left out.
  expect(rowOf({ ...nothing, nLTP: '5.00' }, '8', nseCash)).toMatchObject({
    terms: '',
    NetChange: '0.00',
    sData: '',
  });
  // This is 14667 days of 86400 seconds: 14610 lead to the start of 2020 and 57 more to 27
  // February.
  expect(GetExpiry(1267228800)).toBe('27FEB2020');
});

// The last price sets the decimals, but never fewer than two: 100.5 gives 0.50 and 100.2525 gives
// 0.2525. The comma in 1,100.50 must go before the subtraction.
it.each([
  ['100.5', '0.50'],
  ['100.2525', '0.2525'],
  ['1,100.50', '1000.50'],
])('writes the change of %s with two decimals at least', (nLTP, change) =>
  expect(rowOf({ nLTP, nClose: '100' }, '8', nseCash).NetChange).toBe(change),
);

it('names a contract as other lists do', () => {
  const option = { sOptionType: 'CE', nStrikePrice: '24500.00', nExpiryDate: 1267228800 };
  const derivatives = { MarketSegmentId: 2, MappedMarketSegmentId: 2 };
  expect(rowOf(option, '5', derivatives).terms).toBe("27 FEB'20 24500.00 CALL");
  // XX marks a contract without an option type, so it is named a future and the strike of -0.01
  // never reaches its name.
  expect(rowOf({ ...option, sOptionType: 'XX', nStrikePrice: '-0.01' }, '5', derivatives).terms).toBe(
    "27 FEB'20 FUT",
  );
});
