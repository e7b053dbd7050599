/*
 * The screens of systematic plans: a new plan and the list of plans stand in the menu, the change
 * of a plan does not.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * There are two groups because `unlisted` holds for a whole group. 7003 shares SysOrderEntryCtrl
 * with 7001, so that controller has to serve new and changed plans alike.
 */
export const groups: Group[] = [
  {
    place: 60,
    id: '7000',
    title: 'Systematic plans',
    icon: 'plans',
    entries: [
      entry('7001', 'New plan', 'SystematicOrderEntry', 'SysOrderEntry', 'SysOrderEntryCtrl', {
        forClients: true,
      }),
      entry('7002', 'My plans', 'SystematicOrderBook', 'SysOrderBook', 'SysOrderBookCtrl', {
        forClients: true,
      }),
    ],
  },
  {
    place: 141,
    unlisted: true,
    entries: [
      entry('7003', 'Change a plan', 'SysOBModification', 'SysOrderModification', 'SysOrderEntryCtrl'),
    ],
  },
];
