/*
 * Keeps orders whose legs must trade together and tries them against the depth. An order is tried
 * when it is accepted or modified, and again whenever the market changes one of its quotes. When
 * every leg can be had at acceptable prices, each leg goes to the OrderDesk as an order of its
 * own, which books the trades. The legs share the client's order number, and the listener hears of
 * each step of the whole order.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Market, Quote } from '../market/Market';
import type { OrderDesk } from './OrderDesk';
import type { OrderEvent, OrderStatus, OrderTerms, Side } from './orders';
import { refusal } from './risk';

export interface Leg {
  quote: Quote;
  side: Side;
  quantity: number;
  price: number;
}

export interface MultiLegTerms {
  /** "4" a spread, "5" two legs, "6" three. */
  kind: string;
  /**
   * In a change these quantities are what is still to trade; in a kept order they are totals that
   * include what has traded.
   */
  legs: Leg[];
  /** Of a spread: by how much the second leg's price exceeds the first's. */
  difference: number;
  /** A spread that takes whatever the difference is. */
  atMarket?: boolean;
  immediate: boolean;
}

export interface MultiLegOrder extends MultiLegTerms {
  /**
   * Counted from 900001, apart from the desk's own ids, which count from 270001.
   */
  id: string;
  /** What has traded of each leg. */
  filled: number[];
  exchangeNumbers: string[];
  client: Client;
  clientOrderNumber: string;
  status: OrderStatus;
  reason: string;
  placedAt: Date;
  changedAt: Date;
  changes: number;
  placedAs: Dictionary;
  request: Dictionary;
}

type Listener = (event: OrderEvent, order: MultiLegOrder) => void;

export const isSpread = ({ kind }: MultiLegTerms): boolean => kind === constants.C_V_SPREAD;

/** Orders for several contracts, which trade together; with some brokers half of them first. */
export class MultiLegOrders {
  all: MultiLegOrder[] = [];
  private lastNumber = 0;

  constructor(
    private desk: OrderDesk,
    private market: Market,
    private listener: Listener,
    private fillsHalf = false,
  ) {
    market.onChange((changed) => {
      for (const order of this.all) {
        // A change in one leg's quote is enough to try the whole order again.
        if (order.status === 'pending' && order.legs.some(({ quote }) => changed.includes(quote))) {
          this.match(order);
        }
      }
    });
  }

  place(client: Client, clientOrderNumber: string, terms: MultiLegTerms, request: Dictionary): MultiLegOrder {
    // A repeated number gives back the order it made, even one that was refused or has ended.
    const known = this.all.find(
      (order) => order.client === client && order.clientOrderNumber === clientOrderNumber,
    );
    if (known) return known;
    const now = this.market.now();
    // Each order has ten exchange numbers to itself: the second leg of order 3 gets the year
    // followed by 5000031.
    const number = ++this.lastNumber;
    const order: MultiLegOrder = {
      ...terms,
      id: String(900000 + number),
      filled: terms.legs.map(() => 0),
      exchangeNumbers: terms.legs.map(
        (_leg, index) => `${now.getFullYear()}${5000000 + number * 10 + index}`,
      ),
      client,
      clientOrderNumber,
      status: 'pending',
      reason: '',
      placedAt: now,
      changedAt: now,
      changes: 0,
      placedAs: request,
      request,
    };
    this.all.push(order);
    // Noted without an order, so isNew turns false for this number while orderOf still gives
    // undefined.
    this.desk.numbers.note(client, clientOrderNumber);
    const reason = this.refusal(order);
    if (reason) this.end(order, 'refused', reason);
    else this.enter(order, 'accepted');
    return order;
  }

  modify(order: MultiLegOrder, terms: MultiLegTerms, request: Dictionary): string | undefined {
    if (order.status !== 'pending') return 'The order is not open any more';
    // Checked with the untraded quantities, since what has traded is among the desk's positions
    // already.
    const reason = this.refusal({ ...order, ...terms });
    if (reason) return reason;
    // A change names what is still to be traded.
    const legs = terms.legs.map((leg, index) => ({
      ...leg,
      quantity: leg.quantity + order.filled[index]!,
    }));
    Object.assign(order, terms, { request, legs });
    this.enter(order, 'modified');
    return undefined;
  }

