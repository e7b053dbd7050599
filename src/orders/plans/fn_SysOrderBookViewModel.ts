import { C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import { Global } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { OpenRow } from '@/core/lists/OpenRow';
import { logFailures } from '@/core/logFailures';
import { refuseOffline } from '@/core/refuseOffline';
import { type Answer, request, type WebServiceResponse } from '@/core/request';
import {
  bookFields,
  detailFields,
  type FilterLists,
  type PlanFilter,
  statusFields,
  usualFilter,
} from './PlanFilter';
import { instalmentRow, planRow, type SIPBookRow, type SIPInstalmentRow } from './planRow';
import { pickItems, readTables } from './planTables';

/** A plan with its instalments, the latest first. */
interface PlanDetails {
  plan: SIPBookRow;
  instalments: SIPInstalmentRow[];
  open: OpenRow<SIPInstalmentRow>;
}

/** The client's systematic plans. */
export class fn_SysOrderBookViewModel extends LoadedList<SIPBookRow> {
  lists: FilterLists | undefined;
  /** What the rows were read with, and what the client is choosing. */
  filter: PlanFilter | undefined;
  chosen: PlanFilter | undefined;
  planDetails: PlanDetails | undefined;
  /** The plan that is being started or stopped. */
  changing = '';

  /** `filter`: what the client had chosen before he went to change a plan. */
  constructor(private earlier?: PlanFilter) {
    super();
  }

  protected override async load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<SIPBookRow>> | undefined> {
    if (!this.lists) {
      const answer = await this.loadLists(signal);
      if (!answer?.reply) return answer;
      this.lists = answer.reply;
      this.filter = this.earlier ?? usualFilter(answer.reply);
      this.chosen = { ...this.filter };
    }
    const read = ({ ResponseStatus, ResponseString }: WebServiceResponse): Page<SIPBookRow> => ({
      rows: ResponseStatus ? (readTables(ResponseString)[0] ?? []).map(planRow) : [],
    });
    return request('plans', 'GetSystematicOrderBook', bookFields(this.filter!), { signal, read });
  }

  private loadLists(signal: AbortSignal): Promise<Answer<FilterLists> | undefined> {
    const read = ({ ResponseString }: WebServiceResponse): FilterLists => {
      const [assets, statuses, types] = readTables(ResponseString).map((table) => pickItems(table));
      if (!assets || !statuses || !types) throw new Error('A list of the filter is missing');
      return { assets, statuses, types };
    };
    const fields = [[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]] as const;
    return request('plans', 'GetSystematicOrderBookFilter', fields, { signal, read });
  }

  override identityOf({ sSIPId }: SIPBookRow): string {
    return sSIPId;
  }

  /** Shows the plans that the chosen filter lets through; false while it can't. */
  DisplayOrderBook(): boolean {
    if (!this.chosen || this.chosen.from > this.chosen.to) return false;
    this.filter = { ...this.chosen };
    this.clear();
    void this.doRefresh();
    return true;
  }

  ClearAll(): void {
    if (this.lists) this.chosen = usualFilter(this.lists);
  }

  /** Stops a running plan or starts a stopped one. A refusal leaves the list as it is. */
  async ChangeStatus(row: SIPBookRow): Promise<void> {
    const { lists, filter } = this;
    if (!lists || !filter || this.changing || refuseOffline('Equity Sip')) return;
    this.changing = row.sSIPId;
    const status = lists.statuses.findLast(({ Name }) => Name === row.sStatusName)?.Value ?? '';
    const answer = await request('plans', 'ModifyOrderStatus', statusFields(row, status, filter));
    this.changing = '';
    if (!answer) return;
    if (answer.reply?.ResponseStatus) return this.readAgain();
    const unknown = 'The broker did not answer. Read the list again to see whether the plan has changed.';
    Global.Popup.showAlert('Equity Sip', answer.reply?.ResponseString || unknown);
  }

  async GetDOB(plan: SIPBookRow): Promise<boolean> {
    const signal = this.questions.newest('details');
    const answer = await request('plans', 'GetSystematicDetailedOrderBook', detailFields(plan.sSIPId), {
      signal,
      read: ({ ResponseString }) => (readTables(ResponseString)[1] ?? []).map(instalmentRow).reverse(),
    });
    if (!answer) return false;
    if (answer.failure) {
      Global.Popup.showAlert('Equity Sip', 'The installments could not be loaded. Please try again.');
      return false;
    }
    this.planDetails = { plan, instalments: answer.reply, open: new OpenRow<SIPInstalmentRow>() };
    return true;
  }
}

logFailures(fn_SysOrderBookViewModel, 'tr_SysOrderBook');
