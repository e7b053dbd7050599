/*
 * Gives each visit to the screen a model of its own, has it read the limits if the client is
 * logged in, and on leaving ends the listening and waiting that the visit began.
 */
import { Global } from '@/core/Global';
import type { ScreenController } from '@/core/ScreenModel';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { whenBack } from '@/core/whenBack';
import { fn_FundsViewModel } from './fn_FundsViewModel';

/** The client's limits; each visit reads them anew. */
export class RptFVCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1016';
  protected readonly ownTitle = 'Funds View';
  RptFVModel!: fn_FundsViewModel;
  private newDays = '';
  private stopWaiting: (() => void) | undefined;

  override entering(): void {
    super.entering();
    this.RptFVModel = new fn_FundsViewModel();
    if (!ViewGlobal.RootScope.IsLoggedIn) return;
    void this.RptFVModel.Initialize();
    this.newDays = Global.pubsub.subscribe('NewDay', () => this.RptFVModel.readAgain());
    // Retries only a read that has failed; a statement that was read is left as it stands.
    this.stopWaiting = whenBack(() => {
      if (this.RptFVModel.hasFailed) void this.RptFVModel.readAgain();
    });
  }

  leaving(): void {
    Global.pubsub.unsubscribe(this.newDays);
    this.stopWaiting?.();
    this.RptFVModel.release();
  }
}
