import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { numberOf } from '@/core/numbers';

/** The price at which shares are valued. A scrip that has not traded today still has that of its last day. */
export const lastPriceOf = ({ LTP, ClosePrice }: fn_MultiTouchLineResponse): number =>
  numberOf(LTP) > 0 ? numberOf(LTP) : numberOf(ClosePrice);
