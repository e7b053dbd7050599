import { markRaw, toRaw } from 'vue';
import { Global } from '../Global';
import { areChanging, areSettled, type LockKind } from '../instruct';
import { Questions } from '../Questions';
import type { Answer } from '../request';
import { ScreenModel } from '../ScreenModel';
import { ViewGlobal } from '../ViewGlobal';
import { whenBack } from '../whenBack';
import { type AccountTopic, keepUpToDate } from './accountChanges';
import type { ListOnScreen, ListState } from './ListOnScreen';
import { OpenRow } from './OpenRow';

/** What an answer brings: all rows at once, or one page of them. */
export interface Page<Row> {
  rows: readonly Row[];
  /** How many pages there are; 1 without it. */
  pages?: number | string;
  /** The broker refuses, in his own words or without any: what he would have said is not known. */
  refusal?: string;
}

/** What has come of a list so far. */
interface Pages<Row> {
  rows: Row[];
  pagesRead: number;
  pagesInAll: number;
}

/**
 * A list that loads itself: all at once or page by page, and again when what it shows is out of date. Rows stay in
 * sight while they are read again, and the open one stays open. Whatever is asked last counts.
 *
 * A screen calls `doRefresh` on entering and `release` on leaving.
 */
export abstract class LoadedList<Row extends object> extends ScreenModel implements ListOnScreen<Row> {
  /** All rows so far, in the order in which they came. */
  rows: Row[] = [];
  /** Those that pass the filters, in the order of the screen. */
  shown: Row[] = [];
  /** The pages that have come, and how many there are. */
  pagesRead = 0;
  pagesInAll = 0;
  /** How many the client wants: those on show, and one more once he has come to their end. */
  private pagesWanted = 1;
  isWCFReqInProgress = false;
  /** The last request brought nothing that could be read. */
  hasFailed = false;
  /** Why it brought nothing, in the broker's words. */
  refusal = '';
  /** The list could not be read again: it is as it was last known. */
  isOld = false;
  readonly details: OpenRow<Row> = new OpenRow<Row>();
  /** Who isn't logged in may see it, too. Else it isn't asked for then: the broker would only refuse. */
  readonly isOpenToAll: boolean = false;
  /** What makes the rows out of date while the list is on show. */
  protected readonly rereadOn: AccountTopic | undefined;
  /** What the list's screen has asked; all of it ends when that is left. */
  protected readonly questions = new Questions();
  /** What comes in place of the rows on show, once all of it is there. */
  private reading: Pages<Row> | undefined;
  private stopListening: (() => void) | undefined;

  /** The kinds of instructions that change the rows. What is on its way while they are read makes them old ones. */
  protected get changedBy(): readonly LockKind[] {
    return [];
  }

