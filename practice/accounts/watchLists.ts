import * as segments from '@/core/constants/segments';
import { kept } from '../kept';
import type { Market } from '../market/Market';
import type { Instrument } from '../market/instruments';
import type { Client } from './clients';

export interface WatchList {
  id: string;
  name: string;
  scrips: Instrument[];
}

const firstLists = {
  TECH: ['JALTECH', 'PRAGATITEL', 'QUARTZGLS'],
  BANKS: ['HARBOURBNK', 'MERUFIN', 'BRIGHTWAY', 'ASTERA'],
};

/** The watch lists that a client keeps with the broker; everyone starts with the same few. */
export const watchListsOf = kept((_client: Client, market: Market): WatchList[] => {
  const shares = market.quotes
    .map((quote) => quote.instrument)
    .filter((instrument) => instrument.segment === segments.C_V_NSE_CASH);
  return Object.entries(firstLists).map(([name, symbols], index) => ({
    id: String(11 + index),
    name,
    scrips: shares.filter(({ symbol }) => symbols.includes(symbol)),
  }));
});

/** A list that bears the name already is no place for another. */
export function addWatchList(lists: WatchList[], name: string): boolean {
  if (name === '' || lists.some((list) => list.name === name)) return false;
  const id = String(Math.max(10, ...lists.map((list) => Number(list.id))) + 1);
  lists.push({ id, name, scrips: [] });
  return true;
}
