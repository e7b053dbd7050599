import { kept } from '../kept';
import type { Client } from './clients';

/** What the broker keeps the clients' money for. */
export const moneyProducts = [
  { id: '100', name: 'Trading', column: 0 },
  { id: '7', name: 'IPO', column: 1 },
  { id: '8', name: 'Mutual funds', column: 2 },
] as const;

export type MoneyProduct = (typeof moneyProducts)[number];

export const moneyProduct = (id: string | undefined): MoneyProduct | undefined =>
  moneyProducts.find((product) => product.id === id);

interface Account {
  /** What the day began with, and what has come and gone since, in paise and by product. */
  opening: number[];
  paidIn: number[];
  takenOut: number[];
}

export const accountOf = kept(({ funds }: Client): Account => ({
  opening: [funds, 2_500_000, 500_000],
  paidIn: [0, 0, 0],
  takenOut: [0, 0, 0],
}));

export const balanceOf = (client: Client, { column }: MoneyProduct): number => {
  const { opening, paidIn, takenOut } = accountOf(client);
  return opening[column]! + paidIn[column]! - takenOut[column]!;
};

/**
 * Moves money, in paise, into a product or, below 0, out of it. What `comesBack` counts as not taken out. Orders are
 * paid from the first product.
 */
export function moveMoney(client: Client, product: MoneyProduct, paise: number, comesBack = false): void {
  const account = accountOf(client);
  if (paise > 0 && !comesBack) account.paidIn[product.column]! += paise;
  else account.takenOut[product.column]! -= paise;
  if (product.column === 0) client.funds += paise;
}

/** What is there now is what the day begins with. */
export function beginAccountDay(client: Client): void {
  const none = moneyProducts.map(() => 0);
  const opening = moneyProducts.map((product) => balanceOf(client, product));
  Object.assign(accountOf(client), { opening, paidIn: none, takenOut: [...none] });
}
