import { kept } from '../kept';
import type { Client } from './clients';

export interface Holding {
  symbol: string;
  quantity: number;
  /** Of these, what is on hold for the broker, ready to be sold. */
  held: number;
  /** Of these, what the broker keeps in its own pool, and what the exchange has still to deliver. */
  pool?: number;
  receivable?: number;
  /** What a share cost on average, in rupees. */
  cost: number;
}

const first: Record<string, Holding[] | undefined> = {
  AB1234: [
    { symbol: 'ASTERA', quantity: 120, held: 120, pool: 20, cost: 1640.2 },
    { symbol: 'BRIGHTWAY', quantity: 300, held: 100, cost: 431.5 },
    { symbol: 'CALDERA', quantity: 200, held: 200, receivable: 50, cost: 688.4 },
    { symbol: 'HARBOURBNK', quantity: 80, held: 0, cost: 942.1 },
    { symbol: 'JALTECH', quantity: 25, held: 25, receivable: 5, cost: 3105 },
    { symbol: 'KESARFOODS', quantity: 15, held: 15, cost: 2050 },
    { symbol: 'ORIENTE', quantity: 1000, held: 1000, cost: 71.25 },
  ],
  CD5678: [{ symbol: 'ASTERA', quantity: 10, held: 10, cost: 1702.5 }],
};

/** Shares in the client's depository account. */
export const holdingsOf = kept(({ userId }: Client) => structuredClone(first[userId] ?? []));

export const holdingIn = (client: Client, symbol: string | undefined): Holding | undefined =>
  holdingsOf(client).find((holding) => holding.symbol === symbol);

/** Takes down what was bought or, below 0, sold the day before; the exchange has still to deliver it. */
export function bookShares(client: Client, symbol: string, quantity: number, cost: number): void {
  const holdings = holdingsOf(client);
  const known = holdingIn(client, symbol);
  if (!known) return void holdings.push({ symbol, quantity, held: quantity, receivable: quantity, cost });
  if (quantity > 0) {
    known.cost = (known.cost * known.quantity + cost * quantity) / (known.quantity + quantity);
    known.receivable = (known.receivable ?? 0) + quantity;
  }
  known.quantity += quantity;
  known.held = Math.max(0, known.held + quantity);
  known.pool = Math.min(known.pool ?? 0, known.quantity);
  if (known.quantity === 0) holdings.splice(holdings.indexOf(known), 1);
}
