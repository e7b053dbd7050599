/*
 * Describes one step of an order with several legs as pairs of a message code and its fields,
 * leaving the framing to the caller. The response is part of the result at each step; an
 * acknowledgement precedes it when the event has a request type. Values that differ by leg are
 * joined with `$` in the order of `order.legs`.
 */
import * as constants from '@/core/constants';
import { isSpread, type MultiLegOrder } from '../orders/MultiLegOrders';
import type { OrderEvent } from '../orders/orders';
import type { Fields } from '../records';
import { orderTime } from './message';
import { contractFields, sideNumber, statusCodes } from './orderMessages';

/**
 * Events without an entry, such as a trade, get no acknowledgement. A refusal counts as the answer
 * to an entry.
 */
const requestTypes: Partial<Record<OrderEvent, string>> = {
  accepted: constants.C_V_ORDER_REQUEST_ENTRY,
  refused: constants.C_V_ORDER_REQUEST_ENTRY,
  modified: constants.C_V_ORDER_REQUEST_MODIFY,
  cancelled: constants.C_V_ORDER_REQUEST_CANCEL,
};

/**
 * What the interactive server sends at a step of an order for several contracts: codes with their fields. Not every
 * broker says there which order it is, unless it was sent as a single one.
 */
export function multiLegMessages(
  event: OrderEvent,
  order: MultiLegOrder,
  namesOrder: boolean,
): [code: string, Fields][] {
  const isSingle =
    order.request[constants.C_S_TAG_MSGCODE] === constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  const number: Fields =
    namesOrder || isSingle ? [[constants.C_V_TAG_CLIENTORDERNO, order.clientOrderNumber]] : [];
  const requestType = requestTypes[event];
  const kind = [constants.C_V_TAG_ISSPREADSCRIP, order.kind] as const;
  // This is built for each event, but the return below leaves it out when there is no request
  // type, so the empty fallback is not sent.
  const acknowledgement: Fields = [
    ...number,
    [constants.C_V_TAG_ORDREQUEST_TYPE, requestType ?? ''],
    [constants.C_V_TAG_GATEWAYORDERNO, order.id],
    kind,
  ];
  return [
    ...(requestType ? [[constants.C_S_MSGCODES_MULTILEGORDER_ACK, acknowledgement] as [string, Fields]] : []),
    [constants.C_S_MSGCODES_MULTILEGORDER_RESPONSE, [kind, ...number, ...response(order)]],
  ];
}

/**
 * Tags come from the first leg and values are matched by position. This needs at least one leg,
 * and `contractFields` must give the same tags in the same order for each instrument. Tokens 101
 * and 102 become `101$102`.
 */
function response(order: MultiLegOrder): Fields {
  const { legs } = order;
  const contracts = legs.map(({ quote }) => contractFields(quote.instrument));
  const joined = (values: readonly unknown[]) => values.join('$');
  // A spread has one price, the difference between its legs, which is repeated to keep one value
  // for each leg: 150 on two legs is sent as `150$150`.
  return [
    // A value for each leg, but for the segment that they share.
    ...contracts[0]!.map(([tag, value], field): Fields[number] => [
      tag,
      Number(tag) === constants.C_V_TAG_MKTSEGID
        ? value
        : joined(contracts.map((fields) => fields[field]![1])),
    ]),
    [constants.C_V_TAG_BUYORSELL, joined(legs.map(({ side }) => sideNumber(side)))],
    [constants.C_V_TAG_ORIGQTY, joined(legs.map(({ quantity }) => quantity))],
    [
      constants.C_V_TAG_ORDPRICE,
      joined(isSpread(order) ? legs.map(() => order.difference) : legs.map(({ price }) => price)),
    ],
    [
      constants.C_V_TAG_VALIDITY,
      order.request[constants.C_V_TAG_VALIDITY] ?? constants.C_V_ORDER_VALID_TILL_DAY,
    ],
    [constants.C_V_TAG_ORDEXCHORDERNO, joined(order.exchangeNumbers)],
    [constants.C_V_TAG_ORDERRORSTRING, order.reason],
    [constants.C_V_TAG_ORDSTATUS, statusCodes[order.status]],
    [constants.C_V_TAG_TIME, orderTime(order.changedAt)],
    [
      constants.C_V_TAG_PRODUCTTYPE,
      joined(legs.map(() => constants.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE)),
    ],
  ];
}
