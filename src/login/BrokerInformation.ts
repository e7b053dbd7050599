import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_ExchangeTimeModel } from '@/trading/fn_ExchangeTimeModel';
import { fn_MembershipDetailsModel } from './fn_MembershipDetailsModel';

/** The broker's memberships and the exchanges' hours, each in a dialog of its own. */
export class BrokerInformation extends ScreenModel {
  readonly MembershipDetails = new fn_MembershipDetailsModel();
  readonly ExchangeTimeDetails = new fn_ExchangeTimeModel();
  private modal?: ModalDialog;
  private modalExchtime?: ModalDialog;

  /** Both are asked for once a run. */
  load(): void {
    this.MembershipDetails.load();
    this.ExchangeTimeDetails.load();
  }

  callMD(): void {
    this.modal ??= ViewGlobal.ModalDialog.fromTemplateUrl('MembershipDialog', {
      scope: this.MembershipDetails,
    });
    this.modal.show();
  }

  callET(): void {
    this.modalExchtime ??= ViewGlobal.ModalDialog.fromTemplateUrl('ExchangeTimeDialog', {
      scope: this.ExchangeTimeDetails,
    });
    this.modalExchtime.show();
  }

  leave(): void {
    this.modal?.remove();
    this.modalExchtime?.remove();
    this.modal = this.modalExchtime = undefined;
  }
}
