import { loadScript } from '@/core/loadScript';
import { logFailure } from '@/core/logFailures';
import { loadEncryption } from '@/core/request';

const fetchTrading = () => import('./fn_InitializeTradingJS').then((module) => module.fn_InitializeTradingJS);

/** What starts to trade; nothing when it could not be fetched. */
export const loadTrading = () =>
  loadScript(fetchTrading).catch((error) => logFailure(error, 'loadTrading', 'com_Login'));

/** Fetches what the tap on "Log in" will need while the client types. */
export function loadWhileTyping(): void {
  loadEncryption()
    .then(loadTrading)
    .catch(() => undefined);
}
