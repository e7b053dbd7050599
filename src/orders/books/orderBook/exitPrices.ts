import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { ExitPrices } from '../shared/cancellation';
import { numberOf } from '../shared/values';

/** The prices from which the order that leaves a position takes its own; without a price line all are 0. */
export function exitPrices(line: fn_MultiTouchLineResponse | undefined): ExitPrices {
  const [lowest, highest] = (line?.DPR ?? '').split('-');
  return {
    MPLTP: numberOf(line?.LTP),
    MPClosePrice: numberOf(line?.ClosePrice),
    BuyPrice: numberOf(line?.BuyPrice),
    SellPrice: numberOf(line?.SellPrice),
    MPLowPr: numberOf(lowest),
    MPHighPr: numberOf(highest),
  };
}
