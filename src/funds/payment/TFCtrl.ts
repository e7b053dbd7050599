import { Global } from '@/core/Global';
import { menuTabs } from '@/core/menuTitles';
import type { ScreenController } from '@/core/ScreenModel';
import { tabTitle } from '@/core/tabTitle';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_FundAllocationWithdrawalViewModel } from './fn_FundAllocationWithdrawalViewModel';
import { fn_FundWithdrawalCancellationModel } from './fn_FundWithdrawalCancellationModel';
import { fn_LedgerReportViewModel } from './fn_LedgerReportViewModel';
import { fn_PGFundsReportViewModel } from './fn_PGFundsReportViewModel';
import { fn_PrioritySettings } from './fn_PrioritySettings';
import { fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';
import { fn_ToClientAccountViewModel } from './fn_ToClientAccountViewModel';

const order = ['TBA', 'TCA', 'FR', 'FAW', 'PS', 'FWC', 'LR'] as const;
type TransferTab = (typeof order)[number];

const named = new Map(Object.values(menuTabs).map((tab) => [tab.prefix, tab]));

function modelsOfTabs() {
  const report = new fn_PGFundsReportViewModel();
  const withdrawals = new fn_FundWithdrawalCancellationModel();
  return {
    TBA: new fn_ToBrokerAccountViewModel(report),
    TCA: new fn_ToClientAccountViewModel(withdrawals),
    FR: report,
    FAW: new fn_FundAllocationWithdrawalViewModel(withdrawals),
    PS: new fn_PrioritySettings(),
    FWC: withdrawals,
    LR: new fn_LedgerReportViewModel(),
  };
}

/** All that the client does with money between his bank, the broker and its products. */
export class TFCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1051';
  protected readonly ownTitle = 'Transfer Funds';
  /** The filters of a report stay between two visits; forms begin anew, and each tab reads its content again. */
  readonly models = modelsOfTabs();
  private chosen: TransferTab | undefined;
  private dayNews = '';

  /** The broker's menu says which there are, and what they are called. */
  get tabs(): { id: TransferTab; title: string }[] {
    return order.filter((id) => Global[`${id}Status`] ?? true).map((id) => ({ id, title: tabTitle(id) }));
  }

  get tab(): TransferTab | undefined {
    return this.tabs.some(({ id }) => id === this.chosen) ? this.chosen : this.tabs[0]?.id;
  }

  /** Each tab is a screen of its own in the menu, too, which leads here. */
  override entering(): void {
    super.entering();
    this.dayNews = Global.pubsub.subscribe('NewDay', () => {
      if (this.tab === 'FAW' && ViewGlobal.RootScope.IsLoggedIn) void this.models.FAW.RefreshClick(true);
    });
    const { name } = ViewGlobal.State.current;
    this.onSlideMove(
      order.find((id) => (Global[`${id}MenuStateName`] ?? named.get(id)!.state) === name) ?? order[0],
    );
  }

  leaving(): void {
    Global.pubsub.unsubscribe(this.dayNews);
    this.release();
  }

  private release(): void {
    Object.values(this.models).forEach((model) => model.release());
  }

  onSlideMove(tab: TransferTab): void {
    this.release();
    this.chosen = tab;
    if (this.tab && ViewGlobal.RootScope.IsLoggedIn) void this.models[this.tab].Initialize();
  }
}
