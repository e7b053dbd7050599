/*
 * Builds the cancellation of a booked order and sends it. `cancellationOf` merges the order's
 * record with its scrip into one table of named values. `sendOrder` lets the exchange manager turn
 * such a table into a request and passes that to `sendRequest`. The result may be undefined, which
 * `CancellableBook.cancel` takes to mean that no cancellation is under way.
 */
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { OrderRecord } from './orderRecord';
import { sideOfCode } from './rowFacts';
import { sendRequest } from './sendRequest';

/** The market when a bracket order is left, in rupees. */
export interface ExitPrices {
  MPLTP: number;
  MPClosePrice: number;
  BuyPrice: number;
  SellPrice: number;
  MPLowPr: number;
  MPHighPr: number;
}

/**
 * One space, not an empty text. `FIILimit`, `NRILimit` and `AMOID` below are given as empty texts
 * instead, so the two should not be swapped.
 */
const notSent = ' ';

/** Describes the cancellation of a booked order to the exchange manager, who takes strike prices in rupees. */
export function cancellationOf(
  order: OrderRecord,
  { ScripDet, StrikePrice, DecimalLocator }: fn_Scrip,
  further: Partial<Record<string, OrderValue>> = {},
): OrderDetails {
  // Segment, strike price and decimal locator come from the scrip, while the record supplies the
  // order's own terms. Protection is divided by 100, so 250 becomes 2.5. `CancelFlag` is true and
  // `ModifyFlag` false, which marks the table as a cancellation. `further` is spread last, so its
  // entries win over those of the same name: a `SelQty` given there replaces `order.quantity`.
  return new fn_HashTable<OrderValue>({
    SelOperation: sideOfCode(order.side),
    SelExchange: order.exchange,
    SelInstrument: order.instrument,
    MarketSegmentId: ScripDet.MktSegId,
    MapMarketSegmentId: notSent,
    SelSymbol: order.symbol,
    SelSeries: order.series,
    SelExpire: order.expiry,
    SelStrikePrice: StrikePrice,
    SelOptionType: order.optionType,
    SelOrderTypes: order.orderType,
    SelProdPer: numberOf(order.protection) / 100,
    SelQty: order.quantity,
    SelPrice: order.price,
    SelDiscQty: order.disclosed,
    SelTriggerPrice: order.trigger,
    SelDay: order.days,
    SelValidity: order.validity,
    SelProduct: order.product,
    SelMarketLot: order.lot,
    SelDecimalloc: DecimalLocator,
    SelPriceTick: order.tick,
    SelToken: order.token,
    SelMPMFFlag: notSent,
    IsSpread: false,
    ModifyFlag: false,
    CancelFlag: true,
    FIILimit: '',
    NRILimit: '',
    AMOID: '',
    ExchangeOrderNo: order.exchangeNumber,
    ClientOrderNumber: order.clientNumber,
    GatewayOrderNo: order.gatewayNumber,
    OrderTime: order.time,
    ParticipantID: notSent,
    SelCOL: order.cancelOnLogout,
    SLJumpPrice: order.stopLossJump,
    LTPJumpPrice: order.lastPriceJump,
    ProfitOrderPrice: order.profitPrice,
    SLOrderPrice: order.stopLossPrice,
    SLTriggerPrice: order.stopLossTrigger,
    BracketOrderId: order.bracketId,
    LegIndicator: order.leg,
    ...further,
  });
}

/**
 * Without an exchange manager the optional call gives undefined, and `sendRequest` is still called
 * with it, so it has to cope with a missing request.
 */
export const sendOrder = (details: OrderDetails): fn_OrderEntryRequest | undefined =>
  sendRequest('OEREQ', Global.ExchManager?.FillOrderRequest(details));
