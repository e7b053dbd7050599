/*
 * Turns a raw order or trade message into a record whose MsgData is a sentence for the client. The
 * message is split into tag values, describe works out the facts that both wordings need, and the
 * kind then picks the trade text or the order text. Order text comes in two forms, by quantity or
 * by lots, chosen by the segment, and both forms share the small helpers at the end. The remaining
 * fields of the record are filled from the same tag values, and no state is kept between messages.
 */
import * as constants from '@/core/constants';
import { type Dictionary, Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { readTagValues } from '@/core/records';
import { segmentIds } from '@/core/segmentTable';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { countedInLots, errorText, orderCategory, refusalIn, sideName, timeOfDay } from './orderTexts';

/** What an update tells: an order's new state, a trade, or that a stop-loss order was triggered. */
export type OrderUpdateKind = 2 | 3 | 6;

const trade: OrderUpdateKind = 3;
const triggered: OrderUpdateKind = 6;

/** Words an update for the client; nothing for the second copy that the server sends of a market order. */
export function readOrderUpdate(message: string, kind: OrderUpdateKind): fn_OnlineResponse | undefined {
  const fields = readTagValues(message);
  // The mere presence of the tag counts, even with an empty value. Callers have to be ready for
  // undefined.
  if (constants.C_V_TAG_MKTORDER in fields) return undefined;
  // Throws for a message time without a time of day, such as "12-Mar-2026", so no record comes of
  // such a message.
  const order = describe(fields);
  const record = new fn_OnlineResponse();
  record.MsgCode = fields[constants.C_V_TAG_MSGCODE] ?? '';
  record.MsgTime = order.time;
  record.ClientOrderNumber = fields[constants.C_V_TAG_CLIENTORDERNO] ?? '';
  const token = fields[constants.C_V_TAG_SCRIPTOKEN];
  if (token) record.Scrip = { MktSegId: order.segment, Token: token };
  record.OrderSide = sideName(fields[constants.C_V_TAG_BUYORSELL]);
  // Reads MsgCode and OrderSide back from the record, so both have to be set before this.
  record.MsgCategory = orderCategory(record.MsgCode, record.OrderSide);
  if (kind === trade) {
    record.MsgData = tradeText(order);
    const number = fields[constants.C_V_TAG_TRADENO]?.trim();
    // Spreading an empty string, undefined or false adds nothing, so the number property is left
    // out altogether for a blank trade number or "0".
    record.Trade = {
      quantity: Number(fields[constants.C_V_TAG_ORIGQTY]),
      price: order.price,
      ...(number && number !== '0' && { number }),
    };
  } else {
    record.MsgData = orderText(order) + (kind === triggered ? ' STOP LOSS TRIGGERED' : '');
    record.SubMsgCategory = fields[constants.C_V_TAG_ORDSTATUS] ?? '';
    record.RequestType = fields[constants.C_V_TAG_ORDRESPONSE_TYPE] ?? '';
    record.Refusal = refusalIn(fields);
    record.Leg = fields[constants.C_V_TAG_ISSPREADSCRIP] ?? '';
    // The same price as in the text, but as a number, and like the trigger converted from the
    // units of the message first.
    record.Terms = {
      quantity: numberOf(fields[constants.C_V_TAG_ORIGQTY]),
      price: numberOf(order.price),
      trigger: numberOf(order.rupees(constants.C_V_TAG_TRIGPRICE)),
    };
  }
  return record;
}

/**
 * These are segment ids. describe uses the list as well, to word the scrips of a cash segment as
 * equities whatever instrument the message names.
 */
const cashInstruments = segmentIds('cash');

/** Segments whose messages speak of quantities, and those that speak of lots. */
const quantitySegments: number[] = [
  ...cashInstruments,
  constants.C_V_NSE_DERIVATIVES,
  constants.C_V_BSE_DERIVATIVES,
  constants.C_V_NSEL_DERIVATIVES,
  constants.C_V_NSEL_SPOT,
];
/**
 * The two lists are tested independently: a segment in neither gets an order text without scrip,
 * side, quantity and price, and one in both would get the order worded twice.
 */
const lotSegments: number[] = [
  ...countedInLots,
  constants.C_V_NCDEX_DERIVATIVES,
  constants.C_V_NCDEX_SPOT,
  constants.C_V_DGCX_DERIVATIVES,
  constants.C_V_BFX_DERIVATIVES,
];
const dollarSegments: number[] = [constants.C_V_DGCX_DERIVATIVES, constants.C_V_BFX_DERIVATIVES];

interface OrderFacts {
  fields: Dictionary;
  segment: number;
  time: string;
  scrip: string;
  type: string;
  price: string;
  inDollars: boolean;
  /**
   * Converts the price under a given tag of this message. The closure carries the message's own
   * decimal locator and segment, so callers pass only the tag.
   */
  rupees: (tag: number) => string;
}

function describe(fields: Dictionary): OrderFacts {
  const segment = Number(fields[constants.C_V_TAG_MKTSEGID]);
  const exchange = WWTradingMethods.GetExchangeName(segment);
  const rupees = (tag: number) =>
    WWTradingMethods.ConvertToRsDL(fields[tag], fields[constants.C_V_TAG_DECIMALLOCATOR], segment);
  const instrument = cashInstruments.includes(segment)
    ? constants.C_S_INSTRUMENT_EQUITIES_TEXT
    : WWTradingMethods.GetInstrumentName(fields[constants.C_V_TAG_INSTRUMENTID] ?? '');
  return {
    fields,
    segment,
    time: timeOfDay(fields[constants.C_V_TAG_MSGTIME]),
    scrip: WWTradingMethods.GetScripDesc(
      segment,
      exchange,
      instrument,
      fields[constants.C_V_TAG_SYMBOL] ?? '',
      fields[constants.C_V_TAG_SERIES],
      (fields[constants.C_V_TAG_EXPIRYDATE] ?? '').toUpperCase(),
      rupees(constants.C_V_TAG_STRIKEPRICE),
      fields[constants.C_V_TAG_OPTIONTYPE] ?? '',
      fields[constants.C_V_TAG_SCRIPTOKEN] ?? '',
    ),
    type: WWTradingMethods.GetOrderType(fields[constants.C_V_TAG_ORDERTYPE] ?? '', exchange),
    price: rupees(constants.C_V_TAG_ORDPRICE),
    inDollars: dollarSegments.includes(segment),
    rupees,
  };
}

function tradeText({ fields, time, scrip, type, price, inDollars }: OrderFacts): string {
  const side = fields[constants.C_V_TAG_BUYORSELL] === String(constants.C_V_ORDER_SELL) ? 'SOLD' : 'BOUGHT';
  const exchangeOrder = fields[constants.C_V_TAG_ORDEXCHORDERNO] ?? '';
  const quantity = fields[constants.C_V_TAG_ORIGQTY] ?? '';
  const value = fields[constants.C_V_TAG_CONSTTRADEVALUE] ?? '';
  // The price has been converted from the units of the message, whereas the trade value is printed
  // as received.
  const amounts = inDollars
    ? ` at ${constants.CONST_CURRENCY} ${price} Amount ${constants.CONST_CURRENCY} ${value}`
    : ` at Rs.${price} Amount Rs. ${value}`;
  return (
    `Trade  ${time} ${scrip}  ${side}  against ${exchangeOrder} ${type} Normal, ${quantity}${amounts}` +
    `${routingText(fields)} Trade No ${fields[constants.C_V_TAG_TRADENO] ?? ''}`
  );
}

function orderText(order: OrderFacts): string {
  const { fields, segment } = order;
  const product = fields[constants.C_V_TAG_PRODUCTTYPE] ?? '';
  const code = fields[constants.C_V_TAG_MSGCODE] ?? '';
  // The parts are joined with nothing between them, so each has to bring its own spaces, as "
  // ORDER TERMS MODIFIED" does; a conditional part that does not apply is an empty string.
  return [
    WWTradingMethods.GetRequestType(fields[constants.C_V_TAG_ORDRESPONSE_TYPE] ?? '', code),
    quantitySegments.includes(segment) ? quantityOrder(order) : '',
    lotSegments.includes(segment) ? lotOrder(order) : '',
    WWTradingMethods.GetProductType(product, segment),
    WWTradingMethods.GetLegIndicatorText(product, fields[constants.C_V_TAG_ISSPREADSCRIP] ?? ''),
    WWTradingMethods.FormReqType(code, fields[constants.C_V_TAG_ORDSTATUS] ?? '', errorText(fields)),
    fields[constants.C_V_TAG_BO_MODIFYTERMS] === '1' ? ' ORDER TERMS MODIFIED' : '',
  ].join('');
}

function quantityOrder(order: OrderFacts): string {
  const { fields, segment } = order;
  const validityCode = fields[constants.C_V_TAG_VALIDITY] ?? '';
  const validity = WWTradingMethods.GetValdDesc(segment, validityCode);
  // Whether a number of days belongs in the text is decided by the worded validity and not by its
  // code, which is worded per segment.
  const tillDate = [constants.C_S_VALUE_GTD, Global.Constants.C_S_VALUE_EQUITY_GTD].includes(validity);
  const days = tillDate ? `Days: ${fields[constants.C_V_TAG_ORDGTD] ?? ''}` : '';
  const fill =
    Number.parseInt(validityCode) === constants.C_V_ORDER_FOK
      ? ` Fill: ${WWTradingMethods.GetFillDesc(segment, validityCode)}`
      : '';
  const trigger = isStopLoss(order)
    ? ` Trig Price:Rs. ${order.rupees(constants.C_V_TAG_TRIGPRICE)} ${days}`
    : '';
  const bracket = isMainLeg(order) ? `${bracketPrices(order)} ${days}` : '';
  // With 4 days, a stop-loss order till a date shows "Days: 4" after the trigger price and again
  // after the validity. An empty validity drops its whole part, label included.
  return (
    `${orderHead(order)} at Rs. ${order.price} ${order.type}${routingText(fields)} Normal ${orderNumber(fields)} ` +
    `${disclosedQuantity(order)}${trigger}${bracket}${validity && ` Validity: ${validity} ${days}`}${fill}`
  );
}

function lotOrder(order: OrderFacts): string {
  const { fields, segment, inDollars } = order;
  const currency = inDollars ? constants.CONST_CURRENCY : 'Rs.';
  const lots =
    segment === constants.C_V_BSECOMM_DERIVATIVES
      ? ''
      : `  Disc Lot: ${fields[constants.C_V_TAG_DISCLOSEDQTY] ?? ''}`;
  const trigger = isStopLoss(order)
    ? ` Trig Price:${inDollars ? ' ' : ''}${currency} ${order.rupees(constants.C_V_TAG_TRIGPRICE)}`
    : '';
  // Unlike in the quantity wording, the label is printed even if the description is empty, and no
  // days, fill or routing id are given.
  const validity = WWTradingMethods.GetValdDesc(segment, fields[constants.C_V_TAG_VALIDITY] ?? '');
  return (
    `${orderHead(order)} at ${currency} ${order.price} ${order.type} Normal ${orderNumber(fields)}${lots}` +
    `${trigger}${isMainLeg(order) ? bracketPrices(order) : ''} Validity: ${validity}`
  );
}

function orderHead({ fields, time, scrip }: OrderFacts): string {
  const isSale = fields[constants.C_V_TAG_BUYORSELL] === String(constants.C_V_ORDER_SELL);
  const side = isSale ? constants.C_S_ORDER_SELL_TEXT : constants.C_S_ORDER_BUY_TEXT;
  return `${time} ${scrip} ${side} ${fields[constants.C_V_TAG_ORIGQTY] ?? ''}`;
}

const orderNumber = (fields: Dictionary): string =>
  constants.C_V_TAG_ORDEXCHORDERNO in fields ? `Order no ${fields[constants.C_V_TAG_ORDEXCHORDERNO]}` : '';

/** The id that smart order routing gave the order. */
function routingText(fields: Dictionary): string {
  const id = fields[constants.C_V_TAG_SORID] ?? '';
  return id === '' || id === '0' ? '' : ` SORID: ${id}`;
}

/**
 * C_V_MSX_CASH is the exception among the segments: it speaks of lots, and prints nothing at all
 * for the two position indicators listed here.
 */
function disclosedQuantity({ fields, segment }: OrderFacts): string {
  const disclosed = fields[constants.C_V_TAG_DISCLOSEDQTY] ?? '';
  if (segment !== constants.C_V_MSX_CASH) return `Disc Qty:${disclosed}`;
  const preOpen: string[] = [constants.C_V_POLMT, constants.C_V_POMKT];
  return preOpen.includes(fields[constants.C_V_POSINDICATOR] ?? '') ? '' : `Disc Lot:${disclosed}`;
}

/**
 * Compares worded types, so the texts from GetOrderType have to stay equal to these two constants,
 * or the trigger price vanishes from the order text.
 */
const isStopLoss = ({ type }: OrderFacts): boolean =>
  type === constants.C_S_ORDER_STOPLOSS_TEXT || type === constants.C_S_ORDER_STOPLOSS_MARKET_TEXT;

/**
 * The leg is read from the same tag that the record keeps as Leg. Without that tag Number gives
 * NaN, which equals nothing, so the bracket prices are left out.
 */
const isMainLeg = ({ fields }: OrderFacts): boolean =>
  fields[constants.C_V_TAG_PRODUCTTYPE] === constants.C_S_PRODUCTTYPE_BRACKET_VALUE &&
  Number(fields[constants.C_V_TAG_ISSPREADSCRIP]) === constants.C_V_BRACKET_MAIN_LEG_INDICATOR;

function bracketPrices({ rupees }: OrderFacts): string {
  return (
    ` SL Price:Rs. ${rupees(constants.C_V_TAG_SLORDERPRICE)}` +
    ` SL Trigger Price:Rs.${rupees(constants.C_V_TAG_SLTRIGGERPRICE)}` +
    ` SL Jump Price:Rs.${rupees(constants.C_V_TAG_SLJUMPPRICE)}` +
    ` LTP Jump Price:Rs.${rupees(constants.C_V_TAG_LTPJUMPPRICE)}` +
    ` Profit Order Price:Rs.${rupees(constants.C_V_TAG_PROFITORDERPRICE)}`
  );
}
