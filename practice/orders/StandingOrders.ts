/*
 * Keeps orders alive over several trading days by giving the desk a fresh order for each day.
 * `place` sends the first one, `beginDay` adds the next for whatever is still unfilled, and the
 * desk's events complete the record once an order has executed. The last entry of `orders` carries
 * the current terms and date field, so new entries must go at the end.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { OrderDesk } from './OrderDesk';
import { isOpen, type Order, type OrderTerms, remaining } from './orders';

type StandingStatus = 'ACTIVE' | 'COMPLETED' | 'WITHDRAWN' | 'REJECTED' | 'EXPIRED';

/** An order that stands until its date: each day it goes to the exchange anew with what is left of it. */
export interface StandingOrder {
  id: string;
  client: Client;
  status: StandingStatus;
  /** One for each day; the last is today's. */
  orders: Order[];
}

export const todaysOrder = ({ orders }: StandingOrder): Order => orders.at(-1)!;

/**
 * A missing or unreadable field counts as 0, so the order stands for today only.
 */
export const daysLeft = (standing: StandingOrder): number =>
  Number(todaysOrder(standing).request[constants.C_V_TAG_ORDGTD]) || 0;

export const tradedBefore = ({ orders }: StandingOrder): number =>
  orders.slice(0, -1).reduce((sum, order) => sum + order.filled, 0);

const statuses: Partial<Record<Order['status'], StandingStatus>> = {
  refused: 'REJECTED',
  executed: 'COMPLETED',
};

const statusAfter = ({ status }: Order): StandingStatus => statuses[status] ?? 'ACTIVE';

export class StandingOrders {
  readonly all: StandingOrder[] = [];

  constructor(private desk: OrderDesk) {
    // An event that comes while `desk.place` still runs finds nothing here, as the order is not in
    // `all` yet; `statusAfter` covers that case.
    desk.onEvent((_event, order) => {
      const standing = this.of(order);
      if (standing && order.status === 'executed') standing.status = 'COMPLETED';
    });
  }

  of(order: Order): StandingOrder | undefined {
    return this.all.find(({ orders }) => orders.includes(order));
  }

  place(client: Client, number: string, terms: OrderTerms, request: Dictionary): Order {
    const order = this.desk.place(client, number, terms, request);
    // The first id is 60001. The count serves as the sequence, so removing an entry from `all`
    // would give an id twice.
    const id = String(60000 + this.all.length + 1);
    this.all.push({ id, client, status: statusAfter(order), orders: [order] });
    return order;
  }

  /** Sends to the exchange anew what stands on a day so much later. */
  beginDay(daysLater: number): void {
    for (const standing of this.all) {
      const before = todaysOrder(standing);
      if (standing.status !== 'ACTIVE' || isOpen(before)) continue;
      const days = daysLeft(standing) - daysLater;
      // With 1 day left, a start 1 day later gives 0 and the order goes out a last time; 2 days
      // later gives -1 and it expires.
      if (days < 0) {
        standing.status = 'EXPIRED';
        continue;
      }
      const request = { ...before.request, [constants.C_V_TAG_ORDGTD]: String(days) };
      // Of 10 with 4 filled, 6 go out again; the 4 stay with the old order, where `tradedBefore`
      // counts them.
      const terms = { ...before, quantity: remaining(before) };
      const order = this.desk.add(standing.client, before.clientOrderNumber, terms, request, {});
      standing.orders.push(order);
      standing.status = statusAfter(order);
    }
  }

  withdraw(standing: StandingOrder): string | undefined {
    if (standing.status !== 'ACTIVE') return 'The order does not stand any more';
    standing.status = 'WITHDRAWN';
    const order = todaysOrder(standing);
    return isOpen(order) ? this.desk.cancel(order, 'Withdrawn by the client') : undefined;
  }
}
