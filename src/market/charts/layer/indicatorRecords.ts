/** One drawn line of an indicator: its name, style, colour and whether it is drawn. */
export interface IndicatorStyle {
  name: string;
  style: number;
  color: string;
  enabled: boolean;
}

export interface PeriodRecord {
  name: string;
  value: number | string;
  precision: number;
  minval: number;
  maxval: number;
  hasInvalidValue?: boolean;
  validationMessage?: string;
}

/** The parameters of an indicator in plain form: what templates keep and what a panel takes. */
export interface ParamsRecord {
  id: number;
  title: string;
  /** Ids of the series that it reads: 1 to 5 the scrip's own, above 100 those of other indicators. */
  dataSources: number[];
  periods: PeriodRecord[];
  /** 1 simple, 2 exponential; null for the kinds without a moving average to choose. */
  matype: number | null;
  /** 0 the price's own, 99 a new one, else that of another indicator. */
  panel: number;
  hLines: number[];
  styles: IndicatorStyle[];
  inputErrorMsg?: string;
  hasInvalidInputs?: boolean;
}

/** A series that an indicator can read. */
export interface DataSource {
  id: number;
  name?: string;
  /** The values, where they are those of another indicator. */
  parent?: readonly (number | null)[];
  parentId?: number;
}

export const newPanel = 99;
export const pricePanel = 0;
export const lineStyles = { Solid: 1, Dot: 2, Dash: 3, DashDot: 4, Histogram: 9 };
export const movingAverages = { Simple: 1, Exponential: 2 };
