/*
 * Runs the screen of multi-leg orders. Each visit builds a fresh view model, gives it a starting
 * tab and starts the download; refresh, further pages, details and release are inherited and reach
 * it through `book`. Cancelling and modifying both pass through `choose` first, which puts the row
 * on the view model.
 */
import { isLoginAllowed } from '@/core/permissions';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { refuseOffline } from '@/core/refuseOffline';
import { fn_MultiLegOrderBookViewModel } from './fn_MultiLegOrderBookViewModel';
import type { LegIndicator } from './multiLeg/bookPages';
import type { MultiLegBookRow } from './multiLeg/MultiLegBookRow';
import { BookCtrl, handedPlace } from './common/BookCtrl';

/**
 * A kind's position here is its tab's index, so sliding to index 1 chooses 5. `entering` accepts a
 * handed-over value only if it is in this list.
 */
const kinds: LegIndicator[] = [4, 5, 6];

/** The client's spreads and orders of two or three legs. */
export class MultiLegOBCtrl extends BookCtrl<MultiLegBookRow> {
  MultiOBMenuTitle = '';
  MultiLegOrderBookData!: fn_MultiLegOrderBookViewModel;

  protected get book(): fn_MultiLegOrderBookViewModel {
    return this.MultiLegOrderBookData;
  }

  override entering(): void {
    super.entering();
    this.MultiOBMenuTitle = Global.objMenuDisplayNames['1022'] || 'Multi Leg Order Book';
    this.MultiLegOrderBookData = new fn_MultiLegOrderBookViewModel();
    this.MultiLegOrderBookData.LegIndicator = handedPlace(kinds) ?? 4;
    void this.MultiLegOrderBookData.GetMultiLegOrderBook();
  }

  /** Shows the tab at a place from 0: spreads, orders of two legs, orders of three. */
  onSlideMove({ index }: { index: number }): void {
    // An index outside the list, such as 3, ends up at kind 6.
    void this.MultiLegOrderBookData.chooseKind(kinds[index] ?? 6);
  }

  CancelMLOrder(row: MultiLegBookRow): void {
    if (this.choose(row)) this.MultiLegOrderBookData.CancelMLOrders();
  }

  ModifyMLOrder(row: MultiLegBookRow): void {
    if (this.choose(row)) this.MultiLegOrderBookData.MLOrderBookActions('Modify', row.RowSeq);
  }

  /**
   * The row is recorded before the checks, so it stays selected even when the action is refused.
   * `CancelMLOrders` gets no row as an argument, which is why this has to run first.
   */
  private choose(row: MultiLegBookRow): boolean {
    this.MultiLegOrderBookData.Selectedrow = row;
    this.MultiLegOrderBookData.RowNo = row.RowSeq;
    return !refuseOffline() && isLoginAllowed(row.MarketSegmentID);
  }
}

logFailures(MultiLegOBCtrl, 'ctrl_MultiLegOB');
