import { fn_Scrip } from '@/core/fn_Scrip';

/** One row of a list of gainers or losers. */
export class fn_TopGainerScrip {
  ScripDetail = new fn_Scrip();
  /** "+" a gainer, "-" a loser. */
  ChangeMarketIndicator?: string;
  PrevClosePrice?: string;
  PercentChanged?: string;
  TradedPrice?: string;
  NetChangeInRs?: string;
  Volume?: string;
  PriceFormat?: number;
}
