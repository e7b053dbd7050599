/*
 * The scanners and three calculators as a titled group of the side menu, at place 70 between plans
 * and reports.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * The scanner alone is cached, and none of the four is marked for clients.
 */
export const groups: Group[] = [
  {
    place: 70,
    id: '1090',
    title: 'Tools',
    icon: 'tools',
    entries: [
      entry('1009', 'Scanners', 'Scanner', 'Scanner', 'ScannerCtrl', { cached: true }),
      entry('1091', 'Fair value', 'FairValueCal', 'FairValueCal', 'FairValueCalCtrl'),
      entry('1092', 'Option value', 'OptionValueCal', 'OptionValueCal', 'OptionValueCalCtrl'),
      entry('1093', 'Span margin', 'SpanMarginCalc', 'SpanMarginCalc', 'SpanMarginCalcCtrl'),
    ],
  },
];
