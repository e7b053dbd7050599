/*
 * Keeps a pending column and direction while its popup is open. Nothing reaches the price list
 * until SortColumn or showListOrder closes the popup and passes an order to the callback given at
 * construction.
 */
import { ScreenModel } from '@/core/ScreenModel';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { sortedColumns } from './priceList/columns';
import { listOrder, type SortOrder } from './priceList/sorting';

/** Asks by which column a price list is sorted, and which way. */
export class SortMenu extends ScreenModel {
  readonly arrSortList = sortedColumns;
  SortColumnProperty = 1;
  SortColumnOrder: SortOrder['order'] = 'ASC';
  private popup: OpenPopup | undefined;

  constructor(private apply: (chosen: SortOrder) => void) {
    super();
  }

  open(current?: SortOrder): void {
    this.setSortProperty(current?.column, current?.order);
    this.popup = ViewGlobal.Popup.show({
      title: 'Sort by',
      template: 'SortBy',
      scope: this,
      ofSession: true,
    });
    ViewClosePopupService.register(this.popup);
  }

  setSortProperty(column?: number, order?: SortOrder['order']): void {
    // What is left out keeps its value, so a column can be changed without the direction. Opening
    // without a current order offers the previous choice, at first column 1 ascending.
    this.SortColumnProperty = column ?? this.SortColumnProperty;
    this.SortColumnOrder = order ?? this.SortColumnOrder;
  }

  SortColumn(): void {
    this.closeModal();
    this.apply({ column: this.SortColumnProperty, order: this.SortColumnOrder });
  }

  showListOrder(): void {
    this.closeModal();
    // The pending column and direction stay untouched here.
    this.apply(listOrder);
  }

  closeModal(): void {
    this.popup?.close();
  }
}
