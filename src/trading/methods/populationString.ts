import * as tags from '@/core/constants';
import { tagValues } from '@/core/records';
import { mappedSegmentIdOnWire } from './segments';

type Value = number | string | boolean | null;

const pageSourceTag = 9999;
/** What would add a field or cut one short when order entry reads the text. */
const unsafe = /[|=]/g;

/**
 * The order that a screen hands to order entry, as one text. A caller may stop after any argument; what it
 * leaves out is written empty. The side comes first, since order entry looks for it there.
 */
export function FormOEPopulationString(
  side?: Value,
  exchange?: Value,
  instrument?: Value,
  symbol?: Value,
  series?: Value,
  expiry?: Value,
  strike?: Value,
  optionType?: Value,
  marketLot?: Value,
  quantity?: Value,
  priceTick?: Value,
  sellPrice?: Value,
  buyPrice?: Value,
  decimalLocator?: Value,
  segmentId?: Value,
  token?: Value,
  sposFlag?: Value,
  posFlag?: Value,
  spreadFlag?: Value,
  fiiLimit?: Value,
  nriLimit?: Value,
  disclosedQuantity?: Value,
  triggerPrice?: Value,
  orderType?: Value,
  product?: Value,
  validity?: Value,
  goodTillDays?: Value,
  pageSource?: Value,
  gatewayOrderNumber?: Value,
  clientOrderNumber?: Value,
  exchangeOrderNumber?: Value,
  orderTime?: Value,
  buyQuantity?: Value,
  sellQuantity?: Value,
  lastPrice?: Value,
  closePrice?: Value,
  cancelOnLogout?: Value,
  stopLossJump?: Value,
  lastPriceJump?: Value,
  stopLossPrice?: Value,
  stopLossTrigger?: Value,
  profitPrice?: Value,
  bracketId?: Value,
  legIndicator?: Value,
  modifiableLegs?: Value,
  mainLegOrderNumber?: Value,
  stopLossOrderType?: Value,
  protectionPercentage?: Value,
  offerMargin?: Value,
  _tradedQuantity?: Value,
  _privateOrder?: Value,
  _marginType?: Value,
  _orderValue?: Value,
  _previousPrivateOrder?: Value,
  _fillType?: Value,
  assetToken?: Value,
): string {
  const fields: [number | string, Value | undefined][] = [
    [tags.C_V_TAG_BUYORSELL, side],
    [tags.C_S_EXCHNAME, exchange],
    [tags.C_V_TAG_INSTRUMENTID, instrument],
    [tags.C_V_TAG_SYMBOL, symbol],
    [tags.C_V_TAG_SERIES, series],
    [tags.C_V_TAG_EXPIRYDATE, expiry],
    [tags.C_V_TAG_STRIKEPRICE, strike],
    [tags.C_V_TAG_OPTIONTYPE, optionType],
    [tags.C_V_TAG_MARKETLOT, marketLot],
    [tags.C_V_TAG_ORIGQTY, quantity],
    [tags.C_V_TAG_PRICETICK, priceTick],
    [tags.C_V_TAG_SELLPRICE, sellPrice],
    [tags.C_V_TAG_BUYPRICE, buyPrice],
    [tags.C_V_TAG_DECIMALLOCATOR, decimalLocator],
    [tags.C_V_TAG_MKTSEGID, segmentId],
    [tags.C_V_TAG_MAPPEDMKTSEGID, mappedSegmentIdOnWire(String(segmentId))],
    [tags.C_V_TAG_SCRIPTOKEN, token],
    [tags.C_S_TAG_SPOSFLAG, sposFlag],
    [tags.C_S_POSINDICATOR, posFlag],
    [tags.C_S_TAG_SPREAD, spreadFlag],
    [tags.C_S_TAG_FIILIMIT, fiiLimit],
    [tags.C_S_TAG_NRILIMIT, nriLimit],
    [tags.C_S_TAG_DISCLOSEDQTY, disclosedQuantity],
    [tags.C_S_TAG_TRIGPRICE, triggerPrice],
    [tags.C_S_TAG_ORDERTYPE, orderType],
    [tags.C_S_TAG_PRODUCTTYPE, product],
    [tags.C_S_TAG_VALIDITY, validity],
    [tags.C_V_TAG_ORDGTD, goodTillDays],
    [tags.C_S_TAG_ORDEXCHORDERNO, exchangeOrderNumber],
    [tags.C_V_TAG_CLIENTORDERNO, clientOrderNumber],
    [tags.C_V_TAG_GATEWAYORDERNO, gatewayOrderNumber],
    [tags.C_V_TAG_ORDERTIME, orderTime],
    [pageSourceTag, pageSource],
    [tags.C_V_TAG_BUYQTY, buyQuantity],
    [tags.C_V_TAG_SELLQTY, sellQuantity],
    [tags.C_V_TAG_LTP, lastPrice],
    [tags.C_V_TAG_CLOSEPRICE, closePrice],
    [tags.C_V_TAG_COL, cancelOnLogout],
    [tags.C_V_TAG_SLJUMPPRICE, stopLossJump],
    [tags.C_V_TAG_LTPJUMPPRICE, lastPriceJump],
    [tags.C_V_TAG_SLORDERPRICE, stopLossPrice],
    [tags.C_V_TAG_SLTRIGGERPRICE, stopLossTrigger],
    [tags.C_V_TAG_PROFITORDERPRICE, profitPrice],
    [tags.C_V_TAG_BRACKETORDERID, bracketId],
    [tags.C_V_TAG_LEGINDICATOR, legIndicator],
    [tags.C_V_TAG_BRACKETORDER_MODIFYBIT, modifiableLegs],
    [tags.C_V_TAG_BO_GATEWAYORDERNO, mainLegOrderNumber],
    [tags.C_V_TAG_BO_SLORDERTYPE, stopLossOrderType],
    [tags.C_V_TAG_MKT_PROT, protectionPercentage],
    [tags.C_S_TAG_ASSETTOKEN, assetToken],
    [tags.C_V_TAG_OFSMARGIN, offerMargin],
  ];
  return tagValues(fields, unsafe);
}

/**
 * The older and shorter form, with the page source last. Its arguments are the first 32, the offer margin, the
 * private-order flag and the fill type; the last two never had a tag to travel under.
 */
export function FormOEPopulationStringBLK(...given: (Value | undefined)[]): string {
  const order = given.slice(0, 32) as Parameters<typeof FormOEPopulationString>;
  order[48] = given[32];
  const fields = FormOEPopulationString(...order).split('|');
  return [...fields.slice(0, 32), fields.at(-1), fields[32]].join('|');
}
