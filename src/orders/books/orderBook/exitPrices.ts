import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { numberOf } from '@/core/numbers';
import { priceBand } from '@/trading/priceBand';
import type { ExitPrices } from '../common/cancellation';

/** The prices from which the order that leaves a position takes its own; without a price line all are 0. */
export function exitPrices(line: fn_MultiTouchLineResponse | undefined): ExitPrices {
  const [MPLowPr, MPHighPr] = priceBand(line?.DPR);
  return {
    MPLTP: numberOf(line?.LTP),
    MPClosePrice: numberOf(line?.ClosePrice),
    BuyPrice: numberOf(line?.BuyPrice),
    SellPrice: numberOf(line?.SellPrice),
    MPLowPr,
    MPHighPr,
  };
}
