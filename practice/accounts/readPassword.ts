import type { Broker } from '../broker';
import { decryptTripleDES } from '../keys';

/** A password as the configuration has the app encrypt it; empty when none was sent. */
export function readPassword({ configuration, keys }: Broker, encrypted = ''): string {
  if (!encrypted) return '';
  if (configuration.KOVA_TDES_MODE === 'OFF') return keys.decryptPassword(encrypted);
  const base64 = encrypted.replaceAll('::', '/').replaceAll('**', '=');
  return decryptTripleDES(base64, configuration.KOVA_API_KEY ?? '');
}
