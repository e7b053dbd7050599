import type { AccountTopic } from '@/core/lists/accountChanges';
import { LoadedList } from '@/core/lists/LoadedList';

/** A book of what the client has ordered or traded, kept up to date while it is on show. */
export abstract class Book<Row extends object> extends LoadedList<Row> {
  protected override readonly rereadOn: AccountTopic = 'AccountChanged';

  /** All rows so far, in the order in which they came. */
  get OrdList(): Row[] {
    return this.rows;
  }

  /** The rows on show: all, or those that pass the filters. */
  get FrontData(): Row[] {
    return this.shown;
  }

  /** For a book that can be narrowed down: the filters would hide rows that the client has asked for. */
  protected liftFilters(): void {}

  override doRefresh(): Promise<void> {
    this.liftFilters();
    return super.doRefresh();
  }

  override LoadMore(): Promise<void> {
    if (this.pagesRead < this.pagesInAll) {
      this.liftFilters();
      this.rearrange();
    }
    return super.LoadMore();
  }

  DestroyView(): void {
    this.release();
  }
}
