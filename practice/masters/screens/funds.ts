/*
 * Transfers of funds and the depository as a titled group for clients; place 50 puts it between
 * the portfolio at 40 and the plans at 60.
 */
import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 50,
    id: '1050',
    title: 'Transfers',
    icon: 'transfer',
    entries: [
      entry('1051', 'Transfer funds', 'TransferFunds', 'TransferFunds', 'TFCtrl', { forClients: true }),
      entry('1052', 'Depository', 'DPGateway', 'DPGateway/DP', 'DPCtrl', { forClients: true }),
    ],
  },
];
