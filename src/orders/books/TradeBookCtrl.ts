/*
 * Starts the trade book anew on each visit, with a fixed title when the menu has none; refresh,
 * further pages, details and release are inherited and work through `book`.
 */
import { Global } from '@/core/Global';
import { fn_TradeBookViewModel } from './fn_TradeBookViewModel';
import type { TradeRow } from './trades/TradeRow';
import { BookCtrl } from './common/BookCtrl';

/** The client's trades of today. */
export class TradeBookCtrl extends BookCtrl<TradeRow> {
  TBMenuTitle = '';
  TradeBook!: fn_TradeBookViewModel;

  protected get book(): fn_TradeBookViewModel {
    return this.TradeBook;
  }

  override entering(): void {
    super.entering();
    this.TBMenuTitle = Global.objMenuDisplayNames['1012'] || 'Trade Book';
    this.TradeBook = new fn_TradeBookViewModel();
    void this.TradeBook.GetTradeBook();
  }
}
