import { C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MPIN_LOGIN, C_S_STATE_NAME_QT } from '@/core/constants';
import { Global } from '@/core/Global';
import { loadScript } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { router } from '@/core/navigation';
import { firstScreenOpened } from './firstScreen';

const fetchVendorPrices = () => import('@/market/vendor/CMOTSService');

async function loadVendorPrices(): Promise<void> {
  if (Global.CMOTAllowed !== '1' || Global.CMOTSService) return;
  const { CMOTSService } = await loadScript(fetchVendorPrices);
  Global.CMOTSService ??= new CMOTSService();
}

const withoutPrices: unknown[] = [C_S_STATE_NAME_QT, C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MPIN_LOGIN];

/** The tour and the login open without the vendor's prices; whatever comes after them finds them there. */
export function bringVendorPrices(): void {
  const bring = () => loadVendorPrices().catch((error) => logFailure(error, 'loadVendorPrices', 'app'));
  router.beforeEach(async ({ name }) => {
    if (!withoutPrices.includes(name)) await bring();
  });
  void firstScreenOpened.then(bring);
}
