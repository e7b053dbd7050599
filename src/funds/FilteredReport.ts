import { type Day, rangeErrors, today, writeDay } from '@/core/days';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { type Answer, request, type WebServiceResponse } from '@/core/request';

/** A report that is read with the filters that the client sends. */
export abstract class FilteredReport<Row extends object> extends LoadedList<Row> {
  FromDate: Day = today();
  /** Nothing as long as that is today: the screen may stay open past midnight. */
  private lastDay: Day | undefined;
  /** What the rows on show were read with: their days, and the other filters. */
  shownDays = '';
  shownFilters = '';
  /** What the filters said when the client sent them. */
  private sentFilters = '';

  protected abstract readonly method: string;
  /** The days don't count. */
  protected abstract readonly isOfAllDays: boolean;
  /** The service may say no and send its rows all the same. */
  protected readonly sendsRowsAnyway: boolean = false;
  protected abstract requestText(): string;
  /** The filters beside the days, as the client reads them. */
  protected abstract filtersText(): string;
  protected abstract rowsOf(reply: WebServiceResponse): Row[];

  get ToDate(): Day {
    return this.lastDay ?? today();
  }

  set ToDate(day: Day) {
    this.lastDay = day === today() ? undefined : day;
  }

  /** The days make no range, or another filter can't be read; the fields say so. */
  get hasWrongFilters(): boolean {
    return !this.isOfAllDays && rangeErrors(this.FromDate, this.ToDate) !== undefined;
  }

  async submit(): Promise<void> {
    if (!this.hasWrongFilters) await this.doRefresh();
  }

  override doRefresh(): Promise<void> {
    this.sentFilters = this.filtersNow();
    return super.doRefresh();
  }

  /** Filters that the client is choosing count once he sends them. */
  protected override readByItself(): void {
    if (this.sentFilters === this.filtersNow()) super.readByItself();
  }

  private filtersNow(): string {
    return [this.FromDate, this.lastDay, this.isOfAllDays, this.filtersText()].join('|');
  }

  /** Also where the broker gives a reason in place of the rows: he was heard, and may only say that there are none. */
  override async isReadAgain(): Promise<boolean> {
    this.refusal = '';
    return (await super.isReadAgain()) || this.refusal !== '';
  }

  /** The reply tells why there is no report. */
  private isRefusal({ ResponseStatus, ResponseObject }: WebServiceResponse): boolean {
    return ResponseStatus === false && !(this.sendsRowsAnyway && ResponseObject);
  }

  /** Rows that are there stay, with their own filters named, until there are others. */
  protected override async load(_page: number, signal: AbortSignal): Promise<Answer<Page<Row>> | undefined> {
    const filters = [this.daysText(), this.filtersText()] as const;
    if (this.rowsOnShow.length === 0) [this.shownDays, this.shownFilters] = filters;
    const answer = await request('payments', this.method, this.requestText(), {
      signal,
      read: (reply) =>
        this.isRefusal(reply)
          ? { rows: [], refusal: reply.ResponseString ?? '' }
          : { rows: this.rowsOf(reply) },
    });
    if (answer?.reply && answer.reply.refusal === undefined) [this.shownDays, this.shownFilters] = filters;
    return answer;
  }

  private daysText(): string {
    if (this.isOfAllDays) return 'All dates';
    const [from, to] = [writeDay(this.FromDate), writeDay(this.ToDate)];
    return from === to ? from : `${from} – ${to}`;
  }
}
