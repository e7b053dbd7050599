import type { AppMenuRecord } from './services/menuItemService';

/** A tab of one of the market-information screens. */
export interface TabMenuRecord {
  nParentMenuId: string;
  [field: string]: string | undefined;
}

export function SearchTabMenuArray(parentId: string, tabs: TabMenuRecord[]): TabMenuRecord[] {
  return tabs.filter((tab) => tab.nParentMenuId === parentId);
}

/** The entries under a menu that are shown. */
export function GetMarketMenus(parentId: string, menus: AppMenuRecord[]): AppMenuRecord[] {
  return menus.filter((menu) => menu.nParentId === parentId && menu.cDisplay === 'Y');
}
