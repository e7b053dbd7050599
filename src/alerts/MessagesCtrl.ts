/*
 * Runs a screen of three message lists, for orders, exchanges and the broker, and reads the one
 * whose tab is on show. The exchange list differs: it is given a function that returns this
 * controller, so the segment and hours chosen here are within its reach at each reading. Leaving
 * releases all three.
 */
import { Global } from '@/core/Global';
import { FetchedList } from '@/core/lists/FetchedList';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { GetExchangeswithMappedSegmentId } from '@/trading/methods/segmentLists';
import { brokerMessages, exchangeMessages, orderMessages } from './messageLists';

const menuId = '1013';

/** What the client's orders, the exchanges and the broker have said. */
export class MessagesCtrl extends ScreenModel implements ScreenController {
  title = '';
  SelSegment = '';
  noOfHours = '1';
  readonly order = new FetchedList(orderMessages);
  readonly exchange = new FetchedList(exchangeMessages(() => this));
  readonly broker = new FetchedList(brokerMessages);
  shownTab: 'order' | 'exchange' | 'broker' = 'order';

  entering(): void {
    this.title = Global.objMenuDisplayNames[menuId] || 'Message Hub';
    // Goes through onSlideMove because the exchange tab needs a segment chosen before its list is
    // read.
    this.onSlideMove(this.shownTab);
  }

  leaving(): void {
    for (const list of [this.order, this.exchange, this.broker]) list.release();
  }

  get exchanges(): { id: string; title: string }[] {
    const allowed = Global.ExchManager?.ExchangeAllowed;
    // Without an exchange manager there are no exchanges to offer, and the list is empty.
    const entries = allowed ? GetExchangeswithMappedSegmentId(allowed) : [];
    return entries.map(({ ExchangeDesc, MappedMarketSegmentId }) => ({
      id: String(MappedMarketSegmentId),
      title: ExchangeDesc,
    }));
  }

  onSlideMove(tab: MessagesCtrl['shownTab']): void {
    this.shownTab = tab;
    if (tab !== 'exchange') return void this[tab].doRefresh();
    // Each move to this tab goes back to the first exchange, whatever was chosen before.
    this.SelSegment = this.exchanges[0]?.id ?? '';
    this.showExchange();
  }

  /** What another exchange has said must not stand under the name of this one. */
  showExchange(): void {
    this.exchange.clear();
    void this.exchange.doRefresh();
  }
}
