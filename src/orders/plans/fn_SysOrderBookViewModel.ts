/*
 * Loads and filters the book of plans, stops or starts a plan and fetches its instalments. The
 * first load gets the lists of the filter, since the default filter is built from them, and then
 * asks for the rows; later loads reuse the lists. The filter in force is kept apart from the one
 * being chosen, which takes effect when the client asks for it. Requests that may overtake one
 * another go through the signals of the questions, and a change of status is followed by a new
 * read of the list.
 */
import { C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked, type LockKind } from '@/core/instruct';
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
import { planLock, planPlace } from './planRequest';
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
  /**
   * A separate copy, so that edits in the form don't alter the filter that the shown rows belong
   * to.
   */
  chosen: PlanFilter | undefined;
  /** The filter that the client has not chosen. */
  private usual: PlanFilter | undefined;
  planDetails: PlanDetails | undefined;
  /** Ids of plans that were stopped or started, until the list shows it. */
  private changed = new Set<string>();

  /**
   * A filter is used as it stands; "requested" gives this month by date of request, and nothing
   * gives it by next instalment.
   */
  constructor(private first?: PlanFilter | 'requested') {
    super();
  }

  protected override get changedBy(): readonly LockKind[] {
    return ['plan'];
  }

  protected override async load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<SIPBookRow>> | undefined> {
    // The lists are stored once they have arrived. After a failure they stay unset and the answer
    // is passed on, so the next load asks for them again.
    if (!this.lists) {
      const answer = await this.loadLists(signal);
      if (!answer?.reply) return answer;
      this.lists = answer.reply;
      const { first } = this;
      if (typeof first === 'object') this.chosen = { ...(this.filter = first) };
      else this.showMonth(answer.reply, first === 'requested' ? '1' : '2');
    }
    // A yes without a first table counts as an empty book; a no goes to the handling of refusals
    // with the broker's words.
    const read = ({ ResponseStatus, ResponseString }: WebServiceResponse): Page<SIPBookRow> =>
      ResponseStatus
        ? { rows: (readTables(ResponseString)[0] ?? []).map(planRow) }
        : this.refused(ResponseString);
    return request('plans', 'GetSystematicOrderBook', bookFields(this.filter!), { signal, read });
  }

  private showMonth(lists: FilterLists, dateType: PlanFilter['dateType']): void {
    // Both fields hold the same object on purpose: readByItself compares them by identity to tell
    // whether the default is still in force.
    this.filter = this.usual = usualFilter(lists, dateType);
    this.chosen = { ...this.filter };
  }

  /** In a new month, plans that go on would seem to be gone. */
  protected override readByItself(): void {
    const { lists, usual } = this;
    // Opened on 31 March, the usual filter begins on 1 March; once the broker's clock says April,
    // a fresh one begins on 1 April and the two differ. A filter that the client chose or brought
    // back is another object and keeps its dates.
    const isOver = lists && usual && usualFilter(lists).from !== usual.from;
    if (isOver && this.filter === usual) this.showMonth(lists, usual.dateType);
    super.readByItself();
  }

  private loadLists(signal: AbortSignal): Promise<Answer<FilterLists> | undefined> {
    const read = ({ ResponseString }: WebServiceResponse): FilterLists => {
      // The tables are told apart by their order alone: assets, statuses, types. A missing one
      // throws, as the filter can't be built without it.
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
    // The copy also parts the filter from the usual one, even when the values are equal, so a new
    // month no longer moves it.
    this.filter = { ...this.chosen };
    this.clear();
    void this.doRefresh();
    return true;
  }

  /**
   * Resets the choice, with the dates meaning the next instalment. The rows and their filter stay
   * until DisplayOrderBook is called.
   */
  ClearAll(): void {
    if (this.lists) this.chosen = usualFilter(this.lists);
  }

  /**
   * The lock is shared by all plans with this symbol, while the set of ids holds back the one plan
   * whose new status the list doesn't show yet.
   */
  isStatusLocked({ sSymbol, sSIPId }: SIPBookRow): boolean {
    return isLocked(planLock(sSymbol)) || this.changed.has(sSIPId);
  }

  /** Stops a running plan or starts a stopped one. A refusal leaves the list as it is. */
  async ChangeStatus(row: SIPBookRow): Promise<void> {
    const { lists, filter } = this;
    const lock = planLock(row.sSymbol);
    if (!lists || !filter || this.isStatusLocked(row) || refuseOffline('Equity Sip')) return;
    // The row has the status as a name, but the request needs its value, so it is looked up in the
    // filter's list; a name not found there gives an empty string.
    const status = lists.statuses.findLast(({ Name }) => Name === row.sStatusName)?.Value ?? '';
    const outcome = await instruct({
      lock,
      name: `${row.sStopText.toLowerCase()} of the plan in ${row.sSymbol}`,
      title: 'Equity Sip',
      place: planPlace(),
      send: () => request('plans', 'ModifyOrderStatus', statusFields(row, status, filter)),
      // With its yes the broker sends no words, but the book.
      success: () => 'Done.',
      readPlace: () => this.isReadAgain(),
      form: this.questions.newest('outcome'),
      // The list shows it.
      show: ({ state, text }) => state === 'taken' || Global.Popup.showAlert('Equity Sip', text),
    });
    if (outcome?.state !== 'taken') return;
    // The id stays in the set during the new read. Without it the row could be used again while it
    // still shows the old status, and a second tap would send that old status once more.
    this.changed.add(row.sSIPId);
    await this.readAgain();
    this.changed.delete(row.sSIPId);
  }

  async GetDOB(plan: SIPBookRow): Promise<boolean> {
    const signal = this.questions.newest('details');
    const answer = await request('plans', 'GetSystematicDetailedOrderBook', detailFields(plan.sSIPId), {
      signal,
      // The instalments are in the second table, and their order is reversed to put the latest
      // first. A missing table gives an empty list.
      read: ({ ResponseString }) => (readTables(ResponseString)[1] ?? []).map(instalmentRow).reverse(),
    });
    // No answer at all ends quietly; a failure is told to the client. Both return false, and the
    // details of the plan shown before stay in place.
    if (!answer) return false;
    if (answer.failure) {
      Global.Popup.showAlert('Equity Sip', 'The installments could not be loaded. Please try again.');
      return false;
    }
    // Plan, rows and open row are replaced together, so a row opened for one plan can't carry over
    // to another.
    this.planDetails = { plan, instalments: answer.reply, open: new OpenRow<SIPInstalmentRow>() };
    return true;
  }
}

logFailures(fn_SysOrderBookViewModel, 'tr_SysOrderBook');
