import type { Order } from './Order';
import type { OrderRules } from './OrderRules';

/** What is wrong, and the field of the order form where it is. */
export type Fault = readonly [field: string, text: string];

/** One thing that an exchange asks of an order; gives what is wrong with it. */
export type Check = (order: Order, rules: OrderRules) => Iterable<Fault>;
