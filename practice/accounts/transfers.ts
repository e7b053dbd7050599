import { kept } from '../kept';
import type { Client } from './clients';
import { type MoneyProduct, moveMoney } from './money';

interface Bank {
  id: string;
  name: string;
  account: string;
  /** Who can carry a payment from it: the id by which the app tells banks apart, and a name. */
  carriers: readonly (readonly [id: string, name: string])[];
}

export const payInBanks: readonly Bank[] = [
  {
    id: 'HARBOUR',
    name: 'Harbour Bank',
    account: '50100244821',
    carriers: [
      ['BILL', 'Bill gateway'],
      ['HARBOUR', 'Harbour net banking'],
    ],
  },
  { id: 'MERU', name: 'Meru Bank', account: '31700118402', carriers: [['MERU', 'Meru net banking']] },
  { id: 'INGHOLD', name: 'Orchard Bank', account: '77120004519', carriers: [['INGHOLD', 'Orchard hold']] },
  { id: 'VOSK', name: 'Vale Bank', account: '00871000012960', carriers: [['VOSK', 'Vale hold']] },
];

export const payInBank = (id: string | undefined): Bank | undefined =>
  payInBanks.find((bank) => bank.id === id);

export interface Transfer {
  at: Date;
  reference: string;
  bank: string;
  account: string;
  product: MoneyProduct;
  /** In paise; below 0 for what has left. */
  paise: number;
  how: string;
  /** It had left, and was never paid in. */
  comesBack?: boolean;
  status: 'Successful' | 'Failed' | 'PENDING' | 'CANCELLED' | 'ACCEPTED';
}

/** All that has come and gone, the newest first. */
export const transfersOf = kept((_client: Client): Transfer[] => []);

let lastNumber = 0;
export const newReference = (kind: string, at: Date): string =>
  `${kind}${at.toISOString().slice(2, 10).replaceAll('-', '')}${String(++lastNumber).padStart(4, '0')}`;

/** Writes a transfer down, and moves its money unless it has failed. */
export function transfer(client: Client, entry: Transfer): Transfer {
  transfersOf(client).unshift(entry);
  if (entry.status !== 'Failed') moveMoney(client, entry.product, entry.paise, entry.comesBack);
  return entry;
}

/** Money at a bank that can hold it for the broker, in paise. */
export const bankBalanceOf = kept((_client: Client) => ({ free: 12_431_055, held: 0 }));

export const amountText = (paise: number): string =>
  (paise / 100).toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
