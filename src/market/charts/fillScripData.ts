import type { ChartCandle } from './chartRanges';
import { DataPeriodTypes, type ScripData } from './layer';
import { dateDiffInDays, getValidDate } from './layer/periods';

const millisecondsOf = ({ date }: ChartCandle) => date * 10_000;

/** Makes bars of any length of single minutes, which each count as four ticks. */
export function fillMinutes(data: ScripData, minutes: readonly ChartCandle[]): void {
  let tradedToday = 0;
  for (const minute of minutes) {
    const start = millisecondsOf(minute);
    const isToday = dateDiffInDays(Date.now(), start) === 0;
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
  const today = days.at(-1);
  if (today && dateDiffInDays(Date.now(), millisecondsOf(today)) === 0) data.endsToday(today.volume);
}
