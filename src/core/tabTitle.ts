import { Global } from './Global';
import { menuTabs } from './menuTitles';

type Tab = (typeof menuTabs)[keyof typeof menuTabs]['prefix'];

const titles = new Map<Tab, string>(Object.values(menuTabs).map(({ prefix, title }) => [prefix, title]));

/** A tab of the transfers or the depository, as the broker calls it. */
export const tabTitle = (tab: Tab): string => Global[`${tab}MenuName`] ?? titles.get(tab)!;

/** Where something shows, as a message says it: `more` goes on after the tab. Nothing where the broker has no such tab. */
export const placeUnder = (tab: Tab, more = ''): string | undefined =>
  (Global[`${tab}Status`] ?? true) ? `under “${tabTitle(tab)}”${more}` : undefined;
