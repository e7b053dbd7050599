import { shellPlugin } from './shellPlugin';

interface FingerprintPlugin {
  isAvailable(): Promise<{ available: boolean; reason?: string }>;
}

const plugin = shellPlugin<FingerprintPlugin>('Fingerprint');

export const fingerprint = {
  /** Rejects with the reason where there is no usable sensor. */
  async check(): Promise<void> {
    if (!plugin) throw new Error('Fingerprint is not available.');
    const { available, reason } = await plugin.isAvailable();
    if (!available) throw new Error(reason || 'Fingerprint is not available.');
  },
};
