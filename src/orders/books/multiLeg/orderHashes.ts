/*
 * Translates a row of the multi-leg book into the tables of named values from which orders are
 * cancelled or changed. A spread that passes `isOneContract` has a table of its own, with the
 * field names of a single order. Every other cancellation, and the change of a spread, share
 * `orderTerms` for the order as a whole and `legTerms` for each leg. Quantities are always those
 * still pending, since what has traded can no longer be cancelled or changed.
 */
import * as segments from '@/core/constants/segments';
import { C_S_VALUE_DAY, C_S_VALUE_IOC } from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { GetStrikePrice } from '@/trading/methods/scripFields';
import type { LegNumber, MultiLegBookRow } from './MultiLegBookRow';

const spread = 4;

/** Exchanges that trade a spread as one contract. */
const singleOrderSegments: number[] = [
  segments.C_V_MAPPED_MCX_DERIVATIVES,
  segments.C_V_MAPPED_ICEX_DERIVATIVES,
  segments.C_V_MAPPED_MSX_DERIVATIVES,
  segments.C_V_MAPPED_MSX_FAO,
];

export const isSpreadOrder = ({ LegIndicator }: MultiLegBookRow): boolean => LegIndicator === spread;

/**
 * All three conditions must hold. A spread on one of these exchanges with a validity other than
 * day or IOC counts as a multi-leg order. The validity is compared as the caption held in the row.
 */
export const isOneContract = (row: MultiLegBookRow): boolean =>
  isSpreadOrder(row) &&
  singleOrderSegments.includes(row.MappedMarketId) &&
  [C_S_VALUE_DAY, C_S_VALUE_IOC].some((validity) => validity === row.Validity);

/** The cancellation of a spread that the exchange trades as one contract. */
export function singleOrderCancellation(row: MultiLegBookRow): OrderDetails {
  // The terms come from different parts of the row: the side from the second leg, the expiry,
  // quantity and `SelPrice` from the first, and the buy and sell prices from the spread. With 100
  // ordered and 60 pending, `SelQty` is 60. The strike is converted here because the row holds it
  // as received.
  return new fn_HashTable<OrderValue>({
    SelOperation: row.L2BUY_SELL,
    SelExchange: row.Exchange,
    SelInstrument: row.L1InstrumentName,
    MarketSegmentId: row.MarketSegmentID,
    MapMarketSegmentId: row.MappedMarketId,
    SelSymbol: row.SpreadSymbol,
    SelSeries: 'XX',
    SelExpire: row.L1ExpiryDate,
    SelStrikePrice: GetStrikePrice(String(row.StrikePrice), row.MappedMarketId),
    SelOptionType: row.OptionType,
    SelOrderTypes: row.MLOrderType,
    SelProdPer: '0',
    SelQty: row.L1PendingQuantity,
    SelPrice: row.L1Price,
    SelValidity: row.Validity,
    SelProduct: 'CARRYFORWARD',
    SelMarketLot: row.L1MarketLot,
    SelDecimalloc: row.L1DecimalLoc,
    SelPriceTick: row.MLPriceTick,
    SelToken: row.TokenNumber,
    IsSpread: 1,
    ModifyFlag: false,
    CancelFlag: true,
    // The tokens of the legs travel in these two fields.
    FIILimit: row.L1Token,
    NRILimit: row.L2Token,
    SelDiscQty: 0,
    ExchangeOrderNo: row.L1ExchangeOrdNo,
    ClientOrderNumber: row.ClientId,
    GatewayOrderNo: row.MLGatewayOrderNo,
    OrderTime: row.MOrderLastTime,
    ParticipantID: '',
    MarketStatus: row.MLOrderStatus,
    SPOS: '',
    POS: '',
    SelCOL: '1',
    LegIndicator: '3',
    BuyPrice: row.SpreadPrice,
    SellPrice: row.SpreadPrice,
  });
}

type Kind = Record<'IsSpread' | 'IsTwoLeg' | 'IsThreeLeg', OrderValue>;

