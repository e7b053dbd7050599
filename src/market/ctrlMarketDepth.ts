import { toRaw } from 'vue';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import {
  type DepthLevel,
  emptyLevels,
  type fn_BestFiveResponse,
} from '@/channel/records/fn_BestFiveResponse';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ScreenPopup } from '@/core/services/ScreenPopup';

const subscribe = 1;
const unsubscribe = 2;

const identity = ({ MktSegId, Token }: fn_ScripKey) => `${MktSegId}:${Token}`;

/** The price of a level that a tap on it takes into an order. */
export type TakenPrice = 'sBid' | 'sAsk';

/** The market depth of one scrip, live in a popup as long as that is open, or beside what it is used for. */
export class ctrlMarketDepth extends ScreenModel {
  ScripObj: fn_Scrip | null = null;
  B5Data = emptyLevels('-');
  TotalBidQty: string | number = 0;
  TotalAskQty: string | number = 0;
  taken: TakenPrice | undefined;
  private subscription = '';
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
    this.Unregister();
    this.fnGetEmptyBestFiveData();
    this.ScripObj = scrip;
    this.subscription = Global.pubsub.subscribe<fn_BestFiveResponse>('B5RES', (_topic, reply) =>
      this.HandleBestFiveResponse(reply),
    );
    this.SendBest5Request(scrip, subscribe);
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

  private SendBest5Request(scrip: fn_Scrip, operation: number): void {
    const loggedIn = Global.User.QCToken !== '';
    const request = new fn_BestFiveRequest();
    request.Scrip = toRaw(scrip);
    request.OperationType = operation;
    request.ByPassRequestStore = !loggedIn;
    if (loggedIn) Global.pubsub.publish('B5REQ', request);
    else if (operation === subscribe) ViewGlobal.MarketDataService.sendBestFiveRequest(request);
  }

  private HandleBestFiveResponse(reply: fn_BestFiveResponse): void {
    if (!reply.Scrip || !this.ScripObj) return;
    if (identity(reply.Scrip.ScripDet) === identity(this.ScripObj.ScripDet)) {
      this.ProcessBestFiveResponse(reply);
    }
  }

  private ProcessBestFiveResponse({ BestFiveData, TotBuyQty, TotSellQty }: fn_BestFiveResponse): void {
    this.B5Data = this.B5Data.map((row, position) => {
      const level = BestFiveData[position];
      return level?.RowIndex === row.RowIndex ? { ...level } : row;
    });
    this.TotalBidQty = TotBuyQty ?? '';
    this.TotalAskQty = TotSellQty ?? '';
  }

  Unregister(): void {
    if (!this.subscription) return;
    Global.pubsub.unsubscribe(this.subscription);
    this.subscription = '';
    if (this.ScripObj) this.SendBest5Request(this.ScripObj, unsubscribe);
  }
}

logFailures(ctrlMarketDepth, 'app');
