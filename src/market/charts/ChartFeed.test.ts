/*
 * Drives a real ChartFeed and AdvancedView with faked replies and published prices, and compares
 * the closes and volumes of the first panel. Each test opens a chart on a history of Friday, then
 * tells it prices. The clock, the page's visibility and the minutes of the history are shared
 * state that beforeEach resets and a test may change midway.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { ChartFeed } from './ChartFeed';
import { AdvancedView, ChartDataTypes, DataPeriodTypes } from './layer';

const friday = (hours: number, minutes: number) => new Date(2027, 0, 15, hours, minutes);
/**
 * Seconds from the start of 1980 to the local wall-clock time. Taking off the zone's offset makes
 * the result the same on every machine: Friday at midnight is 17181 days, or 1484438400.
 */
const secondsOf = (date: Date) =>
  (date.getTime() - date.getTimezoneOffset() * 60_000 - Date.UTC(1980, 0, 1)) / 1000;

let services: FakeServices;
let page: { hidden: boolean; cookie: string };
let view: AdvancedView;
/** The minutes of the history. */
let traded: Date[];
const bars = () => {
  const { Close, Volume } = view.chartPanels[0]!.scripData;
  return Close.map((close, bar) => [close, Volume[bar]]);
};

/** Days, or bars of so many seconds. */
async function open(period: number): Promise<void> {
  view = new AdvancedView('M');
  const type = period === DataPeriodTypes.Daily ? ChartDataTypes.Historical : ChartDataTypes.Intraday;
  // This resolves without waiting for the bars, which the feed loads on its own; hence the wait
  // that follows.
  await new ChartFeed(view).open('1', '22', type, period);
  await eventually(() => expect(bars()).not.toEqual([]));
}

async function tell(LTT: string, Volume: number, LTP: string, day = {}): Promise<void> {
  // Volume is the day's running total, not the size of one trade. LUT can hold any text here,
  // because the feed reads it for an index alone.
  publishPart('MTLRES', { Scrip: { MktSegId: 1, Token: '22' }, LTT, LUT: 'now', Volume, LTP, ...day });
  await settled();
}

beforeEach(() => {
  // Only Date is faked, so real timers still drive the waiting. The clock says Sunday, which is
  // neither day of the trades.
  vi.useFakeTimers({ now: new Date(2027, 0, 17, 11, 0), toFake: ['Date'] });
  page = { hidden: false, cookie: '' };
  vi.stubGlobal('document', page);
  traded = [friday(15, 29)];
  // Built at each request, so a test that replaces traded changes the next history.
  const minutes = () => traded.map((minute) => `${secondsOf(minute)}|10000|10000|10000|10000|700`);
  services = startWithFakeServices()
    .answer('LoadScripDetailsForApp', {
      ResponseStatus: true,
      ResponseString: '1=1$7=22$31=ASTERA$43=EQUITIES$34=0$399=100',
    })
    .answer('GetChartDataApps', (text) => ({
      ResponseString: text.includes('|22=1|')
        ? ['heading', ...minutes()].join('\r\n')
        : `${secondsOf(friday(0, 0))}=10000,0,0,0,700`,
    }));
  vi.spyOn(ViewGlobal.MarketDataService, 'sendTouchLineRequest').mockReturnValue();
});
afterEach(() => vi.useRealTimers());

it('stamps bars with the time of their trades, whatever the device’s clock says', async () => {
  await open(DataPeriodTypes.Daily);
  await tell('2027-01-15 152958', 700, '100.00');
  await tell('', 700, '100.00');
  expect(bars()).toEqual([[100, 700]]);
  await tell('2027-01-18 091500', 125, '101.00');
  // The total dips from 125 to 120 and then reaches 130. The bar must end at 130; counting on from
  // the dip would make it 135.
  await tell('2027-01-18 091503', 120, '102.00');
  await tell('2027-01-18 091504', 130, '103.00');
  expect(bars()).toEqual([
    [100, 700],
    [103, 130],
  ]);
});

