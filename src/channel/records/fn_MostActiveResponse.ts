import type { fn_MostActiveScrip } from './fn_MostActiveScrip';

export class fn_MostActiveResponse {
  SegmentId?: string;
  NoOfRecords?: string;
  MarketType?: number;
  /** All rows, whatever they are ranked by. */
  MostActiveData: fn_MostActiveScrip[] = [];
  MostActiveDataVolume: fn_MostActiveScrip[] = [];
  /** 2 by value, 1 by volume; only a socket's list says it. */
  Mode?: number;
}
