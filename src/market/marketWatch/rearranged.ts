import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

const rearrangedKey = 'MARKETWATCHREARRANGE';

/** The client has put the scrips of a list in an order by hand, and the server keeps it. */
export function isRearranged(): boolean {
  return ViewGlobal.LocalStorage.getObject<unknown>(rearrangedKey, Global.isMarketWatchReArrange) === true;
}

export function setRearranged(rearranged: boolean): void {
  Global.isMarketWatchReArrange = rearranged;
  ViewGlobal.LocalStorage.setObject(rearrangedKey, rearranged);
}
