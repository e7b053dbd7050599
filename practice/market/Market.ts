import { C_V_BSE_CASH } from '@/core/constants/segments';
import { seededRandom } from '../random';
import { type Bar, type Charted, ChartHistory } from './ChartHistory';
import { type Index, indices } from './indices';
import { type Instrument, listInstruments } from './instruments';
import { nextListing } from './nextListing';
import { differences, follow, listSpreads, type SpreadQuote } from './spreads';

export interface DepthLevel {
  price: number;
  quantity: number;
  orders: number;
}

interface PriceRange {
  low: number;
  high: number;
}

/** Live figures of an instrument, in its own price units. */
export interface Quote {
  instrument: Instrument;
  last: number;
  lastQuantity: number;
  lastTime: Date;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  /** Sum of price times quantity of all trades of the day. */
  turnover: number;
  openInterest: number;
  bids: DepthLevel[];
  asks: DepthLevel[];
  /** Daily price band. */
  lowest: number;
  highest: number;
  /** What is left out when the band is told: many scrips have no limits, or one. */
  untold?: readonly ('lowest' | 'highest')[];
  /** Between which prices it has traded in the last twelve months. */
  year: () => PriceRange;
}

export interface IndexQuote extends Index {
  last: number;
  open: number;
  high: number;
  low: number;
}

export interface MarketOptions {
  seed: number;
  /** How many quotes change a second; 0 leaves the market still, for tests that set prices themselves. */
  updatesPerSecond: number;
  /** Lists contracts by the hundred, without a price band; shares on the BSE have the lower half of one. */
  untidy?: boolean;
  /** Lists so many shares on top of the usual ones. */
  moreShares?: number;
  now?: () => Date;
}

const levels = [1, 2, 3, 4, 5];

/** What people usually trade at a time. */
const usualQuantity = (lot: number) => (lot === 1 ? 25 : lot);

/** The figures of an index with which a day begins. */
const unmoved = (last: number) => ({ previousClose: last, last, open: last, high: last, low: last });

/** A market that moves by chance around yesterday's close, the same way for the same seed. */
export class Market {
  quotes: Quote[] = [];
  readonly indexQuotes: IndexQuote[];
  /** Contracts on the difference of two others, whose prices they follow. */
  spreads: readonly SpreadQuote[] = [];
  private byKey = new Map<string, Quote>();
  private moving: readonly Quote[] = [];
  private listeners = new Set<(changed: Quote[]) => void>();
  private random: () => number;
  private history!: ChartHistory;
  /** By how many milliseconds it is ahead of the clock. */
  private slept = 0;
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(private options: MarketOptions) {
    this.random = seededRandom(options.seed);
    this.indexQuotes = indices.map((index) => ({ ...index, ...unmoved(index.previousClose) }));
    this.beginDay(this.listing());
  }

  readonly now = (): Date => new Date((this.options.now?.() ?? new Date()).getTime() + this.slept);

  /** Goes on at a later day: where prices stood is their previous close, and expired contracts are gone. */
  sleepUntil(date: Date): void {
    this.slept += date.getTime() - this.now().getTime();
    for (const { instrument, last } of this.quotes) instrument.previousClose = last;
    for (const index of this.indexQuotes) Object.assign(index, unmoved(index.last));
    const before = this.quotes.map(({ instrument }) => instrument);
    this.beginDay(nextListing(before, this.listing()));
    this.tell([...this.quotes]);
  }

  start(): void {
    const { updatesPerSecond } = this.options;
    if (updatesPerSecond <= 0) return;
    const beat = updatesPerSecond > 20 ? 50 : 1000 / updatesPerSecond;
    this.timer = setInterval(
      () => this.move(Math.max(1, Math.round((updatesPerSecond * beat) / 1000))),
      beat,
    );
  }

  stop(): void {
    clearInterval(this.timer);
  }

  quote(segment: number | string, token: number | string): Quote | undefined {
    return this.byKey.get(`${segment}:${token}`);
  }

  find(symbol: string, segment: number): Quote {
    const found = this.quotes.find(
      ({ instrument }) => instrument.symbol === symbol && instrument.segment === segment,
    );
    if (!found) throw new Error(`No ${symbol} in segment ${segment}`);
    return found;
  }

