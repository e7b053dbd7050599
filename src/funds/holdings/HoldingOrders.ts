import { isSameScrip } from '@/channel/ScripMap';
import { C_S_STATE_NAME_SV, C_V_STOCKVIEW_PAGENO } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { isLoginAllowed } from '@/core/permissions';
import { Questions } from '@/core/Questions';
import { positional } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ProcessQuote } from '@/market/rowActions';
import { readScripRecord } from '@/trading/contracts/readScripRecord';
import { openOrder, type Side } from '@/trading/openOrder';
import { refuseOffline } from '@/core/refuseOffline';
import { requestHead } from '../requestHead';
import { whileBusy } from '@/core/whileBusy';
import type { View } from './figures';
import { type Holding, nameOf, type Source } from './holding';
import { buyOffers, type HoldingOrderOffer, sellOffers, soldFrom } from './offers';

/** Starts orders and quotes from holdings; where several exchanges are possible, the client chooses one. */
export class HoldingOrders extends ScreenModel {
  CombineViewSellList: HoldingOrderOffer[] = [];
  selOptionSelected: HoldingOrderOffer | undefined;
  ordType: Side = 'SELL';
  /** The holding that the choice is about. */
  scripName = '';
  private questions = new Questions();
  /** Whoever closes it without waiting for the scrip wants no order any more. */
  private choice = new ScreenPopup('templates/StockViewSellOptions', () => this.questions.drop());

  /** The quote is that of the first exchange. */
  CombinedViewQuoteClicked(holding: Holding): void {
    const [first] = buyOffers(holding);
    if (!first) return Global.Popup.showAlert('', 'Quote not available');
    void this.withScrip(first, ProcessQuote);
  }

  /** Receivable and today's shares are bought on the first exchange, without a question. */
  buy(holding: Holding, view: View): void {
    this.offer('BUY', holding, view === 'SAR' ? buyOffers(holding).slice(0, 1) : buyOffers(holding));
  }

  sell(holding: Holding, view: View, from: readonly Source[] = soldFrom(view)): void {
    const offers = sellOffers(holding, from);
    if (view !== 'SAR') return this.offer('SELL', holding, offers);
    const possible = offers.filter(({ Quantity }) => Quantity > 0);
    if (possible.length > 0) this.offer('SELL', holding, possible);
    else Global.Popup.showAlert('Stock View', 'Quantity not available');
  }

  OpenOrderEntry(offer: HoldingOrderOffer, side: Side): void {
    if (side === 'SELL' && !(offer.Quantity > 0)) {
      return Global.Popup.showAlert('Order Error!', 'Free Quantity not available.');
    }
    void this.withScrip(offer, (scrip) => {
      if (!isLoginAllowed(scrip.ScripDet.MktSegId)) return;
      ViewGlobal.LastVisitedMenu.push(C_S_STATE_NAME_SV);
      const sold = { quantity: offer.Quantity, product: Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT };
      const terms = side === 'SELL' ? sold : { quantity: scrip.MarketLot };
      const lastPrice = isSameScrip(scrip.ScripDet, offer) ? offer.LTP : '';
      void openOrder({ side, scrip, ...terms, from: C_V_STOCKVIEW_PAGENO, lastPrice });
    });
  }

  DialogClose(): void {
    this.choice.close();
  }

  /** The screen is left. */
  release(): void {
    this.questions.drop();
    this.DialogClose();
  }

  private offer(side: Side, holding: Holding, offers: HoldingOrderOffer[]): void {
    // What was tapped before is not wanted any more.
    this.questions.drop();
    const [first] = offers;
    // Without an exchange there is no segment to trade in, and the client is told so.
    if (!first) return void isLoginAllowed('');
    if (offers.length === 1) return this.OpenOrderEntry(first, side);
    this.ordType = side;
    this.scripName = nameOf(holding);
    this.CombineViewSellList = offers;
    this.selOptionSelected = this.CombineViewSellList[0];
    this.choice.open(this);
  }

  /** A holding knows a name and a token only; an order and a quote need all that there is to a scrip. */
  private async withScrip(offer: HoldingOrderOffer, goOn: (scrip: fn_Scrip) => void): Promise<void> {
    if (refuseOffline('Stock View')) return;
    const text = positional([...requestHead(), offer.ScripName, 'EQUITY', 'CASH', offer.Token]);
    const answer = await whileBusy(
      request('trading', 'GetScripDetailsEmberon', text, {
        signal: this.questions.newest('scrip'),
        read({ ResponseString = '' }) {
          const [record = ''] = ResponseString.split('#');
          return record && readScripRecord(record);
        },
      }),
    );
    if (!answer) return;
    if (answer.reply) {
      this.DialogClose();
      return goOn(answer.reply);
    }
    const reason =
      answer.reply === ''
        ? Global.dMsgMaster.OE109 || 'The scrip could not be found.'
        : 'The details of this scrip could not be loaded. Please try again.';
    Global.Popup.showAlert('Stock View', reason);
  }
}

logFailures(HoldingOrders, 'tr_rpt_StockView');
