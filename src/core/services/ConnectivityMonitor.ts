import { Device } from '@/platform/Device';
import { Global } from '../Global';
import { ViewGlobal } from '../ViewGlobal';
import type { OpenPopup } from './dialogs';
import { ViewClosePopupService } from './ViewClosePopupService';

/** Keeps the network flag, announces each change, and shows while the device is offline. */
export class ConnectivityMonitor {
  private popup: OpenPopup | undefined;
  private watching = false;

  startWatching(): void {
    if (this.watching) return;
    this.watching = true;
    Device.network.onChange((online) => this.changed(online));
  }

  private changed(online: boolean): void {
    ViewGlobal.isNetworkAvailable = online;
    Global.pubsub.publish('NW:SWITCH', online);
    if (online) this.popup?.close();
    else if (!this.popup) this.showPopup();
  }

  private showPopup(): void {
    const popup = ViewGlobal.Popup.show({ title: 'Network error!', template: 'NetworkError' });
    this.popup = ViewGlobal.RootScope.NetworkPopUp = popup;
    ViewClosePopupService.register(popup);
    void popup.then(() => (this.popup = undefined));
  }
}
