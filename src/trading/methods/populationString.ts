import * as constants from '@/core/constants';
import { tagValues } from '@/core/records';
import { mappedSegmentIdOnWire } from './segments';

type Value = number | string | boolean | null;

/** What a screen can say of an order, each with the tag under which order entry reads it, in their order. */
const tagOf = {
  side: constants.C_V_TAG_BUYORSELL,
  exchange: constants.C_S_EXCHNAME,
  instrument: constants.C_V_TAG_INSTRUMENTID,
  symbol: constants.C_V_TAG_SYMBOL,
  series: constants.C_V_TAG_SERIES,
  expiry: constants.C_V_TAG_EXPIRYDATE,
  strike: constants.C_V_TAG_STRIKEPRICE,
  optionType: constants.C_V_TAG_OPTIONTYPE,
  lot: constants.C_V_TAG_MARKETLOT,
  quantity: constants.C_V_TAG_ORIGQTY,
  tick: constants.C_V_TAG_PRICETICK,
  sellPrice: constants.C_V_TAG_SELLPRICE,
  buyPrice: constants.C_V_TAG_BUYPRICE,
  locator: constants.C_V_TAG_DECIMALLOCATOR,
  segmentId: constants.C_V_TAG_MKTSEGID,
  mappedSegmentId: constants.C_V_TAG_MAPPEDMKTSEGID,
  token: constants.C_V_TAG_SCRIPTOKEN,
  spos: constants.C_S_TAG_SPOSFLAG,
  pos: constants.C_S_POSINDICATOR,
  spread: constants.C_S_TAG_SPREAD,
  foreignLimit: constants.C_S_TAG_FIILIMIT,
  nonResidentLimit: constants.C_S_TAG_NRILIMIT,
  disclosed: constants.C_S_TAG_DISCLOSEDQTY,
  trigger: constants.C_S_TAG_TRIGPRICE,
  orderType: constants.C_S_TAG_ORDERTYPE,
  product: constants.C_S_TAG_PRODUCTTYPE,
  validity: constants.C_S_TAG_VALIDITY,
  days: constants.C_V_TAG_ORDGTD,
  exchangeNumber: constants.C_S_TAG_ORDEXCHORDERNO,
  clientNumber: constants.C_V_TAG_CLIENTORDERNO,
  gatewayNumber: constants.C_V_TAG_GATEWAYORDERNO,
  time: constants.C_V_TAG_ORDERTIME,
  /** The screen that the order comes from, which decides what the form allows. */
  from: 9999,
  buyQuantity: constants.C_V_TAG_BUYQTY,
  sellQuantity: constants.C_V_TAG_SELLQTY,
  lastPrice: constants.C_V_TAG_LTP,
  closePrice: constants.C_V_TAG_CLOSEPRICE,
  cancelOnLogout: constants.C_V_TAG_COL,
  stopLossJump: constants.C_V_TAG_SLJUMPPRICE,
  lastPriceJump: constants.C_V_TAG_LTPJUMPPRICE,
  stopLossPrice: constants.C_V_TAG_SLORDERPRICE,
  stopLossTrigger: constants.C_V_TAG_SLTRIGGERPRICE,
  profitPrice: constants.C_V_TAG_PROFITORDERPRICE,
  bracketId: constants.C_V_TAG_BRACKETORDERID,
  leg: constants.C_V_TAG_LEGINDICATOR,
  modifiableLegs: constants.C_V_TAG_BRACKETORDER_MODIFYBIT,
  mainLegNumber: constants.C_V_TAG_BO_GATEWAYORDERNO,
  stopLossOrderType: constants.C_V_TAG_BO_SLORDERTYPE,
  protection: constants.C_V_TAG_MKT_PROT,
  assetToken: constants.C_S_TAG_ASSETTOKEN,
  offerMargin: constants.C_V_TAG_OFSMARGIN,
} as const;

/** What only an order that the broker has recommended says. */
const tagOfRecommended = {
  recommendation: constants.C_V_TAG_RECOID,
  recommendedPrice: constants.C_V_TAG_RECOPRICE,
  recommendedStopLoss: constants.C_V_TAG_RECOSLPRICE,
  recommendedTarget: constants.C_V_TAG_RECOSQPRICE,
} as const;

type OrderField = keyof typeof tagOf | keyof typeof tagOfRecommended;

export type OrderFields = Partial<Record<OrderField, Value>>;

/** What would add a field or cut one short when order entry reads the text. */
const unsafe = /[|=]/g;

/** The order that a screen hands to order entry, as one text. What isn't given is written empty. */
export function populationString(order: OrderFields): string {
  const given: OrderFields = {
    mappedSegmentId: mappedSegmentIdOnWire(String(order.segmentId)),
    ...order,
  };
  const usual = Object.entries(tagOf).map(([name, tag]) => [tag, given[name as OrderField]] as const);
  const recommended = Object.entries(tagOfRecommended)
    .map(([name, tag]) => [tag, given[name as OrderField]] as const)
    .filter(([, value]) => value !== undefined);
  return tagValues([...usual, ...recommended], unsafe);
}
