import { markRaw } from 'vue';
import { dayText } from '@/core/dates';
import { deepCopy } from '@/core/deepCopy';
import { ScreenModel } from '@/core/ScreenModel';
import { ChartDataTypes, defaultIntraDayPeriod, type GraphType, GraphTypes } from './constants';
import { Indicator, sourceIdOf } from './Indicator';
import { type DataSource, newPanel, type ParamsRecord, pricePanel } from './indicatorRecords';
import { type DayPrices, ScripData } from './ScripData';
import { ScripInfo } from './ScripInfo';

/** What draws a panel. The panel works without one, too. */
export interface PanelSurface {
  /** Other lines are to be drawn, of the same bars. */
  draw(): void;
  /** Other bars are to be drawn, from the last one back. */
  drawData(): void;
  /** The last bar has changed, or a further one has come. */
  update(): void;
  setCursor(mode: number): void;
  zoom(how: 'in' | 'out' | 'reset'): void;
  /** Shows the bars between two times alone. */
  showRange(from: number, to: number): void;
  picture(): HTMLCanvasElement;
}

/** One chart of a view: a scrip's prices, and the indicators on and below them. */
export class ChartPanel extends ScreenModel {
  scripInfo = new ScripInfo();
  chartDataType: number = ChartDataTypes.Intraday;
  dataPeriod: number = defaultIntraDayPeriod;
  priceGraphType: GraphType = GraphTypes.Candle;
  isCurrentSelectedPanel = false;
  cursor = 1;
  readonly scripData = markRaw(new ScripData(ChartDataTypes.Intraday, defaultIntraDayPeriod));
  indicatorList: Indicator[] = [];
  /** Indicators that have lost what they read, and wait for new settings. */
  dirtyIndicators: number[] = [];
  /** Called when the panel has to show other data than it has. */
  onPeriodChange = () => {};
  private surface: PanelSurface | undefined;
  private lastSequenceNo = 0;

  constructor(
    readonly id: number,
    /** The volume stands below the price, not behind it. */
    readonly hasVolumePanel: boolean,
  ) {
    super();
  }

  attach(surface: PanelSurface | undefined): void {
    this.surface = surface && markRaw(surface);
    surface?.setCursor(this.cursor);
    surface?.draw();
    surface?.drawData();
  }

  get isPanelHasValidScrip(): boolean {
    return this.scripInfo.Token !== '';
  }

  showScrip(scrip: ScripInfo): void {
    this.scripInfo = scrip;
    this.drawChart();
  }

  /** The graphs below each other, the price first. */
  get graphPanels(): number[] {
    const below = this.indicatorList.map(({ indicatorParams }) => indicatorParams.panel);
    return [...new Set([pricePanel, ...(this.hasVolumePanel ? [1] : []), ...below])].sort(
      (one, other) => one - other,
    );
  }

  changeChartPeriod(period: number): void {
    this.dataPeriod = period;
    this.clearScripData();
    this.scripData.setDataTypePeriod(this.chartDataType, period);
    this.onPeriodChange();
  }

  clearScripData(): void {
    this.scripData.clearData();
    for (const indicator of this.indicatorList) indicator.clearData();
    this.surface?.drawData();
  }

  updateFullScripData(data: ScripData): void {
    this.scripData.copyData(data);
    for (const indicator of this.indicatorList) indicator.reloadScripData();
    this.surface?.drawData();
  }

  /** Of the bars before the last one nothing is computed or drawn again. */
  addIntraDayTick(time: number, volume: number, price: number, day?: DayPrices): void {
    this.scripData.addNextIntraDayTick(time, volume, price, day);
    const last = this.scripData.Close.length - 1;
    for (const indicator of this.indicatorList) indicator.addIntraDayTick(last);
    this.surface?.update();
  }

  setChartCursor(mode: number): void {
    this.cursor = mode;
    this.surface?.setCursor(mode);
  }

  zoomIn(): void {
    this.surface?.zoom('in');
  }

  zoomOut(): void {
    this.surface?.zoom('out');
  }

  zoomReset(): void {
    this.surface?.zoom('reset');
  }

  zoomCustom(from: number, to: number): void {
    this.surface?.showRange(from, to);
  }

  chagePriceGraphType(type: GraphType): void {
    this.priceGraphType = type;
    this.drawChart();
  }

  drawChart(): void {
    this.surface?.draw();
  }

