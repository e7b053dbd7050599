import * as constants from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import type { Instrument } from '../market/instruments';
import { productName } from '../accounts/products';
import { averagePrice, changeStamp, isOpen, type Order, orderType, remaining } from '../orders/orders';
import { heldBy, isBracket, isLeft, isMainLeg } from '../orders/ProtectedOrders';
import { grouped, row } from '../records';
import { cancelOnLogoutText, orderTypeText, statusText, validityText } from './captions';
import { contractTerms, dateText, rupees, timeText } from './texts';

const allowed = (permission: boolean): string => (permission ? 'True' : '');
export const sideCode = ({ side }: Order): string => (side === 'buy' ? 'B' : 'S');

/** An untidy broker has a name of his own for shares here. */
const instrumentOf = ({ kind }: Instrument, isUntidy?: boolean): string =>
  isUntidy && kind === constants.C_S_INSTRUMENT_EQUITIES_TEXT ? constants.C_S_INSTRUMENT_EQUITY_TEXT : kind;

/** The contract of an order, as its record begins. */
const contract = (order: Order, isUntidy?: boolean): (string | number)[] => {
  const { instrument } = order.quote;
  return [
    sideCode(order),
    segmentOf(instrument.segment)!.exchange,
    instrumentOf(instrument, isUntidy),
    ...contractTerms(instrument, isUntidy),
    instrument.lot,
    isOpen(order) ? remaining(order) : order.quantity,
    instrument.tick,
    rupees(order.price, instrument),
    instrument.locator,
    instrument.token,
    '0', // special pre-open session
    '0',
  ];
};

/** All that is known of an order: what its modification, its cancellation and its repetition need. */
export function orderRecord(order: Order, isUntidy?: boolean): (string | number)[] {
  const { instrument } = order.quote;
  const { request } = order;
  return [
    ...contract(order, isUntidy),
    order.disclosed,
    rupees(order.trigger, instrument),
    orderTypeText(order),
    productName(instrument.segment, order.product),
    validityText(instrument.segment, request[constants.C_V_TAG_VALIDITY]),
    request[constants.C_V_TAG_ORDGTD] ?? '',
    order.id,
    order.clientOrderNumber,
    order.exchangeNumber,
    changeStamp(order),
    cancelOnLogoutText(order),
    ...exitPrices(order),
    order.protection?.id ?? '',
    order.protection?.id ? (order.leg ?? '') : '',
    modifiableLegs(order),
    order.protection ? orderType({ ...order, ...order.protection.stopLoss }) : '',
    request[constants.C_V_TAG_MKT_PROT] ?? '',
    request[constants.C_V_TAG_OFSMARGIN] ?? '',
  ];
}

/** Jumps of the stop loss, its prices and the profit price of a bracket order. */
function exitPrices({ protection, quote: { instrument } }: Order): string[] {
  if (!protection?.id) return ['', '', '', '', ''];
  const { stopLoss, stopLossJump, lastPriceJump, profitPrice } = protection;
  return [stopLossJump, lastPriceJump, stopLoss.price, stopLoss.trigger, profitPrice].map((price) =>
    rupees(price, instrument),
  );
}

/** Bit 1 lets the client change all legs, bits 2 and 4 the stop loss and the profit order. */
function modifiableLegs(order: Order): string {
  if (!order.protection?.id) return '';
  if (isOpen(order)) return String(constants.C_V_BRACKET_ORDER_MODIFY_LEG1_MASKBIT);
  const exits = order.protection.exits.filter(isOpen).map(({ leg }) => leg);
  const bit = (leg: number, mask: number) => (exits.includes(leg) ? mask : 0);
  return String(
    bit(constants.C_V_BRACKET_SL_LEG_INDICATOR, constants.C_V_BRACKET_ORDER_MODIFY_LEG2_MASKBIT) +
      bit(constants.C_V_BRACKET_PROFIT_LEG_INDICATOR, constants.C_V_BRACKET_ORDER_MODIFY_LEG3_MASKBIT),
  );
}

function bracketStatus({ protection }: Order): string {
  if (!protection?.id) return '';
  if (protection.isConverted) return constants.C_S_ORDERSTATUS_BOCONVERTED_TEXT;
  const { main, exits } = protection;
  if ([main, ...exits].some((order) => order && isOpen(order))) return constants.C_S_ORDERSTATUS_PENDING_TEXT;
  return main?.filled ? constants.C_S_ORDERSTATUS_BOCOMPLETED_TEXT : statusText(main!);
}

/** A market order has the price at which it traded, as soon as it did. */
function priceText(order: Order): string {
  const { price, atMarket, filled, quote } = order;
  if (price > 0 && !atMarket) return rupees(price, quote.instrument);
  return filled > 0 ? rupees(averagePrice(order), quote.instrument) : 'MKT';
}

/** A row of the order book. An untidy broker groups the digits of quantities. */
export function orderRow(order: Order, isUntidy?: boolean): string {
  const { instrument } = order.quote;
  const { segment } = instrument;
  const open = isOpen(order);
  const main = isMainLeg(order) && isBracket(order) ? order.protection : undefined;
  const isHeld = allowed(main !== undefined && heldBy(main) > 0 && !main.isConverted && !isLeft(main));
  return row([
    allowed(main ? Number(modifiableLegs(order)) > 0 : open && !isBracket(order)),
    allowed(open),
    isHeld,
    isHeld, // its position can be converted
    sideCode(order),
    '',
    isUntidy ? grouped(order.quantity) : order.quantity,
    priceText(order),
    statusText(order),
    open ? remaining(order) : 0,
    order.exchangeNumber,
    productName(segment, order.product),
    order.trigger > 0 ? rupees(order.trigger, instrument) : '',
    orderTypeText(order),
    timeText(order.changedAt),
    order.reason,
    order.disclosed,
    validityText(segment, order.request[constants.C_V_TAG_VALIDITY]),
    cancelOnLogoutText(order),
    dateText(order.placedAt),
    '',
    'MOBILE',
    order.request === order.placedAs ? '' : 'MOBILE',
    '',
    order.protection && !isMainLeg(order) ? '1' : '0',
    segment,
    '',
    '',
    bracketStatus(order),
    ...exitPrices(order),
    row(orderRecord(order, isUntidy), ','),
  ]);
}
