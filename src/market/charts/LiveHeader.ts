import { LivePrices } from '@/channel/LivePrices';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { FormatValue } from '@/core/texts';
import { ScreenModel } from '@/core/ScreenModel';
import { hasExpired } from '@/trading/hasExpired';
import { GetChangeInRs } from '@/trading/methods/changes';
import { decimalsOfIndex } from '../indices/decimalsOfIndex';

/** The last price of a scrip or an index and its change since the previous close, live. */
export class LiveHeader extends ScreenModel {
  LiveLTP = '';
  LiveChangeInRupees = '';
  LiveNetChangePercentage = '';
  /** "mwgridbuy" above the previous close, "mwgridsell" below, "mwgridnochg" at it. */
  LivePercChngDataTrend = '';
  ClosePrice: string | number = '';
  /** Of an index, whose value comes without the zeros at its end. */
  private decimals: number | undefined;
  /** The broker has prices for all charts that he draws; the market-data vendor may not know the scrip. */
  private prices = new LivePrices(
    ({ LTP, ClosePrice, PriceFormat }) => this.show(LTP, ClosePrice, this.decimals ?? PriceFormat),
    'MTLREQ',
    false,
  );

  follow(scrip: fn_Scrip): void {
    const { isIndex, ScripDet } = scrip;
    this.decimals = isIndex ? decimalsOfIndex(scrip) : undefined;
    this.prices.follow(hasExpired(scrip) ? [] : [{ ...ScripDet, isIndex }]);
  }

  release(): void {
    this.prices.release();
  }

  private show(last: string | number, close: string | number, decimals: number): void {
    this.ClosePrice = close;
    this.LiveLTP = FormatValue(last, decimals);
    [this.LiveChangeInRupees, this.LiveNetChangePercentage, this.LivePercChngDataTrend] = GetChangeInRs(
      last,
      close,
      decimals,
    );
  }
}
