import type { MenuId } from './Menu';
import type { ContainerKind } from './page';

/** An opened menu. */
export class fn_UIEntity {
  menuId: MenuId = '';
  ParentContainerType: ContainerKind = 'replace';
  uiContainerId = '';
  uiContainerHandle: HTMLElement | null = null;
  /** The window that shows it, when it has one of its own. */
  uiDOMHandle: Window | null = null;
  isPopup = false;
  BrowserURL = '';
  ProductId: MenuId = 0;

  constructor(fields: Partial<fn_UIEntity>) {
    Object.assign(this, fields);
  }

  GetUIEntity(menuId: MenuId): fn_UIEntity | undefined {
    return String(menuId) === String(this.menuId) ? this : undefined;
  }
}
