/*
 * Builds the quote's model from the handed-over scrip on entering and takes it down on leaving.
 * Two things outlast a visit: the last tab, kept in this module, and the last prices, kept in
 * `seenPrices` under the scrip.
 */
import { toRaw } from 'vue';
import { C_S_MENU_QUOTE_DETAILS, C_S_STATE_NAME_QD } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { logFailures } from '@/core/logFailures';
import { handedOverTo } from '@/core/openScreen';
import type { ScreenController } from '@/core/ScreenModel';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { seenPrices } from '../rowActions';
import { fn_BestFiveModel } from './fn_BestFiveModel';
import type { QuoteTab } from './quoteTabs';

/** Where the client was when the quote was left. */
let lastTab: QuoteTab | undefined;

/** The quote of the scrip that was handed over; each visit starts anew, on the tab that the client comes back to. */
export class QuoteDetailsCtrl extends TitledScreen implements ScreenController {
  QuoteDetailsModel: fn_BestFiveModel | null = null;
  protected readonly menuId = C_S_MENU_QUOTE_DETAILS;
  protected readonly ownTitle = 'Quote Details';

  override entering(): void {
    super.entering();
    Device.orientation.lockPortrait();
    const isBack = ViewGlobal.LastVisitedMenuData.ContainsKey(C_S_STATE_NAME_QD);
    const scrip = handedOverTo<fn_Scrip>(C_S_STATE_NAME_QD);
    // Without a scrip that has its `ScripDet` there is no model. The prices are looked up by the
    // raw object, since a reactive proxy of the same scrip would be another key.
    this.QuoteDetailsModel = scrip?.ScripDet
      ? new fn_BestFiveModel(scrip, seenPrices.get(toRaw(scrip)), isBack ? lastTab : undefined)
      : null;
  }

  leaving(): void {
    const { QuoteDetailsModel: quote } = this;
    // Leaving without a quote clears the remembered tab.
    lastTab = quote?.tab;
    // `seen` is undefined without a price of today, and then the entry from an earlier visit
    // stays.
    if (quote?.live.seen) seenPrices.set(toRaw(quote.UIScripObject), quote.live.seen);
    quote?.DestroyView();
    this.QuoteDetailsModel = null;
  }
}

logFailures(QuoteDetailsCtrl, 'ctrl_QuoteDetails');
