import { segmentOf } from '@/core/segmentTable';
import { productName } from '../accounts/products';
import type { Trade } from '../orders/orders';
import { row } from '../records';
import { sideCode } from './orderRows';
import { contractTerms, rupees, timeText } from './texts';

/** A row of the trade book. */
export function tradeRow({ id, order, quantity, price, at }: Trade, isUntidy?: boolean): string {
  const { instrument } = order.quote;
  const tradedThen = order.trades.filter((trade) => Number(trade.id) <= Number(id));
  return row([
    sideCode(order),
    '',
    quantity,
    rupees(price, instrument),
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
