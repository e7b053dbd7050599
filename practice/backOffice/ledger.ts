import { dayText } from '@/core/dates';
import { inDaysFrom, inMonthsFrom } from '@/core/days';
import type { Client } from '../accounts/clients';
import type { Broker } from '../broker';
import { kept } from '../kept';
import { seededRandom } from '../random';

/** An entry of the client's account. */
interface Posting {
  /** "2026-04-01" */
  day: string;
  exchange: string;
  narration: string;
  /** In paise; below zero what is taken from the client. */
  amount: number;
  bill: string;
  cheque: string;
  /** In paise: what stands on both sides beside the amount. */
  onBoth?: number;
}

export interface Entry extends Posting {
  /** In paise, after the entry. */
  balance: number;
}

interface Terms {
  from: string;
  to: string;
  /** All of them when there is none. */
  exchanges?: string[];
}

const kinds: { narration: string; from: number; to: number; cheque?: boolean }[] = [
  { narration: 'bill, cash segment', from: -40_000, to: 65_000 },
  { narration: 'Received by UPI, HARBOURBNK ending 4417', from: 5_000, to: 50_000 },
  {
    narration: 'bill, futures and options: mark to market and premium of the day',
    from: -18_000,
    to: 12_000,
  },
  { narration: 'Payout to HARBOURBNK ending 4417', from: -25_000, to: -5_000, cheque: true },
  { narration: 'Dividend KESARFOODS', from: 300, to: 900 },
  { narration: 'DP charges', from: -60, to: -40 },
  { narration: 'Interest on delayed payment', from: -150, to: -20 },
];

/** So many entries make a year of most clients; the one who trades all day has far more. */
const usualEntries = 60;
const mostEntries = 5000;

const exchanges = ['NSE', 'BSE', 'NFO', 'MCX'];

/** Two financial years up to today, and what is dated ahead. */
const postingsOf = kept((client: Client, { market, isUntidy }: Broker): Posting[] => {
  const today = market.now();
  const random = seededRandom(Number(client.userCode) || 1);
  const count = client.userId === 'MN2468' ? mostEntries : usualEntries;
  const first = yearStart(inMonthsFrom(dayText(today), -12));
  const days = Math.round((today.getTime() - new Date(`${first}T00:00`).getTime()) / 86_400_000) + 3;
  const opening = { exchange: 'NSE', amount: 8_421_050, bill: '', cheque: '' };
  const entries = Array.from({ length: count * 2 }, (_, index): Posting => {
    const kind = kinds[Math.floor(random() * kinds.length)]!;
    const exchange = exchanges[Math.floor(random() ** 2 * exchanges.length)]!;
    const bill = kind.narration.startsWith('bill') ? String(2026000 + index) : '';
    return {
      day: inDaysFrom(first, Math.floor((days * index) / (count * 2))),
      exchange,
      narration: bill ? `${exchange} ${kind.narration.replace('bill', `bill ${bill}`)}` : kind.narration,
      amount: Math.round((kind.from + random() * (kind.to - kind.from)) * 100),
      bill,
      cheque: kind.cheque ? String(400100 + index) : '',
    };
  });
  const all = [{ day: first, narration: 'Account opened with a transfer', ...opening }, ...entries];
  return isUntidy ? all.flatMap(untidied) : all;
});

/** Some entries stand there twice, and some have both a debit and a credit. */
const untidied = (posting: Posting, index: number): Posting[] => {
  if (index % 5 === 0) return [posting, posting];
  return [index % 3 === 0 ? { ...posting, onBoth: 12_500 } : posting];
};

const yearStart = (day: string): string => {
  const april = `${day.slice(0, 4)}-04-01`;
  return day < april ? inMonthsFrom(april, -12) : april;
};

/** The entries of a period, after the balance with which it begins. */
export function entriesOf(client: Client, broker: Broker, { from, to, exchanges: wanted }: Terms): Entry[] {
  const all = postingsOf(client, broker).filter(
    ({ day, exchange }) => day <= to && (!wanted || wanted.includes(exchange)),
  );
  let balance = all.filter(({ day }) => day < from).reduce((sum, { amount }) => sum + amount, 0);
  const entries = all.filter(({ day }) => day >= from);
  if (entries.length === 0 && balance === 0) return [];
  const opening: Entry = {
    day: from,
    exchange: wanted?.[0] ?? 'NSE',
    narration: 'Opening balance',
    amount: balance,
    balance,
    bill: '',
    cheque: '',
  };
  return [opening, ...entries.map((entry) => ({ ...entry, balance: (balance += entry.amount) }))];
}

/** Debit and credit, one of them usually nothing. */
export const sidesOf = ({ amount, onBoth = 0 }: Posting): [debit: string, credit: string] => [
  rupees(Math.max(0, -amount) + onBoth),
  rupees(Math.max(0, amount) + onBoth),
];

export const rupees = (paise: number): string => (paise / 100).toFixed(2);
