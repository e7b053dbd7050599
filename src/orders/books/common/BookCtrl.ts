import type { LoadedList } from '@/core/lists/LoadedList';
import { closeScreens } from '@/core/navigation';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Once a client looks at a book, the result that an order form left behind is old news. */
const results = ['Main.OrderResult', 'Main.MultiLegOrderResult'];

/** The result of an order hands over where in its book it stands. A later visit must not find that. */
export function handedPlace<Place>(places: readonly Place[]): Place | undefined {
  const place = places.find((known) => known === ViewGlobal.SharedObject);
  if (place !== undefined) ViewGlobal.SharedObject = null;
  return place;
}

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
