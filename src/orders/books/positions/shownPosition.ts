import { numberOf } from '@/core/numbers';
import { none, orNone } from '@/core/texts';
import { groupDigits, signOf } from '@/trading/methods/numbers';
import { productName } from '../../names';
import { noteOf } from '../common/shownOrder';
import type { NetPositionRow } from './NetPositionRow';

export const quantityOf = ({ Net_Qty }: NetPositionRow): string =>
  Number.isNaN(Net_Qty) ? none : signOf(Net_Qty) + groupDigits(Math.abs(Net_Qty));

/** Of a position that was both bought and sold, the net price is the one at which all of that comes out even. */
const atNetPrice = ({ Buy_Qty, Sell_Qty, Net_Price }: NetPositionRow): string =>
  `${numberOf(Buy_Qty) && numberOf(Sell_Qty) ? ', even' : ''} at ${groupDigits(orNone(Net_Price))}`;

/** What stands below the name of a position: "+100 at 1820.40 · Intraday". */
export function summaryOf(row: NetPositionRow): string {
  const held = row.Net_Qty === 0 ? 'Closed' : quantityOf(row) + atNetPrice(row);
  return noteOf(row.ScriptName, [held, productName(row.Product_Type)]);
}
