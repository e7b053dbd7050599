/*
 * Connects the screen of the plan book to its view model, which loads the rows and instalments.
 * Entering makes a new model and starts its first read; leaving closes the dialog and releases the
 * model.
 */
import { Global } from '@/core/Global';
import { openScreen } from '@/core/openScreen';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openBookWith, takeBookOnEntry } from './bookOnEntry';
import { fn_SysOrderBookViewModel } from './fn_SysOrderBookViewModel';
import type { SIPBookRow } from './planRow';
import { planModification } from './planScreens';

/** The client's systematic plans, and their instalments in a dialog. */
export class SysOrderBookCtrl extends ScreenModel implements ScreenController {
  title = '';
  book = new fn_SysOrderBookViewModel();
  private details: ModalDialog | undefined;

  entering(): void {
    this.title = Global.SysOrderBook ?? '';
    // Taking the wish also clears it, so it shapes this one entry and the next starts with the
    // usual month.
    this.book = new fn_SysOrderBookViewModel(takeBookOnEntry());
    void this.book.doRefresh();
  }

  leaving(): void {
    this.closeDetailsPopUp();
    this.book.release();
  }

  ModifyOrder({ sSIPId }: SIPBookRow): void {
    // Hands over the filter that the rows were read with, not one still being chosen, so the
    // client finds the same book on return.
    openBookWith(this.book.filter);
    openScreen(planModification, sSIPId);
  }

  async ViewDetails(plan: SIPBookRow): Promise<void> {
    ViewGlobal.Progress.showLoader();
    const isKnown = await this.book.GetDOB(plan);
    ViewGlobal.Progress.hideLoader();
    if (!isKnown) return;
    this.details ??= ViewGlobal.ModalDialog.fromTemplateUrl('SysDetOrderBook', { scope: this });
    this.details.show();
  }

  closeDetailsPopUp(): void {
    this.details?.remove();
    this.details = undefined;
  }
}
