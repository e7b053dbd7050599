import { ViewGlobal } from './ViewGlobal';

/** Opens a screen with what it works on; one that is on show already starts again with it. */
export function openScreen(screen: string, handOver: unknown): void {
  ViewGlobal.Shell?.closePopover();
  ViewGlobal.Shell?.hideDrawer();
  ViewGlobal.SharedObject = handOver;
  if (ViewGlobal.State.current.name !== screen) return ViewGlobal.State.go(screen);
  ViewGlobal.LastVisitedMenu = ViewGlobal.LastVisitedMenu.filter((name) => name !== screen);
  ViewGlobal.LastVisitedMenuData.removeItem(screen);
  ViewGlobal.State.reenter();
}
