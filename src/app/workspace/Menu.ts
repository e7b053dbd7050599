export type MenuId = number | string;

/** A menu of the workspace, and where and how it opens. */
export class Menu {
  menuId: MenuId = '';
  parentMenuId: MenuId = '';
  menuHeader = '';
  /** "PC" opens it in a window of its own. */
  uiContainerId = '';
  imagePath = '';
  menuWidth = 0;
  menuHeight = 0;
  menuURL = '';
  isPopup = 'N';
  isModal = 'N';
  isMultipleAllowed = 'N';
  MaxViews = 1;
  BrowserURL = '';
  ProductId: MenuId = 0;
  originalName = '';
  ParentimagePath = '';

  constructor(fields: Partial<Menu> = {}) {
    Object.assign(this, fields);
  }

  GetMenuEntity(id: MenuId): Menu | undefined {
    return String(id) === String(this.menuId) ? this : undefined;
  }

  GetMenuEntityCopy(id: MenuId): Menu | undefined {
    return this.GetMenuEntity(id) && new Menu({ ...this, ParentimagePath: '' });
  }
}
