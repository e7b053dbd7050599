/*
 * Keeps the tabs in the first `ul` of a container. The list items are the only state: a tab's link
 * carries its menu id, and `hidden` tells whether it shows. While `addTab` has placed a single
 * tab, that tab is hidden and an item with id `tab1` shows its title instead.
 */
import { element } from './elements';
import type { Menu } from './Menu';

const widthOfTab = 160;

const stripOf = (container: HTMLElement) => container.querySelector<HTMLElement>('ul')!;
/**
 * Copied into an array because `children` is live: removing an item while looping over it would
 * skip the next.
 */
const tabsOf = (container: HTMLElement) => [...stripOf(container).children] as HTMLElement[];
const visible = (tab: HTMLElement) => !tab.hidden;

/**
 * The attribute is read, not the `href` property, which would give the whole resolved address;
 * `slice` drops the "#". The title item has no link and yields an empty id.
 */
export const menuIdOf = (tab: HTMLElement): string =>
  tab.querySelector('a')?.getAttribute('href')?.slice(1) ?? '';

export function tabOf(container: HTMLElement, menuId: unknown): HTMLElement | undefined {
  return tabsOf(container).find((tab) => menuIdOf(tab) === String(menuId));
}

/** The buttons that scroll the strip are needed when not all tabs fit. */
function fitStrip(container: HTMLElement): void {
  // Rounded, not cut off: 420 pixels hold 2.6 tabs, which counts as 3.
  const fitting = Math.round(container.clientWidth / widthOfTab);
  const needed = tabsOf(container).filter(visible).length > fitting;
  for (const button of container.querySelectorAll<HTMLElement>('.scroller-button')) button.hidden = !needed;
}

function showTabs(container: HTMLElement, shown: boolean): void {
  for (const tab of tabsOf(container)) {
    if (shown && tab.id === 'tab1') tab.remove();
    else tab.hidden = !shown;
  }
}

/** Adds a menu's tab. A strip's only tab gives way to a plain title, unless `alwaysTabs`. */
export function addTab(
  container: HTMLElement,
  { menuId, menuHeader }: Menu,
  onClose: () => void,
  alwaysTabs = false,
): void {
  const link = element('a', { href: `#${menuId}`, textContent: menuHeader });
  link.style.width = '125px';
  const close = element('button', { type: 'button', className: 'tab-close', textContent: '×' });
  close.setAttribute('aria-label', `Close ${menuHeader}`);
  const tab = element('li', {}, link, close);
  close.addEventListener('click', () => {
    closeTab(container, tab, alwaysTabs);
    onClose();
  });
  stripOf(container).append(tab);
  if (!alwaysTabs) {
    // Counted after the new tab is in. The title is appended only after `showTabs`, which would
    // otherwise hide it as well.
    const only = tabsOf(container).length === 1;
    showTabs(container, !only);
    if (only) stripOf(container).append(element('li', { id: 'tab1', textContent: menuHeader }));
  }
  fitStrip(container);
}

function closeTab(container: HTMLElement, tab: HTMLElement, alwaysTabs: boolean): void {
  tab.remove();
  if (!alwaysTabs) showTabs(container, tabsOf(container).filter(visible).length !== 1);
  fitStrip(container);
}

export const removeFirstTab = (container: HTMLElement): void => tabsOf(container)[0]?.remove();
