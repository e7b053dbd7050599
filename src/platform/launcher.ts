import { shellPlugin } from './shellPlugin';

interface LauncherPlugin {
  canOpenUrl(options: { url: string }): Promise<{ value: boolean }>;
  openUrl(options: { url: string }): Promise<{ completed: boolean }>;
}

const plugin = shellPlugin<LauncherPlugin>('AppLauncher');

export const launcher = {
  /** Opens another app by its package id or its address; false when it is not installed or can't be opened. */
  async launch(app: string): Promise<boolean> {
    if (!plugin || !app) return false;
    try {
      const { value } = await plugin.canOpenUrl({ url: app });
      return value && (await plugin.openUrl({ url: app })).completed;
    } catch {
      return false;
    }
  },
};
