import { groupDigits, signOf } from '@/trading/methods/numbers';
import { productName } from '../../names';
import { noteOf } from '../common/shownOrder';
import type { NetPositionRow } from './NetPositionRow';

/** What stands below the name of a position: "+100 at 1820.40 · Intraday". */
export function summaryOf({ Net_Qty, Net_Price, Product_Type, ScriptName }: NetPositionRow): string {
  const held =
    Net_Qty === 0
      ? 'Closed'
      : `${signOf(Net_Qty)}${groupDigits(Math.abs(Net_Qty))} at ${groupDigits(Net_Price)}`;
  return noteOf(ScriptName, [held, productName(Product_Type)]);
}
