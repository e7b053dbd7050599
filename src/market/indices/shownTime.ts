import { FormatDisplayDate } from '@/trading/methods/dates';

const dayFirst = /^(\d{2})(\d{2})(\d{4}) (\d{2})(\d{2})(\d{2})/;
const yearFirst = /^(\d{4})-(\d{2})-(\d{2}) (\d{6})/;
const turned = (text: string) => text.replace(yearFirst, '$3$2$1 $4');

/** Turns "2027-01-31 143207", or the same as "31012027 143207", into "31 JAN 2027 02:32:07 PM". */
export function shownTime(text: string): string {
  return dayFirst.test(turned(text)) ? FormatDisplayDate(turned(text), dayFirst) : '';
}

/**
 * The same as milliseconds since 1970, which read so on the device's clock wherever it is, as the times of charts do.
 * Midnight means that there was no trade.
 */
export function timeOfPrice(text = ''): number | undefined {
  const [day, month, year, ...time] = (dayFirst.exec(turned(text)) ?? []).slice(1).map(Number);
  return time.some(Boolean) ? new Date(year!, month! - 1, day, ...time).getTime() : undefined;
}
