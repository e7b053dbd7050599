import { markRaw, shallowRef } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';

/**
 * One row of a price list. Its prices are plain data, since they change many times a second: whoever shows
 * them sets `draw`, which is called once a frame after a change. Only `Visible` is reactive.
 */
export class fn_MWData {
  LTP = '0.00';
  NetChangeInRs = '0.00';
  /** As shown: "(-1.25%)". */
  PercNetChange = '(0.00%)';
  /** The bare number; empty until a price has come. */
  PercNetChangeRaw = '';
  /** Against the previous close: "mwgridbuy" above, "mwgridsell" below, "mwgridnochg". */
  PercChngDataTrend = 'mwgridnochg';
  OpenPrice = '';
  HighPrice = '';
  LowPrice = '';
  ClosePrice = '0';
  draw?: () => void;
  private band = shallowRef(false);

  constructor(readonly ScripDetail: fn_Scrip) {
    markRaw(this);
  }

  /** The band with the row's actions is open. */
  get Visible(): boolean {
    return this.band.value;
  }

  set Visible(open: boolean) {
    this.band.value = open;
  }
}
