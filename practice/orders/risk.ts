/*
 * Decides whether an order can be taken and how much of a client's money is tied up. The terms are
 * checked first; then the order is split into a part that closes something and a part that opens a
 * position, and only the opening part needs margin. That margin is added to what open orders and
 * positions hold and compared with the client's funds. Money is in paise, whereas prices are in
 * the units of their instrument until inPaise converts them.
 */
import * as products from '@/core/constants/products';
import { C_V_MCX_DERIVATIVES, C_V_NSX_DERIVATIVES, C_V_OFS_IPO_BONDS } from '@/core/constants/segments';
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { holdingIn } from '../accounts/holdings';
import { offersProduct } from '../accounts/products';
import type { Instrument } from '../market/instruments';
import type { Quote } from '../market/Market';
import { isBanned } from '../market/surveillance';
import { inMarketHours } from './afterMarket';
import {
  isOpen,
  netQuantity,
  type Order,
  type OrderTerms,
  type Position,
  remaining,
  type Side,
} from './orders';

/**
 * marginRate asks the full value for these in a cash segment, and isDelivery goes by the same
 * list, so a product added here changes both.
 */
const wholeValue: string[] = [
  products.C_S_PRODUCTTYPE_DELIVERY_VALUE,
  products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE,
];
const withStopLoss: string[] = [products.C_S_PRODUCTTYPE_MP_VALUE, products.C_S_PRODUCTTYPE_BRACKET_VALUE];

/** Share of a contract's value that a client must have for it. */
function marginRate({ segment, optionType }: Instrument, side: Side, product: string): number {
  // The order of the tests matters: a bought option is paid in full even under a product with a
  // stop loss, and that product's rate goes before those of the segments.
  if (optionType && side === 'buy') return 1;
  // What a stop loss protects can lose less.
  if (withStopLoss.includes(product)) return 0.08;
  if (segment === C_V_NSX_DERIVATIVES) return 0.03;
  if (segment === C_V_MCX_DERIVATIVES) return 0.08;
  // A segment that segmentOf does not know also ends here, as its kind is undefined.
  if (segmentOf(segment)?.kind !== 'cash') return 0.15;
  return wholeValue.includes(product) ? 1 : 0.2;
}

/** What a quantity of one is worth. */
export const inPaise = (price: number, { multiplier, locator }: Instrument) =>
  (price * 100 * multiplier) / locator;

/**
 * Ten shares at 25000, with multiplier 1 and locator 100, are worth 250000 paise; at a rate of 0.2
 * they need 50000. An order without a price is valued at the last price.
 */
function needed(terms: OrderTerms, quantity: number): number {
  const { instrument } = terms.quote;
  const price = terms.price || terms.quote.last;
  return inPaise(price, instrument) * quantity * marginRate(instrument, terms.side, terms.product);
}

/** Shares that are paid for in full and delivered. */
export const isDelivery = ({ quote, product }: Pick<OrderTerms, 'quote' | 'product'>): boolean =>
  segmentOf(quote.instrument.segment)?.kind === 'cash' && wholeValue.includes(product);

/** How much an order can trade without opening a position: it leaves one, or sells shares that are there. */
function closedBy(client: Client, terms: OrderTerms, positions: Position[]): number {
  const { side, quote, product } = terms;
  const { symbol } = quote.instrument;
  const delivered = isDelivery(terms);
  // Positions are compared by the product that inMarketHours returns, so an order's own product
  // code is translated before it is matched.
  const net = positions
    .filter((position) => position.client === client && position.product === inMarketHours(product))
    // Shares can be sold on either exchange.
    .filter(
      (position) => position.quote === quote || (delivered && position.quote.instrument.symbol === symbol),
    )
    .reduce((sum, position) => sum + netQuantity(position), 0);
  // A buy closes just what is short: a net of -30 gives 30, a net of 20 gives 0.
  if (side === 'buy') return Math.max(0, -net);
  const owned = holdingIn(client, symbol)?.quantity ?? 0;
  // For deliveries the holding counts too: 20 shares owned and 5 sold already leave 15. Other
  // products can close no more than their net long quantity.
  return Math.max(0, net + (delivered ? owned : 0));
}

/** Shares that other open orders sell already. */
function sharesPromised(client: Client, terms: OrderTerms, orders: Order[]): number {
  // Matched by symbol and not by quote, because closedBy also pools the shares of both exchanges.
  const { symbol } = terms.quote.instrument;
  return orders
    .filter((order) => order.client === client && order.side === 'sell' && isOpen(order) && isDelivery(order))
    .filter((order) => order.quote.instrument.symbol === symbol)
    .reduce((sum, order) => sum + remaining(order), 0);
}

