/*
 * Turns the request of a spread order that stands back into what the form holds: a spread, its two
 * legs, the numbers that identify the order, and its validity. The spread's contract is described
 * by the request itself, while its quantity, price and side are taken from the legs.
 */
import type { fn_LegInfo } from '@/core/fn_LegInfo';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { Side } from '@/trading/openOrder';
import { GetValdDesc } from '@/trading/methods/validityCaptions';
import { contractOf } from './contracts';
import { Leg } from './Leg';
import type { OrderIdentity } from './orderDetails';

function legOf(info: fn_LegInfo, segmentId: number): Leg {
  const contract = contractOf({
    segmentId,
    token: String(info.TokenNo),
    instrument: info.Instrument,
    symbol: info.Symbol,
    expiry: info.ExpDate,
    strike: String(info.StrikePrice),
    optionType: info.OptionType,
    locator: info.Decimalloc ?? '',
    lot: info.MarketLot,
    tick: info.PriceTick,
  });
  const leg = new Leg(contract, info.OrderSide as Side);
  // With takesPrice off, the price of the order is not replaced by the first one that the market
  // sends.
  return Object.assign(leg, { quantity: info.Qty, price: info.Price, takesPrice: false });
}

/** A spread order that stands, as the form shows it. */
export function readModification(request: fn_MultiLegOrderRequest) {
  const segmentId = Number(request.MarketSegmentId);
  const [near, far] = [legOf(request.Leg1, segmentId), legOf(request.Leg2, segmentId)];
  // Lot, tick and locator of the spread are those of its near leg.
  const { MarketLot, PriceTick, DecimalLocator } = near.scrip;
  const contract = contractOf({
    segmentId,
    token: String(request.Token),
    instrument: request.InstrumentName,
    symbol: request.SpreadSymbol,
    expiry: request.ExpiryDate,
    strike: String(request.StrikePrice),
    optionType: request.OptionType,
    locator: DecimalLocator,
    lot: MarketLot,
    tick: PriceTick,
    spread: '1',
  });
  // The side of a spread is that of its far leg: selling it means buying the near contract and
  // selling the far one.
  const spread = new Leg(contract, far.side);
  Object.assign(spread, { quantity: near.quantity, price: near.price, takesPrice: false });
  const identity: OrderIdentity = {
    GatewayOrderNo: request.GatewayOrderNo,
    ClientOrderNumber: request.ClientOrderNumber,
    OrderTime: request.OrderTime,
    ParticipantID: request.ParticipantID,
    exchangeNumbers: [request.Leg1, request.Leg2].map(({ ExchangeOrderNo }) => ExchangeOrderNo ?? ''),
  };
  // The form has three places for legs, so the third is given as empty.
  return {
    spread,
    legs: [near, far, undefined],
    identity,
    SelValidity: GetValdDesc(segmentId, request.Validity),
  };
}