/** The cancellation of any other multi-leg order. */
export function multiLegCancellation(row: MultiLegBookRow): OrderDetails {
  const kind: Kind = {
    IsSpread: isSpreadOrder(row),
    IsTwoLeg: row.LegIndicator === 5,
    IsThreeLeg: row.LegIndicator === 6,
  };
  // The third leg is left out unless the order has it, as its fields in the row are only empty
  // defaults.
  const legs: LegNumber[] = kind.IsThreeLeg ? [1, 2, 3] : [1, 2];
  // The keys of a leg end in its number, so merging the legs can't overwrite one with another.
  return new fn_HashTable<OrderValue>({
    ...orderTerms(row, { ModifyFlag: false, CancelFlag: true }, kind),
    ...Object.assign({}, ...legs.map((leg) => legTerms(row, leg))),
  });
}

/** A spread order as the multi-leg order form takes it. */
export function spreadModification(row: MultiLegBookRow): OrderDetails {
  const kind: Kind = { IsSpread: 1, IsTwoLeg: false, IsThreeLeg: false };
  // The order of the entries matters: `legTerms` also sets `Price1` and `Price2`, to the prices of
  // the legs, and the last value wins. With legs at 410.50 and 412.00 and a difference of 1.50,
  // both must end as 1.50.
  return new fn_HashTable<OrderValue>({
    ...orderTerms(row, { ModifyFlag: true, CancelFlag: false }, kind),
    SpreadSymbol: row.SpreadSymbol,
    StrikePrice: row.StrikePrice,
    OptionType: row.OptionType,
    ExpiryDate: row.ExpiryDate,
    InstrumentName: row.InstrumentName,
    Token: row.TokenNumber,
    ...legTerms(row, 1),
    ...legTerms(row, 2),
    // A spread trades at one price, the difference of its legs'.
    Price1: row.SpreadPrice,
    Price2: row.SpreadPrice,
  });
}

function orderTerms(
  row: MultiLegBookRow,
  purpose: { ModifyFlag: boolean; CancelFlag: boolean },
  kind: Kind,
): Record<string, OrderValue> {
  // `purpose` and `kind` carry all that differs between a cancellation and a change at this level;
  // the rest comes from the row or is fixed.
  return {
    MarketSegID: row.MarketSegmentID,
    MapMarketSegID: row.MappedMarketId,
    Exchange: row.Exchange,
    Validity: row.Validity,
    ...purpose,
    GatewayOrderNo: row.MLGatewayOrderNo,
    OrderTime: row.MOrderLastTime,
    ParticipantID: '',
    ProtPerc: 0,
    MarketStatus: row.MLOrderStatus,
    ...kind,
    COL: false,
    ClientOrderNumber: row.ClientId,
    FIILimit: '',
    NRILimit: '',
  };
}

/** Type and product are those of the whole order. */
function legTerms(row: MultiLegBookRow, leg: LegNumber): Record<string, OrderValue> {
  // The leg number completes each key, so leg 2 gives `OrderSide2` and `Qty2`. The symbol is
  // trimmed here because the row keeps it as the service wrote it.
  return {
    [`OrderSide${leg}`]: row[`L${leg}BUY_SELL`],
    [`Symbol${leg}`]: String(row[`Leg${leg}Symbol`]).trim(),
    [`OrderType${leg}`]: row.MLOrderType,
    [`Series${leg}`]: '',
    [`ExpDate${leg}`]: row[`L${leg}ExpiryDate`],
    [`StrikePrice${leg}`]: row[`L${leg}StrikePrice`],
    [`OptionType${leg}`]: '',
    [`ProductType${leg}`]: row.L1ProductType,
    [`Decimalloc${leg}`]: row[`L${leg}DecimalLoc`],
    [`MarketLot${leg}`]: row[`L${leg}MarketLot`],
    [`PriceTick${leg}`]: row[`L${leg}PriceTick`],
    [`TokenNo${leg}`]: row[`L${leg}Token`],
    [`ExchangeOrderNo${leg}`]: row[`L${leg}ExchangeOrdNo`],
    [`Qty${leg}`]: row[`L${leg}PendingQuantity`],
    [`Price${leg}`]: row[`L${leg}Price`],
    [`Instrument${leg}`]: row[`L${leg}InstrumentName`],
  };
}
