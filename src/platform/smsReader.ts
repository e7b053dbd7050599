import type { PluginListenerHandle } from '@capacitor/core';
import { shellPlugin } from './shellPlugin';

export interface TextMessage {
  address: string;
  body: string;
}

interface SmsReaderPlugin {
  addListener(event: 'arrived', call: (message: TextMessage) => void): Promise<PluginListenerHandle>;
}

const plugin = shellPlugin<SmsReaderPlugin>('SmsReader');

export const smsReader = {
  /** Hears of each text message that arrives, until the returned call. Hears nothing where it may not read. */
  watch(call: (message: TextMessage) => void): () => void {
    const listening = plugin?.addListener('arrived', call).catch(() => undefined);
    return () => void listening?.then((handle) => handle?.remove());
  },
};
