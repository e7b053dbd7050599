/*
 * Hands refresh, further pages and row details from the screen to a `PagedBook`.
 */
import { BookCtrl } from './BookCtrl';
import type { PagedBook } from './PagedBook';

/** The screen of a book that comes page by page. */
export abstract class PagedBookCtrl<Row extends object> extends BookCtrl {
  protected abstract readonly book: PagedBook<Row>;

  override leaving(): void {
    super.leaving();
    this.book.DestroyView();
  }

  /**
   * Unlike `doRefresh`, which asks for one page, this reads again as many as the client has seen,
   * ten at most.
   */
  protected override readAgain(): Promise<void> {
    return this.book.readAgain();
  }

  doRefresh(): Promise<void> {
    return this.book.doRefresh();
  }

  LoadMoreData(): Promise<void> {
    return this.book.LoadMore();
  }

  ViewOrdDetails(row: Row): void {
    this.book.details.toggle(row);
  }
}
