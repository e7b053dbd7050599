/*
 * Runs the chart screen against fake services, then checks the page address and the label writers
 * by plain calls. Each screen test makes its controller through `enter` or by hand, lets pending
 * answers arrive with `settled`, and compares what the model draws with the requests that were
 * sent. `services` and `screen` are shared by the tests: the first is renewed before each one, the
 * second by the test itself. Replies are built as packed bytes in the service's own row forms, so
 * requesting, unpacking, reading and drawing are exercised together.
 */
import { zlibSync } from 'fflate';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { chartMarks } from '@/core/chartMarks';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { openScreen } from '@/core/openScreen';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { ChartCtrl } from './ChartCtrl';
import { chartPageAddress } from './chartPageAddress';
import { priceLabel, timeLabel } from './chartLabels';
import { plottedBars } from './plottedBars';

/**
 * `ScripDet` is assigned last, so one passed in `fields` is overwritten; a test that needs another
 * key has to assign it to the result.
 */
const astera = (fields: Partial<fn_Scrip> = {}) =>
  Object.assign(new fn_Scrip(), { Symbol: 'ASTERA', DecimalLocator: 100 }, fields, {
    ScripDet: { MktSegId: 1, MapMktSegId: 1, Token: '22' },
  });

/**
 * Row times count seconds from the start of 1980. The local clock's parts are taken as if they
 * were UTC, so the number is the same in whatever time zone the tests run; seconds within the
 * minute are dropped.
 */
const secondsOf = (date: Date) =>
  (Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes()) -
    Date.UTC(1980, 0, 1)) /
  1000;
const morning = new Date(2027, 0, 1, 9, 15);
/**
 * The same moment in the unit of a point's `x`: milliseconds divided by 10,000.
 */
const at = morning.getTime() / 10_000;

const packed = (text: string): WebServiceResponse => ({
  ByteData: [...zlibSync(new TextEncoder().encode(text))],
});
/**
 * Prices are in hundredths, and the later ones are differences. With an open of 10,000 the tests
 * expect 100, a high of 105 (500 more), a low of 98 (200 less) and a close of 101, which is the
 * low plus 300.
 */
const historicReply = (open: number) => {
  const row = `${secondsOf(morning)}=${open},500,200,+300,42`;
  // Swaps each run for its mark, pair after pair in the order of `chartMarks`; a later pair works
  // on the text that earlier ones have left.
  return packed(chartMarks.reduce((text, [mark, run]) => text.replaceAll(run, mark), row));
};
/**
 * A row is time, open, high, low, close and volume, and all rows made here have the same time.
 * Without rows just the heading remains, which reads as an empty chart and not as a failure.
 */
const intradayReply = (...rows: string[]) =>
  packed(['heading', ...rows.map((row) => `${secondsOf(morning)}|${row}`), ''].join('\r\n'));

let services: FakeServices;
let screen: ChartCtrl;
const model = () => screen.objChartObject!;
/**
 * Shortens each request to its kind of data and its count: "1:0" is the current day, "2:260" a
 * year of earlier days. The pattern demands a bar period of 0, so a request with another period
 * throws here.
 */
const asked = () =>
  services.sent('GetChartDataApps').map((text) => /\|22=(.*)\|23=0\|24=(\d+)/.exec(text)!.slice(1).join(':'));
const values = () => model().data[0]?.values;

function enter(scrip = astera()) {
  ViewGlobal.SharedObject = scrip;
  screen = new ChartCtrl();
  screen.entering();
}

beforeEach(() => {
  services = startWithFakeServices();
  ViewGlobal.LastVisitedMenu = [];
  ViewGlobal.LastVisitedMenuData.clear();
  vi.spyOn(ViewGlobal.MarketDataService, 'sendTouchLineRequest').mockReturnValue();
  Global.dConfigMaster.CHART_COMPRESS_LEVEL = '5';
  // The default answer depends on the kind of data in the request, so a test can switch between
  // the current day and earlier ones without setting a new reply.
  services.answer('GetChartDataApps', (text) =>
    text.includes('|22=1|') ? intradayReply('100|130|90|120|7', '120|140|80|110|9') : historicReply(10_000),
  );
});
afterEach(() => vi.useRealTimers());

