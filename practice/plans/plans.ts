/*
 * Provides a client's systematic plans and works out their progress. Status, next day and past
 * instalments are not stored: they follow from the schedule and the time given, so they change as
 * time passes. Instalments take their prices from the market's daily bars, converted to rupees by
 * the instrument's locator.
 */
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { kept } from '../kept';
import type { Market, Quote } from '../market/Market';
import { instalmentDays, type Schedule } from './schedule';

type PlanStatus = 'Pending' | 'Running' | 'Stopped' | 'Executed' | 'CAA_Stopped';

export interface Plan extends Schedule {
  id: string;
  /** "1" buys, "2" sells. */
  kind: string;
  symbol: string;
  segment: number;
  /** "1": `amount` is a quantity, "2": a value in rupees. */
  by: string;
  amount: number;
  /** In rupees; 0 for none. */
  cap: number;
  created: Date;
  stopped?: Date;
  /** Why the broker has cancelled it. */
  remark: string;
}

export interface Instalment {
  number: number;
  day: Date;
  /** In rupees. */
  price: number;
  quantity: number;
  remark: string;
}

/**
 * The start is left out because each plan has to set its own.
 */
const monthly: Omit<Schedule, 'start'> = {
  frequency: '4',
  option: '1',
  weekday: '1',
  every: '1',
  date: '',
  count: 12,
};

function plansAtFirst(now: Date): Plan[] {
  // Date carries a negative month into the year before: four months before February is month -3,
  // which is October.
  const monthsAgo = (months: number) => new Date(now.getFullYear(), now.getMonth() - months, 1);
  const plan = (id: string, symbol: string, given: Partial<Plan>): Plan => ({
    ...monthly,
    id,
    kind: '1',
    symbol,
    segment: 1,
    by: '1',
    amount: 10,
    cap: 0,
    created: monthsAgo(4),
    start: monthsAgo(4),
    remark: '',
    ...given,
  });
  // A start after now is what makes statusOf call that plan pending.
  const tomorrow = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1);
  return [
    plan('40118', 'ASTERA', { cap: 2500 }),
    plan('40121', 'HARBOURBNK', { frequency: '3', date: '5', amount: 4 }),
    plan('40130', 'KESARFOODS', { frequency: '2', weekday: '5', segment: 3, start: tomorrow, created: now }),
    plan('40133', 'CALDERA', {
      kind: '2',
      option: '2',
      weekday: '',
      every: '',
      date: '15',
      amount: 5,
      stopped: monthsAgo(1),
    }),
    plan('40141', 'PRAGATITEL', {
      frequency: '1',
      amount: 20,
      count: 90,
      stopped: monthsAgo(2),
      remark: 'The exchange has split the share. Register a new plan at the new price.',
    }),
  ];
}

/** The systematic plans of a client. */
export const plansOf = kept(({ userId }: Client, now: Date) =>
  userId === 'AB1234' ? plansAtFirst(now) : [],
);

/**
 * A stop that still lies ahead does not cut the instalments short yet.
 */
const endOf = ({ stopped }: Plan, now: Date) => (stopped && stopped < now ? stopped : now);

export function statusOf(plan: Plan, now: Date): PlanStatus {
  // The remark is tested first because a plan cancelled by the broker has a stop date as well and
  // would otherwise count as merely stopped.
  if (plan.remark) return 'CAA_Stopped';
  if (plan.stopped) return 'Stopped';
  const { past } = instalmentDays(plan, now);
  // Days are counted, not trades, so an instalment skipped for its cap uses up one of the count.
  if (past.length >= plan.count) return 'Executed';
  return !plan.start || plan.start > now ? 'Pending' : 'Running';
}

export const nextInstalment = (plan: Plan, now: Date): Date | undefined =>
  plan.stopped ? undefined : instalmentDays(plan, now).next;

export const rupeesOf = ({ last, instrument }: Pick<Quote, 'last' | 'instrument'>): number =>
  last / instrument.locator;

/** What a plan has bought or sold so far, each at the close of its day. */
export function instalmentsOf(plan: Plan, market: Market): Instalment[] {
  const now = market.now();
  const quote = market.find(plan.symbol, plan.segment);
  const { past } = instalmentDays(plan, endOf(plan, now));
  // Bars are loaded from the first instalment on, which relies on past being in ascending order.
  const bars = past.length > 0 ? market.bars(quote, 'day', past[0]!) : [];
  return past.map((day, index) => {
    // Takes the latest bar up to 24 hours after the start of the instalment's day, so a day
    // without trading falls back on an earlier bar. The bars must be in ascending order; if none
    // fits, the last price is used.
    const close = bars.findLast(({ at }) => at <= new Date(day.getTime() + 24 * 60 * 60 * 1000))?.close;
    const price = (close ?? quote.last) / quote.instrument.locator;
    // A price equal to the cap still trades.
    const isTooDear = plan.cap > 0 && price > plan.cap;
    // For 5000 rupees at a price of 1234 this gives 4 shares; the rest is not carried over.
    const quantity = plan.by === '1' ? plan.amount : Math.floor(plan.amount / price);
    return {
      number: index + 1,
      day,
      price,
      quantity: isTooDear ? 0 : quantity,
      remark: isTooDear ? 'Above the cap price' : 'Traded in full',
    };
  });
}

/**
 * The segment must be one that segmentOf knows, otherwise this throws.
 */
export const exchangeOf = (segment: number): string => segmentOf(segment)!.exchange;
