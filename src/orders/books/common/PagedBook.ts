import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST } from '@/core/constants/messageCodes';
import type { OnReply } from '@/core/request';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { LatestRequest } from './LatestRequest';
import type { ListState, ListOnScreen } from '@/core/lists/ListOnScreen';
import type { OpenRow } from '@/core/lists/OpenRow';

/** The broker takes a moment to bring an order's new state into its books. */
const bookDelay = 900;

/** An order update does not take a client back to the top who has read this far. */
const mostPagesAgain = 10;

/** No answer came: the broker may have it all the same. */
const isLost = ({ SubMsgCategory }: fn_OnlineResponse) => ['NOTSENT', 'UNKNOWN'].includes(SubMsgCategory);

/**
 * Tells that an order, or its cancellation, got no answer or was refused. In the book it would look as if it were
 * on its way, or an order that has just traded as if it were cancelled.
 */
function tellIfFailed(message: fn_OnlineResponse): void {
  const { MsgCode, MsgData, isTold } = message;
  if (MsgCode !== C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST || isTold) return;
  const [, refusal] = MsgData.split('Gateway Error:');
  const text = refusal ? `Your request was refused: ${refusal}` : isLost(message) && MsgData;
  if (text) Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
}

/**
 * A book that is downloaded page by page. A refresh starts it again from its first page. Whatever is asked last
 * counts: an older answer is dropped.
 */
export abstract class PagedBook<Row extends object> extends ScreenModel implements ListOnScreen<Row> {
  /** All rows so far, in the order in which they came. */
  OrdList: Row[] = [];
  /** The rows on show: all, or those that pass the filters. */
  FrontData: Row[] = [];
  /** The page asked for last, from 1. */
  pageNo = 1;
  /** The number of pages. */
  totalRecs = 0;
  /** No further page may be asked for: one is on its way, or an empty one has come. */
  noMoreItemsAvailable = false;
  /** The last answer brought rows. */
  isDataAvailable = false;
  /** The last request got no answer that could be read. */
  hasFailed = false;
  /** The subscription to order updates. */
  ArrSubTokens = '';
  protected request = new LatestRequest();
  /** The row whose details are open. */
  abstract readonly details: OpenRow<Row>;
  /** What was on show before a refresh; it stays in sight until the new rows are there. */
  private previousRows: Row[] = [];
  private pagesWanted = 1;
  /** Counts how often the book was begun anew. */
  private reading = 0;
  private isReleased = false;

  /** Asks for the page `pageNo`. */
  protected abstract requestPage(): Promise<void>;

  /** Tells an order again after a refresh. */
  abstract identityOf(row: Row): string;

  get isWCFReqInProgress(): boolean {
    return this.request.isInProgress;
  }

  get index(): number {
    return this.OrdList.length;
  }

  /** The pages that have come, as the end of a list on the screen tells them. */
  get pagesRead(): number {
    return this.isWCFReqInProgress ? this.pageNo - 1 : this.pageNo;
  }

  get pagesInAll(): number {
    return this.totalRecs;
  }

  get state(): ListState {
    if (this.OrdList.length > 0 || this.rowsOnShow.length > 0) return 'filled';
    if (this.isWCFReqInProgress) return 'loading';
    return this.hasFailed ? 'failed' : 'empty';
  }

  get isFiltered(): boolean {
    return this.FrontData.length < this.OrdList.length;
  }

  get NoDataFound(): boolean {
    return this.state === 'empty';
  }

  get rowsOnShow(): Row[] {
    return this.previousRows.length > 0 ? this.previousRows : this.FrontData;
  }

  /** Reads the book again, `pages` pages of it. Resolves when that is over, however it ended. */
  async doRefresh(pages = 1): Promise<void> {
    if (this.isReleased) return;
    const inSight = this.rowsOnShow;
    this.clear();
    this.previousRows = inSight;
    this.pagesWanted = pages;
    const { reading } = this;
    await this.requestPage();
    while (reading === this.reading && !this.hasFailed && this.pageNo < Math.min(pages, this.totalRecs)) {
      this.pageNo++;
      await this.requestPage();
    }
    if (reading !== this.reading) return;
    this.previousRows = [];
    this.details.reopenIn(this.FrontData, this.identityOf);
  }

  LoadMore(): Promise<void> {
    return this.GetMoreData();
  }

  async GetMoreData(): Promise<void> {
    if (this.pageNo >= this.totalRecs || this.isWCFReqInProgress) return;
    this.pageNo++;
    await this.requestPage();
  }

  /** Asks once more for what could not be loaded. */
  retry(): Promise<void> {
    return this.OrdList.length > 0 ? this.GetMoreData() : this.doRefresh();
  }

  DestroyView(): void {
    this.isReleased = true;
    this.clear();
    this.request.drop();
    Global.pubsub.unsubscribe(this.ArrSubTokens);
    this.ArrSubTokens = '';
  }

  /** Follows order updates with the given message codes. */
  protected refreshOn(codes: readonly string[]): void {
    this.ArrSubTokens = Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, message) => {
      tellIfFailed(message);
      if (!codes.includes(message.MsgCode) && !isLost(message)) return;
      const heardAt = Date.now();
      ViewGlobal.Timeout(() => this.refreshUnlessAsked(heardAt), bookDelay);
    });
  }

  /** A refresh on its way that left after the update was heard of brings it, and so did one that left as late. */
  private refreshUnlessAsked(heardAt: number): void {
    const { isInProgress, askedAt } = this.request;
    const brings = isInProgress ? askedAt > heardAt : askedAt >= heardAt + bookDelay;
    if (!brings) void this.readAgain();
  }

  /** Reads the book again, and as much of it as the client has seen. */
  readAgain(): Promise<void> {
    const seen = Math.max(this.pageNo, this.pagesWanted);
    return this.doRefresh(Math.min(seen, mostPagesAgain));
  }

  protected ask(method: string, text: string, onReply: OnReply): Promise<void> {
    this.noMoreItemsAvailable = true;
    this.isDataAvailable = false;
    this.hasFailed = false;
    const finish = () => {
      // The page is still missing: it is the next one to ask for.
      if (this.hasFailed && this.pageNo > 1) this.pageNo--;
    };
    const answered: OnReply = (reply) => {
      // Until its rows have been read, a reply is as good as none.
      this.hasFailed = true;
      onReply(reply);
      finish();
    };
    return this.request.ask(method, text, answered, () => {
      this.hasFailed = true;
      finish();
    });
  }

  /** Takes the rows of a page; an empty page ends the book. */
  protected addPage(rows: Row[], pages: number | string | undefined): void {
    this.hasFailed = false;
    this.totalRecs = Number.parseInt(String(pages), 10) || 0;
    if (rows.length === 0) return;
    this.noMoreItemsAvailable = false;
    this.isDataAvailable = true;
    this.OrdList.push(...rows);
    this.arrange();
    if (this.previousRows.length === 0) this.details.reopenIn(this.FrontData, this.identityOf);
  }

  /** Makes the rows on show of all rows so far. */
  protected arrange(): void {
    this.FrontData = this.OrdList;
  }

  /** Forgets every row, as for another tab. */
  protected clear(): void {
    this.OrdList = [];
    this.FrontData = [];
    this.previousRows = [];
    this.reading++;
    this.pageNo = 1;
    this.totalRecs = 0;
    this.noMoreItemsAvailable = false;
  }
}
