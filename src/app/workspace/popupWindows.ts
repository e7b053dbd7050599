import DOMPurify from 'dompurify';
import { Global } from '@/core/Global';
import { messageOf } from '@/core/logFailures';
import type { Menu } from './Menu';
import type { Container, OpenedCallback } from './page';
import type { WorkspaceManager } from './UIManager';

const isPopup = ({ type }: Container) => type === 'popup';

/** Opens an empty window for a menu; its page asks for its content with `LoadPopUpResources`. */
export function openWindow(manager: WorkspaceManager, { menuWidth, menuHeight }: Menu): void {
  const look = `height=${menuHeight},width=${menuWidth},resizable=yes,scrollbars=yes`;
  const popup = window.open('Popup', '_blank', look);
  if (!popup) return;
  manager.popupList.push(popup);
  const forget = () => {
    const id = popup.document.querySelector('div')?.id ?? '';
    manager.popupList = manager.popupList.filter((other) => other !== popup);
    if (id) manager.fn_RemoveUIContainer(id, id);
  };
  // The empty document that the window starts with is left too, before its page has come.
  popup.addEventListener('load', () => popup.addEventListener('pagehide', forget));
}

/** Fills the window opened last with a menu's page. The entity has an id of its own; the menu keeps its id. */
export async function fillWindow(
  manager: WorkspaceManager,
  menu: Menu,
  parameters: unknown,
  onOpened?: OpenedCallback,
): Promise<void> {
  const popup = manager.popupList.at(-1);
  const root = popup?.document.querySelector('div');
  if (!popup || !root) return;
  const id = `PC${menu.menuId}`;
  root.id = id;
  const container: Container = { id, context: popup.document, type: 'popup', data: null };
  manager.addContainer(container);
  const answer = await fetch(menu.menuURL);
  if (!answer.ok) throw new Error(`${menu.menuURL} answers ${answer.status}`);
  root.innerHTML = DOMPurify.sanitize(await answer.text());
  try {
    for (const sheet of document.querySelectorAll('link[rel=stylesheet], style')) {
      popup.document.head.append(popup.document.importNode(sheet, true));
    }
  } catch (error) {
    Global.Popup.showAlert(Global.AppMsgBoxTitle, messageOf(error));
  }
  manager.CreateEntity(container, menu, parameters, onOpened, popup);
}

export const menuIdIn = (container: Container, menu: Menu) =>
  isPopup(container) ? container.id : menu.menuId;
