import { Global } from './Global';
import { menuTabs } from './menuTitles';

type Tab = (typeof menuTabs)[keyof typeof menuTabs]['prefix'];

const titles = new Map<Tab, string>(Object.values(menuTabs).map(({ prefix, title }) => [prefix, title]));

/** A tab of the transfers or the depository, as the broker calls it. */
export const tabTitle = (tab: Tab): string => Global[`${tab}MenuName`] ?? titles.get(tab)!;
