import { shellPlugin } from './shellPlugin';

interface FingerprintPlugin {
  isAvailable(): Promise<{ available: boolean; reason?: string }>;
  /** Resolves once a finger has been recognised. */
  show(options: { clientId: string; clientSecret: string; disableBackup: boolean }): Promise<unknown>;
}

const plugin = shellPlugin<FingerprintPlugin>('Fingerprint');

export const fingerprint = {
  /** Rejects with the reason where there is no usable sensor. */
  async check(): Promise<void> {
    if (!plugin) throw new Error('Fingerprint is not available.');
    const { available, reason } = await plugin.isAvailable();
    if (!available) throw new Error(reason || 'Fingerprint is not available.');
  },

  /** False when the client gave up or nothing was recognised. The device's passcode does not do instead. */
  async recognise(clientSecret: string): Promise<boolean> {
    try {
      await plugin!.show({ clientId: 'Touch sensor', clientSecret, disableBackup: true });
      return true;
    } catch {
      return false;
    }
  },
};
