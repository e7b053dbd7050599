import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Instrument } from '../../market/instruments';
import type { Market } from '../../market/Market';
import { namedQuote } from '../../market/namedQuote';
import { expiryText } from '../../market/scripRecords';
import type { OrderTerms } from '../orders';
import { Refusal } from './OrderRequest';

export const atMarketTypes: number[] = [
  constants.C_V_ORDER_REGULARLOT_MARKET,
  constants.C_V_ORDER_STOPLOSS_MARKET,
];
const withTrigger: number[] = [constants.C_V_ORDER_STOPLOSS, constants.C_V_ORDER_STOPLOSS_MARKET];
const atOnce: number[] = [constants.C_V_ORDER_IOC, constants.C_V_ORDER_FOK];

/** Besides its token, an order names its contract by symbol, expiry and strike price. */
const isNamed = ({ symbol, expiry, strike = 0 }: Instrument, fields: Dictionary): boolean =>
  symbol === fields[constants.C_V_TAG_SYMBOL] &&
  expiryText(expiry) === (fields[constants.C_V_TAG_EXPIRYDATE] ?? '') &&
  strike === Number(fields[constants.C_V_TAG_STRIKEPRICE]);

/** The terms that an order message names. */
export function readTerms(fields: Dictionary, market: Market): OrderTerms {
  const quote = namedQuote(market, fields);
  if (!quote || !isNamed(quote.instrument, fields)) throw new Refusal('There is no such scrip');
  const number = (tag: number) => Number(fields[tag] || NaN);
  const type = number(constants.C_V_TAG_ORDERTYPE);
  const side = number(constants.C_V_TAG_BUYORSELL);
  if (side !== constants.C_V_ORDER_BUY && side !== constants.C_V_ORDER_SELL)
    throw new Refusal('Buy or sell?');
  const trigger = number(constants.C_V_TAG_TRIGPRICE);
  if (withTrigger.includes(type) !== trigger > 0) {
    throw new Refusal('Only a stop-loss order has a trigger price');
  }
  const price = number(constants.C_V_TAG_ORDPRICE);
  const atMarket = atMarketTypes.includes(type);
  if (!atMarket && !(price > 0)) throw new Refusal('A limit order needs a price');
  // The price of an order at market bounds it only together with a protection, or when it bids in an offer. A
  // stop loss at market names its trigger once more.
  const isBid = quote.instrument.segment === constants.C_V_OFS_IPO_BONDS;
  const isProtected =
    type === constants.C_V_ORDER_REGULARLOT_MARKET && number(constants.C_V_TAG_MKT_PROT) > 0;
  const isBounded = !atMarket || isBid || isProtected;
  return {
    quote,
    side: side === constants.C_V_ORDER_BUY ? 'buy' : 'sell',
    quantity: number(constants.C_V_TAG_ORIGQTY),
    disclosed: number(constants.C_V_TAG_DISCLOSEDQTY) || 0,
    price: isBounded ? price : 0,
    trigger,
    atMarket,
    product: fields[constants.C_V_TAG_PRODUCTTYPE] ?? '',
    immediate: atOnce.includes(number(constants.C_V_TAG_VALIDITY)),
  };
}
