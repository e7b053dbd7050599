import { CalculateDays } from '@/core/dates';
import { DataPeriodTypes } from './constants';

const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());
export const startOfDay = (time: number): number => midnight(new Date(time)).getTime();

/** Calendar days from one time to another: below 0 when the second is earlier. */
export const dateDiffInDays = (from: number, to: number): number =>
  Math.sign(startOfDay(to) - startOfDay(from)) * CalculateDays(new Date(from), new Date(to)) + 0;

/** The week of the year, from 0; weeks begin on Mondays, the first with the year. */
export function getWeek(date: Date): number {
  const newYear = new Date(date.getFullYear(), 0, 1);
  const mondayFirst = (newYear.getDay() + 6) % 7;
  return Math.floor((CalculateDays(newYear, date) + mondayFirst) / 7);
}

const partOfYear: Record<number, ((date: Date) => number) | undefined> = {
  [DataPeriodTypes.Weekly]: getWeek,
  [DataPeriodTypes.Monthly]: (date) => date.getMonth(),
  [DataPeriodTypes.Quarterly]: (date) => Math.floor(date.getMonth() / 3),
};

/** Whether two times fall into the same week, month, quarter or year; a week ends with its year. */
export function getValidDate(one: number, other: number, period: number): boolean {
  const [first, second] = [new Date(one), new Date(other)];
  const part = partOfYear[period];
  return first.getFullYear() === second.getFullYear() && (!part || part(first) === part(second));
}

const starts: Record<number, ((date: Date) => Date) | undefined> = {
  [DataPeriodTypes.Weekly]: (date) => {
    const monday = new Date(date.getFullYear(), date.getMonth(), date.getDate() - ((date.getDay() + 6) % 7));
    return monday.getFullYear() === date.getFullYear() ? monday : new Date(date.getFullYear(), 0, 1);
  },
  [DataPeriodTypes.Monthly]: (date) => new Date(date.getFullYear(), date.getMonth(), 1),
  [DataPeriodTypes.Quarterly]: (date) =>
    new Date(date.getFullYear(), date.getMonth() - (date.getMonth() % 3), 1),
  [DataPeriodTypes.Yearly]: (date) => new Date(date.getFullYear(), 0, 1),
};

/** When the week, month, quarter or year of a time began; of other periods, its day. */
export function startOfPeriod(time: number, period: number): number {
  const date = new Date(time);
  return (starts[period]?.(date) ?? midnight(date)).getTime();
}
