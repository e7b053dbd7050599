import {
  AreaSeries,
  BarSeries,
  CandlestickSeries,
  createChart,
  type CreatePriceLineOptions,
  CrosshairMode,
  HistogramSeries,
  type IChartApi,
  type ISeriesApi,
  LineSeries,
  LineStyle,
  type MouseEventParams,
  type SeriesType,
  type UTCTimestamp,
} from 'lightweight-charts';
import { colourOf } from '@/core/colourOf';
import { priceLabel, timeLabel } from '@/market/charts/chartLabels';
import type { ChartPanel, PanelSurface, ScripData } from '@/market/charts/layer';
import { ChartDataTypes, GraphTypes } from '@/market/charts/layer/constants';
import { lineStyles } from '@/market/charts/layer/indicatorRecords';
import { startOfPeriod } from '@/market/charts/layer/periods';
import type { GuideValues } from '@/market/charts/layer/PointerGuide';
import { dateOfWallClock, wallClock } from '@/market/charts/plottedBars';
import { chartLook } from '../controls/charts/chartLook';

const strokes: Record<number, LineStyle> = {
  [lineStyles.Solid]: LineStyle.Solid,
  [lineStyles.Dot]: LineStyle.Dotted,
  [lineStyles.Dash]: LineStyle.Dashed,
  [lineStyles.DashDot]: LineStyle.LargeDashed,
};

/** Pixels of a bar when a chart is opened, and how many times closer a step of the zoom gets. */
const firstBarWidth = 5;
const zoomStep = 1.4;
/** Pixels after the last bar, for the next ones and for half of the time that stands below it. */
const roomAtEnd = 45;

type Series = ISeriesApi<SeriesType>;

/** One drawn line with what it shows of a bar. */
interface Drawn {
  series: Series;
  valueAt(bar: number): object;
}

/** Draws a panel: the price with the volume, and indicators on it or below it. */
export class PanelDrawing implements PanelSurface {
  /** Read once: there may be thousands of bars. */
  private look = chartLook();
  private up = colourOf('--up');
  private down = colourOf('--down');
  private chart: IChartApi;
  /** Read once: each reading through the panel would cost, and there are thousands. */
  private scripData: ScripData;
  private drawn: Drawn[] = [];
  /** The last bar of each time: the drawing takes one a time. */
  private barsByTime: number[] = [];
  private times: number[] = [];
  private barsSeen = 0;
  /** The cursor stands on a bar; else the last one is told of. */
  private isPointed = false;

  constructor(
    place: HTMLElement,
    private panel: ChartPanel,
    private onGuide: (values: GuideValues | undefined) => void,
    vertTouchDrag: boolean,
  ) {
    this.scripData = panel.scripData;
    this.chart = createChart(place, {
      ...this.look,
      autoSize: true,
      handleScroll: { vertTouchDrag },
      timeScale: {
        ...this.look.timeScale,
        rightOffset: roomAtEnd / firstBarWidth,
        tickMarkFormatter: this.timeText,
        tickMarkMaxCharacterLength: 16,
      },
      localization: { timeFormatter: this.timeText },
    });
    this.chart.subscribeCrosshairMove((event) => this.tellGuide(event));
    // A tap is enough to read a bar: nobody has to hold the finger still first.
    this.chart.subscribeClick(({ time, point }) => {
      const price = this.drawn[0]?.series.coordinateToPrice(point?.y ?? 0);
      if (time && price) this.chart.setCrosshairPosition(price, time, this.drawn[0]!.series);
    });
  }

  remove(): void {
    this.chart.remove();
  }

  private get isIntraday(): boolean {
    return this.panel.chartDataType === ChartDataTypes.Intraday;
  }

  private timeText = (time: unknown): string =>
    timeLabel(dateOfWallClock(time as number), this.isIntraday ? '%b %d %H:%M:%S' : '%d %b %Y');

  /** Of days and longer periods, when they began: their last tick moves on. */
  private timeOf(bar: number): number {
    const { scripData } = this;
    const time = scripData.TickTime[bar]!;
    return wallClock(this.isIntraday ? time : startOfPeriod(time, scripData.dataPeriod));
  }

