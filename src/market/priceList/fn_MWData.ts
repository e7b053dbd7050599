import { markRaw, shallowRef, type ShallowRef } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';

let lastId = 0;

/**
 * One row of a price list. Its prices are plain data, since they change many times a second: whoever shows
 * them is called once a frame after a change. `Visible`, `AlertColor` and `note` are reactive.
 */
export class fn_MWData {
  readonly id = ++lastId;
  /** Where the row stands in the list's own order. One that was added since comes first. */
  place = -1;
  LTP = '0.00';
  /** The way of the last change: "price-uptrend", "price-downtrend", or "price-normal" when the price rests. */
  PriceChangeCss = 'price-normal';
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
  /** They show the row's prices. */
  readonly viewers = new Set<() => void>();
  private band = shallowRef(false);
  private alertColor: ShallowRef<string>;
  private noted = shallowRef<string>();

  constructor(readonly ScripDetail: fn_Scrip) {
    this.alertColor = shallowRef(ScripDetail.AlertColor);
    markRaw(this);
  }

  /** The band with the row's actions is open. */
  get Visible(): boolean {
    return this.band.value;
  }

  set Visible(open: boolean) {
    this.band.value = open;
  }

  /** The style for the scrip's price alerts. */
  get AlertColor(): string {
    return this.alertColor.value;
  }

  set AlertColor(style: string) {
    this.ScripDetail.AlertColor = this.alertColor.value = style;
  }

  /** What the scrip is listed for; it stands in place of its description. */
  get note(): string | undefined {
    return this.noted.value;
  }

  set note(text: string | undefined) {
    this.noted.value = text;
  }
}
