/*
 * Checks the chart layer from single bars up to the whole view. The setup before each test stops
 * the clock at noon on 20 January 2027, collects popup texts in `alerts`, takes replies to
 * questions from `answers` and keeps cookies in a map. The first two groups call bars and
 * parameters directly. The third drives an `AdvancedView` through its indicator dialog on 30
 * one-minute bars, and reads the outcome from the selected panel, the popups and the stored
 * templates.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { fillDays, fillMinutes } from '../fillScripData';
import { AdvancedView, ChartDataTypes, DataPeriodTypes, ScripData, ScripInfo } from '.';
import type { PanelSurface } from './ChartPanel';
import type { Indicator } from './Indicator';
import { indicatorCatalogue, IndicatorTypes } from './indicatorCatalogue';
import { IndicatorParams } from './IndicatorParams';
import { IndicatorPeriod } from './IndicatorPeriod';
import { getValidDate } from './periods';

/**
 * Local time. Hours past 23 roll over into the next day, so `today(33, 15)` is 9:15 on 21 January.
 */
const today = (hours: number, minutes: number, seconds = 0) =>
  new Date(2027, 0, 20, hours, minutes, seconds).getTime();

let services: FakeServices;
let alerts: string[];
/**
 * Replies to the coming questions, in order. Each question uses one up, and an empty list answers
 * no, so a test sets them just before the step that asks.
 */
let answers: boolean[];

beforeEach(() => {
  // Only `Date` is faked: timers still run, so code that waits for one is not held up.
  vi.useFakeTimers({ now: today(12, 0), toFake: ['Date'] });
  services = startWithFakeServices();
  alerts = [];
  answers = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void alerts.push(text));
  // Questions land in the same list as alerts, so a test that compares the whole of `alerts` also
  // proves that nothing was asked.
  vi.spyOn(Global.Popup, 'ask').mockImplementation(async (_title, text) => {
    alerts.push(text);
    return answers.shift() ?? false;
  });
  // Behaves like a browser's cookies as far as `templateStore` relies on them: reading gives only
  // names and values, an expiry in 1970 deletes, and a value of 4000 characters or more is dropped
  // without an error. That last rule is what sends large templates to local storage.
  const cookies = new Map<string, string>();
  vi.stubGlobal('document', {
    get cookie() {
      return [...cookies].map(([name, value]) => `${name}=${value}`).join('; ');
    },
    set cookie(text: string) {
      const [, name = '', value = ''] = /^([^=]*)=([^;]*)/.exec(text)!;
      if (text.includes('1970')) cookies.delete(name);
      else if (value.length < 4000) cookies.set(name, value);
    },
  });
  // Vitest runs a function returned from `beforeEach` after the test; without it the faked date
  // would outlast the test.
  return () => vi.useRealTimers();
});

