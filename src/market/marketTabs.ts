import {
  C_S_MENU_Global_Indices,
  C_S_MENU_MARKET_OVERVIEW,
  C_S_MENU_Premium_Discount,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { SearchTabMenuArray } from '@/core/menuFilters';
import { ViewGlobal } from '@/core/ViewGlobal';

const titles = {
  watchlist: 'Watchlist',
  toppers: 'Toppers',
  mostActive: 'Most Active',
  indices: 'Indices',
  globalIndices: C_S_MENU_Global_Indices,
  premiumDiscount: 'Premium/Discount',
  lastVisited: 'Last Visited',
  favourites: 'Favourites',
};

export type MarketTab = keyof typeof titles;

/** What the broker's menu calls them. */
const reportNames = {
  globalIndices: C_S_MENU_Global_Indices,
  premiumDiscount: C_S_MENU_Premium_Discount,
};

/** What only the vendor knows is for clients, and for the others as the broker's menu says. */
function isOffered(id: keyof typeof reportNames): boolean {
  if (Global.CMOTAllowed !== '1') return false;
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  const flag = IsGuestLoggedIn ? 'sGuestUser' : 'sFreeUser';
  const menu = SearchTabMenuArray(C_S_MENU_MARKET_OVERVIEW, Global.TabMenuList);
  return IsLoggedIn || menu.some((tab) => tab.nReportName === reportNames[id] && tab[flag] === '1');
}

/** The lists that the user has on the home screen: only clients mark favourites, only who is known has a watch list. */
export function marketTabs(): { id: MarketTab; title: string }[] {
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  const missing = new Set<MarketTab>();
  if (!IsLoggedIn) missing.add('favourites');
  if (!IsLoggedIn && !IsGuestLoggedIn) missing.add('watchlist');
  for (const id of ['globalIndices', 'premiumDiscount'] as const) if (!isOffered(id)) missing.add(id);
  return (Object.keys(titles) as MarketTab[])
    .filter((id) => !missing.has(id))
    .map((id) => ({ id, title: titles[id] }));
}
