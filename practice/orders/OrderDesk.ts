import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Market, Quote } from '../market/Market';
import { inMarketHours, isAfterMarket } from './afterMarket';
import {
  isOpen,
  type Order,
  type OrderTerms,
  type Position,
  remaining,
  type Side,
  type Trade,
} from './orders';
import { Positions } from './Positions';
import { refusal, usedFunds } from './risk';

/** An order "lapses" when the exchange, not the client, ends it. */
export type OrderEvent =
  'accepted' | 'triggered' | 'traded' | 'modified' | 'cancelled' | 'lapsed' | 'refused';

type Listener = (event: OrderEvent, order: Order, trade?: Trade) => void;

/** Takes orders, matches them against the market and keeps the books. */
export class OrderDesk {
  readonly orders: Order[] = [];
  readonly trades: Trade[] = [];
  readonly book = new Positions();
  private isMarketOpen = true;
  private listeners = new Set<Listener>();
  private lastNumber = 0;
  private byClientNumber = new Map<string, Order>();
  private lastClientNumbers = new Map<Client, number>();

  constructor(private market: Market) {
    market.onChange((changed) => changed.forEach((quote) => this.matchAll(quote)));
  }

  get positions(): Position[] {
    return this.book.all;
  }

  /** A closed market takes after-market orders only, and sends them when it opens. */
  get open(): boolean {
    return this.isMarketOpen;
  }

  set open(open: boolean) {
    this.isMarketOpen = open;
    if (!open) return;
    for (const order of this.orders.filter(({ status }) => status === 'queued')) this.release(order);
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
    const known = this.findByClientNumber(client, clientOrderNumber);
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
      changes: 0,
      reason: '',
      placedAs: request,
      request,
    };
    const reason = this.refusal(order);
    this.orders.push(order);
    this.byClientNumber.set(this.keyOf(client, clientOrderNumber), order);
    this.noteClientNumber(client, clientOrderNumber);
    if (reason) {
      this.end(order, 'refused', reason);
      return order;
    }
    if (!this.open) order.status = 'queued';
    else order.product = inMarketHours(order.product);
    this.tell('accepted', order);
    if (this.open) this.match(order, true);
    return order;
  }

  /** Changes an open order; gives the reason when it can't. */
  modify(order: Order, change: Partial<OrderTerms>, request: Dictionary = order.request): string | undefined {
    if (!isOpen(order)) return 'The order is not open any more';
    const terms = { ...order, ...change };
    if (!this.open && order.status === 'pending') return 'The market is closed';
    if (terms.quantity <= order.filled) return 'The quantity is traded already';
    const others = this.orders.filter((other) => other !== order);
    const reason = refusal(order.client, terms, others, this.positions);
    if (reason) return reason;
    const triggered = terms.trigger === 0 || (order.trigger > 0 && order.triggered);
    Object.assign(order, change, { triggered, request, changedAt: this.market.now() });
    this.tell('modified', order);
    if (this.open) this.match(order, true);
    return undefined;
  }

  cancel(order: Order, reason = 'Cancelled by the client'): string | undefined {
    if (!isOpen(order)) return 'The order is not open any more';
    this.end(order, 'cancelled', reason);
    return undefined;
  }

  /** Moves a quantity of a position to another product; gives the reason when it can't. */
  convert(client: Client, quote: Quote, from: string, to: string, quantity: number, side?: Side) {
    return this.book.convert(client, quote, from, to, quantity, side);
  }

  usedFunds(client: Client): number {
    return usedFunds(client, this.orders, this.positions);
  }

  findByClientNumber(client: Client, clientOrderNumber: string): Order | undefined {
    return this.byClientNumber.get(this.keyOf(client, clientOrderNumber));
  }

  /** The highest of the numbers that a client has given; the app goes on from there at its next login. */
  lastClientNumber(client: Client): number {
    return this.lastClientNumbers.get(client) ?? 0;
  }

  noteClientNumber(client: Client, clientOrderNumber: string): void {
    const number = Number(clientOrderNumber) || 0;
    this.lastClientNumbers.set(client, Math.max(number, this.lastClientNumber(client)));
  }

  private keyOf({ userId }: Client, clientOrderNumber: string): string {
    return `${userId}:${clientOrderNumber}`;
  }

  private refusal(order: Order): string | undefined {
    if (!this.open && !isAfterMarket(order.product)) return 'The market is closed';
    return refusal(order.client, order, this.orders, this.positions);
  }

  /** Sends an after-market order to the exchange. */
  private release(order: Order): void {
    Object.assign(order, { status: 'pending', product: inMarketHours(order.product) });
    order.changedAt = this.market.now();
    this.tell('accepted', order);
    this.match(order, true);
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
    if (order.immediate && order.status === 'pending') this.end(order, 'lapsed', 'Not filled at once');
  }

  private fill(order: Order, quantity: number, price: number): void {
    const { client, quote, product, side } = order;
    const id = String(500000 + this.trades.length + 1);
    const trade: Trade = { id, order, quantity, price, at: this.market.now() };
    this.trades.push(trade);
    order.trades.push(trade);
    order.filled += quantity;
    order.changedAt = trade.at;
    if (remaining(order) === 0) order.status = 'executed';
    this.book.add(client, quote, product, side, quantity, quantity * price);
    this.tell('traded', order, trade);
  }

  private end(order: Order, event: 'cancelled' | 'lapsed' | 'refused', reason: string): void {
    const status = event === 'refused' ? 'refused' : 'cancelled';
    Object.assign(order, { status, reason, changedAt: this.market.now() });
    this.tell(event, order);
  }

  private tell(event: OrderEvent, order: Order, trade?: Trade): void {
    order.changes++;
    for (const listener of this.listeners) listener(event, order, trade);
  }
}
