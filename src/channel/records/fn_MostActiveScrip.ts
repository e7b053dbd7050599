import { fn_Scrip } from '@/core/fn_Scrip';

/** One row of a list of the securities that traded most. */
export class fn_MostActiveScrip {
  ScripDetail = new fn_Scrip();
  Volume?: string;
  Value?: string;
  TradedPrice?: string;
  PrevClosePrice?: string;
  /** "+" or "-". */
  MarketIndicator?: string;
  PriceFormat?: number;
}
