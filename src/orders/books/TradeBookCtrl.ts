import { Global } from '@/core/Global';
import { BookCtrl } from './BookCtrl';
import { fn_TradeBookViewModel } from './fn_TradeBookViewModel';

/** The client's trades of today. */
export class TradeBookCtrl extends BookCtrl {
  TBMenuTitle = '';
  TradeBook!: fn_TradeBookViewModel;

  override entering(): void {
    super.entering();
    this.TBMenuTitle = Global.objMenuDisplayNames['1012'] || 'Trade Book';
    this.TradeBook = new fn_TradeBookViewModel();
    void this.TradeBook.GetTradeBook();
  }

  override leaving(): void {
    super.leaving();
    this.TradeBook.DestroyView();
  }

  doRefresh(): Promise<void> {
    return this.TradeBook.doRefresh();
  }
}
