import { FormatDisplayDate } from '@/trading/methods/dates';

const dayFirst = /^(\d{2})(\d{2})(\d{4}) (\d{2})(\d{2})(\d{2})/;
const yearFirst = /^(\d{4})-(\d{2})-(\d{2}) (\d{6})/;

/** Turns "2027-01-31 143207", or the same as "31012027 143207", into "31 JAN 2027 02:32:07 PM". */
export function shownTime(text: string): string {
  const turned = text.replace(yearFirst, '$3$2$1 $4');
  return dayFirst.test(turned) ? FormatDisplayDate(turned, dayFirst) : '';
}