  draw(): void {
    const range = this.chart.timeScale().getVisibleLogicalRange();
    for (const { series } of this.drawn) this.chart.removeSeries(series);
    this.drawn = [];
    this.drawPrice();
    this.drawVolume();
    for (const indicator of this.panel.indicatorList) this.drawIndicator(indicator);
    const [price, ...below] = this.chart.panes();
    price?.setStretchFactor(3);
    for (const pane of below) pane.setStretchFactor(1);
    this.fill();
    if (range) this.chart.timeScale().setVisibleLogicalRange(range);
  }

  drawData(): void {
    this.fill();
    this.zoom('reset');
  }

  private fill(): void {
    this.times = [];
    this.barsByTime = [];
    const { length } = this.panel.scripData.Close;
    for (let bar = 0; bar < length; bar++) this.place(bar);
    this.barsSeen = length;
    for (const { series, valueAt } of this.drawn) {
      const data = this.barsByTime.map((bar, index) => ({ time: this.times[index], ...valueAt(bar) }));
      series.setData(data as never);
    }
    this.onGuide(this.valuesAt(length - 1));
  }

  /** A bar of the same time as the one before, or of an earlier one, takes its place. */
  private place(bar: number): void {
    const time = this.timeOf(bar);
    if (time > (this.times.at(-1) ?? -Infinity)) {
      this.times.push(time);
      this.barsByTime.push(bar);
    } else this.barsByTime[this.barsByTime.length - 1] = bar;
  }

  update(): void {
    const { length } = this.panel.scripData.Close;
    for (let bar = this.barsSeen; bar < length; bar++) this.place(bar);
    this.barsSeen = length;
    const time = this.times.at(-1);
    const bar = this.barsByTime.at(-1);
    if (time === undefined || bar === undefined) return;
    for (const { series, valueAt } of this.drawn) series.update({ time, ...valueAt(bar) } as never);
    if (!this.isPointed) this.onGuide(this.valuesAt(bar));
  }

  private priceFormat() {
    const { decimalPoint } = this.panel.scripInfo;
    const formatter = (price: number) => priceLabel(price, `,.${decimalPoint}f`);
    return { type: 'custom' as const, formatter, minMove: 10 ** -decimalPoint };
  }

  private drawPrice(): void {
    const { scripData, priceGraphType } = this.panel;
    const color = colourOf('--accent');
    const common = { priceFormat: this.priceFormat(), priceLineVisible: false };
    const both = { upColor: this.up, downColor: this.down };
    const valueAt = (bar: number) => ({ value: scripData.Close[bar] });
    const barAt = (bar: number) => ({
      open: scripData.Open[bar],
      high: scripData.High[bar],
      low: scripData.Low[bar],
      close: scripData.Close[bar],
    });
    if (priceGraphType === GraphTypes.Candle) {
      const wicks = { wickUpColor: this.up, wickDownColor: this.down, borderVisible: false };
      const series = this.chart.addSeries(CandlestickSeries, { ...common, ...both, ...wicks });
      this.drawn.push({ series, valueAt: barAt });
    } else if (priceGraphType === GraphTypes.Bar) {
      this.drawn.push({ series: this.chart.addSeries(BarSeries, { ...common, ...both }), valueAt: barAt });
    } else if (priceGraphType === GraphTypes.Area) {
      const fill = { lineColor: color, topColor: `${color}59`, bottomColor: `${color}05` };
      this.drawn.push({ series: this.chart.addSeries(AreaSeries, { ...common, ...fill }), valueAt });
    } else {
      this.drawn.push({ series: this.chart.addSeries(LineSeries, { ...common, color }), valueAt });
    }
  }

  private drawVolume(): void {
    const { scripData, hasVolumePanel } = this.panel;
    const series = this.chart.addSeries(
      HistogramSeries,
      {
        priceFormat: { type: 'volume' },
        priceLineVisible: false,
        lastValueVisible: false,
        ...(!hasVolumePanel && { priceScaleId: 'volume' }),
      },
      hasVolumePanel ? 1 : 0,
    );
    series.priceScale().applyOptions({ scaleMargins: { top: hasVolumePanel ? 0.1 : 0.85, bottom: 0 } });
    const colour = (bar: number) =>
      `${scripData.Close[bar]! < scripData.Open[bar]! ? this.down : this.up}${hasVolumePanel ? '99' : '4d'}`;
    this.drawn.push({
      series,
      valueAt: (bar) => ({ value: scripData.Volume[bar], color: colour(bar) }),
    });
  }

