/*
 * Moves a client's holding in one instrument from one product to another. `convertPosition` takes
 * the request once, acknowledges it, and then tells the outcome that `convert` gives. `convert`
 * returns a reason or undefined, and makes its checks of segment, products and funds before it
 * touches the book. A bracket order needs an extra step, because its exits must let go of the
 * position first.
 */
import * as constants from '@/core/constants';
import { offersProduct } from '../../accounts/products';
import type { Session } from '../../accounts/Sessions';
import type { Quote } from '../../market/Market';
import { namedQuote } from '../../market/namedQuote';
import type { Call } from '../../services/handlers';
import { contractFields } from '../../streaming/orderMessages';
import type { Protection, Side } from '../orders';
import { marginOfConversion, shortfall } from '../risk';

/** Moves a position to another product. Its answers come on the streaming connection only. */
export function convertPosition(call: Call, session: Session): string {
  const { broker, fields } = call;
  const { client } = session;
  const number = fields[constants.C_V_TAG_CLIENTORDERNO] ?? '';
  const quote = namedQuote(broker.market, fields);
  // An unknown scrip or a used number gets an empty answer and no message. A request that arrives
  // twice thus converts once.
  if (!quote || !broker.desk.numbers.isNew(client, number)) return '';
  broker.desk.numbers.note(client, number);
  const tell = (code: string, status: string, reason = '') =>
    broker.streaming.tell(client, Number(code), [
      ...contractFields(quote.instrument),
      [constants.C_V_TAG_ORIGQTY, fields[constants.C_V_TAG_ORIGQTY] ?? ''],
      [constants.C_V_TAG_ORDERRORSTRING, reason],
      [constants.C_V_TAG_ORDSTATUS, status],
      [constants.C_V_TAG_PRODUCTTYPE, fields[constants.C_V_TAG_PRODUCTTYPE] ?? ''],
    ]);
  tell(constants.C_V_MSGCODES_POSITION_CONVERSION_ACK, constants.C_S_ORDERSTATUS_OMSXMITTED);
  // The acknowledgement has to go out before this result. Without a reason the status told is the
  // pending one, and `tell` sends an empty reason.
  const reason = convert(call, session, quote);
  const status = reason ? constants.C_S_ORDERSTATUS_OMSREJECT : constants.C_S_ORDERSTATUS_PENDING;
  tell(constants.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE, status, reason);
  return '';
}

/** These end with the day, or were lent for; only a bracket order's position may be kept. */
const fixedProducts: string[] = [constants.C_S_PRODUCTTYPE_MP_VALUE, constants.C_S_PRODUCTTYPE_MTF_VALUE];

function convert(call: Call, { client }: Session, quote: Quote): string | undefined {
  const { fields, broker } = call;
  const { desk, protectedOrders } = broker;
  const { segment } = quote.instrument;
  const from = fields[constants.C_V_TAG_SOURCEPRODTYPE] ?? '';
  const to = fields[constants.C_V_TAG_PRODUCTTYPE] ?? '';
  const side: Side =
    fields[constants.C_V_TAG_BUYORSELL] === String(constants.C_V_ORDER_SELL) ? 'sell' : 'buy';
  const quantity = Number(fields[constants.C_V_TAG_ORIGQTY]);
  if (!client.tradingSegments.includes(segment)) return 'You may not trade in this segment';
  if (
    from === to ||
    fixedProducts.includes(from) ||
    fixedProducts.includes(to) ||
    !offersProduct(segment, to)
  ) {
    return 'This position can not be converted';
  }
  // If the conversion takes 500 more and 9800 of 10000 are in use, 500 + 9800 - 10000 = 300 are
  // missing. Zero or less is enough.
  const missing = marginOfConversion(quote, side, quantity, from, to) + desk.usedFunds(client) - client.funds;
  if (missing > 0) return shortfall(missing);
  if (from !== constants.C_S_PRODUCTTYPE_BRACKET_VALUE)
    return desk.book.convert(client, quote, from, to, quantity, side);
  const protection = bracketOf(call, client.userId);
  if (!protection) return 'There is no such bracket order';
  // Releasing comes last, as a refusal after it would leave the position without its exits. What
  // it returns is converted, not the quantity in the request.
  const held = protectedOrders.release(protection);
  return desk.book.convert(client, quote, from, to, held, side);
}

function bracketOf({ broker, fields }: Call, userId: string): Protection | undefined {
  const id = fields[constants.C_V_TAG_BO_GATEWAYORDERNO];
  const main = broker.desk.orders.find((order) => order.id === id && order.client.userId === userId);
  // A bracket that has been converted is treated as not found, so it can't be released a second
  // time.
  return main?.protection && !main.protection.isConverted ? main.protection : undefined;
}
