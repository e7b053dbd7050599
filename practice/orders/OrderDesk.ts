import { C_V_OFS_IPO_BONDS } from '@/core/constants/segments';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Market, Quote } from '../market/Market';
import { ClientNumbers } from './ClientNumbers';
import { inMarketHours, isAfterMarket } from './afterMarket';
import {
  endsWithSession,
  isOpen,
  type Order,
  type OrderEvent,
  type OrderTerms,
  type Position,
  remaining,
  type Trade,
} from './orders';
import { Positions } from './Positions';
import { refusal, usedFunds } from './risk';

/** What ties an order to others. */
export type More = Partial<Pick<Order, 'protection' | 'leg' | 'exchangeNumber' | 'isPartOfMultiLeg'>>;

type Listener = (event: OrderEvent, order: Order, trade?: Trade) => void;

/** Takes orders, matches them against the market and keeps the books. */
export class OrderDesk {
  orders: Order[] = [];
  trades: Trade[] = [];
  book = new Positions();
  readonly numbers = new ClientNumbers();
  private isMarketOpen = true;
  private listeners = new Set<Listener>();
  private openingListeners = new Set<() => void>();
  private lastNumber = 0;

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
    for (const listener of this.openingListeners) listener();
    if (!open) return;
    for (const order of this.orders.filter(({ status }) => status === 'queued')) this.release(order);
  }

  /** Begins new books, with nothing but what waits for the market to open. */
  endDay(): void {
    for (const order of this.orders) {
      if (order.status === 'pending')
        Object.assign(order, { status: 'cancelled', reason: 'The day is over' });
    }
    this.orders = this.orders.filter(isOpen);
    this.trades = [];
    this.book = new Positions();
  }

  /** Tells of every step of every order. Returns how to stop. */
  onEvent(listener: Listener): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  /** Tells when the market opens or closes. */
  onOpening(listener: () => void): void {
    this.openingListeners.add(listener);
  }

  /**
   * Takes an order. The client's own number makes it unique: the same one again, as a network may send it,
   * gives the order that is there already.
   */
  place(
    client: Client,
    clientOrderNumber: string,
    terms: OrderTerms,
    request: Dictionary,
    more: More = {},
  ): Order {
    const known = this.numbers.orderOf(client, clientOrderNumber);
    if (known) return known;
    const order = this.add(client, clientOrderNumber, terms, request, more);
    this.numbers.note(client, clientOrderNumber, order);
    return order;
  }

  /** Adds an order that follows from another one of the client. */
  follow(order: Order, terms: OrderTerms, more: More): Order {
    return this.add(order.client, order.clientOrderNumber, terms, order.request, more);
  }

  /** Adds an order whatever its number; the legs of one order share theirs. */
  add(client: Client, clientOrderNumber: string, terms: OrderTerms, request: Dictionary, more: More): Order {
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
      steps: [],
      placedAt: now,
      changedAt: now,
      reason: '',
      placedAs: request,
      request,
      ...more,
    };
    this.enter(order);
    return order;
  }

  /** Changes an open order; gives the reason when it can't. */
  modify(order: Order, change: Partial<OrderTerms>, request: Dictionary = order.request): string | undefined {
    if (!isOpen(order)) return 'The order is not open any more';
    const terms = { ...order, ...change };
    if (!this.open && order.status === 'pending') return 'The market is closed';
    if (terms.quantity <= order.filled) return 'The quantity is traded already';
    const others = this.orders.filter((other) => other !== order);
    // What has traded is a position by now, which holds its own margin.
    const untraded = { ...terms, quantity: terms.quantity - order.filled };
    const reason = refusal(order.client, untraded, others, this.positions);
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

  /** Ends an open order that is not needed any more. */
  lapse(order: Order, reason: string): void {
    if (isOpen(order)) this.end(order, 'lapsed', reason);
  }

  /** Some orders stand only while their client is logged in. */
  logOut(client: Client): void {
    for (const order of this.orders) {
      if (order.client === client && endsWithSession(order)) this.lapse(order, 'The client has logged out');
    }
  }

  usedFunds(client: Client): number {
    return usedFunds(client, this.orders, this.positions);
  }

  private refusal(order: Order): string | undefined {
    // The order for several contracts that it belongs to has been taken as a whole.
    if (order.isPartOfMultiLeg) return undefined;
    if (!this.open && !isAfterMarket(order.product)) return 'The market is closed';
    return refusal(order.client, order, this.orders, this.positions);
  }

  private enter(order: Order): void {
    const reason = this.refusal(order);
    this.orders.push(order);
    if (reason) return this.end(order, 'refused', reason);
    if (!this.open) order.status = 'queued';
    else order.product = inMarketHours(order.product);
    this.tell('accepted', order);
    if (this.open) this.match(order, true);
  }

  /** Sends an after-market order to the exchange. */
  private release(order: Order): void {
    Object.assign(order, { status: 'pending', product: inMarketHours(order.product) });
    order.changedAt = this.market.now();
    this.tell('accepted', order);
    this.match(order, true);
  }

  private matchAll(quote: Quote): void {
    if (!this.open) return;
    for (const order of this.orders) {
      if (order.quote === quote && order.status === 'pending') this.match(order, false);
    }
  }

  /** A new order takes what the depth offers; a resting one trades when the market comes to its price. */
  private match(order: Order, fresh: boolean): void {
    const { quote, side, price } = order;
    // A bid for an offer waits until the offer ends.
    if (quote.instrument.segment === C_V_OFS_IPO_BONDS) return;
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
    const { quantity, price } = trade ?? order;
    order.steps.push({ event, quantity, price });
    for (const listener of this.listeners) listener(event, order, trade);
  }
}
