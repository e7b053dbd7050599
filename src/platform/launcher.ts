import { AppLauncher } from '@capacitor/app-launcher';
import { isPhone } from './platform';

export const launcher = {
  /** Opens another app by its package id or its address; false when it is not installed or can't be opened. */
  async launch(app: string): Promise<boolean> {
    if (!isPhone || !app) return false;
    try {
      const { value } = await AppLauncher.canOpenUrl({ url: app });
      return value && (await AppLauncher.openUrl({ url: app })).completed;
    } catch {
      return false;
    }
  },
};