/** Money, in paise, that open orders and positions of a client hold. */
export function usedFunds(client: Client, orders: Order[], positions: Position[]): number {
  const open = orders.filter((order) => order.client === client && isOpen(order));
  const forOrders = open.reduce((sum, order) => {
    // With 10 still to trade against a short position of 4, margin is held for 6.
    const opening = Math.max(0, remaining(order) - closedBy(client, order, positions));
    return sum + needed(order, opening);
  }, 0);
  const forPositions = positions
    .filter((position) => position.client === client)
    .reduce((sum, position) => {
      const net = netQuantity(position);
      const { instrument, last } = position.quote;
      // Delivered shares that are sold come out of the holding, so they tie up no money.
      if (net < 0 && isDelivery(position)) return sum;
      const rate = marginRate(instrument, net > 0 ? 'buy' : 'sell', position.product);
      // Positions are valued at the last price, so the funds in use move with the market.
      return sum + Math.abs(net) * inPaise(last, instrument) * rate;
    }, 0);
  return Math.round(forOrders + forPositions);
}

/** Why a broker or an exchange refuses an order; nothing when it is taken. */
export function refusal(
  client: Client,
  terms: OrderTerms,
  orders: Order[],
  positions: Position[],
): string | undefined {
  // The margin is worked out only for terms that have passed, so its arithmetic can rely on a
  // valid quantity.
  return wrongTerms(client, terms) ?? shortOfMargin(client, terms, orders, positions);
}

/** What an exchange would not take from anybody. */
export function wrongTerms(client: Client, terms: OrderTerms): string | undefined {
  const { instrument, lowest, highest } = terms.quote;
  const { quantity, disclosed, price, trigger, side, product, atMarket } = terms;
  if (!client.tradingSegments.includes(instrument.segment)) return 'You may not trade in this segment';
  if (!offersProduct(instrument.segment, product)) return 'This product is not offered in this segment';
  if (instrument.segment === C_V_OFS_IPO_BONDS) {
    if (side === 'sell') return 'An offer for sale takes bids only';
    // A bid at exactly the previous close is taken.
    if (price < instrument.previousClose) return 'The bid is below the floor price';
  }
  // The integer test also catches the NaN that readTerms returns for a missing quantity. It has to
  // precede the lot test, which would give NaN the wrong reason.
  if (!Number.isInteger(quantity) || quantity <= 0) return 'The quantity is not valid';
  if (quantity % instrument.lot !== 0) return `The quantity is not a multiple of ${instrument.lot}`;
  if (!(disclosed >= 0 && disclosed <= quantity)) return 'The disclosed quantity is not valid';
  // At market the price goes unchecked and just the trigger counts. A 0 stands for none: it passes
  // the tick test and skips the daily range.
  for (const asked of atMarket ? [trigger] : [price, trigger]) {
    if (!Number.isInteger(asked) || asked < 0 || asked % instrument.tick !== 0)
      return 'The price is off the tick';
    if (asked > 0 && (asked < lowest || asked > highest)) return 'The price is outside the daily range';
  }
  // A buy triggered at 10000 needs a limit of 10000 or more, a sell one of 10000 or less.
  if (!atMarket && price > 0 && trigger > 0 && (side === 'buy' ? trigger > price : trigger < price)) {
    return 'The trigger price is on the wrong side of the price';
  }
  return undefined;
}

/** Money, in paise, that a position needs more under another product. */
export function marginOfConversion(
  quote: Quote,
  side: Side,
  quantity: number,
  from: string,
  to: string,
): number {
  const { instrument, last } = quote;
  // On a value of 250000 paise, going from a rate of 0.2 to 1 needs 200000 more. The other way
  // round the result is -200000, money set free.
  const rate = marginRate(instrument, side, to) - marginRate(instrument, side, from);
  return inPaise(last, instrument) * quantity * rate;
}

export const shortfall = (paise: number): string => `Margin shortfall of Rs. ${(paise / 100).toFixed(2)}`;

function shortOfMargin(
  client: Client,
  terms: OrderTerms,
  orders: Order[],
  positions: Position[],
): string | undefined {
  const { quantity } = terms;
  const delivers = terms.side === 'sell' && isDelivery(terms);
  const promised = delivers ? sharesPromised(client, terms, orders) : 0;
  // Shares promised to other sales cannot be sold again: 25 available with 10 promised leave 15.
  const closing = Math.max(0, closedBy(client, terms, positions) - promised);
  // An order that only closes needs no margin and is allowed even in a banned contract, so this
  // precedes both tests.
  if (closing >= quantity) return undefined;
  // A delivery sale is covered in full or refused; it never goes on to the margin.
  if (delivers) return `You have ${closing} shares to deliver`;
  if (isBanned(terms.quote.instrument)) return 'The contract is banned: positions can only be closed';
  // Funds that match the need exactly are enough, as only a positive remainder is reported.
  const missing = needed(terms, quantity - closing) + usedFunds(client, orders, positions) - client.funds;
  return missing > 0 ? shortfall(missing) : undefined;
}
