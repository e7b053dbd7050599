import * as segments from '@/core/constants/segments';
import type { Client } from '../accounts/clients';
import type { Instrument } from '../market/instruments';
import { netQuantity, type Order, type OrderTerms, type Position, remaining } from './orders';

const cashSegments: number[] = [segments.C_V_NSE_CASH, segments.C_V_BSE_CASH];

/** Share of a contract's value that a client must have for it. */
function marginRate(instrument: Instrument, side: 'buy' | 'sell', product: string): number {
  if (cashSegments.includes(instrument.segment)) return product === 'D' || product === 'AD' ? 1 : 0.2;
  return instrument.optionType && side === 'buy' ? 1 : 0.15;
}

const inPaise = (price: number, instrument: Instrument) => (price * 100) / instrument.locator;

function needed(terms: OrderTerms, quantity: number): number {
  const { instrument } = terms.quote;
  const price = terms.price || terms.quote.last;
  return inPaise(price, instrument) * quantity * marginRate(instrument, terms.side, terms.product);
}

/** Money, in paise, that open orders and positions of a client hold. */
export function usedFunds(client: Client, orders: Order[], positions: Position[]): number {
  const pending = orders.filter((order) => order.client === client && order.status === 'pending');
  const forOrders = pending.reduce((sum, order) => sum + needed(order, remaining(order)), 0);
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
  const { instrument, lowest, highest } = terms.quote;
  const { quantity, price, trigger, side } = terms;
  if (!client.tradingSegments.includes(instrument.segment)) return 'You may not trade in this segment';
  if (!Number.isInteger(quantity) || quantity <= 0) return 'The quantity is not valid';
  if (quantity % instrument.lot !== 0) return `The quantity is not a multiple of ${instrument.lot}`;
  for (const asked of [price, trigger]) {
    if (!Number.isInteger(asked) || asked < 0 || asked % instrument.tick !== 0)
      return 'The price is off the tick';
    if (asked > 0 && (asked < lowest || asked > highest)) return 'The price is outside the daily range';
  }
  if (price > 0 && trigger > 0 && (side === 'buy' ? trigger > price : trigger < price)) {
    return 'The trigger price is on the wrong side of the price';
  }
  const position = positions.find(
    (open) => open.client === client && open.quote === terms.quote && open.product === terms.product,
  );
  const net = position ? netQuantity(position) : 0;
  const closing =
    side === 'buy' ? Math.min(quantity, Math.max(0, -net)) : Math.min(quantity, Math.max(0, net));
  const missing = needed(terms, quantity - closing) + usedFunds(client, orders, positions) - client.funds;
  if (missing > 0) return `Margin shortfall of Rs. ${(missing / 100).toFixed(2)}`;
  return undefined;
}
