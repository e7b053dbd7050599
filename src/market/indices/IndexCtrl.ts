import { handedOverTo } from '@/core/openScreen';
import type { ScreenController } from '@/core/ScreenModel';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { SortMenu } from '../SortMenu';
import { type IndexHandOver, indexScreen } from './openIndex';
import { tr_IndexViewDetailsModel } from './tr_IndexViewDetailsModel';

/** An index and its constituents. Whoever comes back from one of these finds the same index. */
export class IndexCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1503';
  protected readonly ownTitle = 'Index View';
  IndexDetails = new tr_IndexViewDetailsModel();
  private sortMenu = new SortMenu((chosen) => this.IndexDetails.sortBy(chosen));

  override entering(): void {
    super.entering();
    this.IndexDetails.Activate(handedOverTo<IndexHandOver>(indexScreen));
  }

  leaving(): void {
    this.IndexDetails.Deactivate();
  }

  destroyed(): void {
    this.IndexDetails.DestroyView();
  }

  OpenSort(): void {
    this.sortMenu.open(this.IndexDetails.sorted);
  }

  OnIndexChange(scrip: fn_Scrip): void {
    this.IndexDetails.OnIndexChange(scrip);
    ViewGlobal.LastVisitedMenuData.Add(indexScreen, this.IndexDetails.index);
  }
}
