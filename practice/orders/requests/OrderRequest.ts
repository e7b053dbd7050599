import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Session } from '../../accounts/Sessions';
import type { Call } from '../../services/handlers';
import { changeStamp, type Order } from '../orders';

/**
 * Takes an order message and gives the text that answers it at once. What becomes of the order, the interactive
 * server tells. Throws a `Refusal` for what never becomes an order.
 */
export type OrderRequest = (call: Call, session: Session) => string;

export class Refusal extends Error {}

export const requestType = ({ fields }: Call): string => fields[constants.C_V_TAG_ORDREQUEST_TYPE] ?? '';

/** An order of this client by the broker's number. */
export function ownOrder({ broker, fields }: Call, { client }: Session): Order {
  const id = fields[constants.C_V_TAG_GATEWAYORDERNO];
  const order = broker.desk.orders.find((known) => known.id === id && known.client === client);
  if (!order) throw new Refusal('There is no such order');
  return order;
}

/** Whether a network has sent a request twice. */
export const isRepeat = (known: Dictionary, fields: Dictionary): boolean =>
  Object.entries(fields).every(([tag, value]) => tag === constants.C_S_TAG_SESSIONID || known[tag] === value);

/** Places a new order once, however often a network brings it. */
export function placeOnce(call: Call, { client }: Session, place: (number: string) => Order): string {
  const { fields, broker } = call;
  const { numbers } = broker.desk;
  const number = fields[constants.C_V_TAG_CLIENTORDERNO];
  if (!number) throw new Refusal('The order has no number');
  const known = numbers.orderOf(client, number);
  if (known ? !isRepeat(known.placedAs, fields) : !numbers.isNew(client, number)) {
    throw new Refusal('Another order has this number');
  }
  return submitted(known ?? place(number));
}

/** A change is meant for the order as the client saw it. */
export function checkStamp(order: Order, fields: Dictionary): void {
  if (fields[constants.C_V_TAG_ORDERTIME] !== changeStamp(order)) {
    throw new Refusal('The order has changed since you opened it');
  }
}

function submitted(order: Order): string {
  return order.status === 'refused'
    ? `Order ${order.id} refused: ${order.reason}`
    : `Order ${order.id} submitted`;
}
