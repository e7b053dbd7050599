import { TitledScreen } from '@/core/TitledScreen';
import { fn_OptionValueModel } from './fn_OptionValueModel';

/** The value of an option and its Greeks; it starts afresh with each visit. */
export class OptionValueCalCtrl extends TitledScreen {
  protected readonly menuId = '1092';
  protected readonly ownTitle = 'Option Value Calculator';
  OptionValueData = new fn_OptionValueModel();

  override entering(): void {
    super.entering();
    this.OptionValueData = new fn_OptionValueModel();
  }
}
