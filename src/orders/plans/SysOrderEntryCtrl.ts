/*
 * Runs the screen on which a plan is made or changed, while the view model holds the form and
 * sends it. The name of the current screen decides which of the two it is, and a handed-over id
 * makes the model load that plan. Changes pass through a check and a confirmation dialog before
 * the model sends them. Leaving ends the model and removes both dialogs.
 */
import { Global } from '@/core/Global';
import { handedOverTo } from '@/core/openScreen';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { fn_EQSipOrderEntryViewModel } from './fn_EQSipOrderEntryViewModel';
import { planBook, planModification } from './planScreens';

const menuId = '7001';

/** Makes a new systematic plan or, where the book has handed one over, changes it. */
export class SysOrderEntryCtrl extends ScreenModel implements ScreenController {
  SysOMMenuTitle = '';
  EQSipOrderModel = new fn_EQSipOrderEntryViewModel();
  eqSIPDisclaimerDetails = '';
  private disclaimer: ModalDialog | undefined;
  private confirmation: ModalDialog | undefined;

  entering(): void {
    const changes = ViewGlobal.State.current.name === planModification;
    // An empty id makes the model treat the form as a new plan.
    const planId = changes ? (handedOverTo<string>(planModification) ?? '') : '';
    this.SysOMMenuTitle = changes
      ? 'Systematic Order Modification'
      : Global.objMenuDisplayNames[menuId] || (Global.SysOrderEntry ?? '');
    // A new model for every entry, so nothing typed or checked on an earlier visit remains.
    this.EQSipOrderModel = new fn_EQSipOrderEntryViewModel(planId);
    if (ViewGlobal.RootScope.IsLoggedIn) void this.EQSipOrderModel.Init();
  }

  leaving(): void {
    this.EQSipOrderModel.DestroyView();
    this.closeOCModal();
    this.disclaimer?.remove();
    this.disclaimer = undefined;
  }

  get hasDisclaimer(): boolean {
    return Global.dConfigMaster.EQSIP_DISCLAIMERLINK === 'ON';
  }

  get hasFAQ(): boolean {
    return Global.dConfigMaster.EQSIP_FAQLINK === 'ON';
  }

  OpenDisclaimer(): void {
    ViewGlobal.Progress.showLoader();
    // Kept for the reply: by then the client may have left and come back, and the field would hold
    // another model whose isLeft is still false.
    const plan = this.EQSipOrderModel;
    const show = (text: string) => {
      ViewGlobal.Progress.hideLoader();
      // Over another screen nobody waits for it.
      if (plan.isLeft) return;
      this.eqSIPDisclaimerDetails = text;
      this.disclaimer ??= ViewGlobal.ModalDialog.fromTemplateUrl('EQSIP_Disclaimer', { scope: this });
      this.disclaimer.show();
    };
    // A failed load opens the dialog too, with an empty text, and the loader is hidden either way.
    void ViewGlobal.MarketDataService.loadEqSIPDisclaimer(
      ({ ResponseString = '' }) => show(ResponseString),
      () => show(''),
    );
  }

  OpenEqSIPFAQ(): void {
    Device.openBrowser(`${Global.VirtualDirectory}Files/EQSIP_FAQ.pdf`, 'system');
  }

  /** The changed plan is read once more before it goes. */
  SubmitModifiedOrder(): void {
    // Both parts of the form are checked at once, since a change doesn't have to pass through the
    // steps that check them one by one.
    if (!this.EQSipOrderModel.ValidateFields('all')) return;
    this.confirmation ??= ViewGlobal.ModalDialog.fromTemplateUrl('SysOrderModifyConfirmation', {
      scope: this,
    });
    this.confirmation.show();
  }

  closeOCModal(): void {
    this.confirmation?.remove();
    this.confirmation = undefined;
  }

  async Confirm(): Promise<void> {
    // The dialog goes first; the model may still ask a question or show an alert of its own while
    // it sends.
    this.closeOCModal();
    await this.EQSipOrderModel.Confirm();
  }

  goBack(): void {
    ViewGlobal.viewHistory.back();
  }

  ordStatus(): void {
    ViewGlobal.State.go(planBook);
  }
}
