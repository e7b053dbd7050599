import { ChartDataTypes, DataPeriodTypes, DefaultDataPeriods, IndicatorSources } from './constants';
import { dateDiffInDays, getValidDate, startOfDay, startOfPeriod } from './periods';

const defaultPeriods: Record<number, number> = {
  [ChartDataTypes.Intraday]: DefaultDataPeriods.Intraday,
};

const series = ['Open', 'High', 'Low', 'Close', 'Volume', 'TickTime'] as const;

interface Bar {
  O: number;
  H: number;
  L: number;
  C: number;
  V: number;
}

/** What a live tick says of its whole day; 0 is not known. */
export interface DayPrices {
  open: number;
  high: number;
  low: number;
}

const unknownDay: DayPrices = { open: 0, high: 0, low: 0 };

/**
 * The prices of one scrip, a bar an entry: earlier ones as they were, the last one as its ticks make it. Times are
 * milliseconds since 1970.
 *
 * The six lists are the same objects for ever: indicators read from them, and see each change.
 */
export class ScripData {
  readonly Open: number[] = [];
  readonly High: number[] = [];
  readonly Low: number[] = [];
  readonly Close: number[] = [];
  readonly Volume: number[] = [];
  /** When a bar ends; of a single tick or a day, its own time. */
  readonly TickTime: number[] = [];
  chartDataType: number = ChartDataTypes.Intraday;
  /** Seconds of an intraday bar, 0 for a point a tick; else one of `DataPeriodTypes`. */
  dataPeriod = 0;
  lastTickIndex = -1;
  /** Its day is today: the newest on which the scrip was traded, whatever day the device has. */
  currDate = Date.now();
  lastTickData: Bar = { O: 0, H: 0, L: 0, C: 0, V: 0 };
  /** The current intraday bar begins after `sTime` and ends with `eTime`. */
  sTime = 0;
  eTime = 0;
  /** What had been traded today until the last tick. */
  preVolume = 0;
  /** No live tick has opened a bar of a historic series yet. */
  isNewTick = true;

  constructor(type?: number, period?: number) {
    this.setDataTypePeriod(type, period);
  }

  setDataTypePeriod(type: number = ChartDataTypes.Intraday, period?: number): void {
    this.chartDataType = type;
    this.dataPeriod = period ?? defaultPeriods[type] ?? 1;
    this.isNewTick = true;
  }

  private get isIntraday(): boolean {
    return this.chartDataType === ChartDataTypes.Intraday;
  }

  /** Takes over another scrip's bars; live ticks go on from the last one. */
  copyData(other: ScripData): void {
    for (const name of series) {
      this[name].length = 0;
      // One by one: a long list has no room on the stack.
      for (const value of other[name]) this[name].push(value);
    }
    const { sTime, eTime, lastTickData, currDate, preVolume, isNewTick } = other;
    Object.assign(this, { sTime, eTime, lastTickData, currDate, preVolume, isNewTick });
    this.lastTickIndex = this.Close.length - 1;
  }

  /** The last bar of a historic series holds what was traded on its last day so far: live ticks go on with it. */
  endWith(day: number, traded: number): void {
    this.isNewTick = false;
    this.preVolume = traded;
    this.currDate = day;
  }

  clearData(): void {
    for (const name of series) this[name].length = 0;
    this.lastTickIndex = -1;
    this.preVolume = 0;
    this.lastTickData = { O: 0, H: 0, L: 0, C: 0, V: 0 };
    this.isNewTick = true;
  }

  getDataSource(source: number): number[] {
    const name = series.find((name) => name !== 'TickTime' && IndicatorSources[name] === source);
    return this[name ?? 'Close'];
  }

  /** A record of the chart's own data: a bar of a historic series, a tick of an intraday one. */
  addNextTick(time: number, volume: number, open: number, high = open, low = open, close = open): boolean {
    if (this.isIntraday) return this.addIntraDayTick(time, volume, open);
    this.addHistoricTick(time, { O: open, H: high, L: low, C: close, V: volume });
    return false;
  }

  /** A live tick, whatever the series. */
  addNextIntraDayTick(time: number, volume: number, price: number, day = unknownDay): boolean {
    if (this.Close.length === 0) this.currDate = time;
    return this.isIntraday
      ? this.addIntraDayTick(time, volume, price)
      : this.addHistoricIntradayTick(time, volume, price, day);
  }

