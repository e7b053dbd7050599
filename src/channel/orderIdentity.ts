import * as legs from '@/core/constants/bracketOrders';
import { C_S_ORDER_BUY_TEXT, C_S_ORDER_SELL_TEXT, C_V_ORDER_REQUEST_MODIFY } from '@/core/constants';
import { C_S_PRODUCTTYPE_BRACKET_VALUE } from '@/core/constants/products';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { changesSecondLeg, requestType } from './codecs/orderRequest';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { isSameScrip, type ScripId } from './ScripMap';

export type OrderRequest = fn_OrderEntryRequest | fn_MultiLegOrderRequest;

/** Some exchanges take a spread as one contract. */
export const isForSeveral = (order: OrderRequest): boolean => 'Leg1' in order || order.IsSpread;

/** How the broker's messages name an order, also when they tell of its change or its cancellation. */
export interface OrderIdentity {
  clientOrderNumber: string;
  requestType: string;
  side: string;
  /** The legs of a bracket order that a change is for. */
  legs?: string[];
  /** Not there for an order for several contracts. */
  scripId?: ScripId;
}

/** An order for several contracts is known by the side of its second one. */
export const identityOf = (request: OrderRequest): OrderIdentity => ({
  clientOrderNumber: String(request.ClientOrderNumber),
  requestType: requestType(request),
  ...('Leg1' in request
    ? { side: request.Leg2.OrderSide }
    : {
        ...changedPart(request),
        scripId: { MktSegId: Number(request.MarketSegID), Token: String(request.TokenNo) },
      }),
});

const mainLeg = String(legs.C_V_BRACKET_MAIN_LEG_INDICATOR);

/** The terms of a bracket order are bits of a number. */
const termsOfLegs: [leg: string, terms: number][] = [
  [mainLeg, 1 | 2],
  [String(legs.C_V_BRACKET_SL_LEG_INDICATOR), 4 | 8 | 32],
  [String(legs.C_V_BRACKET_PROFIT_LEG_INDICATOR), 16],
];

/** What covers an order, or leaves its position again, stands on the other side. */
function changedPart(request: fn_OrderEntryRequest): Pick<OrderIdentity, 'side' | 'legs'> {
  const { OrderSide, ProductType, BOModifyTerms, ModifyFlag } = request;
  const otherSide = OrderSide === C_S_ORDER_BUY_TEXT ? C_S_ORDER_SELL_TEXT : C_S_ORDER_BUY_TEXT;
  if (changesSecondLeg(request)) return { side: otherSide };
  if (!ModifyFlag || ProductType !== C_S_PRODUCTTYPE_BRACKET_VALUE) return { side: OrderSide };
  const changed = termsOfLegs.filter(([, terms]) => terms & Number(BOModifyTerms)).map(([leg]) => leg);
  return { side: changed.includes(mainLeg) ? OrderSide : otherSide, legs: changed };
}

/** A change may leave a bracket order itself as it is. */
export const changesExits = ({ legs }: OrderIdentity): boolean => !!legs && !legs.includes(mainLeg);

/**
 * Another device of the client's may give its orders the same numbers: where a message names scrip and side, they are
 * compared too.
 */
export function isAbout(order: OrderIdentity, message: fn_OnlineResponse): boolean {
  const { ClientOrderNumber, Scrip } = message;
  return (
    ClientOrderNumber === order.clientOrderNumber &&
    isAboutPart(order, message) &&
    (!Scrip || !order.scripId || isSameScrip(Scrip, order.scripId))
  );
}

function isAboutPart(
  order: OrderIdentity,
  { OrderSide, Leg, RequestType, Trade }: fn_OnlineResponse,
): boolean {
  const { side, legs } = order;
  // Of new terms for the exits the main leg may tell.
  if (legs && Leg) return legs.includes(Leg) || (Leg === mainLeg && RequestType === C_V_ORDER_REQUEST_MODIFY);
  // Whether it was the stop loss that has traded or the profit order isn't said.
  if (Trade && changesExits(order)) return false;
  return !OrderSide || OrderSide === side;
}
