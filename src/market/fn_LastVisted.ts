import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { LastVisitedList } from './deviceLists/DeviceList';
import { PriceList } from './priceList/PriceList';

/** The scrips whose quotes were opened from the search, the newest first. */
export class fn_LastVisted extends PriceList {
  constructor() {
    super('LTLREQ');
  }

  Activate(): void {
    this.Subscribe();
    this.ReloadLastVisited();
  }

  reload(): void {
    this.ReloadLastVisited();
  }

  ReloadLastVisited(): void {
    dropOldest();
    void this.showDeviceList(LastVisitedList, (scrips) => scrips.toReversed());
  }
}

/** The broker says how many scrips are kept; without a number there is no limit. */
function dropOldest(): void {
  const most = Number.parseInt(Global.dConfigMaster.EMBR_LASTVISIT_CNT ?? '', 10);
  const visited = LastVisitedList.read();
  if (visited.length > most) LastVisitedList.write(visited.slice(visited.length - Math.max(most, 0)));
}

logFailures(fn_LastVisted, 'tr_LastVisited');