it('opens the day as the price says, not with the price of the moment', async () => {
  await open(DataPeriodTypes.Daily);
  const day = { OpenPrice: '101.00', HighPrice: '104.00', LowPrice: '' };
  // With LowPrice empty, the low comes from the price itself, 103.
  await tell('2027-01-18 141500', 125, '103.00', day);
  const { Open, High, Low, Close } = view.chartPanels[0]!.scripData;
  expect([Open, High, Low, Close].map((prices) => prices.at(-1))).toEqual([101, 104, 103, 103]);
});

it('keeps the current day in sight when the length of bars is changed, also before the next trade', async () => {
  await open(DataPeriodTypes.Daily);
  await tell('2027-01-18 141500', 125, '103.00', { OpenPrice: '101.00' });
  // No price is told after this, so Monday's bar has to come from the last price that the feed
  // remembers.
  for (const period of [DataPeriodTypes.Monthly, DataPeriodTypes.Daily]) view.changeChartPeriod(period);
  await eventually(() =>
    expect(bars()).toEqual([
      [100, 700],
      [103, 125],
    ]),
  );
});

it('adds each trade once, also where every one is a point', async () => {
  await open(0);
  const ofHistory = bars().length;
  // The same trade is polled three times and must give one point, whose volume is 710 - 700 = 10.
  for (let poll = 0; poll < 3; poll++) await tell('2027-01-15 152958', 710, '100.50');
  expect(bars().slice(ofHistory)).toEqual([[100.5, 10]]);
});

it('reads the history again after a gap, and once a hidden page is seen', async () => {
  const asked = () => services.sent('GetChartDataApps').length;
  await open(300);
  // 15:29:58 lies in the same five-minute bar as the 15:29 of the history, so that bar changes and
  // none is added.
  await tell('2027-01-15 152958', 710, '101.00');
  expect([asked(), bars()]).toEqual([1, [[101, 710]]]);

  page.hidden = true;
  for (let minute = 0; minute < 3; minute++) {
    vi.advanceTimersByTime(60_000);
    // While hidden, the feed returns before it notes the time of a price, so the silence grows to
    // three minutes.
    await tell('2027-01-15 153500', 900, '102.00');
  }
  expect([asked(), bars()]).toEqual([1, [[101, 710]]]);
  page.hidden = false;
  // Must be in place before the next price sets off the reload. The two minutes hold 1400 of the
  // total of 1500, so the missing 100 brings the second bar to 800.
  traded = [friday(15, 29), friday(15, 34)];
  await tell('2027-01-15 153500', 1500, '103.00');
  // The price that tells of the gap is not lost on the way.
  const whole = [
    [100, 700],
    [103, 800],
  ];
  await eventually(() => expect(bars()).toEqual(whole));
  // Neither a gap nor a new trade: no third request, and the same bars.
  await tell('2027-01-15 153500', 1500, '103.00');
  expect([asked(), bars()]).toEqual([2, whole]);
});

it('keeps the bars where the history is refused after a gap', async () => {
  await open(300);
  services.answer('GetChartDataApps', { ResponseStatus: false, ResponseString: 'Server is busy' });
  vi.advanceTimersByTime(60_000);
  await tell('2027-01-15 152958', 710, '101.00');
  // The failed state also holds back the price of 101, so the old bar stays as it was.
  expect([services.sent('GetChartDataApps').length, bars()]).toEqual([2, [[100, 700]]]);
});

it('takes a scrip without terms for an index, whose value has its own time', async () => {
  const ask = vi.spyOn(ViewGlobal.MarketDataService, 'sendIndexInfoRequest').mockReturnValue();
  services.answer('LoadScripDetailsForApp', { ResponseStatus: true, ResponseString: '' });
  await open(DataPeriodTypes.Daily);
  expect(ask).toHaveBeenCalledOnce();
  // An index message has no volume, hence the 0 in its bar, and its day is written before month
  // and year.
  const value = { Scrip: { MktSegId: 1, Token: '22' }, IndexValue: '104.50', LUT: '18012027 091501' };
  publishPart('INDEXINFORES', value);
  await settled();
  expect(bars()).toEqual([
    [100, 700],
    [104.5, 0],
  ]);
});