describe('the chart screen', () => {
  it('asks nothing by the token of a contract that has expired: it may be that of another one now', async () => {
    enter(astera({ ExpiryDate: '25JAN2018' }));
    await settled();
    // The model takes an expired contract as answered with no rows, hence the empty chart although
    // no request went out.
    expect([asked(), model().IsNoDataFound]).toEqual([[], true]);
    expect(ViewGlobal.MarketDataService.sendTouchLineRequest).not.toHaveBeenCalled();
  });

  it('reads both kinds of rows: one point for each time, all candles', async () => {
    enter();
    await settled();
    expect(services.sent('GetChartDataApps')).toEqual([
      '1=1|7=22|31=ASTERA|74=0|20=0|21=0|22=1|23=0|24=0|25=|5015=HTML5',
    ]);
    // Both rows have one time, and the line keeps the first: 120 / 100 = 1.2. The second close,
    // 1.1, shows up among the candles.
    expect(values()).toEqual([{ x: at, y: 1.2 }]);
    screen.OnChartTypeSelectionChange(1);
    expect(values()).toEqual([
      { date: at, open: 1, high: 1.3, low: 0.9, close: 1.2, volume: 7 },
      { date: at, open: 1.2, high: 1.4, low: 0.8, close: 1.1, volume: 9 },
    ]);
    // Candles of one time are merged for drawing: first open, highest high (1.4), lowest low
    // (0.8), last close.
    expect(plottedBars(values() as never)).toMatchObject([{ open: 1, high: 1.4, low: 0.8, close: 1.1 }]);
    screen.UserSelectedData(1);
    await settled();
    expect(values()).toEqual([
      { date: at, open: 100, high: 105, low: 98, close: 101, volume: 42, adjusted: 42 },
    ]);
  });

  it('draws from the oldest on, whatever order the rows come in', async () => {
    // The offsets are 30, 20 and 10 seconds and double as prices, so the row sent last must be
    // drawn first, at 10 / 100 = 0.1.
    const rows = [30, 20, 10].map(
      (later) => `${secondsOf(morning) + later}|${later}|${later}|${later}|${later}|1`,
    );
    services.answer('GetChartDataApps', packed(['heading', ...rows].join('\r\n')));
    enter();
    await settled();
    expect(values()).toMatchObject([{ y: 0.1 }, { y: 0.2 }, { y: 0.3 }]);
  });

  it('asks for each range of earlier days once, and for the current day each time', async () => {
    enter();
    const [, , year] = screen.HistoricOptionArry;
    for (const step of [
      () => screen.UserSelectedData(1),
      () => screen.OnHistorySelectionChange(year!),
      () => screen.OnHistorySelectionChange(year!),
      () => screen.UserSelectedData(0),
      () => screen.UserSelectedData(1),
      () => screen.OnHistorySelectionChange(year!),
      () => screen.OnChartTypeSelectionChange(3),
    ]) {
      // Waiting before each step lets the previous answer be filed first; otherwise a range would
      // not yet count as fetched. The last step needs no wait, since a change of form redraws what
      // is there.
      await settled();
      step();
    }
    expect(asked()).toEqual(['1:0', '2:5', '2:260', '1:0']);
    expect(model().data[0]).toMatchObject({ area: true, values: [{ y: 101 }] });
  });

  it('files a late answer under its own range, and none after the screen is left', async () => {
    enter();
    await settled();
    // Holds back the answers, so that the test decides when each one arrives; they are numbered in
    // the order of the requests.
    const late: ((reply: WebServiceResponse) => void)[] = [];
    services.answer('GetChartDataApps', () => new Promise((resolve) => late.push(resolve)));
    screen.UserSelectedData(1);
    await settled();
    screen.OnHistorySelectionChange(screen.HistoricOptionArry[1]!);
    await settled();
    late[0]!(historicReply(10_000));
    await settled();
    // The five days have come while the month is on show: they are stored, but the month still
    // counts as loading and not as empty.
    expect([values(), model().isLoading, model().IsNoDataFound]).toEqual([[], true, false]);
    late[1]!(historicReply(20_000));
    await settled();
    expect(values()).toMatchObject([{ y: 201 }]);
    // No wait follows, because the five days were filed by the late answer and are drawn at once.
    screen.OnHistorySelectionChange(screen.HistoricOptionArry[0]!);
    expect(values()).toMatchObject([{ y: 101 }]);

    screen.OnHistorySelectionChange(screen.HistoricOptionArry[3]!);
    // Keeps hold of the model, so that the checks after leaving look at the very one that was
    // waiting for the answer.
    const left = model();
    await settled();
    screen.leaving();
    late[2]!(historicReply(30_000));
    await settled();
    expect([left.data, left.options, ViewGlobal.Progress.visible.value]).toEqual([[], null, false]);
  });

  it('tells an empty chart from one that did not come, which can be asked for again', async () => {
    services.answer('GetChartDataApps', intradayReply());
    enter();
    await settled();
    expect([model().IsNoDataFound, model().hasFailed]).toEqual([true, false]);
    // One request fails on its way, the other brings bytes that can't be unpacked. Both must count
    // as failed, even though the answer before them was an empty chart: asking again forgets that
    // one.
    for (const reply of [new Error('offline'), { ByteData: [1, 2, 3, 4, 5, 6, 7] }]) {
      services.answer('GetChartDataApps', reply);
      screen.GetChartData();
      await settled();
      expect([model().IsNoDataFound, model().hasFailed]).toEqual([false, true]);
    }
    services.answer('GetChartDataApps', intradayReply('100|130|90|120|7'));
    screen.GetChartData();
    await settled();
    expect([model().hasFailed, values()!.length]).toEqual([false, 1]);
  });

  // Without any rows, a refusal with a reason is thrown as an error, so it is handled like a lost
  // connection.
  const refused = { ResponseStatus: false, ResponseString: 'Server is busy' };

  it.each([
    ['a new day', 'NewDay', refused],
    ['a new day', 'NewDay', new Error('offline')],
    ['the opening of a market', 'MarketOpened', refused],
  ] as const)('keeps the line at %s until the next has come (%s, %o)', async (_when, topic, failure) => {
    enter();
    await settled();
    const [drawn] = model().data;
    services.answer('GetChartDataApps', failure);
    Global.pubsub.publish(topic);
    await settled();
    expect([asked().length, model().data[0], model().isOld]).toEqual([2, drawn, true]);
    services.answer('GetChartDataApps', intradayReply('100|130|90|105|7'));
    // Tells that the connection is back, upon which a model whose data is old or has failed reads
    // again.
    Global.pubsub.publish('NW:SWITCH', true);
    await settled();
    expect([values(), model().isOld]).toEqual([[{ x: at, y: 1.05 }], false]);
    screen.leaving();
  });

  it('reads earlier days anew on the next one, and at no opening of a market', async () => {
    enter();
    await settled();
    screen.UserSelectedData(1);
    await settled();
    Global.pubsub.publish('MarketOpened');
    await settled();
    expect(asked()).toEqual(['1:0', '2:5']);
    services.answer('GetChartDataApps', refused);
    Global.pubsub.publish('NewDay');
    await settled();
    expect([values()!.length, model().isOld]).toEqual([1, true]);
    services.answer('GetChartDataApps', historicReply(20_000));
    // Choosing another range after a new day that could not be read discards yesterday's lists.
    // That is why the five days are requested once more below, and show 201 instead of 101.
    screen.UserSelectedData(0);
    await settled();
    screen.UserSelectedData(1);
    await settled();
    expect([asked(), values()]).toMatchObject([['1:0', '2:5', '2:5', '1:0', '2:5'], [{ y: 201 }]]);
    screen.leaving();
  });

  it('drops the line of yesterday when there is none yet, and looks for one each minute while it is seen', async () => {
    // Must come before the screen is entered, as the model starts its timer then. Just the
    // interval functions are faked, so that waiting for answers still works.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const page = { hidden: false };
    vi.stubGlobal('document', page);
    const minute = async () => {
      vi.advanceTimersByTime(60_000);
      await settled();
    };
    enter();
    await settled();
    await minute();
    // A chart with data is not polled; the minute's check asks again for an empty current day.
    expect(asked()).toHaveLength(1);
    services.answer('GetChartDataApps', intradayReply());
    Global.pubsub.publish('NewDay');
    await settled();
    expect([values(), model().IsNoDataFound]).toEqual([[], true]);
    await minute();
    page.hidden = true;
    await minute();
    page.hidden = false;
    // Three requests: on entering, at the new day, and in the first minute after it. The minute
    // with the page hidden added none.
    expect([asked().length, model().IsNoDataFound]).toEqual([3, true]);
    services.answer('GetChartDataApps', intradayReply('100|130|90|120|7'));
    await minute();
    await minute();
    expect([asked().length, values()!.length]).toEqual([4, 1]);
    services.answer('GetChartDataApps', intradayReply());
    screen.GetChartData();
    await settled();
    screen.leaving();
    await minute();
    // The fifth request is the one made by hand; leaving has stopped the timer, although the chart
    // was empty again.
    expect(asked()).toHaveLength(5);
  });

  it('comes back to its own scrip, whatever another screen has handed over since', () => {
    ViewGlobal.State = { go: vi.fn(), reenter: vi.fn(), current: { name: 'Main.MarketMain' } };
    openScreen('Main.Chart', astera());
    screen = new ChartCtrl();
    screen.entering();
    screen.leaving();
    ViewGlobal.SharedObject = 'an order';
    screen.entering();
    expect(screen.scrip?.Symbol).toBe('ASTERA');
    screen.leaving();
    openScreen('Main.Chart', astera({ Symbol: 'BELMONT' }));
    screen.entering();
    expect(screen.scrip?.Symbol).toBe('BELMONT');
  });

  it.each([
    ['of a currency option', { MktSegId: 13, MapMktSegId: 2048, Token: '22' }, ',.4f'],
    ['of another scrip', { MktSegId: 1, MapMktSegId: 1, Token: '22' }, ',.2f'],
  ])('writes prices %s as the one above the chart, also when that comes late', async (_name, key, usual) => {
    // The key is assigned afterwards because `astera` would replace it with its own.
    enter(Object.assign(astera({ InstrumentName: 'OPTCUR', DecimalLocator: 10_000_000 }), { ScripDet: key }));
    // Read anew each time: the mask is a getter on the options, so it follows the host without the
    // options being rebuilt.
    const priceMask = () => model().options!.priceMask;
    expect(priceMask()).toBe(usual);
    publishPart('MTLRES', { Scrip: key, LTP: '0.237', PriceFormat: 3 });
    await settled();
    expect(priceMask()).toBe(',.3f');
  });

  it('shows the price of an index to guests', async () => {
    const send = vi.spyOn(ViewGlobal.MarketDataService, 'sendIndexInfoRequest').mockReturnValue();
    enter(astera({ isIndex: true, Symbol: 'India VIX' }));
    expect(send).toHaveBeenCalledOnce();
    const tell = (Token: string, IndexValue: string) =>
      publishPart('INDEXINFORES', {
        Scrip: { MktSegId: 1, Token },
        IndexValue,
        ClosingIndexValue: 12,
      });
    tell('22', '12.5');
    // Belongs to another index and must leave the header alone. What stays is 12.5 against a close
    // of 12: 0.5 more, and 0.5 / 12 = 4.17%.
    tell('23', '99');
    await settled();
    expect(model().live).toMatchObject({
      LiveLTP: '12.5000',
      LiveChangeInRupees: '0.5000',
      LiveNetChangePercentage: '(4.17%)',
      LivePercChngDataTrend: 'mwgridbuy',
    });
    screen.leaving();
  });
});

