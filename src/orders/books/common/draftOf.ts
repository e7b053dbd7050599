import * as types from '@/core/constants/orderTypes';
import { C_S_INSTRUMENT_EQUITIES_TEXT, C_S_INSTRUMENT_EQUITY_TEXT } from '@/core/constants/instruments';
import type { OrderRecord } from './orderRecord';
import { sideOfCode } from './rowFacts';

/** Whether an order is at market follows from its price. */
const plainTypes: Record<string, string | undefined> = {
  [types.C_S_ORDER_STOPLOSS_TEXT]: types.C_S_ORDER_STOPLOSS_TEXT,
  [types.C_S_ORDER_STOPLOSS_MARKET_TEXT]: types.C_S_ORDER_STOPLOSS_TEXT,
  [types.C_S_ORDER_REGULARLOT_TEXT]: types.C_S_ORDER_REGULARLOT_TEXT,
  [types.C_S_ORDER_REGULARLOT_MARKET_TEXT]: types.C_S_ORDER_REGULARLOT_TEXT,
};

/** A booked order as the order form takes it, to change it or to place it again. */
export function draftOf(order: OrderRecord, segmentId: number, from: number) {
  return {
    ...order,
    side: sideOfCode(order.side),
    segmentId,
    from,
    instrument:
      order.instrument === C_S_INSTRUMENT_EQUITY_TEXT ? C_S_INSTRUMENT_EQUITIES_TEXT : order.instrument,
    series: order.series.trim(),
    orderType: plainTypes[order.orderType.trim()] ?? '',
    sellPrice: order.price,
    buyPrice: order.price,
  };
}