  private drawIndicator({ indicatorParams, IndicatorData }: ChartPanel['indicatorList'][number]): void {
    const place = this.panel.graphPanels.indexOf(indicatorParams.panel);
    let first: Series | undefined;
    indicatorParams.styles.forEach(({ style, color, enabled }, index) => {
      const line = IndicatorData[index];
      if (!enabled || !line) return;
      const common = {
        color,
        priceFormat: this.priceFormat(),
        priceLineVisible: false,
        lastValueVisible: false,
      };
      const series =
        style === lineStyles.Histogram
          ? this.chart.addSeries(HistogramSeries, common, place)
          : this.chart.addSeries(
              LineSeries,
              { ...common, lineWidth: 1, lineStyle: strokes[style], crosshairMarkerVisible: false },
              place,
            );
      first ??= series;
      this.drawn.push({
        series,
        valueAt: (bar) => (typeof line.data[bar] === 'number' ? { value: line.data[bar] } : {}),
      });
    });
    for (const price of indicatorParams.hLines) first?.createPriceLine(level(price));
  }

  setCursor(mode: number): void {
    const [vertical, horizontal] = [mode === 1 || mode === 3, mode === 2 || mode === 3];
    this.chart.applyOptions({
      crosshair: {
        // Without lines there is no mark on the price, either.
        mode: mode === 0 ? CrosshairMode.Hidden : CrosshairMode.Normal,
        vertLine: { ...this.look.crosshair.vertLine, visible: vertical, labelVisible: vertical },
        horzLine: { ...this.look.crosshair.horzLine, visible: horizontal, labelVisible: horizontal },
      },
    });
  }

  zoom(how: 'in' | 'out' | 'reset'): void {
    const scale = this.chart.timeScale();
    const { barSpacing } = scale.options();
    const width = { in: barSpacing * zoomStep, out: barSpacing / zoomStep, reset: firstBarWidth }[how];
    const isAtEnd = how === 'reset' || scale.scrollPosition() > 0;
    scale.applyOptions({ barSpacing: width });
    if (isAtEnd) scale.scrollToPosition(roomAtEnd / width, false);
  }

  showRange(from: number, to: number): void {
    const times = this.times.filter((time) => time >= wallClock(from) && time <= wallClock(to));
    if (times.length < 2) return;
    this.chart
      .timeScale()
      .setVisibleRange({ from: times[0] as UTCTimestamp, to: times.at(-1) as UTCTimestamp });
  }

  picture(): HTMLCanvasElement {
    return this.chart.takeScreenshot(true);
  }

  /** Pixels from the top of the chart to each of its graphs. */
  get tops(): number[] {
    let top = 0;
    return this.chart.panes().map((pane) => {
      const own = top;
      top += pane.getHeight() + 1;
      return own;
    });
  }

  private tellGuide({ logical, point }: MouseEventParams): void {
    const pointed = this.barsByTime[logical ?? -1];
    this.isPointed = pointed !== undefined;
    const price = point && this.drawn[0]?.series.coordinateToPrice(point.y);
    this.onGuide(this.valuesAt(pointed ?? this.barsByTime.at(-1) ?? -1, price ?? undefined));
  }

  private valuesAt(bar: number, price?: number): GuideValues | undefined {
    const { scripData, scripInfo, indicatorList } = this.panel;
    if (scripData.Close[bar] === undefined) return undefined;
    return {
      description: scripInfo.Description,
      decimals: scripInfo.decimalPoint,
      time: this.timeText(this.timeOf(bar)),
      price,
      bar: {
        open: scripData.Open[bar]!,
        high: scripData.High[bar]!,
        low: scripData.Low[bar]!,
        close: scripData.Close[bar],
      },
      others: indicatorList.flatMap(({ IndicatorData }) =>
        IndicatorData.map(({ name, data }) => ({ name, data: data[bar] ?? null })),
      ),
    };
  }
}

/** A thin pale line across an indicator's graph. */
const level = (price: number): CreatePriceLineOptions => ({
  price,
  color: `${colourOf('--text')}80`,
  lineWidth: 1,
  lineStyle: LineStyle.Solid,
  axisLabelVisible: false,
});