it('writes the address of the outside chart page as that reads it', () => {
  // No address is configured yet, so this has to be checked before the settings below are made.
  expect(chartPageAddress(astera())).toBeUndefined();
  Object.assign(Global.dConfigMaster, {
    APP_CHART_URL: 'https://charts.example/page?',
    CHART_IQ_ADVANCE_PERIOD_INTERVAL: '3$min',
    APP_CHART_API_KEY: 'a&b',
  });
  Object.assign(Global.User, { UserId: 'AB1234', QCToken: 'token' });
  expect(chartPageAddress(astera())).toBe(
    'https://charts.example/page?ver=v1&mode=adv&pid=21&mktsegid=1&tkn=22&period=3&interval=MIN&style=&span=' +
      '&continuous=&title=y&headsup=y&xaxis=y&yaxis=y&hdr=y&zoom=y&buysell=n&theme=&group=g1&apikey=a%26b&uid=AB1234',
  );
  // No interval is configured for the small mode, so its usual "1$MIN" is split into period 1 and
  // interval MIN.
  expect(chartPageAddress(astera(), 'basic')).toMatch(/mode=basic&.*period=1&interval=MIN&.*headsup=n&/);
});

// The first of January 2027 is a Friday. Days are padded to two digits, and the two spaces in the
// first mask are kept.
it.each([
  ['%a  %d', 'Fri  01'],
  ['%d %b %y', '01 Jan 27'],
  ['%H:%M:%S', '09:15:00'],
])('writes a time as %s says', (mask, text) => expect(timeLabel(morning, mask)).toBe(text));

it('writes prices with the decimals of their mask', () => {
  expect([priceLabel(1234567.891, ',.2f'), priceLabel(82.1, ',.4f')]).toEqual(['1,234,567.89', '82.1000']);
});