  /** Hears of the quotes that changed, in one call a beat. Returns how to stop. */
  onChange(listener: (changed: Quote[]) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /**
   * What a scrip or an index has traded: a bar a day for as long as is asked for, or a bar a minute. The last one ends
   * at the last price.
   */
  bars(charted: Charted, every: 'day' | 'minute', from: Date, to = this.now()): Bar[] {
    const spread = this.spreads.find((each) => each === charted);
    if (spread) {
      const [near, far] = [spread.near, spread.far].map((leg) => this.bars(leg, every, from, to));
      return differences(near!, far!);
    }
    const bars = every === 'day' ? this.history.days(charted, from) : this.history.minutes(charted, from);
    return bars.filter(({ at }) => at <= to);
  }

  /** The trading day before today. */
  yesterday(charted: Charted): Bar {
    const aWeekAgo = new Date(this.now().getTime() - 7 * 24 * 60 * 60 * 1000);
    return this.bars(charted, 'day', aWeekAgo).at(-2)!;
  }

  /** Trades at a price: the practice orders and the tests move the market through this. */
  trade(quote: Quote, price: number, quantity = quote.instrument.lot): void {
    this.applyTrade(quote, price, quantity);
    this.tell([quote]);
  }

  /** Moves these prices by a step each, and tells of all at once. */
  stir(quotes: readonly Quote[]): void {
    quotes.forEach((quote) => this.step(quote));
    this.tell([...quotes]);
  }

  private listing(): Instrument[] {
    return listInstruments(this.now(), this.options.untidy, this.options.moreShares);
  }

  private beginDay(instruments: Instrument[]): void {
    const quoted = (isQuiet: boolean) =>
      instruments
        .filter((instrument) => !!instrument.isQuiet === isQuiet)
        .map((instrument) => this.firstQuote(instrument));
    // With the quiet ones or without, the others begin at the same prices.
    this.moving = quoted(false);
    const quotes = new Map([...this.moving, ...quoted(true)].map((quote) => [quote.instrument, quote]));
    this.quotes = instruments.map((instrument) => quotes.get(instrument)!);
    this.spreads = listSpreads(this.quotes);
    for (const quote of [...this.quotes, ...this.spreads]) {
      this.byKey.set(`${quote.instrument.segment}:${quote.instrument.token}`, quote);
    }
    this.history = new ChartHistory(this.options.seed, this.now());
    for (const charted of [...this.quotes, ...this.indexQuotes]) this.history.begin(charted);
  }

  private yearBefore(quote: Quote): PriceRange {
    const now = this.now();
    const days = this.history.days(quote, new Date(now.getFullYear() - 1, now.getMonth(), now.getDate()));
    return { low: Math.min(...days.map(({ low }) => low)), high: Math.max(...days.map(({ high }) => high)) };
  }

  private move(count: number): void {
    const changed = new Set<Quote>();
    for (let index = 0; index < count; index++) {
      const quote = this.moving[Math.floor(this.random() * this.moving.length)]!;
      this.step(quote);
      changed.add(quote);
    }
    for (const index of this.indexQuotes) {
      index.last += Math.round((this.random() - 0.5) * index.last * 0.0001);
      index.high = Math.max(index.high, index.last);
      index.low = Math.min(index.low, index.last);
      this.history.add(index, 0, this.now());
    }
    this.tell([...changed]);
  }

  private step(quote: Quote): void {
    const { tick, lot, previousClose } = quote.instrument;
    // A pull towards yesterday's close keeps prices inside their band over a long day.
    const pull = (previousClose - quote.last) / previousClose / 40;
    const step = (this.random() - 0.5 + pull) * 0.0016 * quote.last;
    const ticks = Math.round(step / tick) || (this.random() < 0.5 ? -1 : 1);
    const price = Math.min(quote.highest, Math.max(quote.lowest, quote.last + ticks * tick));
    this.applyTrade(quote, price, usualQuantity(lot) * Math.ceil(this.random() * 40));
  }

  private tell(changed: Quote[]): void {
    const spreads = this.spreads.filter(({ near, far }) => changed.includes(near) || changed.includes(far));
    spreads.forEach(follow);
    for (const listener of this.listeners) listener([...changed, ...spreads]);
  }

  private applyTrade(quote: Quote, price: number, quantity: number): void {
    quote.last = price;
    quote.lastQuantity = quantity;
    quote.lastTime = this.now();
    quote.high = Math.max(quote.high, price);
    quote.low = Math.min(quote.low, price);
    quote.volume += quantity;
    quote.turnover += price * quantity;
    this.history.add(quote, quantity, quote.lastTime);
    this.fillDepth(quote);
  }

  private fillDepth(quote: Quote): void {
    const { tick, lot } = quote.instrument;
    const level = (away: number): DepthLevel => ({
      price: Math.max(tick, quote.last + away * tick),
      quantity: usualQuantity(lot) * Math.ceil(this.random() * 60),
      orders: Math.ceil(this.random() * 12),
    });
    quote.bids = levels.map((away) => level(-away));
    quote.asks = levels.map((away) => level(away));
  }

  /** Whoever follows a token hears of the contract that has it now. */
  private firstQuote(instrument: Instrument): Quote {
    const { previousClose, tick, lot, kind, segment, token } = instrument;
    const toTick = (price: number) => Math.max(tick, Math.round(price / tick) * tick);
    const open = toTick(previousClose * (1 + (this.random() - 0.5) * 0.02));
    const band = kind.startsWith('OPT') ? 0.9 : 0.2;
    const volume = usualQuantity(lot) * Math.round((0.5 + this.random()) * 20000);
    let year: PriceRange | undefined;
    const quote = this.quote(segment, token) ?? ({} as Quote);
    Object.assign(quote, {
      instrument,
      last: open,
      lastQuantity: lot,
      lastTime: this.now(),
      open,
      high: open,
      low: open,
      close: previousClose,
      volume,
      turnover: volume * open,
      openInterest: instrument.expiry ? lot * Math.round(this.random() * 5000) : 0,
      bids: [],
      asks: [],
      lowest: toTick(previousClose * (1 - band)),
      highest: toTick(previousClose * (1 + band)),
      ...(this.options.untidy && {
        untold: instrument.expiry
          ? ['lowest', 'highest']
          : instrument.segment === C_V_BSE_CASH
            ? ['highest']
            : [],
      }),
      year: () => {
        const { low, high } = (year ??= this.yearBefore(quote));
        return { low: Math.min(low, quote.low), high: Math.max(high, quote.high) };
      },
    } satisfies Quote);
    this.fillDepth(quote);
    return quote;
  }
}
