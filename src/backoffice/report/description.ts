import type { Day, DayLimits } from '@/core/days';
import type { Field } from '@/core/records';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';

/** What a client narrows a report down to; each report uses some of it. Choices go by the name that is shown. */
export interface Chosen {
  /** "2026", or "2026-2027" where the vendor names both calendar years. */
  SelectedYear: string;
  FromDate: Day;
  /** The end of a period, or the day of a report that has only one. */
  ToDate: Day;
  HistoricMarketDate: Day;
  SelectedFirm: string;
  SelectedSegment: string;
  SelectedExchange: string[];
  SelectedMargin: boolean;
  SelectedPickUpLTP: boolean;
}

/** A filter that stands in the panel; one that is not `enabled` shows what is asked for all the same. */
export type Control = { label: string; enabled?: (chosen: Chosen) => boolean } & (
  | {
      kind: 'choice';
      field: 'SelectedYear' | 'SelectedFirm' | 'SelectedSegment';
      choices: (chosen: Chosen) => string[];
    }
  | { kind: 'choices'; field: 'SelectedExchange'; choices: string[] }
  | {
      kind: 'day';
      field: 'FromDate' | 'ToDate' | 'HistoricMarketDate';
      limits: (chosen: Chosen) => DayLimits;
    }
  | { kind: 'tick'; field: 'SelectedMargin' | 'SelectedPickUpLTP' }
);

/** A sum or balance that stands under the rows; a "gain" has a sign and a colour. */
export type Total = readonly [caption: string, value: string, kind?: 'gain'];

/** A report of one vendor: what it asks, in which terms, and how its rows are read. */
export interface ReportDescription<Row extends object> {
  method: string;
  controls?: readonly Control[];
  /** What is chosen when the screen opens. */
  start?: Partial<Chosen>;
  /** A choice is asked for as soon as it is made. */
  asksAtOnce?: boolean;
  /** The first row shows its details at once. */
  opensFirst?: boolean;
  /** How its rows write a day, where they don't write "31/01/2027". */
  dayMask?: string;
  /** What changes along with a choice: the period with its year, the segment with its firm. */
  follows?: { [Name in keyof Chosen]?: (chosen: Chosen) => Partial<Chosen> };
  /** The request in the vendor's order, after his name. */
  fields(chosen: Chosen): Field[];
  /** Makes the rows of a reply that holds any. */
  read(text: string, chosen: Chosen): Row[];
  totals?(rows: readonly Row[], text: string): Total[];
}

/** Throws where the configuration lacks what the report can't do without. */
export type Describe<Row extends object> = (configuration: fn_BackOffice) => ReportDescription<Row>;
