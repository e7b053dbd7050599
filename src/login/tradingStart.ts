import { fetchListed, loadScript } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { loadEncryption } from '@/core/request';

const fetchTrading = () => import('./fn_InitializeTradingJS').then((module) => module.fn_InitializeTradingJS);

/** What starts to trade; nothing when it could not be fetched. */
export const loadTrading = () =>
  loadScript(fetchTrading).catch((error) => logFailure(error, 'loadTrading', 'com_Login'));

/**
 * Fetches what the tap on "Log in" and the first order will need while the client types. The files come into the
 * browser's cache first, since a script that the network loses on its way can't be had again on the same page.
 */
export async function loadWhileTyping(): Promise<void> {
  await fetchListed('trading.json', 6);
  await loadEncryption()
    .then(loadTrading)
    .catch(() => undefined);
}
