import * as types from '@/core/constants/orderTypes';
import { C_S_INSTRUMENT_EQUITIES_TEXT, C_S_INSTRUMENT_EQUITY_TEXT } from '@/core/constants/instruments';
import { C_S_STATE_NAME_OE } from '@/core/constants/screens';
import { ViewGlobal } from '@/core/ViewGlobal';
import { FormOEPopulationString } from '@/trading/methods/populationString';
import type { OrderRecord } from './orderRecord';
import { type Side, sideOfCode } from './rowFacts';

/** What the order form starts with; what is left out is empty there. */
interface OrderDraft extends Partial<Omit<OrderRecord, 'side'>> {
  side: Side;
  segmentId: number;
  sellPrice?: string;
  buyPrice?: string;
  /** The screen that the order comes from, which decides what the form allows. */
  pageSource: number;
  lastPrice?: string;
}

/** Opens the order form with an order filled in. */
export function openOrderForm(order: OrderDraft): void {
  const nothing = '';
  ViewGlobal.SharedObject = FormOEPopulationString(
    order.side,
    order.exchange,
    order.instrument,
    order.symbol,
    order.series,
    order.expiry,
    order.strike,
    order.optionType,
    order.lot,
    order.quantity,
    order.tick,
    order.sellPrice,
    order.buyPrice,
    order.locator,
    order.segmentId,
    order.token,
    order.spos,
    order.pos,
    ...[nothing, nothing, nothing], // spread, limits of foreign and non-resident investors
    order.disclosed,
    order.trigger,
    order.orderType,
    order.product,
    order.validity,
    order.days,
    order.pageSource,
    order.gatewayNumber,
    order.clientNumber,
    order.exchangeNumber,
    order.time,
    ...[nothing, nothing], // buy and sell quantity
    order.lastPrice,
    nothing, // close price
    order.cancelOnLogout,
    order.stopLossJump,
    order.lastPriceJump,
    order.stopLossPrice,
    order.stopLossTrigger,
    order.profitPrice,
    order.bracketId,
    order.leg,
    order.modifiableLegs,
    nothing, // number of the main leg
    order.stopLossOrderType,
    order.protection,
    order.offerMargin,
  );
  ViewGlobal.State.go(C_S_STATE_NAME_OE);
}

/** Whether an order is at market follows from its price. */
const plainTypes: Record<string, string | undefined> = {
  [types.C_S_ORDER_STOPLOSS_TEXT]: types.C_S_ORDER_STOPLOSS_TEXT,
  [types.C_S_ORDER_STOPLOSS_MARKET_TEXT]: types.C_S_ORDER_STOPLOSS_TEXT,
  [types.C_S_ORDER_REGULARLOT_TEXT]: types.C_S_ORDER_REGULARLOT_TEXT,
  [types.C_S_ORDER_REGULARLOT_MARKET_TEXT]: types.C_S_ORDER_REGULARLOT_TEXT,
};

/** A booked order as the order form takes it, to change it or to place it again. */
export function draftOf(order: OrderRecord, segmentId: number, pageSource: number): OrderDraft {
  return {
    ...order,
    side: sideOfCode(order.side),
    segmentId,
    pageSource,
    instrument:
      order.instrument === C_S_INSTRUMENT_EQUITY_TEXT ? C_S_INSTRUMENT_EQUITIES_TEXT : order.instrument,
    series: order.series.trim(),
    orderType: plainTypes[order.orderType.trim()] ?? '',
    sellPrice: order.price,
    buyPrice: order.price,
  };
}
