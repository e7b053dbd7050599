import * as products from '@/core/constants/products';
import { segmentOf } from '@/core/segmentTable';
import type { Client } from '../accounts/clients';
import { offersProduct } from '../accounts/products';
import type { Instrument } from '../market/instruments';
import {
  isOpen,
  netQuantity,
  type Order,
  type OrderTerms,
  type Position,
  remaining,
  type Side,
} from './orders';

const wholeValue: string[] = [
  products.C_S_PRODUCTTYPE_DELIVERY_VALUE,
  products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE,
];
const withStopLoss: string[] = [products.C_S_PRODUCTTYPE_MP_VALUE, products.C_S_PRODUCTTYPE_BRACKET_VALUE];

/** Share of a contract's value that a client must have for it. */
function marginRate({ segment, optionType }: Instrument, side: Side, product: string): number {
  if (optionType && side === 'buy') return 1;
  // What a stop loss protects can lose less.
  if (withStopLoss.includes(product)) return 0.08;
  if (segmentOf(segment)?.kind !== 'cash') return 0.15;
  return wholeValue.includes(product) ? 1 : 0.2;
}

const inPaise = (price: number, instrument: Instrument) => (price * 100) / instrument.locator;

function needed(terms: OrderTerms, quantity: number): number {
  const { instrument } = terms.quote;
  const price = terms.price || terms.quote.last;
  return inPaise(price, instrument) * quantity * marginRate(instrument, terms.side, terms.product);
}

/** Money, in paise, that open orders and positions of a client hold. */
export function usedFunds(client: Client, orders: Order[], positions: Position[]): number {
  const open = orders.filter((order) => order.client === client && isOpen(order));
  const forOrders = open.reduce((sum, order) => sum + needed(order, remaining(order)), 0);
  const forPositions = positions
    .filter((position) => position.client === client)
    .reduce((sum, position) => {
      const net = netQuantity(position);
      const { instrument, last } = position.quote;
      const rate = marginRate(instrument, net > 0 ? 'buy' : 'sell', position.product);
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
  return wrongTerms(client, terms) ?? shortOfMargin(client, terms, orders, positions);
}

function wrongTerms(client: Client, terms: OrderTerms): string | undefined {
  const { instrument, lowest, highest } = terms.quote;
  const { quantity, disclosed, price, trigger, side, product, atMarket } = terms;
  if (!client.tradingSegments.includes(instrument.segment)) return 'You may not trade in this segment';
  if (!offersProduct(instrument.segment, product)) return 'This product is not offered in this segment';
  if (!Number.isInteger(quantity) || quantity <= 0) return 'The quantity is not valid';
  if (quantity % instrument.lot !== 0) return `The quantity is not a multiple of ${instrument.lot}`;
  if (!(disclosed >= 0 && disclosed <= quantity)) return 'The disclosed quantity is not valid';
  for (const asked of atMarket ? [trigger] : [price, trigger]) {
    if (!Number.isInteger(asked) || asked < 0 || asked % instrument.tick !== 0)
      return 'The price is off the tick';
    if (asked > 0 && (asked < lowest || asked > highest)) return 'The price is outside the daily range';
  }
  if (!atMarket && price > 0 && trigger > 0 && (side === 'buy' ? trigger > price : trigger < price)) {
    return 'The trigger price is on the wrong side of the price';
  }
  return undefined;
}

function shortOfMargin(
  client: Client,
  terms: OrderTerms,
  orders: Order[],
  positions: Position[],
): string | undefined {
  const { quote, side, quantity, product } = terms;
  const position = positions.find(
    (open) => open.client === client && open.quote === quote && open.product === product,
  );
  const net = position ? netQuantity(position) : 0;
  const closing = Math.min(quantity, Math.max(0, side === 'buy' ? -net : net));
  if (closing === quantity) return undefined;
  const missing = needed(terms, quantity - closing) + usedFunds(client, orders, positions) - client.funds;
  return missing > 0 ? `Margin shortfall of Rs. ${(missing / 100).toFixed(2)}` : undefined;
}
