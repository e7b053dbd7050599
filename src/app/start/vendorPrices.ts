/*
 * Fetches the vendor's price service once, from whichever comes first: a navigation to a screen
 * with prices, which waits for it, or the end of the start.
 */
import { Global } from '@/core/Global';
import { loadOnceOnline, loadScript } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { router } from '@/core/navigation';
import { showsPrices, startIsOver } from './firstScreen';

const fetchVendorPrices = () => import('@/market/vendor/CMOTSService');

async function bring(load: typeof loadScript): Promise<void> {
  if (Global.CMOTAllowed !== '1' || Global.CMOTSService) return;
  try {
    const { CMOTSService } = await load(fetchVendorPrices);
    // Both callers may pass the check above while the script loads; the first instance is kept.
    Global.CMOTSService ??= new CMOTSService();
  } catch (error) {
    // The failure ends here, so the waiting navigation goes on without the service.
    logFailure(error, 'bringVendorPrices', 'app');
  }
}

/** The tour and the login open without the vendor's prices; whatever comes after them finds them there. */
export function bringVendorPrices(): void {
  router.beforeEach(async ({ name }) => {
    if (showsPrices(String(name))) await bring(loadScript);
  });
  void startIsOver.then(() => bring(loadOnceOnline));
}
