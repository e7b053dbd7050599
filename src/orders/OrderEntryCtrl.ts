import { menuController } from '@ionic/vue';
import { computed } from 'vue';
import type { DepthLevel } from '@/channel/records/fn_BestFiveResponse';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { brokerDay } from '@/core/newDay';
import { numberOf } from '@/core/numbers';
import { isUnread } from '@/core/readNumber';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { type ModalDialog, openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { TakenPrice } from '@/market/ctrlMarketDepth';
import { Device } from '@/platform/Device';
import { expiryNotice, hasExpired } from '@/trading/hasExpired';
import { fn_OrderEntryViewModel, type OrderScreen } from './fn_OrderEntryViewModel';
import { changesOf } from './orderEntry/changes';
import { type Confirmation, describeOrder } from './orderEntry/confirmation';
import { priceText } from './orderEntry/entries';
import { type CheckedField, type FieldErrors, fieldErrors } from './orderEntry/fieldErrors';
import { decimalsOf } from './orderEntry/form';
import { cutOffPrice } from './orderEntry/offerForSale';
import { startsAtMarket } from './orderEntry/orderKinds';
import { valueText } from './orderEntry/orderValue';

function cached<Value>(work: () => Value): () => Value {
  const value = computed(work);
  return () => value.value;
}

const menuId = '1500';
const aboveTheApp = 150;

/** The screen of one order: fills the form with what another screen handed over, and opens its dialogs. */
export class OrderEntryCtrl extends ScreenModel implements ScreenController, OrderScreen {
  OEMenuTitle = '';
  OrderModel: fn_OrderEntryViewModel | null = null;
  confirmation: Confirmation | null = null;
  /** Of a booked order: what the client is asked to confirm. */
  changes: ReturnType<typeof changesOf> = [];
  /** Fields that the client has been in: only there a fault is one, until the order is to go on. */
  private touched = new Set<CheckedField>();
  private wasReviewed = false;
  /** Until when an order can stand changes with it. */
  private day = brokerDay();
  private dayNews = '';
  modal: ModalDialog | undefined;
  DPmodal: ModalDialog | undefined;
  private releaseBackKey = () => {};

  entering(): void {
    this.OEMenuTitle = Global.objMenuDisplayNames[menuId] || 'Order Entry';
    this.wasReviewed = false;
    this.touched.clear();
    this.day = brokerDay();
    this.dayNews = Global.pubsub.subscribe('NewDay', () => {
      this.day = brokerDay();
      this.touch('Days');
      // The form would show the prices of whatever has its token now.
      const { Scrip } = this.OrderModel ?? {};
      if (Scrip && hasExpired(Scrip)) this.leaveWithout(expiryNotice(Scrip));
    });
    void menuController.swipeGesture(false);
    this.releaseBackKey = Device.backKey.register(() => this.goback(), aboveTheApp, { onEscape: true });
    this.modal = ViewGlobal.ModalDialog.fromTemplateUrl('OrderConfirmation', {
      scope: this,
      onHidden: () => {
        if (!this.OrderModel) return;
        this.OrderModel.canConfirm = false;
        // What is asked before the order goes out stops it then.
        this.OrderModel.dropReview();
      },
    });
    this.DPmodal = ViewGlobal.ModalDialog.fromTemplateUrl('DPAutoHold', {
      scope: this,
      // A hold that is still on its way opens no confirmation then.
      onHidden: () => this.OrderModel?.dropReview(),
    });
    const handOver = ViewGlobal.SharedObject;
    if (typeof handOver === 'string' && handOver !== '') this.openForm(handOver);
    else this.leaveWithout('Choose a scrip first, then buy or sell it.');
    // A later visit must not find this order.
    ViewGlobal.SharedObject = null;
  }

  private openForm(handOver: string): void {
    const form = new fn_OrderEntryViewModel(this);
    try {
      form.PopulateOE(handOver);
      form.IsAtMarket = startsAtMarket(form);
      this.OrderModel = form;
    } catch (error) {
      form.DestroyView();
      logFailure(error, 'PopulateOE', 'ctrl_OrderEntry');
      this.leaveWithout('You can not place orders for this scrip.');
    }
  }

  private leaveWithout(reason: string): void {
    Global.Popup.showAlert(this.OEMenuTitle, reason);
    ViewGlobal.Timeout(() => this.goback());
  }

  leaving(): void {
    void menuController.swipeGesture(true);
    this.releaseBackKey();
    Global.pubsub.unsubscribe(this.dayNews);
    this.modal?.remove();
    this.DPmodal?.remove();
    this.OrderModel?.DestroyView();
    this.OrderModel = null;
  }

  /** Behind an order that a login led to lies the login, which is no place to go back to. */
  goback(): void {
    const { State, viewHistory } = ViewGlobal;
    if (viewHistory.previous() === constants.C_S_STATE_NAME_LOGIN)
      State.go(constants.C_S_STATE_NAME_MARKET_MAIN);
    else viewHistory.back();
  }

  noCallBackBannedScript(): void {
    ViewGlobal.viewHistory.back();
  }

  /** Decimals that the price fields take. */
  get decimalPlaces(): number {
    return this.OrderModel?.Precision ?? 2;
  }

  touch(field: CheckedField): void {
    this.touched.add(field);
  }

  /** Every field asks; the exchange's rules run once for all. */
  private allErrors = cached(() =>
    // A session may end while its form is on show.
    this.day && this.OrderModel && Global.ExchManager ? fieldErrors(this.OrderModel) : {},
  );

  get shownErrors(): FieldErrors {
    const errors = Object.entries(this.allErrors()) as [CheckedField, string][];
    return Object.fromEntries(errors.filter(([field]) => this.wasReviewed || this.touched.has(field)));
  }

  get orderValue(): string {
    const form = this.OrderModel;
    if (!form) return '';
    if (isUnread(form.SelPrice)) return '–';
    const price = numberOf(form.SelPrice) || cutOffPrice(form);
    return valueText(form, price || form.MPLTP, form.SelQty, price === 0) || '–';
  }

  OnOpertnChange(sells: boolean): void {
    this.OrderModel?.OnOperationChange(sells);
  }

  /** On to the confirmation, unless the order has faults: then it gives true, and the fields show them. */
  review(): boolean {
    const form = this.OrderModel;
    // The second tap of a double tap asks nothing again.
    const isAnswering = openDialogs.some(({ visible }) => visible);
    if (!form || form.isQuantityCorrected || isAnswering) return false;
    this.wasReviewed = true;
    this.day = brokerDay();
    const hasFaults = Object.keys(this.allErrors()).length > 0;
    if (!hasFaults) form.reviewOnce();
    return hasFaults;
  }

  openModal(): void {
    const form = this.OrderModel;
    if (!form) return;
    this.confirmation = describeOrder(form);
    this.changes = changesOf(form);
    form.canConfirm = true;
    this.modal?.show();
  }

  closeModal(): void {
    this.modal?.hide();
  }

  openDPModal(): void {
    this.DPmodal?.show();
  }

  closeDPModal(): void {
    this.DPmodal?.hide();
  }

  /** Of a level of the market depth: the price at which the order would trade, if it can have one. */
  get takenPrice(): TakenPrice | undefined {
    if (!this.OrderModel?.hasPrice) return undefined;
    return this.OrderModel.SelOperation === constants.C_S_ORDER_BUY_TEXT ? 'sAsk' : 'sBid';
  }

  SendPriceToTextBox(level: DepthLevel, position: number): void {
    const form = this.OrderModel;
    if (!form || level.RowIndex !== position) return;
    Global.MarketDepthHandler?.close();
    // The confirmation would tell a price at which the order is not sent.
    if (!this.takenPrice) return;
    form.dropReview();
    const price = level[this.takenPrice];
    form.IsPopulatePrice = form.IsAtMarket = false;
    form.SelPrice = priceText(numberOf(price), decimalsOf(form));
    form.SelPriceOnLostFocus();
  }
}

logFailures(OrderEntryCtrl, 'ctrl_OrderEntry');
