/*
 * Decides which tabs a quote offers for one scrip, and under which titles. quoteTabs is the way
 * in: it asks isKnownToVendor about the scrip, isInMenu about the user and isOn about the
 * settings, then joins what passes in a fixed order. Login state, settings and menus are read from
 * the globals at each call, so a list made before a login does not change with it.
 */
import { C_S_MENU_QUOTE_DETAILS } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { SearchTabMenuArray } from '@/core/menuFilters';
import { numberOf } from '@/core/numbers';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { FundamentalTab } from './fundamentalTabs';
import { ScripNews } from './ScripNews';

export type QuoteTab = 'depth' | 'details' | 'info' | 'news' | 'chart' | FundamentalTab;

/** The title that clients read, and the name in the menu that says who else has the tab. */
const vendorTabs: { id: FundamentalTab; title: string; menuName: string }[] = [
  { id: 'overview', title: 'Company OverView', menuName: 'Company Overview' },
  { id: 'holders', title: 'Share Holding Pattern', menuName: 'Share holding pattern' },
  { id: 'results', title: 'Results', menuName: 'Results' },
  { id: 'balance', title: 'Balance Sheet', menuName: 'Balance Sheet' },
  { id: 'profit', title: 'Profit & Loss', menuName: 'Profit & loss' },
  { id: 'putCall', title: 'Put Call Ratio', menuName: 'put call ratio' },
  { id: 'ratios', title: 'Financial Ratios', menuName: 'Financial Ratio' },
  { id: 'funds', title: 'Mutual Fund Holdings', menuName: 'Mutual funds holdings for scrip' },
];

export const isFundamental = (tab: QuoteTab): tab is FundamentalTab =>
  vendorTabs.some(({ id }) => id === tab);

/**
 * A logged-in client passes whatever the setting says. For others it must be exactly 'ON', so a
 * missing key hides the tab.
 */
const isOn = (key: string) => ViewGlobal.RootScope.IsLoggedIn || Global.dConfigMaster[key] === 'ON';

/** The vendor may know the companies of some exchanges only. */
function isKnownToVendor({ ExchangeName, Spread, isIndex }: fn_Scrip): boolean {
  if (Global.CMOTAllowed !== '1' || isIndex || numberOf(Spread) !== 0) return false;
  const exchanges = Global.dConfigMaster.KOVA_CMOTS_EXCHANGE_MASTER?.toUpperCase();
  // Without a configured list, or without an exchange name to look up, nothing is held against the
  // scrip.
  if (!exchanges || !ExchangeName) return true;
  // Whole names are compared, in capitals and without blanks around them: 'nse, Bse' becomes NSE
  // and BSE, so 'bse' is found and 'BS' is not.
  return exchanges
    .split(',')
    .map((name) => name.trim())
    .includes(ExchangeName.toUpperCase());
}

function isInMenu(menuName: string): boolean {
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  if (IsLoggedIn) return true;
  const flag = IsGuestLoggedIn ? 'sGuestUser' : 'sFreeUser';
  const menu = SearchTabMenuArray(C_S_MENU_QUOTE_DETAILS, Global.TabMenuList);
  // The name must match letter for letter, which is why vendorTabs keeps a menuName apart from the
  // title.
  return menu.some((tab) => tab.nReportName === menuName && tab[flag] === '1');
}

/** What there is to see of a scrip, for whoever looks at it. */
export function quoteTabs(scrip: fn_Scrip): { id: QuoteTab; title: string }[] {
  const hasExpiry = !!scrip.ExpiryDate && scrip.ExpiryDate !== 'NA';
  // The put-call tab needs an expiry date as well as its place in the menu.
  const offered = isKnownToVendor(scrip)
    ? vendorTabs.filter(({ id, menuName }) => (id !== 'putCall' || hasExpiry) && isInMenu(menuName))
    : [];
  return [
    ...(isOn('EMBR_B5_ALLOWED') ? [{ id: 'depth' as const, title: 'Best Five' }] : []),
    { id: 'details', title: 'Details' },
    ...(isOn('EMBR_SCRIP_INFO_ALLOWED') ? [{ id: 'info' as const, title: 'Scrip Info' }] : []),
    ...(ScripNews.isAllowed ? [{ id: 'news' as const, title: 'News' }] : []),
    { id: 'chart', title: 'Chart' },
    ...offered.map(({ id, title }) => ({ id, title })),
  ];
}
