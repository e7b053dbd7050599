import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 20,
    id: '1003',
    title: 'Indices',
    icon: 'market',
    entries: [
      entry('1503', 'Indices', 'Index', 'Index', 'IndexCtrl'),
      entry('1018', 'Market status', 'MarketStatus', 'MarketStatus', 'MarketStatusCtrl'),
    ],
  },
];
