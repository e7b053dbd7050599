import { kept } from '../kept';
import type { Client } from './clients';

interface DepositoryBank {
  sDPBankId: string;
  sDPBankName: string;
  /** Where it shows shares, and has holds confirmed, on a page of its own. */
  page?: 'over the app' | 'in the browser';
}

export const depositoryBanks: readonly DepositoryBank[] = [
  { sDPBankId: 'HDFC', sDPBankName: 'Harbour Bank Depository' },
  { sDPBankId: 'SHCIL', sDPBankName: 'Brightway Custody' },
  { sDPBankId: 'VOSK', sDPBankName: 'Vale Bank' },
  { sDPBankId: 'UCOHOLDSYNC', sDPBankName: 'Meru Bank', page: 'over the app' },
  { sDPBankId: 'PNB', sDPBankName: 'Orchard Bank', page: 'in the browser' },
];

export const bankNamed = (id: string): DepositoryBank | undefined =>
  depositoryBanks.find(({ sDPBankId }) => sDPBankId === id);

export const depositoryAccounts = ({ userCode }: Client) =>
  depositoryBanks.map(({ sDPBankId }, index) => ({
    sDPBankId,
    ClientBeneficiaryId: `${userCode}000${index + 1}`,
    BeneficiaryId: `IN3000${userCode}${index + 1}`,
  }));

export interface HoldRecord {
  at: Date;
  bank: string;
  symbol: string;
  isin: string;
  quantity: number;
  type: 'Hold' | 'Release';
  failed: boolean;
}

/** Every hold and release of a client, the newest first. */
export const holdsOf = kept((_client: Client): HoldRecord[] => []);
