import { type Day, type DayLimits, inDaysFrom, inMonthsFrom, today } from '@/core/days';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';
import type { Chosen, Control } from './description';

export interface Span {
  /** The calendar year that the financial year is called after. */
  year: number;
  first: Day;
  last: Day;
}

/** The financial years that a vendor's reports offer, the oldest first. */
export class FinancialYears {
  readonly names: string[];
  private month: number;

  /** Some vendors name both of the calendar years that a financial year lies in. */
  constructor({ VendorConfig: [given] }: fn_BackOffice, withBothYears = false) {
    if (!given) throw new Error('The vendor configuration names no financial year');
    this.month = Number.parseInt(given.FinancialMonth ?? '', 10) || 0;
    const count = Math.max(1, Number.parseInt(given.YearsAllowed ?? '', 10) || 1);
    this.names = Array.from({ length: count }, (_, index) => {
      const year = given.CurrentFinancialYear - (count - 1 - index);
      return withBothYears ? `${year}-${year + 1}` : String(year);
    });
  }

  get current(): string {
    return this.names.at(-1)!;
  }

  /** The first and last day of a year. */
  span(name: string): Span {
    const year = Number.parseInt(name, 10);
    const first = inMonthsFrom(`${year}-01-01`, this.month);
    return { year, first, last: inDaysFrom(inMonthsFrom(first, 12), -1) };
  }

  /** The days that a report begins with and those that it offers, both by the chosen year. */
  period(begins: (span: Span) => Partial<Chosen>, latest: (span: Span) => Day = endOfYear) {
    const spanOf = ({ SelectedYear }: Chosen) => this.span(SelectedYear);
    return {
      start: { SelectedYear: this.current, ...begins(this.span(this.current)) },
      follows: { SelectedYear: (chosen: Chosen) => begins(spanOf(chosen)) },
      limits: (chosen: Chosen): DayLimits => ({
        earliest: spanOf(chosen).first,
        latest: latest(spanOf(chosen)),
      }),
    };
  }

  /** The year's list; choosing another one changes the days of the report with it. */
  control(enabled: boolean): Control {
    return {
      kind: 'choice',
      field: 'SelectedYear',
      label: 'Fin Year',
      choices: () => this.names,
      enabled: () => enabled,
    };
  }
}

type Period = Pick<Chosen, 'FromDate' | 'ToDate'>;

const laterOf = (one: Day, other: Day): Day => (one > other ? one : other);

/** Counts a year as past from January on, although it may go on for some months. */
const isOfEarlierYear = ({ year }: Span): boolean => year < new Date().getFullYear();

/** The last day of a year of an earlier calendar year, which may lie ahead; else today. */
export const endOfYear = (span: Span): Day => (isOfEarlierYear(span) ? span.last : today());

/** The whole of a year of an earlier calendar year; else this month until today. */
export const yearOrMonth = (span: Span): Period => ({
  FromDate: isOfEarlierYear(span) ? span.first : inMonthsFrom(today(), 0),
  ToDate: endOfYear(span),
});

/** The whole of a year that is over; of the one that goes on, the last 30 days. */
export const yearOrLastDays = ({ first, last }: Span): Period =>
  last < today()
    ? { FromDate: first, ToDate: last }
    : { FromDate: laterOf(first, inDaysFrom(today(), -30)), ToDate: today() };
