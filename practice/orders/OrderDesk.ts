import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Market, Quote } from '../market/Market';
import { type Order, type OrderTerms, type Position, remaining, type Trade } from './orders';
import { refusal, usedFunds } from './risk';

export type OrderEvent = 'accepted' | 'triggered' | 'traded' | 'modified' | 'cancelled' | 'refused';

type Listener = (event: OrderEvent, order: Order, trade?: Trade) => void;

/** Takes orders, matches them against the market and keeps the books. */
export class OrderDesk {
  readonly orders: Order[] = [];
  readonly trades: Trade[] = [];
  readonly positions: Position[] = [];
  /** A closed market refuses everything. */
  open = true;
  private listeners = new Set<Listener>();
  private lastNumber = 0;

  constructor(private market: Market) {
    market.onChange((changed) => changed.forEach((quote) => this.matchAll(quote)));
  }

  /** Tells of every step of every order. Returns how to stop. */
  onEvent(listener: Listener): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /**
   * Takes an order. The client's own number makes it unique: the same one again, as a network may send it,
   * gives the order that is there already.
   */
  place(client: Client, clientOrderNumber: string, terms: OrderTerms, request: Dictionary): Order {
    const known = this.orders.find(
      (order) => order.client === client && order.clientOrderNumber === clientOrderNumber,
    );
    if (known) return known;
    const now = this.market.now();
    const number = ++this.lastNumber;
    const order: Order = {
      ...terms,
      id: String(270000 + number),
      exchangeNumber: `${now.getFullYear()}${String(1000000 + number)}`,
      client,
      clientOrderNumber,
      status: 'pending',
      triggered: terms.trigger === 0,
      filled: 0,
      trades: [],
      placedAt: now,
      changedAt: now,
      reason: '',
      request,
    };
    const reason = this.open ? refusal(client, terms, this.orders, this.positions) : 'The market is closed';
    this.orders.push(order);
    if (reason) {
      this.end(order, 'refused', reason);
      return order;
    }
    this.tell('accepted', order);
    this.match(order, true);
    return order;
  }

  /** Changes an open order; gives the reason when it can't. */
  modify(order: Order, change: Partial<OrderTerms>): string | undefined {
    if (order.status !== 'pending') return 'The order is not open any more';
    const terms = { ...order, ...change };
    if (terms.quantity <= order.filled) return 'The quantity is traded already';
    const others = this.orders.filter((other) => other !== order);
    const reason = refusal(order.client, terms, others, this.positions);
    if (reason) return reason;
    Object.assign(order, change, { triggered: terms.trigger === 0, changedAt: this.market.now() });
    this.tell('modified', order);
    this.match(order, true);
    return undefined;
  }

  cancel(order: Order, reason = 'Cancelled by the client'): string | undefined {
    if (order.status !== 'pending') return 'The order is not open any more';
    this.end(order, 'cancelled', reason);
    return undefined;
  }

  /** Moves a quantity of a position to another product; gives the reason when it can't. */
  convert(client: Client, quote: Quote, from: string, to: string, quantity: number): string | undefined {
    const source = this.position(client, quote, from);
    const net = source.bought - source.sold;
    if (!Number.isInteger(quantity) || quantity <= 0 || quantity > Math.abs(net)) {
      return 'There is no such quantity to convert';
    }
    const target = this.position(client, quote, to);
    const side = net > 0 ? 'bought' : 'sold';
    const value = (source[`${side}Value`] / source[side]) * quantity;
    source[side] -= quantity;
    source[`${side}Value`] -= value;
    target[side] += quantity;
    target[`${side}Value`] += value;
    return undefined;
  }

  usedFunds(client: Client): number {
    return usedFunds(client, this.orders, this.positions);
  }

  private matchAll(quote: Quote): void {
    for (const order of this.orders) {
      if (order.quote === quote && order.status === 'pending') this.match(order, false);
    }
  }

  /** A new order takes what the depth offers; a resting one trades when the market comes to its price. */
  private match(order: Order, fresh: boolean): void {
    const { quote, side, price } = order;
    if (!order.triggered) {
      if (side === 'buy' ? quote.last < order.trigger : quote.last > order.trigger) return;
      order.triggered = fresh = true;
      this.tell('triggered', order);
    }
    const accepts = (offered: number) =>
      price === 0 || (side === 'buy' ? offered <= price : offered >= price);
    const offers = side === 'buy' ? quote.asks : quote.bids;
    if (fresh || price === 0) {
      for (const level of offers) {
        if (remaining(order) === 0 || !accepts(level.price)) break;
        this.fill(order, Math.min(remaining(order), level.quantity), level.price);
      }
    } else if (accepts(quote.last)) {
      this.fill(order, Math.min(remaining(order), quote.lastQuantity), price);
    }
    if (order.immediate && order.status === 'pending') this.end(order, 'cancelled', 'Not filled at once');
  }

  private fill(order: Order, quantity: number, price: number): void {
    const id = String(500000 + this.trades.length + 1);
    const trade: Trade = { id, order, quantity, price, at: this.market.now() };
    this.trades.push(trade);
    order.trades.push(trade);
    order.filled += quantity;
    order.changedAt = trade.at;
    if (remaining(order) === 0) order.status = 'executed';
    const position = this.position(order.client, order.quote, order.product);
    const side = order.side === 'buy' ? 'bought' : 'sold';
    position[side] += quantity;
    position[`${side}Value`] += quantity * price;
    this.tell('traded', order, trade);
  }

  private position(client: Client, quote: Quote, product: string): Position {
    const known = this.positions.find(
      (position) => position.client === client && position.quote === quote && position.product === product,
    );
    if (known) return known;
    const position = { client, quote, product, bought: 0, boughtValue: 0, sold: 0, soldValue: 0 };
    this.positions.push(position);
    return position;
  }

  private end(order: Order, status: 'cancelled' | 'refused', reason: string): void {
    Object.assign(order, { status, reason, changedAt: this.market.now() });
    this.tell(status, order);
  }

  private tell(event: OrderEvent, order: Order, trade?: Trade): void {
    for (const listener of this.listeners) listener(event, order, trade);
  }
}