describe('bars', () => {
  it('lie on a grid, end with their last tick and leave no empty ones', () => {
    const data = new ScripData(ChartDataTypes.Intraday, 300);
    // Each row is a time, the day's volume so far and a price. A bar is stamped with its end and
    // includes it: 9:17:42 and 9:20:00 share the bar of 9:20, while 9:20:01 opens that of 9:25.
    // Volumes are differences of the running total: 1200, then 1500 - 1200 = 300, then 1600 - 1500
    // = 100. The last row comes late and changes nothing, so its price of 99 appears nowhere.
    const opened = [
      [today(9, 17, 42), 1000, 10],
      [today(9, 20), 1200, 12],
      [today(9, 20, 1), 1500, 11],
      [today(9, 41, 10), 1600, 9],
      [today(9, 30), 1650, 99],
    ].map(([time, volume, price]) => data.addNextIntraDayTick(time!, volume!, price!));
    expect(opened).toEqual([false, false, true, true, false]);
    expect(data.TickTime).toEqual([today(9, 20), today(9, 25), today(9, 45)]);
    expect([data.High, data.Close, data.Volume]).toEqual([
      [12, 11, 9],
      [12, 11, 9],
      [1200, 300, 100],
    ]);
  });

  it('count the volume of a new day from nothing, also past midnight', () => {
    // With period 0 these four ticks make four bars, just as they do with 300 seconds, so both
    // expect the same volumes.
    for (const period of [0, 300]) {
      vi.setSystemTime(today(12, 0));
      const data = new ScripData(ChartDataTypes.Intraday, period);
      data.addNextIntraDayTick(today(15, 0), 5000, 10);
      data.addNextIntraDayTick(today(15, 20), 5100, 10);
      // Noon of the next day. The total starts again there, so 40 counts in full instead of as 40
      // - 5100, and the tick after it adds 70 - 40 = 30.
      vi.setSystemTime(today(36, 0));
      data.addNextIntraDayTick(today(33, 15, 1), 40, 10);
      data.addNextIntraDayTick(today(33, 25, 1), 70, 10);
      expect(data.Volume).toEqual([5000, 100, 40, 30]);
    }
  });

  it('go on where history ends, in the same six lists', () => {
    const minute = (hours: number, minutes: number, volume: number) => {
      const date = today(hours, minutes) / 10_000;
      return { date, open: 10, high: 12, low: 9, close: 11, volume };
    };
    const history = new ScripData(ChartDataTypes.Intraday, 300);
    // The minutes 9:15 and 9:16 share a bar with volume 30, and 9:20 begins the next one with 5.
    // The tick of 9:22 joins that second bar, whose volume becomes the day's total less the bar
    // before: 45 - 30 = 15.
    fillMinutes(history, [minute(9, 15, 10), minute(9, 16, 20), minute(9, 20, 5)]);
    const data = new ScripData(ChartDataTypes.Intraday, 300);
    const { Close } = data;
    data.copyData(history);
    data.addNextIntraDayTick(today(9, 22), 45, 13);
    // Compares identity, not content: `copyData` has to fill the existing lists, because a
    // reference taken earlier must still see the new bars.
    expect(data.Close).toBe(Close);
    expect([data.Open, data.High, data.Low, Close, data.Volume]).toEqual([
      [10, 10],
      [12, 13],
      [9, 9],
      [11, 13],
      [30, 15],
    ]);
  });

  // The tick carries the day's total of 350, which replaces the 300 that history gave for today
  // and is not added to it. The 15th is a Friday, so the week holds 200 + 350 = 550 and the year
  // 100 + 200 + 350 = 650.
  it.each([
    [DataPeriodTypes.Daily, [100, 200, 350]],
    [DataPeriodTypes.Weekly, [100, 550]],
    [DataPeriodTypes.Yearly, [650]],
  ])('of period %i take the ticks of today into the last one', (period, volumes) => {
    const day = (date: number, volume: number) => ({
      date: new Date(2027, 0, date).getTime() / 10_000,
      open: 1,
      high: 2,
      low: 1,
      close: 2,
      volume,
    });
    const data = new ScripData(ChartDataTypes.Historical, period);
    fillDays(data, [day(15, 100), day(19, 200), day(20, 300)]);
    data.addNextIntraDayTick(today(12, 0), 350, 3);
    expect([data.Volume, data.High.at(-1)]).toEqual([volumes, 3]);
  });

  it('open a new one with the first tick where history ends before today', () => {
    const data = new ScripData(ChartDataTypes.Historical, DataPeriodTypes.Daily);
    data.addNextTick(new Date(2027, 0, 19).getTime(), 10, 1, 2, 1, 2);
    data.addNextIntraDayTick(today(12, 0), 7, 3);
    // The first tick opens today's bar and the second updates it: its volume is the latest total,
    // 9, not 7 + 9.
    data.addNextIntraDayTick(today(12, 1), 9, 4);
    expect([data.Close, data.Volume]).toEqual([
      [2, 4],
      [10, 9],
    ]);
  });

  const wednesday = new Date(2027, 0, 20);
  const friday = new Date(2027, 0, 1);
  // History ends the day before with open 6, high 8 and low 4. Where that day belongs to the same
  // period, its open of 6 stays and only high and low widen to 9 and 3. Where the tick's day
  // begins a new period, the bar takes the day's own open, 5.
  it.each([
    ['a day', DataPeriodTypes.Daily, wednesday, [5, 9, 3]],
    ['a week', DataPeriodTypes.Weekly, wednesday, [6, 9, 3]],
    ['the first days of a month', DataPeriodTypes.Monthly, wednesday, [6, 9, 3]],
    ['the first day of a month', DataPeriodTypes.Monthly, friday, [5, 9, 3]],
  ])('of %s take what a tick says of today, from its first one on', (_name, period, day, bar) => {
    const at = (hours: number) => day.getTime() + hours * 3_600_000;
    const data = new ScripData(ChartDataTypes.Historical, period);
    fillDays(data, [{ date: at(-24) / 10_000, open: 6, high: 8, low: 4, close: 7, volume: 10 }]);
    // Zeros mean that the tick doesn't know the day's figures. They must neither pull the low down
    // to 0 here nor undo, in the third tick, what the second one brought.
    data.addNextIntraDayTick(at(12), 7, 6, { open: 0, high: 0, low: 0 });
    data.addNextIntraDayTick(at(13), 8, 6, { open: 5, high: 9, low: 3 });
    data.addNextIntraDayTick(at(14), 9, 6, { open: 0, high: 0, low: 0 });
    expect([data.Open.at(-1), data.High.at(-1), data.Low.at(-1)]).toEqual(bar);
  });

  it('end a week with its year', () => {
    // A Monday and the Thursday after it: one calendar week, but two years, so they don't share a
    // bar.
    const [december, january] = [new Date(2024, 11, 30), new Date(2025, 0, 2)].map((date) => date.getTime());
    expect(getValidDate(december!, january!, DataPeriodTypes.Weekly)).toBe(false);
  });
});

