import { dayText } from '@/core/dates';
import { writeDay, writeTime } from '@/core/days';

/** "05 Mar 14:22:10", in local time; empty for no moment. */
export function momentText(milliseconds: number): string {
  const date = new Date(milliseconds);
  if (Number.isNaN(date.getTime())) return '';
  return `${writeDay(dayText(date), 'dd mmm')} ${writeTime(date)}`;
}
