import { numberOf } from '@/core/numbers';
import { productName } from '../../names';
import { groupDigits } from '@/trading/methods/numbers';
import { contractOf } from '../common/shownScrip';
import type { NetPositionRow } from './NetPositionRow';

const signs = { '-1': '−', '0': '', '1': '+' };

const signOf = (value: number): string => signs[String(Math.sign(value)) as keyof typeof signs] ?? '';

/** A gain or loss in rupees as it is read: "+2,220.00". */
export function signed(amount: string, currency = ''): string {
  return signOf(numberOf(amount)) + currency + groupDigits(amount.replace('-', ''));
}

/** The second line of a position: "+100 at 1820.40 · Intraday". */
export function summaryOf({ Net_Qty, Net_Price, Product_Type, ScriptName }: NetPositionRow): string {
  const held =
    Net_Qty === 0
      ? 'Closed'
      : `${signOf(Net_Qty)}${groupDigits(Math.abs(Net_Qty))} at ${groupDigits(Net_Price)}`;
  return [held, contractOf(ScriptName), productName(Product_Type)].filter(Boolean).join(' · ');
}
