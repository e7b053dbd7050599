import { C_S_MENU_MARKET, C_S_MENU_MARKET_OVERVIEW, C_S_MENU_NEWS_EVENTS } from '@/core/constants';
import { SearchTabMenuArray, type TabMenuRecord } from '@/core/menuFilters';
import type { AppMenuRecord } from '@/core/services/menuItemService';

/** An entry of the side menu, with the entries that it opens. */
export interface MenuGroup {
  id: number;
  menuId: string;
  menu: AppMenuRecord;
  items: AppMenuRecord[];
}

/** Whom the side menu is for, as far as it differs. */
export interface Viewer {
  kind: 'free' | 'guest' | 'client';
  depositoryMapped: boolean;
  plansAllowed: boolean;
  /** The market-data vendor gives the prices before login, and further market screens. */
  vendorMode: boolean;
}

const funds = '1050';
const depositoryGateway = '1052';
const systematicPlans = '7000';

/** All shown entries of the catalogue in two levels, whoever looks. Its first record is the shell itself. */
export function menuGroups([, ...records]: AppMenuRecord[]): MenuGroup[] {
  const ordered = records[0]?.nSequence
    ? [...records].sort((one, other) => place(one) - place(other))
    : records;
  const shown = ordered.filter((menu) => menu.cDisplay === 'Y');
  return shown
    .filter((menu) => menu.nParentId === '0')
    .map((menu, id) => ({
      id,
      menuId: menu.nMenuId,
      menu,
      items: shown.filter((item) => item.nParentId === menu.nMenuId),
    }));
}

const place = (menu: AppMenuRecord) => Number.parseInt(menu.nSequence, 10) || 0;

/** The side menu for one kind of user. */
export function menuFor(viewer: Viewer, groups: MenuGroup[], tabs: TabMenuRecord[]): MenuGroup[] {
  return groups.flatMap((group) => {
    if (group.menuId === systematicPlans && viewer.kind === 'client' && !viewer.plansAllowed) return [];
    if (group.menuId === funds && !viewer.depositoryMapped) return withoutDepository(group);
    if (group.menuId === C_S_MENU_MARKET) return [marketGroup(viewer, group, tabs)];
    return [group];
  });
}

function withoutDepository(group: MenuGroup): MenuGroup[] {
  const items = group.items.filter((item) => item.nMenuId !== depositoryGateway);
  return items.length > 0 || group.items.length === 0 ? [{ ...group, items }] : [];
}

function marketGroup(viewer: Viewer, group: MenuGroup, tabs: TabMenuRecord[]): MenuGroup {
  if (!viewer.vendorMode) return onlyOverview(group);
  if (viewer.kind === 'client') return group;
  const flag = viewer.kind === 'guest' ? 'sGuestUser' : 'sFreeUser';
  const ownTabs = new Map(SearchTabMenuArray(C_S_MENU_MARKET, tabs).map((tab) => [tab.nMenuId, tab]));
  if (ownTabs.size === 0) return group;
  const newsOffered = SearchTabMenuArray(C_S_MENU_NEWS_EVENTS, tabs).some((tab) => tab[flag] === '1');
  const items = group.items
    .filter(({ nMenuId }) => !ownTabs.has(nMenuId) || ownTabs.get(nMenuId)![flag] === '1')
    .filter(({ nMenuId }) => nMenuId !== C_S_MENU_NEWS_EVENTS || newsOffered)
    .map((item) =>
      group.menu.nAppMode === '1' && ownTabs.has(item.nMenuId) ? { ...item, nAppMode: '1' } : item,
    );
  return { ...group, items };
}

/** Without the vendor's screens the market overview is all that the group has. */
function onlyOverview(group: MenuGroup): MenuGroup {
  const menu = group.items.find((item) => item.nMenuId === C_S_MENU_MARKET_OVERVIEW);
  return menu ? { ...group, menuId: C_S_MENU_MARKET_OVERVIEW, menu, items: [] } : group;
}