  /** True when the tick has opened a further bar. */
  private addIntraDayTick(time: number, volume: number, price: number): boolean {
    if (this.dataPeriod === 0) return this.addPoint(time, volume, price);
    const length = this.dataPeriod * 1000;
    const isFirst = this.lastTickIndex < 0;
    const traded = this.tradedSince(time, volume);
    if (isFirst) {
      const seconds = Math.floor((time - startOfDay(time)) / 1000);
      this.sTime = time - (seconds % this.dataPeriod) * 1000;
    } else if (time > this.eTime) {
      // Bars lie on a grid; a time without ticks leaves none behind.
      const steps = Math.max(1, Math.ceil(Math.floor((time - this.eTime) / 1000) / this.dataPeriod));
      this.sTime += steps * length;
    } else {
      if (time > this.sTime) this.mergeIntoLast(price, traded);
      return false;
    }
    this.eTime = this.sTime + length;
    this.addHistoricTick(this.eTime, { O: price, H: price, L: price, C: price, V: traded });
    this.lastTickIndex++;
    return !isFirst;
  }

  private addPoint(time: number, volume: number, price: number): boolean {
    this.addHistoricTick(time, { O: price, H: price, L: price, C: price, V: this.tradedSince(time, volume) });
    this.lastTickIndex++;
    return false;
  }

  private addHistoricIntradayTick(time: number, volume: number, price: number, day: DayPrices): boolean {
    const days = dateDiffInDays(this.currDate, time);
    // The bars hold a trade of an earlier day already.
    if (days < 0) return false;
    if (days > 0) this.isNewTick = true;
    const traded = this.tradedSince(time, volume);
    const lastTime = this.TickTime.at(-1);
    const goesOn =
      lastTime !== undefined &&
      (!this.isNewTick ||
        (this.dataPeriod !== DataPeriodTypes.Daily && getValidDate(lastTime, time, this.dataPeriod)));
    if (!goesOn) {
      this.addHistoricTick(time, { O: price, H: price, L: price, C: price, V: 0 });
      this.isNewTick = false;
    }
    const isOfOneDay = !goesOn || startOfPeriod(time, this.dataPeriod) === startOfDay(time);
    this.lastTickData = withDay(this.barAt(this.Close.length - 1), day, isOfOneDay);
    this.mergeIntoLast(price, traded);
    this.TickTime[this.TickTime.length - 1] = time;
    return false;
  }

  /**
   * What was traded since the tick before. Ticks of today carry what their day has seen so far; those of earlier days
   * their own volume alone. The first tick of a later day begins a new one.
   */
  private tradedSince(time: number, volume: number): number {
    const days = dateDiffInDays(this.currDate, time);
    if (days < 0) return volume;
    if (days > 0) {
      this.currDate = time;
      this.preVolume = 0;
    }
    const traded = Math.max(0, volume - this.preVolume);
    this.preVolume += traded;
    return traded;
  }

  private barAt(at: number): Bar {
    const [O, H, L, C, V] = [this.Open, this.High, this.Low, this.Close, this.Volume].map(
      (list) => list[at]!,
    );
    return { O: O!, H: H!, L: L!, C: C!, V: V! };
  }

  private mergeIntoLast(price: number, traded: number): void {
    const { O, H, L, V } = this.lastTickData;
    this.write(this.Close.length - 1, {
      O,
      H: Math.max(H, price),
      L: Math.min(L, price),
      C: price,
      V: V + traded,
    });
  }

  /** A bar as it is, after all others. */
  private addHistoricTick(time: number, bar: Bar): void {
    this.write(this.Close.length, bar);
    this.TickTime.push(time);
  }

  private write(at: number, bar: Bar): void {
    this.lastTickData = bar;
    [this.Open[at], this.High[at], this.Low[at], this.Close[at], this.Volume[at]] = [
      bar.O,
      bar.H,
      bar.L,
      bar.C,
      bar.V,
    ];
  }
}

/** A bar may have begun in the middle of its last day, which it holds whole; a bar of that day alone is that day. */
function withDay({ O, H, L, ...rest }: Bar, { open, high, low }: DayPrices, isOfOneDay: boolean): Bar {
  return isOfOneDay
    ? { O: open || O, H: high || H, L: low || L, ...rest }
    : { O, H: Math.max(H, high), L: Math.min(L, low || L), ...rest };
}
