import * as tags from '@/core/constants';
import { tagValues } from '@/core/records';
import { mappedSegmentIdOnWire } from './segments';

type Value = number | string | boolean | null;

/** What a screen can say of an order, each with the tag under which order entry reads it, in their order. */
const tagOf = {
  side: tags.C_V_TAG_BUYORSELL,
  exchange: tags.C_S_EXCHNAME,
  instrument: tags.C_V_TAG_INSTRUMENTID,
  symbol: tags.C_V_TAG_SYMBOL,
  series: tags.C_V_TAG_SERIES,
  expiry: tags.C_V_TAG_EXPIRYDATE,
  strike: tags.C_V_TAG_STRIKEPRICE,
  optionType: tags.C_V_TAG_OPTIONTYPE,
  lot: tags.C_V_TAG_MARKETLOT,
  quantity: tags.C_V_TAG_ORIGQTY,
  tick: tags.C_V_TAG_PRICETICK,
  sellPrice: tags.C_V_TAG_SELLPRICE,
  buyPrice: tags.C_V_TAG_BUYPRICE,
  locator: tags.C_V_TAG_DECIMALLOCATOR,
  segmentId: tags.C_V_TAG_MKTSEGID,
  mappedSegmentId: tags.C_V_TAG_MAPPEDMKTSEGID,
  token: tags.C_V_TAG_SCRIPTOKEN,
  spos: tags.C_S_TAG_SPOSFLAG,
  pos: tags.C_S_POSINDICATOR,
  spread: tags.C_S_TAG_SPREAD,
  foreignLimit: tags.C_S_TAG_FIILIMIT,
  nonResidentLimit: tags.C_S_TAG_NRILIMIT,
  disclosed: tags.C_S_TAG_DISCLOSEDQTY,
  trigger: tags.C_S_TAG_TRIGPRICE,
  orderType: tags.C_S_TAG_ORDERTYPE,
  product: tags.C_S_TAG_PRODUCTTYPE,
  validity: tags.C_S_TAG_VALIDITY,
  days: tags.C_V_TAG_ORDGTD,
  exchangeNumber: tags.C_S_TAG_ORDEXCHORDERNO,
  clientNumber: tags.C_V_TAG_CLIENTORDERNO,
  gatewayNumber: tags.C_V_TAG_GATEWAYORDERNO,
  time: tags.C_V_TAG_ORDERTIME,
  /** The screen that the order comes from, which decides what the form allows. */
  from: 9999,
  buyQuantity: tags.C_V_TAG_BUYQTY,
  sellQuantity: tags.C_V_TAG_SELLQTY,
  lastPrice: tags.C_V_TAG_LTP,
  closePrice: tags.C_V_TAG_CLOSEPRICE,
  cancelOnLogout: tags.C_V_TAG_COL,
  stopLossJump: tags.C_V_TAG_SLJUMPPRICE,
  lastPriceJump: tags.C_V_TAG_LTPJUMPPRICE,
  stopLossPrice: tags.C_V_TAG_SLORDERPRICE,
  stopLossTrigger: tags.C_V_TAG_SLTRIGGERPRICE,
  profitPrice: tags.C_V_TAG_PROFITORDERPRICE,
  bracketId: tags.C_V_TAG_BRACKETORDERID,
  leg: tags.C_V_TAG_LEGINDICATOR,
  modifiableLegs: tags.C_V_TAG_BRACKETORDER_MODIFYBIT,
  mainLegNumber: tags.C_V_TAG_BO_GATEWAYORDERNO,
  stopLossOrderType: tags.C_V_TAG_BO_SLORDERTYPE,
  protection: tags.C_V_TAG_MKT_PROT,
  assetToken: tags.C_S_TAG_ASSETTOKEN,
  offerMargin: tags.C_V_TAG_OFSMARGIN,
} as const;

/** What only an order that the broker has recommended says. */
const tagOfRecommended = {
  recommendation: tags.C_V_TAG_RECOID,
  recommendedPrice: tags.C_V_TAG_RECOPRICE,
  recommendedStopLoss: tags.C_V_TAG_RECOSLPRICE,
  recommendedTarget: tags.C_V_TAG_RECOSQPRICE,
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
