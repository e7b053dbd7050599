/** Asks for the scrips of a segment that moved most; the prices bound the last traded price. */
export class fn_TopGainerRequest {
  SegmentId?: string | number;
  Series?: string;
  NoOfRecords = '10';
  MarketType: string | number = 0;
  /** Gainers 1, losers 2; of the most active those by volume 1, by value 2. */
  BroadcastReqType?: number;
  MaxValue = '9999999999999';
  MinValue = '0';
}
