import { LivePrices } from '@/channel/LivePrices';
import { priceRequest } from '@/channel/priceRequests';
import type { fn_IndexInfoResponse } from '@/channel/records/fn_IndexInfoResponse';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { subscribe } from '@/channel/RequestStore';
import { configuredMilliseconds } from '@/core/configuredTimes';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { FormatValue } from '@/core/texts';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { GetChangeInRs } from '@/trading/methods/changes';

/** The last price of a scrip or an index and its change since the previous close, live. */
export class LiveHeader extends ScreenModel {
  LiveLTP = '';
  LiveChangeInRupees = '';
  LiveNetChangePercentage = '';
  /** "mwgridbuy" above the previous close, "mwgridsell" below, "mwgridnochg" at it. */
  LivePercChngDataTrend = '';
  ClosePrice: string | number = '';
  private prices = new LivePrices((price) => this.ReceiveMWResponse(price));
  private stopIndex = () => {};

  follow(scrip: fn_Scrip): void {
    this.release();
    // Guests ask for an index by a message of its own.
    if (scrip.isIndex && !Global.User.QCToken) this.stopIndex = this.followIndex(scrip);
    else this.prices.follow([scrip.ScripDet]);
  }

  release(): void {
    this.prices.release();
    this.stopIndex();
  }

  private ReceiveMWResponse({ LTP, ClosePrice, PriceFormat }: fn_MultiTouchLineResponse): void {
    this.show(LTP, ClosePrice, PriceFormat);
  }

  private followIndex(scrip: fn_Scrip): () => void {
    const token = Global.pubsub.subscribe<fn_IndexInfoResponse>('INDEXINFORES', (_topic, index) =>
      this.HandleIndexResponse(index, scrip),
    );
    const ask = () => {
      const request = priceRequest(subscribe, [scrip.ScripDet]);
      request.BypassRequestStore = true;
      ViewGlobal.MarketDataService.sendIndexInfoRequest(request);
    };
    ask();
    const timer = setInterval(ask, configuredMilliseconds('AUTOREFRESH_TIMER_VALUE'));
    return () => {
      clearInterval(timer);
      Global.pubsub.unsubscribe(token);
      this.stopIndex = () => {};
    };
  }

  private HandleIndexResponse(index: fn_IndexInfoResponse, { ScripDet, Symbol }: fn_Scrip): void {
    const isOwn =
      Number(index.Scrip.MktSegId) === Number(ScripDet.MktSegId) &&
      String(index.Scrip.Token) === String(ScripDet.Token);
    const decimals = Symbol.toUpperCase() === 'INDIA VIX' ? 4 : 2;
    if (isOwn) this.show(index.IndexValue, index.ClosingIndexValue, decimals);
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
