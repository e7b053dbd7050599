import { markRaw } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { logFailures } from '@/core/logFailures';
import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { whenBack } from '@/core/whenBack';
import { hasExpired } from '@/trading/hasExpired';
import {
  areaChart,
  candleChart,
  type ChartHost,
  type ChartOptions,
  type ChartSeries,
  optionsFor,
} from './chartOptions';
import {
  type ChartCandle,
  type ChartLists,
  type ChartPoint,
  type ChartRange,
  historic,
  intraday,
  rangeOf,
} from './chartRanges';
import { fetchBars } from './chartRequest';
import { LiveHeader } from './LiveHeader';

/** What has come, empty or not. Thousands of points are drawn, never bound: they stay plain. */
const listsOf = (known: Partial<ChartLists> = {}) => markRaw(known);

const betweenLooks = 60_000;

/**
 * The price chart of one scrip: the current day, or a range of earlier ones, each of which is fetched once. The screen
 * that shows it says how it is drawn.
 */
export class fn_BasicChartModel extends ScreenModel {
  m_ScripObject: fn_Scrip | null = null;
  /** What is loaded next, as the chart service is asked for it. */
  chartdatatype = intraday;
  private _lut = 0;
  private IntraHistoricDays = 0;
  HistoricDataCount = 0;
  private _charttype = 0;
  /** The answer was that there is nothing to draw. */
  IsNoDataFound = false;
  isLoading = false;
  /** What was asked for last did not come, and there is nothing else to draw. */
  hasFailed = false;
  /** It could not be read again, and is shown as it was last known. */
  isOld = false;
  /** The configuration of the drawing and what it draws: plain, and replaced whole. */
  options: ChartOptions | null = null;
  data: ChartSeries[] = [];
  readonly live = new LiveHeader();
  private lists = listsOf();
  /** All that is there was on show as the day began, and ends with yesterday. */
  private isOfYesterday = false;
  private questions = new Questions();
  private stopListening = () => {};

  constructor(private Scope: ChartHost) {
    super();
  }

  Initialize(scrip: fn_Scrip): void {
    this.m_ScripObject = scrip;
    this.stopListening();
    const { pubsub } = Global;
    const tokens = [
      pubsub.subscribe('NewDay', () => this.beginDay(scrip)),
      pubsub.subscribe('MarketOpened', () => {
        if (this.chartdatatype === intraday) void this.readAgain();
      }),
    ];
    const stopRetrying = whenBack(() => {
      if (this.hasFailed || this.isOld) void this.readAgain();
    });
    // A day without trades so far may have some by now.
    const timer = setInterval(() => {
      const isEmptyDay = this.IsNoDataFound && this.chartdatatype === intraday;
      if (isEmptyDay && !document.hidden) void this.readAgain();
    }, betweenLooks);
    this.stopListening = () => {
      tokens.forEach((token) => pubsub.unsubscribe(token));
      stopRetrying();
      clearInterval(timer);
    };
  }

  /** What has been fetched ends with yesterday, as does a contract that has expired. */
  private beginDay(scrip: fn_Scrip): void {
    if (hasExpired(scrip)) return this.live.release();
    this.questions.drop();
    const { points, candles } = this.range;
    this.lists = listsOf({ [points]: this.lists[points], [candles]: this.lists[candles] });
    this.isOfYesterday = true;
    void this.readAgain();
  }

  /** Says what `PopulateJSChart` loads: a kind of data, the time and days it starts from, a count and a bar's period. */
  UserChartClick(dataType: number, since: number, days: number, count: number, period: number): void {
    if (this.isOfYesterday && rangeOf(dataType, count) !== this.range) {
      this.lists = listsOf();
      this.isOfYesterday = false;
    }
    this.chartdatatype = dataType;
    this._lut = since;
    this.IntraHistoricDays = days;
    this.HistoricDataCount = count;
    this._charttype = period;
  }

  private get range(): ChartRange {
    return rangeOf(this.chartdatatype, this.HistoricDataCount);
  }

  /** Earlier days don't change: they are fetched once. */
  CheckExistingData(): boolean {
    return this.chartdatatype === historic && !this.isOfYesterday && !!this.lists[this.range.candles]?.length;
  }

  async PopulateJSChart(): Promise<void> {
    if (!this.m_ScripObject) return;
    const { candles } = this.range;
    // That there was nothing is no longer known: it may fail this time.
    if (!this.lists[candles]?.length) delete this.lists[candles];
    this.hasFailed = this.isOld = false;
    this.isLoading = !this.CheckExistingData();
    this.ChangeChartType();
    if (this.isLoading) await this.load();
    else ViewGlobal.Progress.hideLoader();
  }

  /** Nobody has asked for it. */
  private async readAgain(): Promise<void> {
    if (this.m_ScripObject && !hasExpired(this.m_ScripObject)) await this.load();
  }

  /** What is drawn stays until the new has come. */
  private async load(): Promise<void> {
    const { range } = this;
    const scrip = this.m_ScripObject!;
    const wanted = {
      dataType: this.chartdatatype,
      since: this._lut,
      days: this.IntraHistoricDays,
      period: this._charttype,
      count: this.HistoricDataCount,
    };
    // Another contract may have the token of one that has expired.
    const answer = hasExpired(scrip)
      ? { reply: [] }
      : await fetchBars(scrip, wanted, this.questions.newest(range.candles));
    if (!answer) return;
    if (answer.reply) this.keep(range, answer.reply);
    // An answer that comes after the client has chosen another range only fills its own lists.
    if (range !== this.range) return;
    const isAwaited = this.isLoading;
    const isKnown = !!this.lists[range.candles];
    this.isLoading = false;
    this.hasFailed = !answer.reply && !isKnown;
    this.isOld = !answer.reply && isKnown;
    if (isAwaited) this.ShowChart();
    else if (answer.reply) this.ChangeChartType();
  }

  /** Candles stay as they came; a line has one point for each time, the first. */
  private keep({ points, candles }: ChartRange, rows: ChartCandle[]): void {
    const first = new Map<number, ChartPoint>();
    for (const { date, close } of rows) if (!first.has(date)) first.set(date, { x: date, y: close });
    this.lists[candles] = rows;
    this.lists[points] = [...first.values()];
    this.isOfYesterday = false;
  }

  ShowChart(): void {
    this.ChangeChartType();
    ViewGlobal.Progress.hideLoader();
  }

  /** Draws what has been fetched, in the form that the client has chosen. */
  ChangeChartType(): void {
    const { range, Scope } = this;
    const { value: type } = Scope.UserSelectedChartType;
    const values = this.lists[type === candleChart ? range.candles : range.points] ?? [];
    const area = type === candleChart ? {} : { area: type === areaChart };
    this.options = markRaw(optionsFor(Scope, type, range));
    this.data = markRaw([{ key: 'LTP', values, color: Scope._PlotColor, ...area }]);
    this.IsNoDataFound = this.lists[range.candles]?.length === 0;
  }

  /** The screen is left or shows another scrip: nothing is drawn any more. */
  DestroyView(): void {
    this.stopListening();
    this.questions.drop();
    this.live.release();
    if (this.isLoading) ViewGlobal.Progress.hideLoader();
    this.isLoading = false;
    this.lists = listsOf();
    this.options = null;
    this.data = [];
  }
}

logFailures(fn_BasicChartModel, 'tr_BasicChart');
