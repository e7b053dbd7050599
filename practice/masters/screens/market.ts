/*
 * The market, its news, deals, new issues and funds as the first group of the side menu, since no
 * other group has a place below 10.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * The index sorts groups by place but leaves the entries as they are written, so this order is the
 * one that counts. Only the market screen itself has an icon and is cached.
 */
export const groups: Group[] = [
  {
    place: 10,
    id: '1002',
    title: 'Market',
    icon: 'market',
    entries: [
      entry('1200', 'Market', 'MarketMain', 'MarketMain', 'MarketMainCtrl', {
        icon: 'market',
        cached: true,
      }),
      entry('1070', 'Live news', 'News', 'News', 'NewsCtrl'),
      entry('1201', 'News and events', 'NewsEventsBand', 'NewsEvents', 'NewsEventsCtrl'),
      entry('1202', 'Bulk and block deals', 'BulkBlockDeals', 'BulkBlockDeals', 'BulkBlockDealsCtrl'),
      entry('1203', 'Institutional activity', 'FIIActivity', 'FIIActivity', 'FIIActivityCtrl'),
      entry('1204', 'IPO watch', 'IPOWatch', 'IPOWatch', 'CMOTIPOWatchCtrl'),
      entry('1205', 'FPO watch', 'FPOWatch', 'FPOWatch', 'CMOTFPOWatchCtrl'),
      entry('1206', 'Mutual funds', 'MFWatch', 'MFWatch', 'MFWatchCtrl'),
    ],
  },
];
