import {
  C_S_STATE_NAME_MARKET_MAIN,
  C_S_STATE_NAME_NP,
  C_S_STATE_NAME_OB,
  C_S_STATE_NAME_SV,
} from '@/core/constants';
import { C_S_PRODUCTTYPE_BRACKET_VALUE } from '@/core/constants/products';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import type { TabCode } from './books/orderBook/OrderBookList';
import { isDone, type SentOrder } from './orderState';
import { hasOwnBook } from './resultTexts';
import { enterResult, lastOrder } from './sentOrder';
import { arriveAtResult } from './wayToResult';

const aboveTheApp = 150;

/** Among all orders where that isn't sure: a refused change leaves an order as it was, a bracket order goes on. */
function tabOf(order: SentOrder): TabCode {
  const { outcome, isChange, request, others } = order;
  if (others) return '1';
  if (!isDone(order)) return outcome === 'unknown' ? '0' : '1';
  const isBracket = 'ProductType' in request && request.ProductType === C_S_PRODUCTTYPE_BRACKET_VALUE;
  const isCompleted = outcome === 'refused' ? !isChange : !isBracket;
  return isCompleted ? '2' : '0';
}

/** What became of the order that was sent last. The way back leads past its form, which is done with. */
export class OrderResultCtrl extends ScreenModel implements ScreenController {
  ORMenuTitle = '';
  readonly sent = lastOrder;
  /** Where such an order stands from now on. */
  protected readonly book: string = C_S_STATE_NAME_OB;
  private releaseBackKey = () => {};

  protected get title(): string {
    return Global.objMenuDisplayNames['1506'] || 'Order Result';
  }

  entering(): void {
    ViewGlobal.Progress.hideLoader();
    arriveAtResult();
    enterResult();
    this.ORMenuTitle = this.title;
    this.releaseBackKey = Device.backKey.register(() => this.goBack(), aboveTheApp);
  }

  leaving(): void {
    this.sent.isOnShow = false;
    this.releaseBackKey();
  }

  goBack(): void {
    const screen = ViewGlobal.LastVisitedMenu.pop();
    if (screen === undefined) return ViewGlobal.State.go(C_S_STATE_NAME_MARKET_MAIN);
    ViewGlobal.SharedObject = ViewGlobal.LastVisitedMenuData.removeItem(screen) ?? null;
    ViewGlobal.viewHistory.back(2);
  }

  /** Opens the book where the order stands in it. */
  ordStatus(): void {
    ViewGlobal.SharedObject = this.sent.order && this.placeInBook(this.sent.order);
    ViewGlobal.State.go(this.book);
  }

  protected placeInBook(order: SentOrder): unknown {
    return tabOf(order);
  }

  netPositions(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_NP);
  }

  /** Where it is seen what has become of an order of an earlier day, beside the positions. */
  get placeOfEarlier(): { name: string; screen: string } | undefined {
    const { order } = this.sent;
    if (!order?.isOfEarlierDay) return undefined;
    return hasOwnBook(order)
      ? { name: 'Orders until a date', screen: 'Main.GTDOrderBook' }
      : { name: 'Holdings', screen: C_S_STATE_NAME_SV };
  }

  openPlaceOfEarlier(): void {
    if (this.placeOfEarlier) ViewGlobal.State.go(this.placeOfEarlier.screen);
  }
}
