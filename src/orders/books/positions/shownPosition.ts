import { none, orNone } from '@/core/texts';
import { groupDigits, signOf } from '@/trading/methods/numbers';
import { productName } from '../../names';
import { noteOf } from '../common/shownOrder';
import type { NetPositionRow } from './NetPositionRow';

export const quantityOf = ({ Net_Qty }: NetPositionRow): string =>
  Number.isNaN(Net_Qty) ? none : signOf(Net_Qty) + groupDigits(Math.abs(Net_Qty));

/** What stands below the name of a position: "+100 at 1820.40 · Intraday". */
export function summaryOf(row: NetPositionRow): string {
  const held = row.Net_Qty === 0 ? 'Closed' : `${quantityOf(row)} at ${groupDigits(orNone(row.Net_Price))}`;
  return noteOf(row.ScriptName, [held, productName(row.Product_Type)]);
}
