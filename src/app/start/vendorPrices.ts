import { Global } from '@/core/Global';
import { loadScript } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { router } from '@/core/navigation';
import { showsPrices, startIsOver } from './firstScreen';

const fetchVendorPrices = () => import('@/market/vendor/CMOTSService');

async function loadVendorPrices(): Promise<void> {
  if (Global.CMOTAllowed !== '1' || Global.CMOTSService) return;
  const { CMOTSService } = await loadScript(fetchVendorPrices);
  Global.CMOTSService ??= new CMOTSService();
}

/** The tour and the login open without the vendor's prices; whatever comes after them finds them there. */
export function bringVendorPrices(): void {
  const bring = () => loadVendorPrices().catch((error) => logFailure(error, 'loadVendorPrices', 'app'));
  router.beforeEach(async ({ name }) => {
    if (showsPrices(String(name))) await bring();
  });
  void startIsOver.then(bring);
}
