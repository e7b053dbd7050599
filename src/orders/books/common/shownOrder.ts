import { numberOf } from '@/core/numbers';
import { groupDigits } from '@/trading/methods/numbers';
import type { StatusStyle } from './rowFacts';

/** "40 of 1,000" while an order waits for more, and its quantity once it is over. */
export function tradedOf(total: number | string, pending: number | string, status: StatusStyle): string {
  const whole = groupDigits(total);
  return status === 'pending' ? `${groupDigits(numberOf(total) - numberOf(pending))} of ${whole}` : whole;
}
