/** How many companies of a segment traded, rose and fell today. */
export class fn_ExchangeStaticticsResponse {
  MktSegId?: string;
  CompaniesTraded?: string;
  TotalTrades?: string;
  TradesValue?: string;
  TradesVolume?: string;
  Unchanged?: string;
  Declined?: string;
  Advance?: string;
}
