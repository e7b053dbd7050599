import type { fn_MktStatus } from '@/trading/exchManager/marketStatus';
import { Global } from '@/core/Global';
import { TitledScreen } from '@/core/TitledScreen';

/** Which markets are open; the list keeps itself up to date. */
export class MarketStatusCtrl extends TitledScreen {
  protected readonly menuId = '1018';
  protected readonly ownTitle = 'Market Status';

  get markets(): readonly fn_MktStatus[] {
    return Global.MarketStatus?.MktStatusList ?? [];
  }
}
