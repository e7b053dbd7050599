import type { Broker } from '../broker';
import { decryptTripleDES, restoreDelimiters } from '../keys';

/** A password as the configuration has the app encrypt it; empty when none was sent. */
export function readPassword({ configuration, keys }: Broker, encrypted = ''): string {
  if (!encrypted) return '';
  if (configuration.KOVA_TDES_MODE === 'OFF') return keys.decryptPassword(encrypted);
  return decryptTripleDES(restoreDelimiters(encrypted), configuration.KOVA_API_KEY ?? '');
}
