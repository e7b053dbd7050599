/*
 * Keeps for each client a default watch list and, for each segment traded in, the product an order
 * begins with. Reading turns this record into rows; saving changes it in place after checking the
 * request.
 */
import { C_S_EXCHNAME, C_V_TAG_PRODUCTTYPE, C_V_TAG_SERIES } from '@/core/constants';
import type { Client } from '../../accounts/clients';
import { productNames } from '../../accounts/products';
import { kept } from '../../kept';
import { answered, forClient, refused } from '../handlers';

interface Preferences {
  watchList: string;
  /** The product that an order in a segment begins with. */
  products: Map<number, string>;
}

/**
 * A client starts with the first product name of each segment, so productNames must give at least
 * one for every segment traded in.
 */
const preferencesOf = kept(({ tradingSegments }: Client): Preferences => ({
  watchList: '100',
  products: new Map(tradingSegments.map((segment) => [segment, productNames(segment)[0]!])),
}));

/** One row a segment that the client trades in. */
export const GetUserPreferencesForApp = forClient(({ client }) => {
  const { watchList, products } = preferencesOf(client);
  const Table = [...products].map(([segment, product]) => ({
    sExchangeName: String(segment),
    sDefaultWatchList: watchList,
    sProductType: product,
    sPrefType: '',
    nProtPerc: 0,
    nDefaultProtPerc: 1,
  }));
  return answered(JSON.stringify({ Table }));
});

export const SaveUserPreferencesForApp = forClient(({ client, fields }) => {
  const segment = Number(fields[C_S_EXCHNAME]);
  const product = fields[C_V_TAG_PRODUCTTYPE] ?? '';
  // Both checks come before any change, so a refused request leaves the watch list as it was too.
  if (!client.tradingSegments.includes(segment) || !productNames(segment).includes(product)) return refused;
  const preferences = preferencesOf(client);
  // One watch list serves all segments. An empty or absent value keeps the former one.
  preferences.watchList = fields[C_V_TAG_SERIES] || preferences.watchList;
  preferences.products.set(segment, product);
  return { ResponseStatus: true };
});
