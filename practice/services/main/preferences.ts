import { C_S_EXCHNAME, C_V_TAG_PRODUCTTYPE, C_V_TAG_SERIES } from '@/core/constants';
import type { Client } from '../../accounts/clients';
import { productNames } from '../../accounts/products';
import type { Handler } from '../load';

interface Preferences {
  watchList: string;
  /** The product that an order in a segment begins with. */
  products: Map<number, string>;
}

const saved = new WeakMap<Client, Preferences>();

const preferencesOf = (client: Client): Preferences =>
  saved.get(client) ?? {
    watchList: '100',
    products: new Map(client.tradingSegments.map((segment) => [segment, productNames(segment)[0]!])),
  };

/** One row a segment that the client trades in. */
export const GetUserPreferencesForApp: Handler = ({ session }) => {
  if (!session) return { ResponseStatus: false };
  const { watchList, products } = preferencesOf(session.client);
  const Table = [...products].map(([segment, product]) => ({
    sExchangeName: String(segment),
    sDefaultWatchList: watchList,
    sProductType: product,
    sPrefType: '',
    nProtPerc: 0,
    nDefaultProtPerc: 1,
  }));
  return { ResponseStatus: true, ResponseString: JSON.stringify({ Table }) };
};

export const SaveUserPreferencesForApp: Handler = ({ session, fields }) => {
  const segment = Number(fields[C_S_EXCHNAME]);
  const product = fields[C_V_TAG_PRODUCTTYPE] ?? '';
  if (!session?.client.tradingSegments.includes(segment) || !productNames(segment).includes(product)) {
    return { ResponseStatus: false };
  }
  const { watchList, products } = preferencesOf(session.client);
  saved.set(session.client, {
    watchList: fields[C_V_TAG_SERIES] || watchList,
    products: new Map(products).set(segment, product),
  });
  return { ResponseStatus: true };
};
