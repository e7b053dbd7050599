import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Broker } from '../broker';
import type { Quote } from '../market/Market';
import type { More } from '../orders/OrderDesk';
import type { Order, OrderTerms, Side } from '../orders/orders';

const minute = 60_000;

/** Does what a client did earlier today, through the same desk as the orders that come from the app. */
export class Day {
  private lastNumber = 0;

  constructor(
    readonly broker: Broker,
    readonly client: Client,
  ) {}

  get nextNumber(): string {
    return String(++this.lastNumber);
  }

  quote(symbol: string, segment: number = constants.C_V_NSE_CASH): Quote {
    return this.broker.market.find(symbol, segment);
  }

  terms(
    side: Side,
    quantity: number,
    quote: Quote,
    product: string,
    more: Partial<OrderTerms> = {},
  ): OrderTerms {
    const plain = { disclosed: 0, price: 0, trigger: 0, immediate: false };
    return { ...plain, side, quantity, quote, product, ...more };
  }

  place(minutesAgo: number, terms: OrderTerms, fields: Dictionary = {}, more?: More): Order {
    const request = { [constants.C_V_TAG_VALIDITY]: String(constants.C_V_ORDER_VALID_TILL_DAY), ...fields };
    return this.date(this.broker.desk.place(this.client, this.nextNumber, terms, request, more), minutesAgo);
  }

  date(order: Order, minutesAgo: number): Order {
    const at = new Date(this.broker.market.now().getTime() - minutesAgo * minute);
    Object.assign(order, { placedAt: at, changedAt: at });
    for (const trade of order.trades) trade.at = at;
    return order;
  }
}

/** A price so far from the last one, as a share of it, on the instrument's tick. */
export function awayFrom({ last, instrument }: Quote, share: number): number {
  return Math.round((last * (1 + share)) / instrument.tick) * instrument.tick;
}
