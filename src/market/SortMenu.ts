import { ScreenModel } from '@/core/ScreenModel';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';

export interface SortOrder {
  /** 1 symbol, 2 last price, 3 percentage change. */
  column: number;
  order: 'ASC' | 'DESC';
}

interface Sortable {
  SortColumnAsc(column: number): void;
  SortColumnDesc(column: number): void;
}

export function sortList(list: Sortable, { column, order }: SortOrder): void {
  if (order === 'ASC') list.SortColumnAsc(column);
  else list.SortColumnDesc(column);
}

/** Asks by which column a price list is sorted, and which way. */
export class SortMenu extends ScreenModel {
  readonly arrSortList = [
    { property: 1, title: 'Symbol' },
    { property: 2, title: 'LTP' },
    { property: 3, title: 'Change' },
  ];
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
    this.SortColumnProperty = column ?? this.SortColumnProperty;
    this.SortColumnOrder = order ?? this.SortColumnOrder;
  }

  SortColumn(): void {
    this.closeModal();
    this.apply({ column: this.SortColumnProperty, order: this.SortColumnOrder });
  }

  closeModal(): void {
    this.popup?.close();
  }
}
