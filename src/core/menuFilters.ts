import type { AppMenuRecord } from './services/menuItemService';

/** A tab of one of the market-information screens. */
export interface TabMenuRecord {
  nReportName: string;
  /** "1": offered to guests. */
  sGuestUser?: string;
  /** "1": offered to those who are neither logged in nor guests. */
  sFreeUser?: string;
  nMenuId?: string;
  nParentMenuId?: string;
}

export function SearchTabMenuArray(parentId: string, tabs: TabMenuRecord[]): TabMenuRecord[] {
  return tabs.filter((tab) => tab.nParentMenuId === parentId);
}

/** The entries under a menu that are shown. */
export function GetMarketMenus(parentId: string, menus: AppMenuRecord[]): AppMenuRecord[] {
  return menus.filter((menu) => menu.nParentId === parentId && menu.cDisplay === 'Y');
}
