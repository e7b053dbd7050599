/*
 * Puts an order's type and its traded quantity into words for display.
 */
import * as types from '@/core/constants/orderTypes';
import { numberOf } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import type { StatusStyle } from './rowStyles';

const kinds: Record<string, string | undefined> = {
  [types.C_S_ORDER_REGULARLOT_TEXT]: 'Limit',
  [types.C_S_ORDER_REGULARLOT_MARKET_TEXT]: 'Market',
  [types.C_S_ORDER_STOPLOSS_TEXT]: 'Stop loss',
  [types.C_S_ORDER_STOPLOSS_MARKET_TEXT]: 'Stop loss market',
};

/**
 * The type is trimmed for the lookup only; one that is not listed is shown as it came.
 */
export const kindOf = (orderType: string): string => kinds[orderType.trim()] ?? orderType;

/** "40 of 1,000" while an order waits for more, and its quantity once it is over. */
export function tradedOf(total: number | string, pending: number | string, status: StatusStyle): string {
  // With a total of 1000 and 960 pending, 1000 - 960 gives "40 of 1,000"; any other status gives
  // "1,000".
  const whole = groupDigits(total);
  return status === 'pending' ? `${groupDigits(numberOf(total) - numberOf(pending))} of ${whole}` : whole;
}
