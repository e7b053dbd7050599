import { isLoginAllowed } from '@/core/fn_CommonMethods';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { BookCtrl } from './BookCtrl';
import { fn_MultiLegOrderBookViewModel, type LegIndicator } from './fn_MultiLegOrderBookViewModel';
import type { MultiLegBookRow } from './multiLeg/MultiLegBookRow';

/** The client's spreads and orders of two or three legs. */
export class MultiLegOBCtrl extends BookCtrl {
  MultiOBMenuTitle = '';
  MultiLegOrderBookData!: fn_MultiLegOrderBookViewModel;

  override entering(): void {
    super.entering();
    this.MultiOBMenuTitle = Global.objMenuDisplayNames['1022'] || 'Multi Leg Order Book';
    this.MultiLegOrderBookData = new fn_MultiLegOrderBookViewModel();
    void this.MultiLegOrderBookData.GetMultiLegOrderBook();
  }

  override leaving(): void {
    super.leaving();
    this.MultiLegOrderBookData.DestroyView();
  }

  doMLRefresh(): Promise<void> {
    return this.MultiLegOrderBookData.doRefresh();
  }

  chooseKind(legIndicator: LegIndicator): void {
    void this.MultiLegOrderBookData.chooseKind(legIndicator);
  }

  CancelMLOrder(row: MultiLegBookRow): void {
    if (this.choose(row)) this.MultiLegOrderBookData.CancelMLOrders();
  }

  ModifyMLOrder(row: MultiLegBookRow): void {
    if (this.choose(row)) this.MultiLegOrderBookData.MLOrderBookActions('Modify', row.RowSeq);
  }

  private choose(row: MultiLegBookRow): boolean {
    this.MultiLegOrderBookData.Selectedrow = row;
    this.MultiLegOrderBookData.RowNo = row.RowSeq;
    return isLoginAllowed(row.MarketSegmentID);
  }
}

logFailures(MultiLegOBCtrl, 'ctrl_MultiLegOB');
