/*
 * Positions, holdings and funds for clients, each directly in the side menu: the group has neither
 * id nor title, so the entries bring icons of their own.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 40,
    entries: [
      entry('1014', 'Positions', 'NetPosition', 'NetPosition', 'NetPositionCtrl', {
        icon: 'positions',
        forClients: true,
      }),
      entry('1015', 'Holdings', 'StockView', 'StockView', 'RptSVCtrl', {
        icon: 'holdings',
        forClients: true,
      }),
      entry('1016', 'Funds', 'FundsView', 'FundsView', 'RptFVCtrl', {
        icon: 'funds',
        forClients: true,
      }),
    ],
  },
];
