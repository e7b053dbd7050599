/*
 * Preferences and the assistant, each directly in the side menu with its own icon, since the group
 * has no title.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 100,
    entries: [
      entry('1300', 'Preferences', 'Preferences', 'Preferences', 'PreferencesCtrl', { icon: 'settings' }),
      entry('1320', 'Assistant', 'HARNBOT', '', '', { icon: 'chat' }),
    ],
  },
];
