import { type Answer, request } from '@/core/request';
import { askPayments, type BankRow, type ProductRow, readTables } from './banksAndAccounts';

/** A mapped bank, a gateway for cards or one for UPI. `sBankId` says who carries the payment. */
export interface CarrierRow {
  sBankId: string;
  sBankName: string;
  /** The product that a gateway for UPI serves. */
  sProductId?: string | number;
}

interface ProductTables {
  Table?: ProductRow[];
  /** Settings of all payments, by position. */
  Table1?: { Value: string }[];
  UPIDetails?: CarrierRow[];
}

/** Positions in the list of payment settings. */
export const paymentSettings = {
  showsCharge: 0,
  daysOfHold: 1,
  leastAmount: 2,
  leastAmountText: 3,
  charge: 4,
  addsCharge: 5,
  pages: 6,
  showsReleasable: 8,
  tellsBalances: 10,
} as const;

export type PaymentSetting = keyof typeof paymentSettings;

type Asked<Reply> = Promise<Answer<Reply> | undefined>;

export const askProducts = (signal: AbortSignal): Asked<ProductTables> =>
  askPayments('GetToBrokerAccountProductList', [], signal, readTables<ProductTables>);

export const isUPIBank = (id: string): boolean => id.startsWith('UPI');

/** The names of the banks from which money can come, and what clients have to know of that. */
export async function askActiveBanks(
  signal: AbortSignal,
): Promise<{ banks: string[]; disclaimer: string } | undefined> {
  const answer = await request('payments', 'GetActiveBanks', '', { signal });
  const { ResponseStatus, ResponseString = '' } = answer?.reply ?? {};
  if (!ResponseStatus) return undefined;
  const [list = '', disclaimer = ''] = ResponseString.split('#');
  const records = list.split('$').map((record) => record.split('|'));
  const banks = records.filter(([id = '', name]) => name && !isUPIBank(id)).map(([, name]) => name!);
  return { banks, disclaimer };
}

const askCarriers = (method: string, fields: readonly unknown[], signal: AbortSignal): Asked<CarrierRow[]> =>
  askPayments(method, fields, signal, (reply) => readTables<{ Table1?: CarrierRow[] }>(reply).Table1 ?? []);

export const askGateways = ({ sProductId }: ProductRow, option: string, signal: AbortSignal) =>
  askCarriers('GetGatewayListForSelectedProduct', [sProductId, option], signal);

export const askMappedBanks = (product: ProductRow, bank: BankRow, signal: AbortSignal) =>
  askCarriers('GetMappedBankListForSelectedBank', [product.sProductId, bank.sMasterBankId], signal);

/** What a bank says in one text, or why it says nothing. */
export async function askBank(
  method: string,
  fields: readonly unknown[],
  signal: AbortSignal,
): Promise<{ text?: string; refusal: string } | undefined> {
  const answer = await askPayments(method, fields, signal, (reply) => reply);
  if (!answer) return undefined;
  const { ResponseStatus, ResponseString = '' } = answer.reply ?? {};
  if (ResponseStatus) return { text: ResponseString, refusal: '' };
  return { refusal: ResponseString || 'The bank gave no answer. Choose it again, or try later.' };
}
