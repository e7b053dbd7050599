import { shellPlugin } from './shellPlugin';

interface FingerprintPlugin {
  isAvailable(): Promise<{ available: boolean; reason?: string }>;
  /** Rejects when the finger is not known or the prompt was closed. */
  verify(options: { clientId: string; clientSecret: string }): Promise<void>;
}

const plugin = shellPlugin<FingerprintPlugin>('Fingerprint');

export const fingerprint = {
  /** Rejects with the reason where there is no usable sensor. */
  async check(): Promise<void> {
    if (!plugin) throw new Error('Fingerprint is not available.');
    const { available, reason } = await plugin.isAvailable();
    if (!available) throw new Error(reason || 'Fingerprint is not available.');
  },

  async verify(clientId: string, clientSecret: string): Promise<boolean> {
    if (!plugin) return false;
    return plugin.verify({ clientId, clientSecret }).then(
      () => true,
      () => false,
    );
  },
};
