import type { ChartCandle } from './chartRanges';
import { DataPeriodTypes, type ScripData } from './layer';
import { dateDiffInDays, getValidDate } from './layer/periods';

const millisecondsOf = ({ date }: ChartCandle) => date * 10_000;

/** Makes bars of any length of single minutes, which each count as four ticks. The last one is of today. */
export function fillMinutes(data: ScripData, minutes: readonly ChartCandle[]): void {
  const last = minutes.at(-1);
  if (last) data.currDate = millisecondsOf(last);
  let tradedToday = 0;
  for (const minute of minutes) {
    const start = millisecondsOf(minute);
    const isToday = dateDiffInDays(data.currDate, start) === 0;
    tradedToday += isToday ? minute.volume : 0;
    const prices = [minute.open, minute.high, minute.low, minute.close];
    prices.forEach((price, index) => {
      // Ticks of today say what the day has seen; those of other days their own share.
      const volume = isToday ? tradedToday : index === 0 ? minute.volume : 0;
      data.addNextTick(start + (index + 1) * 1000, volume, price);
    });
  }
}

/** Makes bars of days, weeks, months, quarters or years of single days. */
export function fillDays(data: ScripData, days: readonly ChartCandle[]): void {
  const bars: ChartCandle[] = [];
  for (const day of days) {
    const last = bars.at(-1);
    const goesOn =
      last &&
      data.dataPeriod !== DataPeriodTypes.Daily &&
      getValidDate(millisecondsOf(last), millisecondsOf(day), data.dataPeriod);
    if (!goesOn) {
      bars.push({ ...day });
      continue;
    }
    last.high = Math.max(last.high, day.high);
    last.low = Math.min(last.low, day.low);
    last.close = day.close;
    last.volume += day.volume;
  }
  for (const bar of bars) {
    data.addNextTick(millisecondsOf(bar), bar.volume, bar.open, bar.high, bar.low, bar.close);
  }
  const last = days.at(-1);
  if (last) data.endWith(millisecondsOf(last), last.volume);
}
