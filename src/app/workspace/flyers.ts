/*
 * Toggles the flyer of a widget, the element of class `widgetFlyer` inside it. The flyer's inline
 * visibility tells whether a click closes or opens it. `manager.flyerOpen` holds the one floating
 * flyer that is open; fixed flyers are not recorded there but found in their pane by class.
 * Showing and hiding each send an event on the flyer, `show` or `hidden`.
 */
import { containerOf } from './elements';
import type { WorkspaceManager } from './UIManager';

interface FlyerLook {
  horizontal: string | null;
  /** "top" opens it below the widget. */
  vertical: string | null;
  fixed: boolean;
}

const paneHeights = { north: 45, south: 30 };

function hide(flyer: HTMLElement): void {
  flyer.style.visibility = 'hidden';
  flyer.style.zIndex = '500';
  flyer.dispatchEvent(new Event('hidden'));
}

/** Opens or closes a widget's flyer. False when the click was meant for something else on the widget. */
export function toggleFlyer(
  manager: WorkspaceManager,
  widget: HTMLElement,
  look: FlyerLook,
  event: Event,
): boolean {
  if (['LiveZilla', 'Refresh'].includes((event.target as HTMLElement).title)) return false;
  event.preventDefault();
  event.stopPropagation();
  const search = document.getElementById('MSearch') as HTMLInputElement | null;
  if (search) search.value = '';
  const flyer = widget.querySelector<HTMLElement>('.widgetFlyer');
  if (!flyer) return true;
  const wasOpen = flyer.style.visibility === 'visible';
  // The flyer hidden here may be the clicked one, so `wasOpen` is read before; read afterwards, it
  // would be false and the same click would open the flyer again.
  if (manager.flyerOpen) hide(manager.flyerOpen);
  manager.flyerOpen = null;
  if (wasOpen) close(manager, flyer, look);
  else open(manager, widget, flyer, look);
  return true;
}

const paneOf = (look: FlyerLook) => (look.vertical === 'top' ? 'north' : 'south');

function close(manager: WorkspaceManager, flyer: HTMLElement, look: FlyerLook): void {
  // A flyer that `toggleFlyer` has just hidden is skipped, so that it sends `hidden` once; a fixed
  // one is hidden here.
  if (flyer.style.visibility === 'visible') hide(flyer);
  const pane = paneOf(look);
  if (look.fixed) manager.page.setPaneHeight?.(pane, paneHeights[pane]);
}

function open(manager: WorkspaceManager, widget: HTMLElement, flyer: HTMLElement, look: FlyerLook): void {
  const { left, top, width, height } = widget.getBoundingClientRect();
  const spare = width - flyer.offsetWidth;
  // In a widget 300 wide, a flyer of 200 leaves 100 spare: it shifts by 100 for "right", 0 for
  // "left" and 50 otherwise.
  const shift = look.horizontal === 'right' ? spare : look.horizontal === 'left' ? 0 : spare / 2;
  const below = look.vertical === 'top';
  flyer.style.left = look.fixed ? '0px' : `${left + scrollX + shift}px`;
  flyer.style.top = `${top + scrollY + (below ? height : -flyer.offsetHeight)}px`;
  if (look.fixed) makeRoom(manager, flyer, look);
  else manager.flyerOpen = flyer;
  flyer.style.visibility = 'visible';
  flyer.style.zIndex = '999';
  flyer.dispatchEvent(new Event('show'));
  const menuId = containerOf(flyer)?.querySelector('div')?.id ?? '';
  manager.page.MenuManager.ControllerList.getItem(menuId)?.InitializeView();
}

/** A fixed flyer stands in a pane of its own, one at a time, and the pane grows with it. */
function makeRoom(manager: WorkspaceManager, flyer: HTMLElement, look: FlyerLook): void {
  flyer.classList.add('fixedFlyer');
  const pane = paneOf(look);
  for (const other of document.querySelectorAll<HTMLElement>(`.outer-${pane} .fixedFlyer`)) {
    if (other !== flyer && other.style.visibility === 'visible') hide(other);
  }
  // The height can be measured while the flyer is still invisible, since `visibility` keeps its
  // layout: 120 makes the north pane 165 high.
  manager.page.setPaneHeight?.(pane, paneHeights[pane] + flyer.offsetHeight);
}
