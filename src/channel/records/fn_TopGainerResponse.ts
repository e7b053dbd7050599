import type { fn_TopGainerScrip } from './fn_TopGainerScrip';

export class fn_TopGainerResponse {
  SegmentId?: string;
  NoOfRecords?: string;
  MarketType?: number;
  /** From a socket all rows, from the web service the gainers. */
  TopGainerData: fn_TopGainerScrip[] = [];
  TopLoserData: fn_TopGainerScrip[] = [];
  /** "1" gainers, "2" losers. */
  ResponseType?: string;
}
