/*
 * The unlisted summary of a good-till-date order; the book of these orders stands in the menu
 * under Orders.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 170,
    unlisted: true,
    entries: [entry('1601', 'Order summary', 'GTDSummary', 'GTDSummary', 'GTDSummaryCtrl')],
  },
];
