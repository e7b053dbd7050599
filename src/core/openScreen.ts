import { ViewGlobal } from './ViewGlobal';

function forgetVisit(screen: string): void {
  ViewGlobal.LastVisitedMenu = ViewGlobal.LastVisitedMenu.filter((name) => name !== screen);
  ViewGlobal.LastVisitedMenuData.removeItem(screen);
}

/** Opens a screen with what it works on; one that is on show already starts again with it. */
export function openScreen(screen: string, handOver: unknown): void {
  ViewGlobal.Shell?.closePopover();
  ViewGlobal.Shell?.hideDrawer();
  ViewGlobal.SharedObject = handOver;
  forgetVisit(screen);
  if (ViewGlobal.State.current.name === screen) ViewGlobal.State.reenter();
  else ViewGlobal.State.go(screen);
}

/**
 * What a screen was opened with. It finds that again when the client comes back to it, whatever other screens have
 * handed over since.
 */
export function handedOverTo<HandOver>(screen: string): HandOver | undefined {
  const { LastVisitedMenuData } = ViewGlobal;
  const handOver = LastVisitedMenuData.getItem(screen) ?? ViewGlobal.SharedObject;
  forgetVisit(screen);
  LastVisitedMenuData.Add(screen, handOver);
  ViewGlobal.LastVisitedMenu.push(screen);
  ViewGlobal.SharedObject = handOver;
  return (handOver ?? undefined) as HandOver | undefined;
}

/** What the screen on show works on from now on: a client who comes back finds that. */
export function changeHandOver(screen: string, handOver: unknown): void {
  ViewGlobal.LastVisitedMenuData.Add(screen, handOver);
}
