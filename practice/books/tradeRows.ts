/*
 * Writes one trade as a row of the trade book, together with the order it belongs to and what that
 * order still had to trade at that moment.
 */
import { segmentOf } from '@/core/segmentTable';
import { productName } from '../accounts/products';
import type { Trade } from '../orders/orders';
import { grouped, row } from '../records';
import { sideCode } from './orderRows';
import { contractTerms, rupees, timeText } from './texts';

/** A row of the trade book. An untidy broker groups the digits of quantities and prices. */
export function tradeRow({ id, order, quantity, price, at }: Trade, isUntidy?: boolean): string {
  const { instrument } = order.quote;
  // Includes this trade itself and relies on ids that rise with time. They are compared as
  // numbers, because as strings '10' would come before '9'. Of 100 ordered, with trades of 30 and
  // then 50, the second row shows 20 left.
  const tradedThen = order.trades.filter((trade) => Number(trade.id) <= Number(id));
  return row([
    sideCode(order),
    '',
    isUntidy ? grouped(quantity) : quantity,
    isUntidy ? grouped(rupees(price, instrument)) : rupees(price, instrument),
    timeText(at),
    productName(instrument.segment, order.product),
    order.exchangeNumber,
    id,
    instrument.kind,
    instrument.token,
    segmentOf(instrument.segment)!.exchange,
    ...contractTerms(instrument, isUntidy),
    instrument.locator,
    order.quantity - tradedThen.reduce((sum, trade) => sum + trade.quantity, 0),
    'MOBILE',
    order.request === order.placedAs ? '' : 'MOBILE',
    instrument.segment,
    order.clientOrderNumber,
  ]);
}
