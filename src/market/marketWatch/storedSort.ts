import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { SortOrder } from '../priceList/sorting';

const sortKey = 'MARKETWATCHSORTING';
const rearrangedKey = 'MARKETWATCHREARRANGE';

/** The order that the client chose for the watch list; nothing when there is none. */
export function readStoredSort(): SortOrder | undefined {
  const stored = ViewGlobal.LocalStorage.getObject<unknown>(sortKey, Global.MarketWatchSorting);
  if (typeof stored !== 'string') return undefined;
  const [column = '', order] = stored.trim().split('|');
  const number = Number.parseInt(column, 10);
  return Number.isNaN(number) ? undefined : { column: number, order: order === 'ASC' ? 'ASC' : 'DESC' };
}

/** A chosen order replaces an order made by hand. */
export function storeSort({ column, order }: SortOrder): void {
  Global.MarketWatchSorting = `${column}|${order}`;
  ViewGlobal.LocalStorage.setObject(sortKey, Global.MarketWatchSorting);
  setRearranged(false);
}

/** The client has put the scrips of a list in an order by hand, and the server keeps it. */
export function isRearranged(): boolean {
  return ViewGlobal.LocalStorage.getObject<unknown>(rearrangedKey, Global.isMarketWatchReArrange) === true;
}

export function setRearranged(rearranged: boolean): void {
  Global.isMarketWatchReArrange = rearranged;
  ViewGlobal.LocalStorage.setObject(rearrangedKey, rearranged);
}
