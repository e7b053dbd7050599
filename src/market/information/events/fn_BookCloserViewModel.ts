/*
 * Asks the vendor for the book closures of the inherited days, reading the page size anew for each
 * page.
 */
import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { DatedList } from '../DatedList';

export class fn_BookCloserViewModel extends DatedList {
  protected override ask(page: number, signal: AbortSignal) {
    return vendor(signal).getBookCloser('', ...this.days, page, pageSize());
  }
}
