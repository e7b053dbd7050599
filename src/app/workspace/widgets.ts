import { Global } from '@/core/Global';
import { element } from './elements';
import { placeOfNewWidget } from './gridPlacement';
import type { Menu } from './Menu';
import type { WorkspaceManager } from './UIManager';

/** The markup of a grid widget that holds a tab container. */
function widgetOf(containerId: string, itemId: string): HTMLElement {
  const buttons = ['Maximize', 'Close'].map((title) => {
    const button = element('button', { type: 'button', title });
    button.dataset.id = itemId;
    return button;
  });
  const header = element('div', { className: 'container-header' }, element('span'), ...buttons);
  const strip = element('div', { className: 'scroll-view' }, element('ul', { id: `${containerId}_Header` }));
  const more = element('select', { id: `${containerId}_More`, hidden: true });
  const body = element('div', { id: containerId, className: 'container' }, strip, more);
  body.setAttribute('container-type', 'tab');
  return element('li', { id: itemId }, element('div', { className: 'panel' }, header, body));
}

/** Makes the container that a menu names and the page lacks: where the client left it, or where there is room. */
export function addWidgetFor(manager: WorkspaceManager, { uiContainerId, menuId }: Menu): void {
  const { grid, isLayoutChanged, SelectedLayout } = manager.page;
  if (isLayoutChanged && SelectedLayout) {
    return grid.add(widgetOf(uiContainerId, SelectedLayout.id), SelectedLayout);
  }
  const device = Global.applicationType;
  const [place, isFirst] = placeOfNewWidget(device, menuId, grid.places(), manager.isFirstCall);
  manager.isFirstCall = isFirst;
  const number = uiContainerId.split('C')[1] ?? '';
  if (place) grid.add(widgetOf(uiContainerId, `li${number}`), place);
}

/** Scrolls the workspace just as far as the container's widget needs to be seen. */
export function scrollToWidget(container: HTMLElement | null): void {
  container?.parentElement?.parentElement?.scrollIntoView({ block: 'nearest' });
}
