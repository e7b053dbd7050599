/*
 * Drives the entry screen of an order for several contracts. Entering registers the back key,
 * prepares two dialogs and listens for a new day, then builds a form from what the former screen
 * left in ViewGlobal.SharedObject. The form receives this controller as its screen. A look-up
 * starts in openSymbolSearch and ends in closeModal, with the chosen leg remembered between the
 * two. Leaving gives back what entering took.
 */
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { fn_MultiLegOEModel, type MultiLegScreen } from './fn_MultiLegOEModel';
import type { LegNumber } from './Leg';
import { LegSearch } from './LegSearch';
import type { Form } from './OrderContracts';

const menuId = '1021';
const aboveTheApp = 150;

/** The screen of an order for several contracts: opens it, its look-up and its confirmation. */
export class MultiLegOECtrl extends ScreenModel implements ScreenController, MultiLegScreen {
  PageTitleMultiLegOE = '';
  MultiLegOEModel: fn_MultiLegOEModel | undefined;
  /** The search of the leg that is being chosen. */
  LookUpData: LegSearch | undefined;
  /**
   * Kept from the opening of the look-up until the tap, which brings a contract but not the place
   * it is meant for.
   */
  private selLeg: LegNumber = 1;
  private OrdConfirmModal: ModalDialog | undefined;
  private ModelExpandView: ModalDialog | undefined;
  private releaseBackKey = () => {};
  private dayNews = '';

  entering(): void {
    this.PageTitleMultiLegOE = Global.objMenuDisplayNames[menuId] || 'Multi-leg order';
    this.releaseBackKey = Device.backKey.register(() => this.goback(), aboveTheApp, { onEscape: true });
    this.OrdConfirmModal = ViewGlobal.ModalDialog.fromTemplateUrl('MultiLegOrderConfirmation', {
      scope: this,
      // However the dialog gets hidden, the form stops being confirmable. There may be no form, as
      // when opening it failed.
      onHidden: () => {
        if (this.MultiLegOEModel) this.MultiLegOEModel.canConfirm = false;
      },
    });
    this.ModelExpandView = ViewGlobal.ModalDialog.fromTemplateUrl('MultilegOEModal', {
      scope: this,
      onHidden: () => this.LookUpData?.search.clear(),
    });
    this.dayNews = Global.pubsub.subscribe('NewDay', () => this.MultiLegOEModel?.dropExpired());
    this.open(ViewGlobal.SharedObject);
    // A later visit must not find this order.
    ViewGlobal.SharedObject = null;
  }

  /** What is no order of any kind opens an empty form. */
  private open(handOver: unknown): void {
    // Held locally until it is filled: a form that fails halfway never becomes the screen's model.
    const form = new fn_MultiLegOEModel(this);
    try {
      if (handOver instanceof fn_MultiLegOrderRequest) form.OrderModification(handOver);
      else form.PopulateOE(typeof handOver === 'string' ? handOver : '');
      this.MultiLegOEModel = form;
    } catch (error) {
      // The field was never set, so leaving() can't reach this form; what it has started must end
      // here.
      form.DestroyView();
      logFailure(error, 'PopulateOE', 'ctrl_MultiLegOE');
      Global.Popup.showAlert(this.PageTitleMultiLegOE, 'You can not place orders for this scrip.');
      // Put off because open() runs inside entering(), which gets to finish first.
      ViewGlobal.Timeout(() => this.goback());
    }
  }

  leaving(): void {
    this.releaseBackKey();
    Global.pubsub.unsubscribe(this.dayNews);
    this.OrdConfirmModal?.remove();
    this.ModelExpandView?.remove();
    this.MultiLegOEModel?.DestroyView();
    this.MultiLegOEModel = undefined;
  }

  goback(): void {
    ViewGlobal.viewHistory.back();
  }

  onSlideMove(index: Form): void {
    this.MultiLegOEModel?.onSlideMove(index);
  }

  /** A spread brings its own legs, and an order that stands keeps its contracts. */
  openSymbolSearch(leg: LegNumber): void {
    const form = this.MultiLegOEModel;
    if (!form || form.ModifyFlag) return;
    form.ResetErrorFields();
    this.selLeg = leg;
    // A contract already in the order sets where the search starts. With leg 1 empty and leg 2 an
    // option, it begins at options in the segment of leg 2; with no contract at all, at equity
    // futures.
    this.LookUpData = new LegSearch(form.isSpread, (form.first ?? form.legs[0])?.scrip);
    this.ModelExpandView?.show();
  }

  /** Takes the contract that was tapped. A refused one leaves the look-up open. */
  closeModal(scrip: fn_Scrip): void {
    if (this.MultiLegOEModel?.onScripSelectLeg(scrip, this.selLeg)) this.HideModelExpandView();
  }

  HideModelExpandView(): void {
    this.ModelExpandView?.hide();
  }

  OpenOrdConfirmModal(): void {
    this.OrdConfirmModal?.show();
  }

  closeOrdConfirmModal(): void {
    this.OrdConfirmModal?.hide();
  }
}

logFailures(MultiLegOECtrl, 'ctrl_MultiLegOE');
