/*
 * The order form and the screen with its result, both unlisted; the next place, 141, is taken by
 * the screen that changes a plan.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 140,
    unlisted: true,
    entries: [
      entry('1500', 'Order', 'OrderEntry', 'OrderEntry', 'OrderEntryCtrl'),
      entry('1506', 'Your order', 'OrderResult', 'OrderResult', 'OrderResultCtrl'),
    ],
  },
];
