/*
 * Builds the request for an order of two or three legs from a table of keyed details. Plain fields
 * are copied by the two maps, coded fields go through the functions of `orderCodes`, and `fillLeg`
 * does the same work for each leg with numbered keys. Filling a new order can use up a client
 * order number, so it should happen once per order.
 */
import { C_V_ORDER_REGULARLOT } from '@/core/constants';
import type { fn_LegInfo } from '@/core/fn_LegInfo';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { OrderDetails } from '../exchanges/ExchangeRules';
import {
  cancelOnLogoutCode,
  clientOrderNumber,
  participantField,
  productCode,
  GetValidityValue,
} from './orderCodes';
import { copyGiven, isSet } from './orderValues';

/**
 * Request field on the left, key in the details on the right; they can differ, as with
 * `SelProtPer` and 'ProtPerc'.
 */
const copiedFields = {
  MarketSegmentId: 'MarketSegID',
  MapMarketSegmentId: 'MapMarketSegID',
  Exchange: 'Exchange',
  ModifyFlag: 'ModifyFlag',
  CancelFlag: 'CancelFlag',
  GatewayOrderNo: 'GatewayOrderNo',
  OrderTime: 'OrderTime',
  SelProtPer: 'ProtPerc',
  FIILimit: 'FIILimit',
  NRILimit: 'NRILimit',
  SpreadSymbol: 'SpreadSymbol',
  StrikePrice: 'StrikePrice',
  OptionType: 'OptionType',
  ExpiryDate: 'ExpiryDate',
  InstrumentName: 'InstrumentName',
  Token: 'Token',
} satisfies Partial<Record<keyof fn_MultiLegOrderRequest, string>>;

/** Fields of a leg, by keys that end in the leg's number. */
const legFields: Partial<Record<keyof fn_LegInfo, string>> = {
  OrderSide: 'OrderSide',
  Instrument: 'Instrument',
  Symbol: 'Symbol',
  Series: 'Series',
  ExpDate: 'ExpDate',
  StrikePrice: 'StrikePrice',
  OptionType: 'OptionType',
  Qty: 'Qty',
  Price: 'Price',
  Decimalloc: 'Decimalloc',
  MarketLot: 'MarketLot',
  PriceTick: 'PriceTick',
  TokenNo: 'TokenNo',
  ExchangeOrderNo: 'ExchangeOrderNo',
};

/** Every leg is a limit order: a price of 0 stays 0, and the protection percentage travels along. */
export function fillMultiLegOrder(details: OrderDetails, marketStatus: string): fn_MultiLegOrderRequest {
  const order = new fn_MultiLegOrderRequest();
  const given = (key: string) => details.getItem(key);
  // This copy comes first because the codes below read `MarketSegmentId`, `ModifyFlag` and
  // `GatewayOrderNo` from the order.
  copyGiven(order, details, copiedFields);
  order.MarketStatus = marketStatus;
  order.Validity = GetValidityValue(given('Validity'));
  const product = given('ProductType1');
  // Without a product in the details the request keeps its initial one.
  if (product !== undefined) order.ProductType = productCode(product, marketStatus, order.MarketSegmentId);
  const participant = participantField(order.ModifyFlag, order.MarketSegmentId, given('ParticipantID'));
  [order.ParticipantIDTag = '', order.ParticipantID = ''] = participant.split('|');
  order.ClientOrderNumber = clientOrderNumber(order.GatewayOrderNo, given('ClientOrderNumber'));
  order.IsSpread = isSet(given('IsSpread'));
  order.IsTwoLeg = isSet(given('IsTwoLeg'));
  order.IsThreeLeg = isSet(given('IsThreeLeg'));
  order.COL = cancelOnLogoutCode(given('COL'));
  fillLeg(order.Leg1, details, 1);
  fillLeg(order.Leg2, details, 2);
  // Relies on the flag set above; the third leg of a two-leg order stays as constructed.
  if (order.IsThreeLeg) fillLeg(order.Leg3, details, 3);
  return order;
}

function fillLeg(leg: fn_LegInfo, details: OrderDetails, number: 1 | 2 | 3): void {
  // For leg 2 the field `Qty` is read from the key 'Qty2'.
  const keys = Object.entries(legFields).map(([field, key]) => [field, `${key}${number}`]);
  copyGiven(leg, details, Object.fromEntries(keys));
  // Must follow the copy, which could put the empty text back. A series that is missing altogether
  // doesn't become 'XX'.
  if (details.getItem(`Series${number}`) === '') leg.Series = 'XX';
  leg.OrderType = C_V_ORDER_REGULARLOT;
}
