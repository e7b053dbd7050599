/*
 * Tells screens how to read the vendor's records of what institutions buy and sell. Two
 * descriptions name the fields of a day's figures, in shares and in debt, and a set of list
 * columns reads the domestic records directly. The amounts of these columns go through one
 * conversion to two decimals, which leaves an unreadable one empty.
 */
import type { Dictionary } from '@/core/Global';
import { rewriteDay } from '@/core/days';
import { fixedDecimals, ungrouped } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import type { Column } from '../list/columns';

/** Crores of rupees; what is no number reads empty. */
export function crores(value: string | undefined): string {
  // Number('') would be 0, so an empty text is made NaN first and is not shown as an amount of
  // nothing.
  const amount = Number(ungrouped(value) || NaN);
  return Number.isNaN(amount) ? '' : fixedDecimals(amount, 2);
}

/** A figure of a day: in shares, in debt, and whether it is a gain or a loss. */
interface ActivityLine {
  caption: string;
  /**
   * The name of the record's field, not the amount itself.
   */
  equity: string;
  debt: string;
  net?: boolean;
  /** The one that the day is about. */
  leads?: boolean;
}

export interface ActivityKind {
  date: string;
  lines: ActivityLine[];
}

export const foreignActivity: ActivityKind = {
  date: 'FIIDate',
  lines: [
    { caption: 'Gross Purchase', equity: 'EquityGrossPurchase', debt: 'DebtGrossPurchase' },
    { caption: 'Gross Sales', equity: 'EquityGrossSales', debt: 'DebtGrossSales' },
    {
      caption: 'Net Investment',
      equity: 'EquityNetInvestment',
      debt: 'DebtNetInvestment',
      net: true,
      leads: true,
    },
    {
      caption: 'Cumulative Net Investment',
      equity: 'EquityCumulativeNetInvestment',
      debt: 'DebtCumulativeNetInvestment',
      net: true,
    },
  ],
};

/**
 * The fields for sales end in "Sale" here and in "Sales" above, so the two kinds cannot share
 * their lines.
 */
export const fundActivity: ActivityKind = {
  date: 'TransactionDate',
  lines: [
    { caption: 'Gross Purchase', equity: 'EquityGrossPurchase', debt: 'DebtGrossPurchase' },
    { caption: 'Gross Sales', equity: 'EquityGrossSale', debt: 'DebtGrossSale' },
    {
      caption: 'Net Purchase',
      equity: 'EquityNetPurchaseSales',
      debt: 'DebtNetPurchaseSales',
      net: true,
      leads: true,
    },
  ],
};

const value = (caption: string, name: string): Column<Dictionary> => ({
  caption,
  value: (row) => groupDigits(crores(row[name])),
});

/**
 * The net value is not grouped here: as a gain it gets its sign and its commas when it is drawn.
 */
export const domesticColumns: Column<Dictionary>[] = [
  { caption: 'Date', value: (row) => rewriteDay(row.tr_date), place: 'headline' },
  { ...value('Buy value', 'buy_value'), place: 'note', align: 'end', prefix: 'Buy' },
  { ...value('Sell value', 'sell_value'), place: 'state', prefix: 'Sell' },
  { caption: 'Net value', value: (row) => crores(row.net_value), place: 'value', gain: true },
];
