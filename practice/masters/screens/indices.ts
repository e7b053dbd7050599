import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 20,
    entries: [
      entry('1018', 'Market status', 'MarketStatus', 'MarketStatus', 'MarketStatusCtrl', { icon: 'market' }),
    ],
  },
  // An index is opened from the lists that name it.
  {
    place: 21,
    unlisted: true,
    entries: [entry('1503', 'Index View', 'Index', 'IndexView', 'IndexCtrl')],
  },
];
