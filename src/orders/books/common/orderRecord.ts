import { C_S_COMMA_DELIMITER } from '@/core/constants';
import { captionNow } from '@/trading/methods/productCaptions';
import type { BookedContract } from './bookScrip';

/** The positions of the record that ends each row of an order book, from 0. */
const positions = {
  side: 0,
  exchange: 1,
  instrument: 2,
  symbol: 3,
  series: 4,
  expiry: 5,
  strike: 6,
  optionType: 7,
  lot: 8,
  quantity: 9,
  tick: 10,
  price: 11,
  locator: 12,
  token: 13,
  spos: 14,
  pos: 15,
  disclosed: 16,
  trigger: 17,
  orderType: 18,
  product: 19,
  validity: 20,
  days: 21,
  gatewayNumber: 22,
  clientNumber: 23,
  exchangeNumber: 24,
  time: 25,
  cancelOnLogout: 26,
  stopLossJump: 27,
  lastPriceJump: 28,
  stopLossPrice: 29,
  stopLossTrigger: 30,
  profitPrice: 31,
  bracketId: 32,
  leg: 33,
  modifiableLegs: 34,
  stopLossOrderType: 35,
  protection: 36,
  offerMargin: 37,
} as const;

/** An order with all that its book knows of it, as texts. */
export type OrderRecord = Record<keyof typeof positions, string> & BookedContract;

const wholeRecord = Object.keys(positions).length;

/** Throws for a record that is cut short: an action on it could hit another order. */
export function readOrderRecord(text: string): OrderRecord {
  const fields = text.split(C_S_COMMA_DELIMITER);
  if (fields.length < wholeRecord) throw new Error('its order record is cut short');
  const entries = Object.entries(positions).map(([name, position]) => [name, fields[position] ?? '']);
  const record = Object.fromEntries(entries) as OrderRecord;
  return { ...record, product: captionNow(record.product) };
}
