import type { fn_MostActiveScrip } from './fn_MostActiveScrip';

export class fn_MostActiveResponse {
  SegmentId?: string;
  NoOfRecords?: string;
  MarketType?: number;
  /** From a socket all rows, from the web service those ranked by value. */
  MostActiveData: fn_MostActiveScrip[] = [];
  MostActiveDataVolume: fn_MostActiveScrip[] = [];
  /** "2" by value, "1" by volume; from a socket a number. */
  Mode?: string | number;
}
