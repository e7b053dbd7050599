/*
 * A plain record with no logic: Scrip starts as null, and the other fields are undefined until a
 * writer sets them.
 */
import type { fn_ScripKey } from '@/core/fn_ScripKey';

/** One trade of the ticker. */
export class fn_TradeTickerResponse {
  Scrip: fn_ScripKey | null = null;
  Exchange?: string;
  LUT?: string;
  Symbol?: string;
  LTP?: string;
  BuyPrice?: string;
  SellPrice?: string;
  OrderSide?: string;
  LTQ?: string;
  Volume?: string;
  DecimalLocator?: number;
  ATP?: string;
  BuySell?: string;
}
