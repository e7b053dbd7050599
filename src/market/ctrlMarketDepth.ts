import { LiveDepth } from '@/channel/LiveDepth';
import {
  type DepthLevel,
  emptyLevels,
  type fn_BestFiveResponse,
  withLevels,
} from '@/channel/records/fn_BestFiveResponse';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ScreenPopup } from '@/core/services/ScreenPopup';

/** The price of a level that a tap on it takes into an order. */
export type TakenPrice = 'sBid' | 'sAsk';

/** The market depth of one scrip, live in a popup as long as that is open, or beside what it is used for. */
export class ctrlMarketDepth extends ScreenModel {
  ScripObj: fn_Scrip | null = null;
  B5Data = emptyLevels('-');
  TotalBidQty: string | number = 0;
  TotalAskQty: string | number = 0;
  taken: TakenPrice | undefined;
  private depth = new LiveDepth((depth) => this.ProcessBestFiveResponse(depth));
  private popup = new ScreenPopup('templates/MarketDepth', () => this.Unregister());

  /** `SendPriceToTextBox` of the host screen takes a tapped level and its position, from 0. */
  constructor(readonly SendPriceToTextBox?: (level: DepthLevel, position: number) => void) {
    super();
  }

  /** Only clients see how many orders stand at a price. */
  get BuyerSellerCss(): 'shown' | 'hidden' {
    return ViewGlobal.RootScope.IsLoggedIn ? 'shown' : 'hidden';
  }

  ShowPopUpForMarketDepth(scrip: fn_Scrip, taken?: TakenPrice): void {
    this.popup.close();
    this.taken = taken;
    this.follow(scrip);
    this.popup.open(this);
    Global.MarketDepthHandler = this.popup;
  }

  /** Keeps the depth of a scrip live, wherever it is shown, until `Unregister`. */
  follow(scrip: fn_Scrip): void {
    this.fnGetEmptyBestFiveData();
    this.ScripObj = scrip;
    this.depth.follow(scrip);
  }

  closeModal(): void {
    this.popup.close();
  }

  /** An old price, or that of another scrip, must never be taken into an order. */
  private fnGetEmptyBestFiveData(): void {
    this.B5Data = emptyLevels('-');
    this.TotalBidQty = 0;
    this.TotalAskQty = 0;
  }

  private ProcessBestFiveResponse({ BestFiveData, TotBuyQty, TotSellQty }: fn_BestFiveResponse): void {
    this.B5Data = withLevels(this.B5Data, BestFiveData);
    this.TotalBidQty = TotBuyQty ?? '';
    this.TotalAskQty = TotSellQty ?? '';
  }

  Unregister(): void {
    this.depth.release();
  }
}

logFailures(ctrlMarketDepth, 'app');
