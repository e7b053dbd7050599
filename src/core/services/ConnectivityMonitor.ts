import { Device } from '@/platform/Device';
import { Global } from '../Global';
import { ViewGlobal } from '../ViewGlobal';
import type { OpenPopup } from './dialogs';
import { ViewClosePopupService } from './ViewClosePopupService';

/** A phone between two masts is back before anybody need know, and who is typing must not lose the focus to a notice. */
const shortGap = 1_000;

/** Keeps the network flag, announces each change, and shows while the device is offline. */
export class ConnectivityMonitor {
  private popup: OpenPopup | undefined;
  private watching = false;
  private gapTimer: ReturnType<typeof setTimeout> | undefined;

  startWatching(): void {
    if (this.watching) return;
    this.watching = true;
    Device.network.onChange((online) => this.changed(online));
  }

  private changed(online: boolean): void {
    ViewGlobal.isNetworkAvailable = online;
    Global.pubsub.publish('NW:SWITCH', online);
    if (online) {
      clearTimeout(this.gapTimer);
      this.gapTimer = undefined;
      this.popup?.close();
    } else if (!this.popup) this.gapTimer ??= setTimeout(() => this.showPopup(), shortGap);
  }

  private showPopup(): void {
    this.gapTimer = undefined;
    const popup = ViewGlobal.Popup.show({
      title: 'Network error!',
      template: 'NetworkError',
      comesUnasked: true,
    });
    this.popup = ViewGlobal.RootScope.NetworkPopUp = popup;
    ViewClosePopupService.register(popup);
    void popup.then(() => (this.popup = undefined));
  }
}
