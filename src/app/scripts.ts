import { fetchListed, type Load, loadScript } from '@/core/loadScript';
import { Device } from '@/platform/Device';

/** The first seconds belong to what the client sees and does. */
const untilAtRest = 8_000;

/**
 * Loads every part while the client looks at the first screen, so that each opens when the network is gone. The
 * files are fetched into the browser's cache first: that may fail and be tried again, a script that is loaded may
 * not.
 */
export async function loadAhead(list: () => Promise<readonly (Load<unknown> | undefined)[]>): Promise<void> {
  if (Device.isPhone || !import.meta.env.PROD) return;
  await new Promise((resolve) => setTimeout(resolve, untilAtRest));
  await fetchListed('files.json', 3);
  for (const load of await list()) {
    if (!load) continue;
    await idle();
    await loadScript(load).catch(() => undefined);
  }
}

/** Not every browser tells when it is idle; a short pause leaves the others free for taps and prices too. */
export const idle = () =>
  new Promise<unknown>((resolve) =>
    'requestIdleCallback' in window
      ? window.requestIdleCallback(resolve, { timeout: 1_000 })
      : setTimeout(resolve, 50),
  );
