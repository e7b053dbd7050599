import { C_S_IFRAME_STATE_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { isWebPage } from '@/platform/openBrowser';

/** Opens a page that the broker names, or says that it is no web page. Only a frame shows the title. */
export function openLink(address: string, where: 'system' | 'over the app' | 'frame', title = ''): void {
  if (!isWebPage(address)) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Please enter a valid URL with http/https');
  } else if (where === 'frame') openInFrame(address, title);
  else Device.openBrowser(address, where);
}

/** Shows a page inside the app; when another is shown there already, in its place. */
function openInFrame(address: string, title: string): void {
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
