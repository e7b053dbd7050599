/*
 * Describes the vendor's reports for KivrenReport: which configured prefix opens the request,
 * which terms follow the client's id, and how the elements of the JSON answer become rows. The
 * descriptions hold no state and send nothing themselves. Reading is lenient towards a missing
 * text field, which becomes an empty string, but a result that is no list throws, and KivrenReport
 * turns that into a failure.
 */
import { today, writeDay } from '@/core/days';
import { amountOf, money, moneyIfAny } from '../report/reading';
import type { Element, KivrenDescription } from './KivrenReport';

/**
 * Worked out at each call and not once at loading, so an app left open past midnight asks for the
 * new day.
 */
const asOn = () => writeDay(today(), 'dd-mm-yyyy');

export interface Balance {
  product: string;
  total: string;
  /** Of cheques that have not been cleared. */
  uncleared: string;
}

/** In the order in which they stand on the screen. */
const products = ['Overall', 'Commodity', 'Currency', 'Capital'];

export const financialBalance: KivrenDescription<Balance> = {
  fileTag: 'ctrl_KivrenBalanceReport',
  report: 'KivrenFinBal',
  // Goes by the fixed product list and not by the answer, so the rows keep the screen's order
  // however the vendor sorts his elements. A product that he leaves out gets no row.
  read: (elements) =>
    products.flatMap((product) => {
      // The product is a key of the element, not a value: { Overall: '99' } is the one for
      // 'Overall'. Where several carry the same key, the last counts.
      const element = elements.findLast((one) => product in one);
      if (!element) return [];
      // Only tells a number from other text; the amount itself is read by money(). '1,250' parses
      // as 1 here, which is enough. For '' or a word both columns show '-', even if the cheques
      // have an amount.
      const isKnown = !Number.isNaN(Number.parseFloat(element[product] ?? ''));
      const [total, uncleared] = isKnown ? [element[product], element.UnClgChq].map(money) : ['-', '-'];
      return [{ product, total: total!, uncleared: uncleared! }];
    }),
};

export interface Margin {
  Exchange: string;
  Date: string;
  Margin: string;
  TotalAmt: string;
}

export const marginBalance: KivrenDescription<Margin> = {
  fileTag: 'ctrl_KivrenBalanceReport',
  report: 'KivrenMarginBal',
  read: (elements) =>
    elements.map((one) => ({
      Exchange: one.Exchange ?? '',
      Date: one.MgnDate ?? '',
      Margin: moneyIfAny(one.InitMargin),
      TotalAmt: moneyIfAny(one.TotalMgn),
    })),
};

/**
 * The keys are the vendor's own spelling, with its spaces, dots and brackets, and must match his
 * answer to the letter. A misspelt one gives no error, just an empty or missing value.
 */
const readShare = (one: Element) => ({
  StockName: one['Scrip Name'] ?? '',
  Value: moneyIfAny(one.Value),
  Qty: one.Stock ?? '',
  Rate: moneyIfAny(one.Rate),
  BenfHolding: one['Holding(Benf)'] ?? '',
  DematMargin: moneyIfAny(one['Demat Margin']),
  ComStock: one['Com Stock'] ?? '',
  MarginStock: one['Margin Stock'] ?? '',
  DPStock: one['Dp.Stock'] ?? '',
  FXFStock: one['FXF Stock'] ?? '',
});
export type KivrenShare = ReturnType<typeof readShare>;

export const demat: KivrenDescription<KivrenShare> = {
  fileTag: 'ctrl_KivrenDemat',
  report: 'KivrenDemat',
  // The order counts: the line ends in '~05-01-2027~ALL~0' on 5 January 2027.
  terms: () => [asOn(), 'ALL', '0'],
  read: (elements) => elements.map(readShare),
};

export interface KivrenEntry {
  Details: string;
  Date: string;
  Credit: string;
  Debit: string;
}

export const ledger: KivrenDescription<KivrenEntry> = {
  fileTag: 'ctrl_KivrenLedger',
  report: 'KivrenFinLedger',
  // A credit is written only when it is above zero, so '0.00' leaves its column blank. A debit is
  // written whatever it is.
  read: (elements) =>
    elements.map((one) => ({
      Details: one.Narration ?? '',
      Date: one.Date ?? '',
      Credit: amountOf(one.Credit) > 0 ? money(one.Credit) : '',
      Debit: money(one.Debit),
    })),
};

const readPosition = (one: Element) => ({
  exchange: one.Product ?? '',
  security: one['Security Name'] ?? '',
  NetQty: one['Net Qty'] ?? '',
  NetValue: moneyIfAny(one['Net Value']),
  PNL: moneyIfAny(one.PL),
});
export type KivrenPosition = ReturnType<typeof readPosition>;

export const openPosition: KivrenDescription<KivrenPosition> = {
  fileTag: 'ctrl_KivrenOpenPosition',
  report: 'KivrenOpenPos',
  terms: () => [asOn(), 'ALL'],
  note: () => `As on ${asOn()}`,
  read: (elements) => elements.map(readPosition),
};
