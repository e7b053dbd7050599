import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

/** The notice that the device is offline; it closes by itself, too, once the device is online again. */
export class Networkctrl extends ScreenModel {
  stillOffline = false;

  entering(): void {
    this.stillOffline = false;
  }

  async NetworkCheck(): Promise<void> {
    const online = await Device.network.isOnline().catch(() => false);
    this.stillOffline = !online;
    if (online) (ViewGlobal.RootScope.NetworkPopUp as { close(): void } | undefined)?.close();
  }
}
