import type { fn_ScripKey } from '@/core/fn_ScripKey';

/**
 * The live price line of one scrip. Prices are texts ready for display, empty for a price of zero; a quantity
 * of zero is an empty text too. The store updates the record in place, so subscribers see the latest values.
 */
export class fn_MultiTouchLineResponse {
  Scrip?: fn_ScripKey;
  LUT?: string;
  LTP: string | number = 0;
  /** From the previous close, with two decimals. */
  PercNetChange: string | number = 0;
  LTQ: string | number = 0;
  LTT?: string;
  BuyQty: string | number = 0;
  BuyPrice: string | number = 0;
  SellQty: string | number = 0;
  SellPrice: string | number = 0;
  ClosePrice: string | number = 0;
  OpenPrice: string | number = 0;
  HighPrice: string | number = 0;
  LowPrice: string | number = 0;
  OpenInt?: string;
  Volume: string | number = 0;
  ATP: string | number = 0;
  /** For an index: its market capitalisation. */
  TotalBuyQty: string | number = 0;
  TotalSellQty: string | number = 0;
  LifeTimeHigh: string | number = 0;
  LifeTimeLow: string | number = 0;
  DPR?: string;
  NetChangeInRs?: string;
  DecimalLocator = 0;
  HighOpenInt?: string;
  LowOpenInt?: string;
  PercOpenInt = '';
  TER?: string;
  /** Number of decimals of the prices. */
  PriceFormat = 2;
}
