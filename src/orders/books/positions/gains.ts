import { keptOfRow } from '@/core/lists/keptOfRow';
import { amountOf, fixedDecimals, numberOf, roundHalfAway } from '@/core/numbers';
import { none } from '@/core/texts';
import { CalculateMTM } from '@/trading/methods/marketToMarket';
import type { NetPositionRow } from './NetPositionRow';

/** What was bought or sold for so much; an empty cell is nothing only where no quantity was. */
const valueOf = (value: string, quantity: string): number =>
  numberOf(quantity) === 0 ? numberOf(value) : amountOf(value);

/** Gives a position its last price and what it has gained at that, as far as both are known. */
export function applyPrice(row: NetPositionRow, LTP: number | string): void {
  const gain = CalculateMTM(
    valueOf(row.Sell_Value, row.Sell_Qty),
    row.Net_Qty,
    numberOf(LTP),
    row.nRegLot,
    row.nGenNum,
    row.nGenDen,
    row.nPriceNum,
    row.nPriceDen,
    valueOf(row.Buy_Value, row.Buy_Qty),
    Number(row.ScriptName.ScripDet.MapMktSegId),
    row.nRefRate,
  );
  row.LTP = String(LTP);
  row.MTM = Number.isNaN(gain) ? none : fixedDecimals(gain, 2);
  row.MTM_Base_CSS = gain < 0 ? 'S-status' : gain > 0 ? 'B-status' : 'N-status';
}

const paise = (rupees: number) => roundHalfAway(rupees * 100);
const gainInPaise = keptOfRow(({ MTM }: NetPositionRow) => paise(numberOf(MTM)));
const bookedInPaise = keptOfRow((row: NetPositionRow) => paise(bookedGain(row)));

/** In whole paise, so that the total is exactly the sum of what the rows show. */
export function sumOfGains(rows: readonly NetPositionRow[]): string {
  return fixedDecimals(rows.reduce((sum, row) => sum + gainInPaise(row), 0) / 100, 2);
}

/** The part of the total that no price can change any more: of what was both bought and sold. */
export function bookedGains(rows: readonly NetPositionRow[]): string {
  return fixedDecimals(rows.reduce((sum, row) => sum + bookedInPaise(row), 0) / 100, 2);
}

function bookedGain(row: NetPositionRow): number {
  if (row.Net_Qty === 0 || row.MTM === none) return numberOf(row.MTM);
  const [bought, sold] = [numberOf(row.Buy_Qty), numberOf(row.Sell_Qty)];
  const closed = Math.min(bought, sold);
  // Without a price the position has no gain yet, so none of it can be booked.
  if (closed === 0 || numberOf(row.LTP) === 0) return 0;
  return (numberOf(row.Sell_Value) / sold - numberOf(row.Buy_Value) / bought) * closed;
}