describe('parameters', () => {
  it('round, read back with their decimals, and say what range they have', () => {
    const period = new IndicatorPeriod({ name: 'Width', value: 2, precision: 2, minval: 1, maxval: 10 });
    const read = ['2.346', '-2.345', '', 'x'].map((text) => {
      period.value = text;
      return period.value;
    });
    // Reading gives text with the period's decimals, and what is no number becomes zero. The
    // setter doesn't enforce the range: 0.00 is kept although `minval` is 1. Finding that is left
    // to `checkInvalidIputs`.
    expect(read).toEqual(['2.35', '-2.34', '0.00', '0.00']);
    const params = new IndicatorParams(indicatorCatalogue.find(({ id }) => id === 1)!.defaultParams);
    params.periods[0]!.value = 0;
    params.checkInvalidIputs();
    expect([params.hasInvalidInputs, params.inputErrorMsg]).toEqual([
      true,
      'Period: value range is [2-9999].',
    ]);
  });

  // Templates store the plain form, so anything lost on this way would be missing from a chart
  // that loads one.
  it('come back the same from their plain form', () => {
    for (const { defaultParams } of indicatorCatalogue) {
      const plain = new IndicatorParams(defaultParams).getJSObj();
      expect(new IndicatorParams(plain).getJSObj()).toEqual(plain);
    }
  });
});

