/*
 * Entering a multi-leg order and seeing its result, both unlisted; the book of these orders stands
 * in the menu under Orders.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 160,
    unlisted: true,
    entries: [
      entry('1021', 'Multi-leg order', 'MultiLegOE', 'MultiLegOE', 'MultiLegOECtrl'),
      entry('1026', 'Your order', 'MultiLegOrderResult', 'MultiLegOrderResult', 'MultiLegOrderResultCtrl'),
    ],
  },
];
