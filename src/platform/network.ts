import { Network } from '@capacitor/network';

export const network = {
  async isOnline(): Promise<boolean> {
    return (await Network.getStatus()).connected;
  },

  onChange(call: (online: boolean) => void): void {
    void Network.addListener('networkStatusChange', (status) => call(status.connected));
  },
};
