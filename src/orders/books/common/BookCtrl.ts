import type { LoadedList } from '@/core/lists/LoadedList';
import { closeScreens } from '@/core/navigation';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';

/** Once a client looks at a book, the result that an order form left behind is old news. */
const results = ['Main.OrderResult', 'Main.MultiLegOrderResult'];

/** The screen of a book, which is read anew on each visit. */
export abstract class BookCtrl<Row extends object> extends ScreenModel implements ScreenController {
  private openResults = () => {};

  protected abstract readonly book: LoadedList<Row>;

  entering(): void {
    this.openResults = closeScreens(results);
  }

  leaving(): void {
    this.openResults();
    this.book.release();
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
