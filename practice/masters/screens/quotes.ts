/*
 * Quote, search and chart, which need no place in the menu because other screens lead to them.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 150,
    unlisted: true,
    entries: [
      entry('1501', 'Quote', 'QuoteDetails', 'QuoteDetails', 'QuoteDetailsCtrl'),
      entry('1502', 'Search', 'SymbolLookUp', 'SymbolLookUp', 'LookUpCtrl'),
      entry('1504', 'Chart', 'Chart', 'Chart', 'ChartCtrl'),
    ],
  },
];
