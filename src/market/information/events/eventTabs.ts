import { Global } from '@/core/Global';
import { SearchTabMenuArray } from '@/core/menuFilters';
import { ViewGlobal } from '@/core/ViewGlobal';

/** The tabs of news and events: as clients read them, and as the broker's records for all others name them. */
const tabs = [
  { id: 'announcements', title: 'Announcements', record: 'Announcements' },
  { id: 'sectorNews', title: 'Sector News', record: 'Sector News' },
  { id: 'results', title: 'Forthcoming Results', record: 'Forth Coming Results' },
  { id: 'actions', title: 'Corporate Actions', record: 'Corporate Actions' },
  { id: 'meetings', title: 'Board Meetings', record: 'Board Meetings' },
  { id: 'mergers', title: 'M & A', record: 'Merger & Acquisitions' },
  { id: 'closures', title: 'Book Closure', record: 'Book Closure' },
  { id: 'delisted', title: 'Delisted Shares', record: 'Delisted Shares' },
  { id: 'names', title: 'Change in Company Name', record: 'Change in Company Name' },
] as const;

export type EventTab = (typeof tabs)[number]['id'];

const menuId = '1201';

/** Clients have all of them. The broker says which ones guests see, and which ones everybody. */
export function eventTabs(): { id: EventTab; title: string }[] {
  if (Global.CMOTAllowed !== '1') return [];
  if (Global.User.QCToken) return tabs.map(({ id, title }) => ({ id, title }));
  const flag = ViewGlobal.RootScope.IsGuestLoggedIn ? 'sGuestUser' : 'sFreeUser';
  return SearchTabMenuArray(menuId, Global.TabMenuList).flatMap((record) => {
    const tab = tabs.find((other) => other.record === record.nReportName);
    return tab && record[flag] === '1' ? [{ id: tab.id, title: tab.record }] : [];
  });
}
