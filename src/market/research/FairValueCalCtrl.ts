import { TitledScreen } from '@/core/TitledScreen';
import { fn_FairValueModel } from './fn_FairValueModel';

/** The fair value of an index future; it starts afresh with each visit. */
export class FairValueCalCtrl extends TitledScreen {
  protected readonly menuId = '1091';
  protected readonly ownTitle = 'Fair Value Calculator';
  FairValueData = new fn_FairValueModel();

  override entering(): void {
    super.entering();
    this.FairValueData = new fn_FairValueModel();
  }
}
