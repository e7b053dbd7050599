import * as tags from '@/core/constants';
import { isSpread, type MultiLegOrder } from '../orders/MultiLegOrders';
import type { OrderEvent } from '../orders/orders';
import type { Fields } from '../records';
import { orderTime } from './message';
import { contractFields, sideNumber, statusCodes } from './orderMessages';

const requestTypes: Partial<Record<OrderEvent, string>> = {
  accepted: tags.C_V_ORDER_REQUEST_ENTRY,
  refused: tags.C_V_ORDER_REQUEST_ENTRY,
  modified: tags.C_V_ORDER_REQUEST_MODIFY,
  cancelled: tags.C_V_ORDER_REQUEST_CANCEL,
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
  const isSingle = order.request[tags.C_S_TAG_MSGCODE] === tags.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  const number: Fields =
    namesOrder || isSingle ? [[tags.C_V_TAG_CLIENTORDERNO, order.clientOrderNumber]] : [];
  const requestType = requestTypes[event];
  const kind = [tags.C_V_TAG_ISSPREADSCRIP, order.kind] as const;
  const acknowledgement: Fields = [
    ...number,
    [tags.C_V_TAG_ORDREQUEST_TYPE, requestType ?? ''],
    [tags.C_V_TAG_GATEWAYORDERNO, order.id],
    kind,
  ];
  return [
    ...(requestType ? [[tags.C_S_MSGCODES_MULTILEGORDER_ACK, acknowledgement] as [string, Fields]] : []),
    [tags.C_S_MSGCODES_MULTILEGORDER_RESPONSE, [kind, ...number, ...response(order)]],
  ];
}

function response(order: MultiLegOrder): Fields {
  const { legs } = order;
  const contracts = legs.map(({ quote }) => contractFields(quote.instrument));
  const joined = (values: readonly unknown[]) => values.join('$');
  return [
    // A value for each leg, but for the segment that they share.
    ...contracts[0]!.map(([tag, value], field): Fields[number] => [
      tag,
      Number(tag) === tags.C_V_TAG_MKTSEGID ? value : joined(contracts.map((fields) => fields[field]![1])),
    ]),
    [tags.C_V_TAG_BUYORSELL, joined(legs.map(({ side }) => sideNumber(side)))],
    [tags.C_V_TAG_ORIGQTY, joined(legs.map(({ quantity }) => quantity))],
    [
      tags.C_V_TAG_ORDPRICE,
      joined(isSpread(order) ? legs.map(() => order.difference) : legs.map(({ price }) => price)),
    ],
    [tags.C_V_TAG_VALIDITY, order.request[tags.C_V_TAG_VALIDITY] ?? tags.C_V_ORDER_VALID_TILL_DAY],
    [tags.C_V_TAG_ORDEXCHORDERNO, joined(order.exchangeNumbers)],
    [tags.C_V_TAG_ORDERRORSTRING, order.reason],
    [tags.C_V_TAG_ORDSTATUS, statusCodes[order.status]],
    [tags.C_V_TAG_TIME, orderTime(order.changedAt)],
    [tags.C_V_TAG_PRODUCTTYPE, joined(legs.map(() => tags.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE))],
  ];
}
