/*
 * Fills a client's day with a fixed, repeatable pattern of orders spread over the last six hours.
 */
import { C_S_PRODUCTTYPE_MARGIN_VALUE } from '@/core/constants/products';
import { C_V_NSE_CASH } from '@/core/constants/segments';
import type { Client } from '../accounts/clients';
import type { Broker } from '../broker';
import { awayFrom, Day } from './Day';

const orders = 2000;
const minutes = 360;

/** More orders than anybody reads: for lists that have to stay quick. */
export function busyDay(broker: Broker, client: Client): void {
  const day = new Day(broker, client);
  const shares = broker.market.quotes.filter(({ instrument }) => instrument.segment === C_V_NSE_CASH);
  for (let number = 0; number < orders; number++) {
    const quote = shares[number % shares.length]!;
    // The side changes after each full round of the shares: with 50 of them, orders 0 to 49 buy
    // and 50 to 99 sell.
    const side = Math.floor(number / shares.length) % 2 === 0 ? 'buy' : 'sell';
    // These get a limit 5% away from the last price; multiples of 41 are cancelled below.
    const waits = number % 37 === 0 || number % 41 === 0;
    const price = waits ? awayFrom(quote, side === 'buy' ? -0.05 : 0.05) : 0;
    const terms = day.terms(side, 1 + (number % 9), quote, C_S_PRODUCTTYPE_MARGIN_VALUE, { price });
    const order = day.place(minutes * (1 - number / orders), terms);
    if (number % 41 === 0) broker.desk.cancel(order);
  }
}