  cancel(order: MultiLegOrder): string | undefined {
    if (order.status !== 'pending') return 'The order is not open any more';
    this.end(order, 'cancelled', 'Cancelled by the client');
    return undefined;
  }

  private refusal({ client, legs }: MultiLegOrder): string | undefined {
    if (!this.desk.open) return 'The market is closed';
    const { orders, positions } = this.desk;
    // Each leg is judged on its own, and the first reason found refuses the whole order.
    const reasons = legs.map((leg) => refusal(client, termsOf(leg), orders, positions));
    return reasons.find((reason) => reason !== undefined);
  }

  private enter(order: MultiLegOrder, event: OrderEvent): void {
    // Told before matching, so that the listener hears of the acceptance before a trade.
    this.tell(event, order);
    this.match(order);
    // An immediate order gets this one try. If only half of it has traded, that half stays traded
    // and the rest lapses.
    if (order.immediate && order.status === 'pending') this.end(order, 'lapsed', 'Not filled at once');
  }

  private match(order: MultiLegOrder): void {
    const parts = order.legs.map((leg, index) => ({
      ...leg,
      quantity: this.nextPart(leg, order.filled[index]!),
    }));
    const prices = parts.map(reachable);
    // No leg trades unless all of them can, so a leg without enough depth holds back the others.
    if (!prices.every((price) => price !== undefined) || !accepts(order, prices)) return;
    for (const [index, part] of parts.entries()) {
      const more = { isPartOfMultiLeg: true, exchangeNumber: order.exchangeNumbers[index]! };
      // The worst price needed becomes the limit, so the desk's order may take each level that
      // reachable counted.
      const terms = { ...termsOf(part), price: prices[index]! };
      order.filled[index]! += part.quantity;
      this.desk.add(order.client, order.clientOrderNumber, terms, order.request, more);
    }
    // After a first half the order stays pending and waits for the next market change.
    if (order.legs.every(({ quantity }, index) => order.filled[index] === quantity))
      order.status = 'executed';
    this.tell('traded', order);
  }

  /** What a leg trades at once: all that is left, or half of its lots first. */
  private nextPart({ quote, quantity }: Leg, filled: number): number {
    const { lot } = quote.instrument;
    // With 150 in lots of 50, one lot goes first and 100 follow. A single lot can't be halved: the
    // result is 0 and the whole quantity goes at once.
    const half = this.fillsHalf && filled === 0 ? Math.floor(quantity / lot / 2) * lot : 0;
    return half || quantity - filled;
  }

  private end(order: MultiLegOrder, event: 'cancelled' | 'lapsed' | 'refused', reason: string): void {
    // Lapsed orders get the status cancelled too; only the event and the reason tell them apart.
    Object.assign(order, { status: event === 'refused' ? event : 'cancelled', reason });
    this.tell(event, order);
  }

  private tell(event: OrderEvent, order: MultiLegOrder): void {
    order.changedAt = this.market.now();
    order.changes++;
    this.listener(event, order);
  }
}

const termsOf = ({ quote, side, quantity, price }: Leg): OrderTerms => ({
  quote,
  side,
  quantity,
  price,
  disclosed: 0,
  trigger: 0,
  product: constants.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE,
  immediate: true,
});

/** The worst price at which the depth has the whole quantity now. */
function reachable({ quote, side, quantity }: Leg): number | undefined {
  // For 25 against asks of 10 at 100 and 20 at 101, 15 are missing after the first level and none
  // after the second, so the price is 101.
  let missing = quantity;
  for (const level of side === 'buy' ? quote.asks : quote.bids) {
    missing -= level.quantity;
    if (missing <= 0) return level.price;
  }
  return undefined;
}

function accepts(order: MultiLegOrder, prices: number[]): boolean {
  const [near = 0, far = 0] = prices;
  const fits = (side: Side | undefined, offered: number, asked: number) =>
    side === 'buy' ? offered <= asked : offered >= asked;
  if (order.atMarket) return true;
  // The second leg's side decides. With prices of 100 and 112 and a difference of 10, a buyer of
  // the second leg waits, as 12 is too much, while a seller accepts.
  if (isSpread(order)) return fits(order.legs[1]?.side, far - near, order.difference);
  return order.legs.every(({ side, price }, index) => fits(side, prices[index]!, price));
}
