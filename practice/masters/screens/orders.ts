/*
 * The books of orders, trades, good-till-date orders and multi-leg orders as one titled group of
 * the side menu, all for clients.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * The route of 1011 is MOrderBook but its template is OrderBook, so a link to the screen has to
 * use the former.
 */
export const groups: Group[] = [
  {
    place: 30,
    id: '1010',
    title: 'Orders',
    icon: 'orders',
    entries: [
      entry('1011', 'Orders', 'MOrderBook', 'OrderBook', 'OrderBookCtrl', {
        icon: 'orders',
        forClients: true,
      }),
      entry('1012', 'Trades', 'TradeBook', 'TradeBook', 'TradeBookCtrl', {
        icon: 'trades',
        forClients: true,
      }),
      entry('1600', 'Good-till-date orders', 'GTDOrderBook', 'GTDOrderBook', 'GTDOrderBookCtrl', {
        forClients: true,
      }),
      entry('1022', 'Multi-leg orders', 'MultiLegOB', 'MultiLegOB', 'MultiLegOBCtrl', {
        forClients: true,
      }),
    ],
  },
];
