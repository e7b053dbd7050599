import { Global } from '@/core/Global';
import type { ScreenController } from '@/core/ScreenModel';
import { tabTitle } from '@/core/tabTitle';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';
import { fn_TransactionReportViewModel } from './fn_TransactionReportViewModel';

type Tab = 'holdings' | 'report';

/** The client's shares at depositories, and what was done with them. */
export class DPCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1052';
  protected readonly ownTitle = 'DP Gateway';
  DPHVModel = new fn_HoldingViewViewModel();
  DPTRModel = new fn_TransactionReportViewModel();
  private chosen: Tab | undefined;

  /** The broker's menu says which there are, and what they are called. */
  get tabs(): { id: Tab; title: string }[] {
    const { HVStatus, TRStatus } = Global;
    return [
      { id: 'holdings' as const, title: tabTitle('HV'), isShown: HVStatus ?? true },
      { id: 'report' as const, title: tabTitle('TR'), isShown: TRStatus ?? true },
    ].filter(({ isShown }) => isShown);
  }

  get tab(): Tab | undefined {
    return this.tabs.some(({ id }) => id === this.chosen) ? this.chosen : this.tabs[0]?.id;
  }

  override entering(): void {
    super.entering();
    this.onSlideMove(this.tab);
  }

  leaving(): void {
    this.DPHVModel.release();
    this.DPTRModel.release();
  }

  /** Each tab is read anew when it is shown, and nothing is left of the account that was chosen before. */
  onSlideMove(tab: Tab | undefined): void {
    this.leaving();
    this.DPHVModel = new fn_HoldingViewViewModel();
    this.chosen = tab;
    if (!ViewGlobal.RootScope.IsLoggedIn) return;
    if (tab === 'holdings') void this.DPHVModel.Initialize();
    if (tab === 'report') void this.DPTRModel.Initialize();
  }
}
