import type { ScreenController } from '@/core/ScreenModel';
import { TitledScreen } from '@/core/TitledScreen';
import { fn_FundsViewModel } from './fn_FundsViewModel';

/** The client's limits; each visit reads them anew. */
export class RptFVCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1016';
  protected readonly ownTitle = 'Funds View';
  RptFVModel!: fn_FundsViewModel;

  override entering(): void {
    super.entering();
    this.RptFVModel = new fn_FundsViewModel();
    void this.RptFVModel.Initialize();
  }

  leaving(): void {
    this.RptFVModel.release();
  }
}
