import { C_S_BOM_BANKID } from '@/core/constants/payments';
import { type Day, writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import { amountOf, fixedDecimals } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import { productWord, type ProductRow } from './banksAndAccounts';
import type { BankKey, BankRule } from './payInRules';

export type Mode = 'HOLD' | 'RELEASE';

/** What the client does with his money: at some banks it is not paid, but held there for the broker. */
export const deeds = {
  PAY: { verb: 'Pay', name: 'payment', done: 'paid' },
  HOLD: { verb: 'Hold', name: 'hold', done: 'held' },
  RELEASE: { verb: 'Release', name: 'release', done: 'released' },
} as const;

/** A payment to the broker that has passed all checks. */
export interface Payment {
  deed: (typeof deeds)[keyof typeof deeds];
  key: BankKey;
  rule: BankRule;
  product: ProductRow;
  /** The name under which the client chose the bank or the gateway. */
  bankName: string;
  /** In rupees, with what the gateway takes for itself. */
  amount: number;
  mode: Mode;
  account: string;
  customer: string;
  brokerCode: string;
  endsOn: Day;
  /** Only for payments by UPI. */
  upiId?: string;
}

/** A payment of which no result was told. */
export interface UnknownPayment extends Pick<Payment, 'deed' | 'amount' | 'bankName'> {
  at: Date;
  /** Who has it: the bank's page, the browser, which doesn't tell, or the broker, who did not answer. */
  where: 'page' | 'browser' | 'broker';
}

/** Amounts are added up in whole paise. */
export const sumOf = (...rupees: (string | number)[]): number =>
  rupees.reduce<number>((sum, amount) => sum + Math.round((amountOf(amount) || 0) * 100), 0) / 100;

export const rupeesText = (amount: number): string => `₹${groupDigits(fixedDecimals(amount, 2))}`;

/** Some banks hold money without being told how much. */
export const unknownText = ({ deed, amount }: Pick<Payment, 'deed' | 'amount'>): string =>
  `It is not known if ${amount > 0 ? rupeesText(amount) : 'your money'} was ${deed.done}`;

/** The address of the broker's payment page, which leads on to the bank's. */
export function paymentAddress(folder: string, payment: Payment): string {
  const { key, rule, product, mode } = payment;
  const { UserId, GroupId, ManagerIP } = Global.User;
  const parameters: [name: string, value: string | number][] = [
    ['BankID', key.bankId],
    ['AgencyID', key.agencyId],
    ['ProductId', product.sProductId],
    ['ProductName', product.sProductName],
    ['Amount', payment.amount],
    ['BankGroupId', key.groupId],
    ['UserID', UserId],
    ['UserGroupID', GroupId],
    ['Product', productWord(product.sProductId)],
    ['ManagerId', ManagerIP],
    ['BankAcctNo', payment.account],
    ['BlockThirdParty', key.blockThirdParty],
    ['BankBrokerCode', payment.brokerCode],
    ['AccCustid', payment.customer],
    ['MappedBankId', key.mappedId],
  ];
  if (payment.upiId !== undefined) parameters.push(['UPIID', payment.upiId]);
  if (rule.parameter) parameters.push([rule.parameter, mode]);
  if (rule.ends) {
    parameters.push(['ExpiryDate', pageDay(payment.endsOn)], ['BankName', payment.bankName]);
  }
  // The broker has asked the others already.
  if (rule.first !== 'validation') parameters.push(['HoldRelease', mode]);
  const query = parameters.map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${folder}ProcessSendData.aspx?${query.join('&')}`;
}

/** "5-1-2027" for the fifth of January. */
const pageDay = (day: Day): string => day.split('-').reverse().map(Number).join('-');

/** "(1/5/2027 to 2/4/2027)". */
export const daysText = (from: Day, to: Day): string =>
  `(${[from, to].map((day) => writeDay(day, 'mm/dd/yyyy').replace(/\b0/g, '')).join(' to ')})`;

const upiInBrowser = 'UPI - RAZORPAY';

/** Their pages don't work inside an app. */
export const opensInBrowser = ({ key, upiId, bankName }: Payment): boolean =>
  upiId === undefined ? key.masterId === C_S_BOM_BANKID : bankName === upiInBrowser;