describe('the view', () => {
  let view: AdvancedView;
  const surface = {
    draw: vi.fn(),
    drawData: vi.fn(),
    update: vi.fn(),
    setCursor: vi.fn(),
  } as unknown as PanelSurface;
  const panel = () => view.currentSelectedPanel;
  const names = () => panel().indicatorList.map((indicator: Indicator) => indicator.getIndicatorName());

  // Adds an indicator as a user does: open the dialog for a new one, choose it, adjust it, accept.
  // `change` runs after the choice, so that it works on the parameters and sources offered for
  // that indicator.
  async function add(id: number, change = () => {}) {
    view.ToggleIndicatorSettings(false);
    view.IndiViewModal.SelectedIndicator = indicatorCatalogue.find((entry) => entry.id === id)!;
    change();
    await view.closingIndicatorSettings(true);
  }

  beforeEach(() => {
    // Templates are stored under the user's id, so it is set before the view is made.
    Global.User.UserId = 'AB1234';
    view = new AdvancedView('M');
    view.Initialize(new ScripInfo('22', '1', '22', 'ASTERA'), ChartDataTypes.Intraday, 60, () => {});
    panel().attach(surface);
    // One tick in each minute from 9:15:30 to 9:44:30 gives 30 bars with closes from 100 to 129;
    // the running volume ends at 29.
    for (let minute = 0; minute < 30; minute++) {
      view.addIntraDayTick(1, 22, today(9, 15 + minute, 30), minute, 100 + minute);
    }
  });

  it('follows ticks of its scrip with each indicator, also with one that reads another', async () => {
    await add(IndicatorTypes.SimpleMovingAverage);
    await add(IndicatorTypes.SimpleMovingAverage, () => {
      const { IndiViewModal: dialog } = view;
      // The last source offered is the average added before, so the second one averages the first.
      dialog.SelectedDataSource1 = dialog.DataSourceList1.at(-1);
    });
    expect(names()).toEqual(['Simple Moving Average (8)', 'Simple Moving Average-2 (8)']);
    expect(panel().indicatorList[1]!.indicatorParams.dataSources).toEqual([101001]);
    view.addIntraDayTick('1', '22', today(9, 45, 30), 40, 130);
    // Another scrip's tick: its 900 must not show up in the high or in the averages. The scrip's
    // own ticks count whether their ids come as text or as numbers.
    view.addIntraDayTick(1, 23, today(9, 45, 40), 41, 900);
    view.addIntraDayTick(1, 22, today(9, 45, 50), 41, 138);
    const last = panel().indicatorList.map(({ IndicatorData }) => IndicatorData[0]!.data.at(-1));
    // The last eight closes are 123 to 129 and 138, together 1020, which gives 127.5. The first
    // average's last eight values are 119.5 to 125.5 and 127.5, together 985, which gives 123.125.
    expect(last).toEqual([127.5, 123.125]);
    expect(panel().getChartDataAsCSVText().split('\r\n').at(-1)).toBe(
      '2027-01-20,09:46:00,130,138,130,138,12,127.5,123.125',
    );
  });

  it('computes the same after another colour was chosen, whatever the dialog was used for before', async () => {
    await add(IndicatorTypes.MACD);
    const [macd] = panel().indicatorList;
    // Copies the values, since a reference to the list would compare equal to itself even after a
    // wrong recomputation.
    const values = () => [...macd!.IndicatorData[0]!.data];
    const before = values();
    // Leaves the dialog with another source selected, which must not leak into MACD when that is
    // edited next.
    await add(IndicatorTypes.SimpleMovingAverage, () => {
      view.IndiViewModal.SelectedDataSource1 = view.IndiViewModal.DataSourceList1.at(4);
    });
    view.SelectedIndicator = macd!;
    view.ToggleIndicatorSettings(true);
    view.IndiViewModal.SelectedIndicatorParams.styles[0]!.color = '#123456';
    await view.closingIndicatorSettings(true);
    expect([values(), macd!.IndicatorData[0]!.color]).toEqual([before, '#123456']);
  });

  it('keeps to the limits of a phone, and refuses numbers out of range', async () => {
    await add(IndicatorTypes.SimpleMovingAverage, () => {
      // Below the minimum of 2, so accepting keeps the dialog open and adds nothing.
      view.IndiViewModal.SelectedIndicatorParams.periods[0]!.value = 1;
    });
    expect([view.showIndicatorDialog, names().length]).toEqual([true, 0]);
    await add(IndicatorTypes.RelativeStrengthIndex);
    await add(IndicatorTypes.ATR);
    // The refused ATR doesn't count: RSI and four averages make five, and only the fifth average
    // is turned away.
    for (let count = 0; count < 5; count++) await add(IndicatorTypes.SimpleMovingAverage);
    expect(names()).toHaveLength(5);
    expect(alerts).toEqual([
      'Maximum 2 graph panels (including price and volume) can be added.',
      'Maximum 5 indicators can be added.',
    ]);
  });

  it('asks for new settings where an indicator has lost what it read', async () => {
    await add(IndicatorTypes.SimpleMovingAverage);
    await add(IndicatorTypes.ExponentialMovingAverage, () => {
      view.IndiViewModal.SelectedDataSource1 = view.IndiViewModal.DataSourceList1.at(-1);
    });
    view.SelectedIndicator = panel().indicatorList[0]!;
    // Deleting an indicator that another one reads takes two confirmations. Refusing the second
    // leaves both in place.
    answers = [true, false];
    await view.confirmDeleteIndicators();
    expect(names()).toHaveLength(2);
    answers = [true, true];
    await view.confirmDeleteIndicators();
    expect([names().length, view.showIndicatorDialog, view.IndiViewModal.isDDirtyIndicator]).toEqual([
      1,
      true,
      true,
    ]);
    // Cancelling would leave the average without a source, so it asks first. No keeps the dialog
    // open; yes, used up by the second call, deletes the indicator.
    answers = [false, true];
    await view.closingIndicatorSettings(false);
    expect([names().length, view.showIndicatorDialog]).toEqual([1, true]);
    await view.closingIndicatorSettings(false);
    expect([names(), view.showIndicatorDialog]).toEqual([[], false]);
  });

  it('keeps templates for each client, however large, and puts them onto a chart again', async () => {
    await add(IndicatorTypes.MACD);
    await add(IndicatorTypes.SimpleMovingAverage, () => {
      view.IndiViewModal.SelectedDataSource1 = view.IndiViewModal.DataSourceList1.at(-1);
    });
    expect(await view.saveIndicatorTemplate('  ')).toBe(false);
    // A semicolon would end a cookie's value and a lone percent sign can't be decoded, so this
    // name survives only if it is encoded. Names are kept in capitals, which makes the next one a
    // duplicate.
    expect(await view.saveIndicatorTemplate('Trend; 50%')).toBe(true);
    expect(await view.saveIndicatorTemplate('trend; 50%')).toBe(false);
    for (const name of ['B', 'C', 'D', 'E']) await view.saveIndicatorTemplate(name);
    panel().deleteIndicators();
    // Something for the template to replace: ATR must be gone after loading.
    await add(IndicatorTypes.ATR);
    const again = new AdvancedView('M');
    expect(again.IndicatorTemplateList.map(({ Name }) => Name)).toEqual(['TREND; 50%', 'B', 'C', 'D', 'E']);
    view.loadIndicatorTemplate(again.IndicatorTemplateList[0]!);
    expect(names()).toEqual(['MACD (26 13 9)', 'Simple Moving Average (8)']);
    // The average reads MACD again and not the price, so links between indicators survive saving
    // and loading.
    expect(panel().indicatorList[1]!.indicatorParams.dataSources).toEqual([101002]);
    Global.User.UserId = 'CD5678';
    expect(new AdvancedView('M').IndicatorTemplateList).toEqual([]);
  });

  it('reads templates of an earlier version and passes over damaged ones', () => {
    // The bare percent sign makes decoding fail, so the text is parsed as it stands. The second
    // entry has no text for a name and no list, and is left out without losing the first.
    document.cookie = `AB1234_IndicatorTemplates=[{"Name":"OLD 5%","IndicatorList":[]},{"Name":7}]`;
    expect(new AdvancedView('M').IndicatorTemplateList).toEqual([{ Name: 'OLD 5%', IndicatorList: [] }]);
    // Local storage is read before the cookie, so this broken text hides the good one; the failure
    // is logged once and gives an empty list.
    ViewGlobal.LocalStorage.set('AB1234_IndicatorTemplates', '[{');
    expect(new AdvancedView('M').IndicatorTemplateList).toEqual([]);
    expect(services.sent('LogError')).toHaveLength(1);
  });

  it('shows the current panel first, then those with a scrip', () => {
    for (const id of [2, 3]) view.chartPanels[id]!.scripInfo = new ScripInfo('5', '1');
    view.setCurrentSelectedPanel(view.chartPanels[2]!);
    view.changePanelView(3);
    expect(view.layout.panelList).toEqual([2, 3, 0, 1]);
  });

  it('divides a page between the panels and the values', () => {
    // Panels and values together take 776 of the 800 in width.
    expect(view.adjustadvChartContainer(800, 600)).toEqual({
      panels: { width: 600, height: 510 },
      guide: { width: 176, height: 510 },
    });
    // Without the values the panels gain 160 in width, and without the control panels 70 in
    // height.
    view.toggelPointGuide();
    view.showControlPanels = false;
    expect(view.adjustadvChartContainer(800, 600).panels).toEqual({ width: 760, height: 580 });
  });
});
