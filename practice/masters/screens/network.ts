/*
 * The unlisted screen for a lost connection; its place, 180, is the highest of all.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 180,
    unlisted: true,
    entries: [entry('1511', 'No connection', 'Network', 'NetworkError', 'Networkctrl')],
  },
];
