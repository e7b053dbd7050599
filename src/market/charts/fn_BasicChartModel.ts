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
  historicRanges,
  intraday,
  intradayRange,
  rangeOf,
} from './chartRanges';
import { fetchBars } from './chartRequest';
import { LiveHeader } from './LiveHeader';

/** Thousands of points are drawn, never bound: they stay plain. */
const emptyLists = () =>
  markRaw(
    Object.fromEntries(
      [intradayRange, ...historicRanges].flatMap(({ points, candles }) => [
        [points, []],
        [candles, []],
      ]),
    ),
  ) as unknown as ChartLists;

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
  /** There is nothing to draw, and nothing on its way. */
  IsNoDataFound = false;
  isLoading = false;
  /** What was asked for last did not come. */
  hasFailed = false;
  /** The configuration of the drawing and what it draws: plain, and replaced whole. */
  options: ChartOptions | null = null;
  data: ChartSeries[] = [];
  readonly live = new LiveHeader();
  private lists = emptyLists();
  private questions = new Questions();
  private stopRetrying = () => {};
  private dayToken = '';

  constructor(private Scope: ChartHost) {
    super();
  }

  Initialize(scrip: fn_Scrip): void {
    this.m_ScripObject = scrip;
    this.stopRetrying();
    this.stopRetrying = whenBack(() => {
      if (this.hasFailed) void this.PopulateJSChart();
    });
    Global.pubsub.unsubscribe(this.dayToken);
    this.dayToken = Global.pubsub.subscribe('NewDay', () => this.beginDay(scrip));
  }

  /** What has been fetched ends with yesterday, as does a contract that has expired. */
  private beginDay(scrip: fn_Scrip): void {
    if (hasExpired(scrip)) return this.live.release();
    this.questions.drop();
    this.lists = emptyLists();
    void this.PopulateJSChart();
  }

  /** Says what `PopulateJSChart` loads: a kind of data, the time and days it starts from, a count and a bar's period. */
  UserChartClick(dataType: number, since: number, days: number, count: number, period: number): void {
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
    return this.chartdatatype === historic && this.lists[this.range.candles].length > 0;
  }

  async PopulateJSChart(): Promise<void> {
    const { range, m_ScripObject: scrip } = this;
    if (!scrip) return;
    this.hasFailed = false;
    this.isLoading = !this.CheckExistingData();
    this.ChangeChartType();
    if (!this.isLoading) return ViewGlobal.Progress.hideLoader();

    const wanted = {
      dataType: this.chartdatatype,
      since: this._lut,
      days: this.IntraHistoricDays,
      period: this._charttype,
      count: this.HistoricDataCount,
    };
    const answer = await fetchBars(scrip, wanted, this.questions.newest(range.candles));
    if (!answer) return;
    if (answer.reply) this.keep(range, answer.reply);
    // An answer that comes after the client has chosen another range only fills its own lists.
    if (range !== this.range) return;
    this.isLoading = false;
    this.hasFailed = !answer.reply;
    this.ShowChart();
  }

  /** Candles stay as they came; a line has one point for each time, the first. */
  private keep({ points, candles }: ChartRange, rows: ChartCandle[]): void {
    const first = new Map<number, ChartPoint>();
    for (const { date, close } of rows) if (!first.has(date)) first.set(date, { x: date, y: close });
    this.lists[candles] = rows;
    this.lists[points] = [...first.values()];
  }

  ShowChart(): void {
    this.ChangeChartType();
    ViewGlobal.Progress.hideLoader();
  }

  /** Draws what has been fetched, in the form that the client has chosen. */
  ChangeChartType(): void {
    const { range, Scope } = this;
    const { value: type } = Scope.UserSelectedChartType;
    const values = this.lists[type === candleChart ? range.candles : range.points];
    const area = type === candleChart ? {} : { area: type === areaChart };
    this.options = markRaw(optionsFor(Scope, type, range));
    this.data = markRaw([{ key: 'LTP', values, color: Scope._PlotColor, ...area }]);
    this.IsNoDataFound = values.length === 0 && !this.isLoading && !this.hasFailed;
  }

  /** The screen is left or shows another scrip: nothing is drawn any more. */
  DestroyView(): void {
    this.stopRetrying();
    Global.pubsub.unsubscribe(this.dayToken);
    this.questions.drop();
    this.live.release();
    if (this.isLoading) ViewGlobal.Progress.hideLoader();
    this.isLoading = false;
    this.lists = emptyLists();
    this.options = null;
    this.data = [];
  }
}

logFailures(fn_BasicChartModel, 'tr_BasicChart');
