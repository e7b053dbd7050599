import { C_S_IFRAME_STATE_NAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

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
