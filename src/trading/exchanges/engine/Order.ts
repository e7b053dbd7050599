import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_ORDER_BUY_TEXT,
  C_S_ORDER_SELL_TEXT,
  CONST_LOT_CAPTION,
  CONST_QTY_CAPTION,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { ExchangeRules, OrderDetails, OrderField, OrderValue } from '../ExchangeRules';
import { type Amount, type Band, isNumber, readAmount, textOf } from './amounts';
import type { OrderRules } from './OrderRules';
import { type PriceUnit, readPriceUnit } from './PriceUnit';
import type { Contract } from './scripFields';

/** An order as the checks see it: every entry of the form, read once into what it means. */
export interface Order extends Contract {
  /** For entries that only one exchange knows. */
  entries: OrderDetails;
  /** Its status fields tell which sessions are open. */
  exchange: ExchangeRules;
  segmentId: number;
  mappedSegmentId: number;
  marketStatus: string;
  isSpecialPreOpenScrip: boolean;
  isPreOpenScrip: boolean;

  symbol: string;
  hasToken: boolean;
  marketLot: Amount;
  unit: PriceUnit;

  isBuy: boolean;
  isSell: boolean;
  orderType: string;
  validity: string;
  /** A text as typed, or a number that the form worked out from a date. */
  days: string | number;
  isGoodTillDate: boolean;
  isModification: boolean;

  quantityCaption: string;
  quantity: Amount;
  disclosedCaption: string;
  disclosedQuantity: Amount;
  price: Amount;
  /** What other prices are compared with; 0 for an order at market. */
  limit: number;
  lastPrice: number;
  triggerPrice: Amount;
  protection: Amount;

  product: string;
  isMarginPlus: boolean;
  isBracket: boolean;
  /** The stop-loss leg of a margin-plus or bracket order. */
  secondLeg?: SecondLeg;
}

export interface SecondLeg {
  caption: string;
  orderType: string;
  price: Amount;
  priceBand: Band;
  triggerPrice: Amount;
  triggerBand: Band;
  mustBe?: 'limit' | 'market';
  /** The scrip's price ranges are known and allow the product. */
  hasRanges: boolean;
  /** Last price of what an option is on; 0 if it is not known. */
  underlyingPrice: number;
}

const legKinds = new Map<OrderValue, SecondLeg['mustBe']>([
  [1, 'limit'],
  [3, 'market'],
]);

export function readOrder(entries: OrderDetails, rules: OrderRules, exchange: ExchangeRules): Order {
  const entry = (field: OrderField): OrderValue => entries.getItem(field) ?? '';
  const text = (field: OrderField) => textOf(entry(field));
  const amount = (field: OrderField) => readAmount(entry(field));
  const days = entry('SelDay');
  const instrument = text('SelInstrument');
  const price = amount('SelPrice');
  const product = text('SelProduct');
  const isMarginPlus = product === Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;
  const isBracket = product === Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;
  const quantityCaption = (rules.quantity.caption ?? lots)(instrument);

  return {
    entries,
    exchange,
    segmentId: Number(entry('MarketSegmentId')),
    mappedSegmentId: Number(entry('MapMarketSegmentId')),
    marketStatus: text('MarketStatus'),
    isSpecialPreOpenScrip: text('SPOS') === '1',
    isPreOpenScrip: text('POS') === '1',

    instrument,
    symbol: text('SelSymbol'),
    series: text('SelSeries'),
    expiry: text('SelExpire'),
    strikePrice: text('SelStrikePrice'),
    optionType: text('SelOptionType'),
    hasToken: entry('SelToken') !== '' && entry('SelToken') !== 0,
    marketLot: amount('SelMarketLot'),
    unit: readPriceUnit(entry, rules),

    isBuy: entry('SelOperation') === C_S_ORDER_BUY_TEXT,
    isSell: entry('SelOperation') === C_S_ORDER_SELL_TEXT,
    orderType: text('SelOrderTypes'),
    validity: text('SelValidity'),
    days: typeof days === 'number' ? days : textOf(days),
    isGoodTillDate: Boolean(entry('IsGTD')),
    isModification: Boolean(entry('ModifyFlag')),

    quantityCaption,
    quantity: amount('SelQty'),
    disclosedCaption: (rules.quantity.disclosedPrefix ?? 'Disclosed ') + quantityCaption,
    disclosedQuantity: amount('SelDiscQty'),
    price,
    limit: isNumber(price) ? price.value : 0,
    lastPrice: amount('MPLTP').value,
    triggerPrice: amount('SelTriggerPrice'),
    protection: amount('SelProdPer'),

    product,
    isMarginPlus,
    isBracket,
    secondLeg:
      (isMarginPlus || isBracket) && !rules.takesBidsOnly
        ? {
            caption: isBracket ? 'SL Price' : 'Price',
            orderType: text('MPOrderType'),
            price: amount('MPPrice'),
            priceBand: readBand(entry('MPLimitPriceLowRange'), entry('MPLimitPriceHighRange')),
            triggerPrice: amount('MPTriggerPrice'),
            triggerBand: readBand(entry('MPTriggerPriceLowRange'), entry('MPTriggerPriceHighRange')),
            mustBe: legKinds.get(entry('MPTradingAllowed')),
            hasRanges: Boolean(entry('MPSuccessFailure')),
            underlyingPrice: amount('UnderlyingLTP').value,
          }
        : undefined,
  };
}

const lots = () => CONST_LOT_CAPTION;

/** For exchanges that count shares by quantity and contracts in lots. */
export const captionByInstrument = (instrument: string): string =>
  instrument === C_S_INSTRUMENT_EQUITIES_TEXT ? CONST_QTY_CAPTION : CONST_LOT_CAPTION;

/** An end that is not given bounds nothing. */
export function readBand(low: OrderValue, high: OrderValue): Band {
  const end = (value: OrderValue) => (textOf(value).trim() === '' ? NaN : readAmount(value).value);
  return { low: end(low), high: end(high) };
}
