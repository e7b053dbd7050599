/*
 * Turns each event of an order into the framed messages that announce it. `orderMessages` chooses
 * which messages an event needs and in what order; the message codes follow from the order's own
 * request, apart from those of trades and triggers. Responses and trades share the fields of
 * `details`, which in turn start with the contract's fields. The order is read as it stands, so
 * its status and time of change must be updated before the call.
 */
import * as constants from '@/core/constants';
import type { Instrument } from '../market/instruments';
import { expiryText } from '../market/scripRecords';
import { type Order, type OrderEvent, orderType, type Side, type Trade } from '../orders/orders';
import type { Fields } from '../records';
import { message, orderTime } from './message';

const [newOrder, modification, cancellation] = [1, 2, 3];

/**
 * The record type demands an entry for each status, so a status added to `Order` without a code
 * here fails to compile.
 */
export const statusCodes: Record<Order['status'], string> = {
  queued: constants.C_S_ORDERSTATUS_AMOSUBMITTED,
  pending: constants.C_S_ORDERSTATUS_PENDING,
  executed: constants.C_S_ORDERSTATUS_EXECUTED,
  cancelled: constants.C_S_ORDERSTATUS_CANCELLED,
  refused: constants.C_S_ORDERSTATUS_OMSREJECT,
};

export const sideNumber = (side: Side): number =>
  side === 'buy' ? constants.C_V_ORDER_BUY : constants.C_V_ORDER_SELL;

/** What the interactive server sends at each step of an order. */
export function orderMessages(event: OrderEvent, order: Order, trade?: Trade): string[] {
  // The request type goes last, after the fields shared by all responses.
  const update = (requestType: number) => response(codesOf(order).response, order, [[23, requestType]]);
  // The acknowledgement comes before the response to the same request.
  const taken = (requestType: number) => [acknowledgement(order, requestType), update(requestType)];
  // Legs of a multi-leg order report only their trades here; their other steps give an empty list.
  if (order.isPartOfMultiLeg) return event === 'traded' ? [tradeMessage(order, trade!)] : [];
  switch (event) {
    case 'accepted':
    case 'refused':
      return [...taken(newOrder), ...secondCopy(order)];
    case 'modified':
      return taken(modification);
    case 'cancelled':
      return taken(cancellation);
    // Nobody requested a lapse, so it is told as a cancellation without an acknowledgement.
    case 'lapsed':
      return [update(cancellation)];
    case 'triggered':
      return [response(150, order, [[23, newOrder]])];
    // `trade` must be given for this event. A partial fill sends the trade alone; the response
    // follows once the status is executed.
    case 'traded':
      return [tradeMessage(order, trade!), ...(order.status === 'executed' ? [update(newOrder)] : [])];
  }
}

/** Orders of each kind are told of under codes of their own. */
function codesOf({ request }: Order): { response: number; acknowledgement: number } {
  // The hundreds of the request's code choose the family: 121 gives 122 and 123, while 321 would
  // give 322 and 323. A request without a code counts as 121.
  const kind = Math.floor(Number(request[constants.C_S_TAG_MSGCODE] ?? 121) / 100) * 100;
  return { response: kind + 22, acknowledgement: kind + 23 };
}

/** The response to a market order comes twice; the copy is marked. */
const secondCopy = (order: Order): string[] =>
  orderType(order) === constants.C_V_ORDER_REGULARLOT_MARKET
    ? [response(codesOf(order).response, order, [[constants.C_V_TAG_MKTORDER, 1]])]
    : [];

const acknowledgement = (order: Order, requestType: number): string =>
  message(codesOf(order).acknowledgement, orderTime(order.changedAt), [
    [10, order.clientOrderNumber],
    [22, requestType],
    [28, order.id],
  ]);

/**
 * Quantity and price are those of the whole order here, whereas `tradeMessage` passes the figures
 * of the single trade to `details`.
 */
const response = (code: number, order: Order, fields: Fields): string =>
  message(code, orderTime(order.changedAt), [
    ...details(order, order.quantity, order.price),
    [13, order.disclosed],
    [15, order.trigger],
    [19, order.reason],
    [20, statusCodes[order.status]],
    [21, order.request['21'] ?? 0],
    ...exits(order),
    ...fields,
  ]);

/** Which leg of a bracket order it is; the main leg names the prices of the others. */
function exits({ leg, protection }: Order): Fields {
  // Without a leg, or with protection that has no id yet, the response carries none of these
  // fields.
  if (!leg || !protection?.id) return [];
  const { stopLoss, profitPrice, stopLossJump, lastPriceJump } = protection;
  return [
    [constants.C_V_TAG_ISSPREADSCRIP, leg],
    [constants.C_V_TAG_SLJUMPPRICE, stopLossJump],
    [constants.C_V_TAG_LTPJUMPPRICE, lastPriceJump],
    [constants.C_V_TAG_SLORDERPRICE, stopLoss.price],
    [constants.C_V_TAG_SLTRIGGERPRICE, stopLoss.trigger],
    [constants.C_V_TAG_PROFITORDERPRICE, profitPrice],
  ];
}

/**
 * The value in 101 is scaled down by the locator: 10 at 25050 with a multiplier of 1 and a locator
 * of 100 gives "2505.00".
 */
function tradeMessage(order: Order, { id, quantity, price, at }: Trade): string {
  const { multiplier, locator } = order.quote.instrument;
  return message(124, orderTime(at), [
    ...details(order, quantity, price),
    [25, id],
    [101, ((quantity * price * multiplier) / locator).toFixed(2)],
  ]);
}

function details(order: Order, quantity: number, price: number): Fields {
  return [
    ...contractFields(order.quote.instrument),
    [10, order.clientOrderNumber],
    [11, sideNumber(order.side)],
    [12, quantity],
    [14, price],
    [16, order.request['16'] ?? constants.C_V_ORDER_VALID_TILL_DAY],
    [18, order.exchangeNumber],
    [28, order.id],
    [72, orderType(order)],
    [368, order.product],
  ];
}

/** What every message about a contract says of it. */
export const contractFields = (instrument: Instrument): Fields => [
  [1, instrument.segment],
  [7, instrument.token],
  [31, instrument.symbol],
  [32, instrument.series],
  [33, expiryText(instrument.expiry)],
  [34, instrument.strike ?? 0],
  [35, instrument.optionType ?? 'XX'],
  [43, instrument.kind],
  [399, instrument.locator],
];
