import { C_S_IFRAME_STATE_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { isWebPage } from '@/platform/openBrowser';

/** Opens a link of the broker's, or says that it leads to no web page. */
export function openLink(address: string, title: string, where: 'system' | 'over the app' | 'frame'): void {
  if (!isWebPage(address)) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Please enter a valid URL with http/https');
  } else if (where === 'frame') openInFrame(address, title);
  else Device.openBrowser(address, where);
}

/** Shows a page inside the app; when another is shown there already, in its place. */
export function openInFrame(address: string, title: string): void {
  Global.IframeUrl = address;
  Global.IframeTitle = title;
  if (ViewGlobal.State.current.name !== C_S_IFRAME_STATE_NAME) {
    ViewGlobal.State.go(C_S_IFRAME_STATE_NAME);
    return;
  }
  ViewGlobal.LastVisitedMenu = ViewGlobal.LastVisitedMenu.filter((name) => name !== C_S_IFRAME_STATE_NAME);
  ViewGlobal.LastVisitedMenuData.removeItem(C_S_IFRAME_STATE_NAME);
  ViewGlobal.State.reenter();
}
