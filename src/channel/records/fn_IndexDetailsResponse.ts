/** The day's figures of one index, as received. */
export class fn_IndexDetailsResponse {
  SegmentId?: string;
  IndexName?: string;
  IndexValue?: string;
  HighPrice?: string;
  LowPrice?: string;
  OpenPrice?: string;
  ClosePrice?: string;
  LifeTimeHighPrice?: string;
  LifeTimeLowPrice?: string;
  /** In lakhs. */
  MarketCapitalizationInLacs?: string;
  PercNetChange?: string;
}
