/*
 * Builds quotes for the difference between two months of a future, with prices taken as far minus
 * near. `listSpreads` copies the near leg's quote, overrides what differs and calls `follow`,
 * which moves the same object's price, range, band and depth along with the legs. `differences`
 * subtracts chart bars likewise.
 */
import * as kinds from '@/core/constants/instruments';
import type { Bar } from './ChartHistory';
import type { DepthLevel, Quote } from './Market';
import type { Instrument } from './instruments';

/** Symbols whose months are traded against each other. */
const traded = ['GOLDM', 'CRUDEOIL', 'NIFTY', 'USDINR'];
const futures: string[] = [
  kinds.C_S_INSTRUMENT_FUTCOM_TEXT,
  kinds.C_S_INSTRUMENT_FUTIDX_TEXT,
  kinds.C_S_INSTRUMENT_FUTCUR_TEXT,
];

/** A contract on the difference between two months of a future. */
export interface SpreadQuote extends Quote {
  near: Quote;
  far: Quote;
}

export function listSpreads(quotes: readonly Quote[]): SpreadQuote[] {
  return traded.map((symbol, index) => {
    // The first two matches become the legs, so `quotes` needs at least two futures of each
    // symbol, nearest expiry first.
    const [near, far] = quotes.filter(
      ({ instrument }) => instrument.symbol === symbol && futures.includes(instrument.kind),
    ) as [Quote, Quote];
    const instrument: Instrument = {
      ...near.instrument,
      token: String(90001 + index),
      name: `${symbol} spread`,
      previousClose: far.close - near.close,
      spreadOf: [near.instrument, far.instrument],
    };
    const spread = {
      ...near,
      instrument,
      close: instrument.previousClose,
      volume: 0,
      turnover: 0,
      near,
      far,
    };
    // This must precede `follow`, which widens the range from here; otherwise the near leg's own
    // high would remain.
    spread.open = spread.high = spread.low = far.open - near.open;
    spread.year = () => ({ low: spread.lowest, high: spread.highest });
    follow(spread);
    return spread;
  });
}

/** Its price is that of its legs, and so is its band. */
export function follow(spread: SpreadQuote): void {
  const { near, far, instrument } = spread;
  const levels = (away: 1 | -1): DepthLevel[] =>
    near.bids.map(({ quantity, orders }, index) => ({
      price: spread.last + away * (index + 1) * instrument.tick,
      quantity,
      orders,
    }));
  spread.last = far.last - near.last;
  spread.lastTime = far.lastTime;
  spread.high = Math.max(spread.high, spread.last);
  spread.low = Math.min(spread.low, spread.last);
  // The band is 5% of the near leg's close: closes of 7829200 and 7868100 give 38900, and a floor
  // of -352560.
  spread.lowest = spread.close - near.close * 0.05;
  spread.highest = spread.close + near.close * 0.05;
  spread.bids = levels(-1);
  spread.asks = levels(1);
}

/** What a spread has traded, as the legs say wherever both have a price. */
export function differences(near: readonly Bar[], far: readonly Bar[]): Bar[] {
  const nearAt = new Map(near.map((bar) => [bar.at.getTime(), bar]));
  return far.flatMap(({ at, ...bar }) => {
    const other = nearAt.get(at.getTime());
    if (!other) return [];
    const [open, close] = [bar.open - other.open, bar.close - other.close];
    // The legs' own extremes may fall at different moments, so only open and close count.
    return { at, open, close, high: Math.max(open, close), low: Math.min(open, close), volume: 0 };
  });
}
