import { Global } from '@/core/Global';
import { amountOf } from '@/core/numbers';

const setting = (kind: 'PERCENTAGE' | 'ABSOLUTE') =>
  amountOf(Global.dConfigMaster[`RESERVE_BLOCK_FROM_ALLOCATION_FUND_SETTINGS_${kind}`]) || 0;

/** What is left of an amount after the larger of the broker's two reserves: a share of it, or whole rupees. */
export function fn_GetTradingReserveBalaceAmount(amount: number): number {
  const share = (setting('PERCENTAGE') * amount) / 100;
  return Math.max(0, amount - Math.max(share, Math.trunc(setting('ABSOLUTE'))));
}
