import { C_S_MENU_MARKET_OVERVIEW } from '@/core/constants';
import { Global } from '@/core/Global';
import { SearchTabMenuArray, type TabMenuRecord } from '@/core/menuFilters';
import { ViewGlobal } from '@/core/ViewGlobal';

const titles = {
  watchlist: 'Watchlist',
  toppers: 'Toppers',
  mostActive: 'Most Active',
  indices: 'Indices',
  globalIndices: 'Global Indices',
  lastVisited: 'Last Visited',
  favourites: 'Favourites',
};

export type MarketTab = keyof typeof titles;

/** What the vendor has of the world is for clients, and for the others as the broker's menu says. */
function hasGlobalIndices(): boolean {
  if (Global.CMOTAllowed !== '1') return false;
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  const flag: keyof TabMenuRecord = IsGuestLoggedIn ? 'sGuestUser' : 'sFreeUser';
  const menu = SearchTabMenuArray(C_S_MENU_MARKET_OVERVIEW, Global.TabMenuList);
  return IsLoggedIn || menu.some((tab) => tab.nReportName === titles.globalIndices && tab[flag] === '1');
}

/** The lists that the user has on the home screen: only clients mark favourites, only who is known has a watch list. */
export function marketTabs(): { id: MarketTab; title: string }[] {
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  const missing = new Set<MarketTab>();
  if (!IsLoggedIn) missing.add('favourites');
  if (!IsLoggedIn && !IsGuestLoggedIn) missing.add('watchlist');
  if (!hasGlobalIndices()) missing.add('globalIndices');
  return (Object.keys(titles) as MarketTab[])
    .filter((id) => !missing.has(id))
    .map((id) => ({ id, title: titles[id] }));
}
