import { C_S_STATE_NAME_CA } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openWebPage } from './openWebPage';

/** Opens the broker's own page for new accounts, or the app's form when the broker has none. */
export function openAccount(): void {
  if (openWebPage(Global.dConfigMaster.KOVA_OPEN_ACCOUNT_URL ?? '')) return;
  ViewGlobal.LastVisitedMenu = [C_S_STATE_NAME_CA];
  ViewGlobal.State.go(C_S_STATE_NAME_CA);
}
