import * as tags from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { productName } from '../accounts/products';
import { expiryText, strikeText } from '../market/scripRecords';
import { changeStamp, isOpen, type Order, remaining } from '../orders/orders';
import { orderTypeText, statusText, validityText } from './captions';
import { dateText, record, row, rupees, timeText } from './texts';

const allowed = (permission: boolean): string => (permission ? 'True' : '');
export const sideCode = ({ side }: Order): string => (side === 'buy' ? 'B' : 'S');

/** The contract of an order, as its record begins. */
const contract = (order: Order): (string | number)[] => {
  const { instrument } = order.quote;
  return [
    sideCode(order),
    segmentOf(instrument.segment)!.exchange,
    instrument.kind,
    instrument.symbol,
    instrument.series,
    expiryText(instrument.expiry),
    strikeText(instrument),
    instrument.optionType ?? 'XX',
    instrument.lot,
    isOpen(order) ? remaining(order) : order.quantity,
    instrument.tick,
    rupees(order.price, instrument),
    instrument.locator,
    instrument.token,
    '0', // special pre-open session
    '0',
  ];
};

/** All that is known of an order: what its modification, its cancellation and its repetition need. */
export function orderRecord(order: Order): (string | number)[] {
  const { instrument } = order.quote;
  const { request } = order;
  return [
    ...contract(order),
    order.disclosed,
    rupees(order.trigger, instrument),
    orderTypeText(order),
    productName(instrument.segment, order.product),
    validityText(instrument.segment, request[tags.C_V_TAG_VALIDITY]),
    request[tags.C_V_TAG_ORDGTD] ?? '',
    order.id,
    order.clientOrderNumber,
    order.exchangeNumber,
    changeStamp(order),
    request[tags.C_V_TAG_COL] ?? '',
    ...['', '', '', '', ''], // prices of a bracket order
    '',
    '',
    '',
    '',
    request[tags.C_V_TAG_MKT_PROT] ?? '',
    request[tags.C_V_TAG_OFSMARGIN] ?? '',
  ];
}

/** A row of the order book. */
export function orderRow(order: Order): string {
  const { instrument } = order.quote;
  const { segment } = instrument;
  const open = isOpen(order);
  return row(
    [
      allowed(open),
      allowed(open),
      '', // leaving a bracket order
      '', // converting its position
      sideCode(order),
      '',
      order.quantity,
      order.price === 0 || order.atMarket ? 'MKT' : rupees(order.price, instrument),
      statusText(order),
      open ? remaining(order) : 0,
      order.exchangeNumber,
      productName(segment, order.product),
      order.trigger > 0 ? rupees(order.trigger, instrument) : '',
      orderTypeText(order),
      timeText(order.changedAt),
      order.reason,
      order.disclosed,
      validityText(segment, order.request[tags.C_V_TAG_VALIDITY]),
      order.request[tags.C_V_TAG_COL] === '2' ? 'Y' : 'N',
      dateText(order.placedAt),
      '',
      'MOBILE',
      order.request === order.placedAs ? '' : 'MOBILE',
      '',
      '',
      segment,
      '',
      '',
      ...['', '', '', '', '', ''], // state and prices of a bracket order
    ],
    record(orderRecord(order)),
  );
}