  addIndicator(params: ParamsRecord, source?: DataSource): void {
    const { id } = params;
    const serialNo = this.indicatorList.filter(({ indicatorParams }) => indicatorParams.id === id).length + 1;
    const sequenceNo = ++this.lastSequenceNo;
    const placed = { ...params, panel: this.placeFor(params.panel) };
    const indicator = new Indicator(placed, this.scripData, sequenceNo, serialNo, this.completed(source));
    this.indicatorList = [...this.indicatorList, markRaw(indicator)];
    this.drawChart();
  }

  UpdateIndicator(indicator: Indicator, params: ParamsRecord, source?: DataSource): void {
    const kept = indicator.indicatorParams;
    indicator.updateDataSources([this.completed(source)]);
    indicator.updateMAType(params.matype);
    indicator.updatePeriods(params.periods);
    const { styles, hLines } = params;
    Object.assign(kept, { styles, hLines, panel: this.placeFor(params.panel) });
    indicator.IndicatorData.forEach((line, index) => (line.color = styles[index]?.color ?? line.color));
    // Those after it may read what it gives.
    for (const each of this.indicatorList)
      if (each.sequenceNo >= indicator.sequenceNo) each.reloadScripData();
    this.indicatorList = [...this.indicatorList];
    this.drawChart();
  }

  /** A source may be known by its id alone, as templates keep it. */
  private completed(source: DataSource | undefined): DataSource | undefined {
    if (!source || source.parent || source.id <= 5) return source;
    const owner = this.indicatorList.find((indicator) => indicator.hasLine(source.id));
    return owner && { ...source, parent: owner.IndicatorData[(source.id % 1000) - 1]?.data };
  }

  private placeFor(panel: number): number {
    return panel === newPanel ? Math.max(...this.graphPanels) + 1 : panel;
  }

  childrenOf(indicator: Indicator): Indicator[] {
    return this.indicatorList.filter(({ indicatorParams }) =>
      indicatorParams.dataSources.some((id) => indicator.hasLine(id)),
    );
  }

  /** Takes indicators off, or all of them. */
  deleteIndicators(list: readonly Indicator[] = this.indicatorList): void {
    const gone = new Set(list.map(({ sequenceNo }) => sequenceNo));
    const orphans = list.flatMap((indicator) => this.childrenOf(indicator));
    this.indicatorList = this.indicatorList.filter(({ sequenceNo }) => !gone.has(sequenceNo));
    this.dirtyIndicators = [
      ...new Set([...this.dirtyIndicators, ...orphans.map(({ sequenceNo }) => sequenceNo)]),
    ].filter((sequenceNo) => !gone.has(sequenceNo));
    this.drawChart();
  }

  /** All indicators in plain form. What one reads of another is named by their places in the list. */
  getIndicatorParams(): ParamsRecord[] {
    const placeOf = (id: number) => this.indicatorList.findIndex((indicator) => indicator.hasLine(id)) + 1;
    return this.indicatorList.map(({ indicatorParams }) => ({
      ...deepCopy(indicatorParams),
      dataSources: indicatorParams.dataSources.map((id) => {
        const place = placeOf(id);
        return place > 0 ? sourceIdOf(place, id % 1000) : id;
      }),
    }));
  }

  /** Puts other indicators, in plain form, in the place of all that there are. */
  loadIndicators(records: readonly ParamsRecord[]): void {
    this.deleteIndicators();
    this.lastSequenceNo = 0;
    for (const record of records) {
      const [id] = record.dataSources;
      this.addIndicator(deepCopy(record), id === undefined ? undefined : { id });
    }
  }

  picture(): HTMLCanvasElement | undefined {
    return this.surface?.picture();
  }

  getExportFileName(extension: string): string {
    return `${this.scripInfo.Description || 'Chart'}-${dayText(new Date())}.${extension}`;
  }

  getChartDataAsCSVText(): string {
    const { TickTime, Open, High, Low, Close, Volume } = this.scripData;
    const indicators = this.indicatorList;
    const header = `Date,Time,Open,High,Low,Close,Volume${indicators.map((each) => each.getHeaderData()).join('')}`;
    const rows = TickTime.map((time, bar) => {
      const date = new Date(time);
      const figures = [
        dayText(date),
        date.toTimeString().slice(0, 8),
        Open[bar],
        High[bar],
        Low[bar],
        Close[bar],
        Volume[bar],
      ];
      return figures.join(',') + indicators.map((each) => each.getRowData(bar)).join('');
    });
    return [header, ...rows].join('\r\n');
  }
}
