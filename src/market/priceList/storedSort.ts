import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { SortOrder } from './sorting';

/** The order that the client has chosen for a kind of list. The device keeps it; `Global` has it meanwhile. */
class StoredSort {
  constructor(
    private key: string,
    private field: 'MarketWatchSorting' | 'IndexSorting',
  ) {}

  read(): SortOrder | undefined {
    const stored = ViewGlobal.LocalStorage.getObject<unknown>(this.key, Global[this.field]);
    if (typeof stored !== 'string') return undefined;
    const [column = '', order] = stored.trim().split('|');
    const number = Number.parseInt(column, 10);
    return Number.isNaN(number) ? undefined : { column: number, order: order === 'ASC' ? 'ASC' : 'DESC' };
  }

  store({ column, order }: SortOrder): void {
    Global[this.field] = `${column}|${order}`;
    ViewGlobal.LocalStorage.setObject(this.key, Global[this.field]);
  }
}

export const sortOfWatchLists = new StoredSort('MARKETWATCHSORTING', 'MarketWatchSorting');
export const sortOfIndices = new StoredSort('INDEXSORTING', 'IndexSorting');
