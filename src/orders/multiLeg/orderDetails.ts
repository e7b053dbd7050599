/*
 * Builds the table of named fields for a confirmed order of several contracts, in one of two
 * layouts. One writes the general fields once and adds a numbered set for each leg; the other
 * describes a spread as a single contract and takes only lot, tick and tokens from its legs. Both
 * just read the ConfirmedOrder and check nothing, so the caller has to pick the layout that fits
 * and supply the legs and the spread it needs.
 */
import { fn_HashTable } from '@/core/fn_HashTable';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { Leg } from './Leg';

/** The order under modification, as the exchange knows it; a new one has no numbers. */
export interface OrderIdentity {
  GatewayOrderNo: string;
  ClientOrderNumber: string | number;
  OrderTime: string;
  ParticipantID: string;
  /** Of its legs. */
  exchangeNumbers: readonly string[];
}

/**
 * One object shared by its users. Its empty exchangeNumbers make singleSpreadDetails send an empty
 * ExchangeOrderNo, and its time is the text '0', not an empty one.
 */
export const newOrder: OrderIdentity = {
  GatewayOrderNo: '',
  ClientOrderNumber: '',
  OrderTime: '0',
  ParticipantID: '',
  exchangeNumbers: [],
};

/** What both kinds of request are made of. */
export interface ConfirmedOrder {
  isSpread: boolean;
  isAtMarket: boolean;
  /** The contracts that are named to the exchange: those of a spread have its quantity and price. */
  legs: readonly Leg[];
  /**
   * Must be set if isSpread is true, and for singleSpreadDetails in any case: both read it
   * unchecked, so a missing one throws.
   */
  spread: Leg | undefined;
  validity: string;
  protection: string;
  cancelsOnLogout: boolean;
  isModification: boolean;
  /** What a modification starts from. */
  booked?: Pick<Leg, 'quantity' | 'price'>;
  identity: OrderIdentity;
  marketStatus: string;
}

/** Two or three legs, or a spread whose exchange takes it as such. */
export function multiLegDetails(order: ConfirmedOrder): OrderDetails {
  const { isSpread, legs, identity } = order;
  // The segments of the first leg stand for the whole order, so an empty list of legs throws here
  // below.
  const [first] = legs as [Leg];
  return new fn_HashTable<OrderValue>({
    MarketSegID: first.segment,
    MapMarketSegID: first.mappedSegment,
    Validity: order.validity,
    ModifyFlag: order.isModification,
    CancelFlag: false,
    GatewayOrderNo: identity.GatewayOrderNo,
    OrderTime: identity.OrderTime,
    ParticipantID: identity.ParticipantID,
    ProtPerc: order.protection,
    MarketStatus: order.marketStatus,
    IsSpread: isSpread,
    IsTwoLeg: !isSpread && legs.length === 2,
    IsThreeLeg: legs.length === 3,
    ClientOrderNumber: identity.ClientOrderNumber,
    COL: order.cancelsOnLogout,
    ...(isSpread && { FIILimit: '0', NRILimit: '0' }),
    ...Object.assign({}, ...legs.map((leg, index) => legDetails(order, leg, index))),
  });
}

/**
 * The index counts from 0, the field names from 1.
 */
function legDetails({ isSpread, spread, legs }: ConfirmedOrder, leg: Leg, index: number) {
  const { scrip, side } = leg;
  // The legs of a spread repeat its terms: with a quantity of 150, both Qty1 and Qty2 are 150,
  // whatever the legs themselves hold.
  const { quantity, price } = isSpread ? spread! : leg;
  const details: Record<string, OrderValue> = {
    OrderSide: side,
    Symbol: scrip.Symbol,
    OrderType: 'RL',
    Series: '',
    ExpDate: scrip.ExpiryDate,
    StrikePrice: scrip.StrikePrice,
    OptionType: scrip.OptionType,
    ProductType: 'D',
    Decimalloc: scrip.DecimalLocator,
    MarketLot: scrip.MarketLot,
    PriceTick: scrip.PriceTick,
    TokenNo: scrip.ScripDet.Token,
    Qty: quantity,
    Price: price,
    Instrument: (isSpread ? legs[0]! : leg).scrip.InstrumentName,
  };
  // The number keeps the legs apart once they are merged into one table: Symbol of the second leg,
  // index 1, becomes Symbol2. Without it the last leg would overwrite the others.
  return Object.fromEntries(Object.entries(details).map(([key, value]) => [`${key}${index + 1}`, value]));
}

/** A spread that its exchange trades as one contract. The tokens of its legs travel in two spare fields. */
export function singleSpreadDetails(order: ConfirmedOrder): OrderDetails {
  const { identity, isAtMarket } = order;
  const spread = order.spread!;
  // The order of the legs matters: the token of the first goes to FIILimit, that of the second to
  // NRILimit.
  const [near, far] = order.legs as [Leg, Leg];
  const { scrip } = spread;
  // At market the price is empty and SelProdPer is added; otherwise that field is absent, not
  // blank.
  return new fn_HashTable<OrderValue>({
    SelOperation: spread.side,
    SelExchange: scrip.ExchangeName,
    SelInstrument: scrip.InstrumentName,
    MarketSegmentId: spread.segment,
    MapMarketSegmentId: spread.mappedSegment,
    SelSymbol: scrip.Symbol,
    SelSeries: scrip.Series,
    SelExpire: scrip.ExpiryDate,
    SelStrikePrice: scrip.StrikePrice,
    SelOptionType: scrip.OptionType,
    ...(isAtMarket && { SelProdPer: order.protection }),
    SelPrice: isAtMarket ? '' : spread.price,
    SelOrderTypes: isAtMarket ? 'RL MKT' : 'RL',
    SelQty: spread.quantity,
    SelValidity: order.validity,
    SelProduct: 'CARRYFORWARD',
    SelMarketLot: near.scrip.MarketLot,
    SelDecimalloc: near.scrip.DecimalLocator,
    SelPriceTick: near.scrip.PriceTick,
    SelToken: scrip.ScripDet.Token,
    IsSpread: '1',
    ModifyFlag: order.isModification,
    FIILimit: near.scrip.ScripDet.Token,
    NRILimit: far.scrip.ScripDet.Token,
    SelDiscQty: '0',
    ExchangeOrderNo: identity.exchangeNumbers[0] ?? '',
    ClientOrderNumber: identity.ClientOrderNumber,
    GatewayOrderNo: identity.GatewayOrderNo,
    OrderTime: identity.OrderTime,
    ParticipantID: identity.ParticipantID,
    MarketStatus: order.marketStatus,
    SPOS: '',
    POS: '',
    SelCOL: order.cancelsOnLogout,
    LegIndicator: '3',
    BuyPrice: 0,
    SellPrice: 0,
    MPLTP: Number(spread.lastPrice),
    MPLowPr: spread.lowest,
    MPHighPr: spread.highest,
    MPClosePrice: spread.closePrice,
  });
}