  /** Asks for the rows of a page, from 1, and gives `signal` to the request. */
  protected abstract load(page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined>;

  /** The reply of a broker who refuses also where there are simply no rows. With some on show he can't mean that. */
  protected refused(words = ''): Page<Row> {
    return this.rows.length > 0 ? { rows: [], refusal: words } : { rows: [] };
  }

  /** Tells a row again after a refresh. */
  abstract identityOf(row: Row): string;

  /**
   * The number by which a row is known when it comes again: pages shift while a client scrolls. Without one it
   * counts as new.
   */
  protected recordNumberOf(_row: Row): string | undefined {
    return undefined;
  }

  /** Whether a page is so short that the next one, most likely empty, is read at once: it tells that this is all. */
  protected isShort(_rows: readonly Row[]): boolean {
    return false;
  }

  /** Makes the rows on show of all rows so far: filters and sorts them. */
  protected arrange(rows: Row[]): Row[] {
    return rows;
  }

  get state(): ListState {
    if (this.rows.length > 0) return 'filled';
    // That there were none, or that they could not be had, stays on show, too, while it is read again.
    if (this.isWCFReqInProgress && !this.reading) return 'loading';
    return this.hasFailed && !this.isOld ? 'failed' : 'empty';
  }

  get rowsOnShow(): Row[] {
    return this.shown;
  }

  get isFiltered(): boolean {
    return this.shown.length < this.rows.length;
  }

  /** The rows are those of the last reading. */
  get isCurrent(): boolean {
    return this.pagesRead > 0 && !this.isOld && !this.reading;
  }

  /** A further page is on its way, be it among those that are read again. */
  get isLoadingMore(): boolean {
    const isWanted = !this.reading || this.pagesWanted > this.pagesRead;
    return this.isWCFReqInProgress && this.pagesRead > 0 && isWanted;
  }

  /** Where the page that is being loaded goes. */
  private get target(): Pages<Row> {
    return this.reading ?? this;
  }

  /** Those before the page that is being loaded. */
  protected get rowsBefore(): readonly Row[] {
    return this.target.rows;
  }

  get noMoreItemsAvailable(): boolean {
    return this.isLoadingMore || this.hasFailed || this.pagesRead >= this.pagesInAll;
  }

  /** Reads the list anew. Resolves when that is over, however it ended. */
  doRefresh(): Promise<void> {
    this.listen();
    // Who asks for it sees that it loads.
    if (this.rows.length === 0) this.clear();
    this.pagesWanted = 1;
    return this.readAgain();
  }

  /**
   * Reads again, and as much as the client has seen or asks for meanwhile: he keeps his place, however far down that is.
   * Old rows are better than none, and than some of the new ones.
   */
  async readAgain(): Promise<void> {
    if (!this.isOpenToAll && !ViewGlobal.RootScope.IsLoggedIn) return;
    const isKnown = this.rows.length > 0 || this.pagesRead > 0;
    if (isKnown || this.hasFailed) this.reading = markRaw({ rows: [], pagesRead: 0, pagesInAll: 0 });
    else this.clear();
    const signal = this.questions.newest('rows');
    const change = areChanging(...this.changedBy) && areSettled(...this.changedBy);
    const { target } = this;
    do {
      await this.loadNext(signal);
    } while (
      !signal.aborted &&
      !this.hasFailed &&
      target.pagesRead < Math.min(this.pagesWanted, target.pagesInAll)
    );
    if (signal.aborted) return;
    // It may be only the page after those on show that has failed.
    this.isOld = this.hasFailed && isKnown && target.pagesRead < (this.pagesRead || 1);
    if (!this.isOld) Object.assign(this, this.reading);
    this.reading = undefined;
    this.pagesWanted = this.pagesRead;
    this.rearrange();
    if (change) void change.then(() => (signal.aborted ? undefined : this.readAgain()));
  }

  /** The same, for what must not go on before the rows are those of now. */
  async isReadAgain(): Promise<boolean> {
    await this.readAgain();
    return this.isCurrent;
  }

  /** Nobody has asked for it: the rows may be of yesterday, or a line has come back that they were missed without. */
  protected readByItself(): void {
    void this.readAgain();
  }

  async LoadMore(): Promise<void> {
    if (this.isLoadingMore || this.pagesRead >= this.pagesInAll) return;
    this.pagesWanted = this.pagesRead + 1;
    // What is read again in the meantime comes with that page.
    if (this.reading) return;
    const signal = this.questions.newest('rows');
    await this.loadNext(signal);
    if (!signal.aborted) this.pagesWanted = this.pagesRead;
  }

  /** Asks once more for what could not be loaded. */
  retry(): Promise<void> {
    if (this.rows.length === 0) this.clear();
    const isCutShort = !this.isOld && this.pagesRead > 0 && this.pagesRead < this.pagesInAll;
    return isCutShort ? this.LoadMore() : this.readAgain();
  }

  /** The screen is left: nothing that was asked for is wanted any more. */
  release(): void {
    this.questions.drop();
    this.reading = undefined;
    this.isWCFReqInProgress = false;
    this.stopListening?.();
    this.stopListening = undefined;
  }

  /** Forgets every row, as for another account or period. */
  clear(): void {
    this.questions.drop('rows');
    this.rows = [];
    this.shown = [];
    this.reading = undefined;
    this.pagesRead = 0;
    this.pagesInAll = 0;
    this.pagesWanted = 1;
    this.hasFailed = this.isOld = false;
    this.refusal = '';
    this.isWCFReqInProgress = false;
  }

  /** After a filter or the order has changed. */
  protected rearrange(): void {
    this.shown = this.arrange(this.rows);
    this.details.reopenIn(this.shown, this.identityOf);
  }

  private async loadNext(signal: AbortSignal): Promise<void> {
    const { target } = this;
    this.isWCFReqInProgress = true;
    if (!this.reading) this.hasFailed = false;
    const answer = await this.load(target.pagesRead + 1, signal);
    if (signal.aborted || !answer) return;
    this.isWCFReqInProgress = false;
    const { reply } = answer;
    this.refusal = reply?.refusal ?? '';
    this.hasFailed = !reply || reply.refusal !== undefined;
    if (!reply || this.hasFailed) return;
    const { rows, pages = 1 } = reply;
    target.pagesRead++;
    target.pagesInAll = rows.length > 0 ? Number.parseInt(String(pages), 10) || 1 : target.pagesRead;
    const known = new Set(toRaw(target.rows).map((row) => this.recordNumberOf(row)));
    known.delete(undefined);
    target.rows = [...target.rows, ...rows.filter((row) => !known.has(this.recordNumberOf(row)))];
    if (!this.reading) this.rearrange();
    if (target.pagesRead < target.pagesInAll && this.isShort(rows)) await this.loadNext(signal);
  }

  private listen(): void {
    if (this.stopListening) return;
    const day = Global.pubsub.subscribe('NewDay', () => this.readByItself());
    const stopWaiting = whenBack(() => {
      if (this.hasFailed) this.readByItself();
    });
    const stop = this.rereadOn && keepUpToDate(this.rereadOn, () => this.readAgain());
    this.stopListening = markRaw(() => {
      Global.pubsub.unsubscribe(day);
      stopWaiting();
      stop?.();
    });
  }
}
