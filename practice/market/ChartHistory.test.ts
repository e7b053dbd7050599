/*
 * Reads charts back through Market.bars from a market whose clock and prices only the tests move.
 * The first two tests run for days and for minutes, and check order, extremes, the last price and
 * sameness by seed. The last one trades, then compares the bars with those read before and with
 * the quote.
 */
import { describe, expect, it } from 'vitest';
import { C_V_NSE_CASH } from '@/core/constants/segments';
import type { Bar } from './ChartHistory';
import { Market } from './Market';

/**
 * A Wednesday, 165 minutes after the opening at 9:15, so today has made-up minutes as well as kept
 * ones.
 */
const noon = new Date(2027, 0, 20, 12, 0);
const yearsBack = (years: number) => new Date(2027 - years, 0, 20);
const openMarket = (seed = 1, now = () => noon) => new Market({ seed, updatesPerSecond: 0, now });
const sum = (bars: Bar[]) => bars.reduce((total, { volume }) => total + volume, 0);

describe.each(['day', 'minute'] as const)('bars of a %s', (every) => {
  const from = every === 'day' ? yearsBack(10) : new Date(2027, 0, 18);

  it('lead to the last price in order of time, each within its extremes', () => {
    const market = openMarket();
    for (const charted of [...market.quotes, ...market.indexQuotes]) {
      const bars = market.bars(charted, every, from);
      // From Monday there are 375 + 375 + 165 minutes before noon and the one beginning at noon:
      // 916.
      expect(bars.length).toBeGreaterThan(every === 'day' ? 2500 : 900);
      expect(bars.at(-1)!.close).toBe(charted.last);
      const broken = bars.filter(({ open, high, low, close }) => {
        return !(low > 0 && low <= Math.min(open, close) && high >= Math.max(open, close));
      });
      expect(broken).toEqual([]);
      expect(bars.every(({ at }, index) => index === 0 || at > bars[index - 1]!.at)).toBe(true);
    }
  });

  it('are the same for the same seed, however much is asked for', () => {
    const [one, other, stranger] = [openMarket(), openMarket(), openMarket(2)].map((market) =>
      market.bars(market.quotes[0]!, every, from),
    );
    expect(one).toEqual(other);
    expect(one).not.toEqual(stranger);
    const market = openMarket();
    // Days are made up from the latest backwards, so a shorter request draws the same numbers for
    // its five bars.
    const few = market.bars(market.quotes[0]!, every, one!.at(-5)!.at);
    expect(few).toEqual(one!.slice(-5));
  });
});

it('keeps what has been traded as it was, and agrees with the quote of the day', () => {
  let now = noon;
  const market = openMarket(1, () => now);
  const quote = market.find('ASTERA', C_V_NSE_CASH);
  const midnight = new Date(2027, 0, 20);
  const before = market.bars(quote, 'minute', midnight);
  const earlierDays = market.bars(quote, 'day', yearsBack(1)).slice(0, -1);
  now = new Date(2027, 0, 20, 12, 3, 20);
  // Both trades fall into the minute of 12:03, hence one new bar with volume 7 + 3. The second
  // price is still 400 above the old high, so the low stays the morning's.
  market.trade(quote, quote.high + 500, 7);
  market.trade(quote, quote.last - 100, 3);
  const bars = market.bars(quote, 'minute', midnight);
  expect(bars.slice(0, -1)).toEqual(before);
  expect(bars.at(-1)).toMatchObject({ at: new Date(2027, 0, 20, 12, 3), close: quote.last, volume: 10 });
  expect(Math.max(...bars.map(({ high }) => high))).toBe(quote.high);
  expect(Math.min(...bars.map(({ low }) => low))).toBe(quote.low);
  expect(sum(bars)).toBe(quote.volume);
  expect(market.bars(quote, 'day', yearsBack(1)).slice(0, -1)).toEqual(earlierDays);
  expect(market.bars(quote, 'day', midnight)).toMatchObject([
    { open: quote.open, high: quote.high, close: quote.last, volume: quote.volume },
  ]);
});
