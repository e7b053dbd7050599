import { C_S_PGPRODUCTCODE_IPO, C_S_PGPRODUCTCODE_MF } from '@/core/constants/payments';
import { Global } from '@/core/Global';
import { type Answer, request, type WebServiceResponse } from '@/core/request';
import { asReceived, requestHead } from '../requestHead';
import { whileBusy } from '@/core/whileBusy';

export interface ProductRow {
  sProductId: string | number;
  sProductName: string;
}

export interface BankRow {
  sMasterBankId: string;
  sBankName: string;
  /** 0 marks a row that is no bank. */
  sProductId?: string | number;
}

export interface AccountRow {
  sAccountNo: string;
  /** The account's number and the client's at the bank, joined by "#^#". */
  sAccountNoCustId: string;
}

/** The lists of the payment service begin with such a row, by whose name it is known that nothing is chosen. */
const noProduct = 'Select Product';
const noBank = 'Select Bank';
export const noAccount = 'Select Bank Account';

export const bankPlaceholder: BankRow = { sMasterBankId: noBank, sBankName: noBank, sProductId: '0' };
export const accountPlaceholder: AccountRow = { sAccountNo: noAccount, sAccountNoCustId: noAccount };

export const isProduct = (row: ProductRow | undefined): row is ProductRow =>
  row !== undefined && row.sProductName !== noProduct && String(row.sProductId) !== '0';
export const isBank = (row: BankRow | undefined): row is BankRow =>
  row !== undefined && row.sBankName !== noBank && String(row.sProductId ?? '') !== '0';
export const isAccount = (row: AccountRow | undefined): row is AccountRow =>
  row !== undefined && row.sAccountNo !== noAccount;

const words: Record<string, string | undefined> = {
  [C_S_PGPRODUCTCODE_MF]: 'MutualFund',
  [C_S_PGPRODUCTCODE_IPO]: 'IPO',
};

/** What the broker's pages call a product. */
export const productWord = (productId: string | number, usual = 'KOVA'): string =>
  words[String(productId)] ?? usual;

type Tables = Record<string, unknown[] | undefined>;

/** Most replies of the payment service are tables in JSON. A refusal is no such text. */
export const readTables = <Content = Tables>({ ResponseString = '' }: WebServiceResponse): Content =>
  JSON.parse(ResponseString) as Content;

/** Asks the payment service in the client's name; the app is busy till it answers. */
export const askPayments = <Reply>(
  method: string,
  fields: readonly unknown[],
  signal: AbortSignal,
  read: (reply: WebServiceResponse) => Reply,
): Promise<Answer<Reply> | undefined> =>
  whileBusy(request('payments', method, asReceived([...requestHead(), ...fields]), { signal, read }));

/** The bank and the account that the client uses mostly; empty where there are none. */
export interface Defaults {
  bankId: string;
  account: string;
}

interface BankTables {
  Table1?: BankRow[];
  Table2?: { PGDefaultBank?: string }[];
}

/** The banks of a product. The service gives other ones when it is told how the client pays. */
export function loadBanks(
  productId: string | number,
  signal: AbortSignal,
  option?: string,
): Promise<Answer<{ banks: BankRow[]; defaults: Defaults }> | undefined> {
  const fields = option === undefined ? [productId] : [productId, option];
  return askPayments('GetBankListForSelectedProduct', fields, signal, (reply) => {
    const { Table1 = [], Table2 = [] } = readTables<BankTables>(reply);
    const [bankId = '', account = ''] = (Table2[0]?.PGDefaultBank ?? '').split('|');
    return { banks: Table1, defaults: { bankId, account } };
  });
}

/** The client's accounts at a bank; the placeholder alone, and a notice, when the bank refuses to tell. */
export async function loadAccounts(
  productId: string | number,
  bankId: string,
  signal: AbortSignal,
  { errorTitle, usualWord }: { errorTitle: string; usualWord?: string },
): Promise<Answer<AccountRow[]> | undefined> {
  const fields = [productId, bankId, productWord(productId, usualWord)];
  const answer = await askPayments('GetBankAccountList', fields, signal, (reply) =>
    reply.ResponseStatus
      ? { accounts: readTables<{ Table1?: AccountRow[] }>(reply).Table1 ?? [] }
      : { refusal: reply.ResponseString },
  );
  if (!answer?.reply) return answer;
  const { accounts, refusal } = answer.reply;
  if (accounts) return { reply: accounts };
  Global.Popup.showAlert(errorTitle, refusal || 'Your bank does not tell your accounts.');
  return { reply: [accountPlaceholder] };
}
