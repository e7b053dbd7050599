import { TitledScreen } from '@/core/TitledScreen';
import { fn_LookupViewModel } from './fn_LookupViewModel';

/** The search for scrips; it starts afresh with each visit. */
export class LookUpCtrl extends TitledScreen {
  protected readonly menuId = '1502';
  protected readonly ownTitle = 'Symbol LookUp';
  LookUpData = new fn_LookupViewModel();

  destroyed(): void {
    this.LookUpData.DestroyView();
  }
}
