import { Computation, type Input, type Values } from './computing';
import type { DataSource, ParamsRecord } from './indicatorRecords';
import type { ScripData } from './ScripData';

/** One drawn line: it stays the same object while its values change. */
interface IndicatorLine {
  name: string;
  color: string;
  readonly data: Values;
}

/** Ids above this one name lines of other indicators. */
const lastOwnSource = 100;

/** The id under which other indicators read a line: line 2 of indicator 3 is 103002. */
export const sourceIdOf = (sequenceNo: number, line: number) => Number(`${100 + sequenceNo}00${line}`);

/** An indicator on a panel: its parameters, what it reads and the lines that it gives. */
export class Indicator {
  readonly IndicatorObj: Computation;
  readonly IndicatorData: IndicatorLine[];
  private datasrc: ArrayLike<number | null>;

  constructor(
    public indicatorParams: ParamsRecord,
    private scripData: ScripData,
    /** Counts up: an indicator reads only those before it. */
    readonly sequenceNo: number,
    /** Tells the second of a kind from the first. */
    readonly serialNo: number,
    source?: DataSource,
  ) {
    if (source && source.id > lastOwnSource) indicatorParams.dataSources[0] = source.id;
    this.IndicatorObj = new Computation(indicatorParams);
    this.datasrc = this.getDataSourceArray(source);
    this.IndicatorData = indicatorParams.styles.map(({ name, color }) => ({ name, color, data: [] }));
    this.reloadScripData();
  }

  get DisplayName(): string {
    return this.IndicatorObj.name + (this.serialNo > 1 ? `-${this.serialNo}` : '');
  }

  /** The name and the numbers that it was made with. */
  getIndicatorName(): string {
    const { periods } = this.indicatorParams;
    const values = periods.map(({ value, precision }) => Number(value).toFixed(precision));
    return `${this.DisplayName} ${values.length > 0 ? `(${values.join(' ')})` : ''}`;
  }

  /** Whether one of its lines has this id. */
  hasLine(sourceId: number): boolean {
    return this.IndicatorData.some((_line, index) => sourceIdOf(this.sequenceNo, index + 1) === sourceId);
  }

  private getDataSourceArray(source: DataSource | undefined): ArrayLike<number | null> {
    return source?.parent ?? this.scripData.getDataSource(source?.id ?? 0);
  }

  /** True when it reads another series now. */
  updateDataSources([source]: readonly (DataSource | undefined)[]): boolean {
    const { dataSources } = this.indicatorParams;
    if (!source || !this.IndicatorObj.readsOneSeries || source.id === dataSources[0]) return false;
    dataSources[0] = source.id;
    this.datasrc = this.getDataSourceArray(source);
    return true;
  }

  updateMAType(type: number | null): boolean {
    const { matype } = this.indicatorParams;
    if (type === null || matype === null || type === matype) return false;
    this.indicatorParams.matype = type;
    this.IndicatorObj.updateMAType(type);
    return true;
  }

  updatePeriods(periods: ParamsRecord['periods']): boolean {
    const isSame = this.indicatorParams.periods.every(
      ({ value }, index) => Number(value) === Number(periods[index]?.value),
    );
    if (isSame) return false;
    this.indicatorParams.periods = periods;
    this.IndicatorObj.updatePeriods(periods);
    return true;
  }

  clearData(): void {
    this.IndicatorObj.reset();
    for (const { data } of this.IndicatorData) data.length = 0;
  }

  /** A tick has changed the last bar, or opened one: only that is computed. */
  addIntraDayTick(bar: number): void {
    const isKnown = (this.IndicatorData[0]?.data.length ?? 0) > bar;
    const values = this.IndicatorObj.addIntraDayTick(this.inputAt(bar), isKnown);
    this.IndicatorData.forEach(({ data }, line) => (data[bar] = values[line] ?? null));
  }

  /** Computes all bars anew. */
  reloadScripData(): void {
    const bars = Array.from(this.scripData.Close, (_close, bar) => this.inputAt(bar));
    const lines = this.IndicatorObj.calcIndicator(bars);
    this.IndicatorData.forEach(({ data }, line) => {
      data.length = 0;
      for (const value of lines[line] ?? []) data.push(value);
    });
  }

  private inputAt(bar: number): Input | null {
    if (this.IndicatorObj.readsOneSeries) return this.datasrc[bar] ?? null;
    const { Open, High, Low, Close, Volume } = this.scripData;
    return {
      open: Open[bar]!,
      high: High[bar]!,
      low: Low[bar]!,
      close: Close[bar]!,
      volume: Volume[bar]!,
    };
  }

  /** Its columns of a table: they follow others. */
  getHeaderData(): string {
    return this.IndicatorData.map(({ name }) => `,${name}`).join('');
  }

  getRowData(bar: number): string {
    return this.IndicatorData.map(({ data }) => `,${data[bar] ?? 'NULL'}`).join('');
  }
}
