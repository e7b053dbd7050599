/*
 * Places, changes and cancels orders for several contracts from the fields of one message. Both
 * entry points run through `take` and differ only in their reader: one splits lists joined by "$",
 * the other builds two legs from single fields. The reader runs just when terms are needed, so a
 * repeated request or a cancellation reads no legs. What can't be done is thrown as a `Refusal`,
 * which `takeOrder` turns into the client's answer.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import type { Session } from '../../accounts/Sessions';
import type { Market } from '../../market/Market';
import type { Call } from '../../services/handlers';
import type { MultiLegOrder, MultiLegTerms } from '../MultiLegOrders';
import { isRepeat, type OrderRequest, Refusal, requestType } from './OrderRequest';

/** An order for several contracts. */
export const multiLegOrder: OrderRequest = (call, session) => take(call, session, readLegs);

/** A spread that is sent as one order names its legs by their tokens. */
export const spreadInOneOrder: OrderRequest = (call, session) => take(call, session, readSpread);

type Reader = (fields: Dictionary, market: Market) => MultiLegTerms;

function take(call: Call, session: Session, read: Reader): string {
  const { broker, fields } = call;
  const { client } = session;
  const { multiLegOrders, market } = broker;
  if (requestType(call) === constants.C_V_ORDER_REQUEST_ENTRY) {
    const number = (fields[constants.C_V_TAG_CLIENTORDERNO] ?? '').split('$')[0]!;
    const known = multiLegOrders.all.find(
      (order) => order.client === client && order.clientOrderNumber === number,
    );
    // A known number is accepted only with the same fields as before, the session id aside. An
    // unknown one must also be new to the desk, since a number may have gone to something other
    // than a multi-leg order.
    if (known ? !isRepeat(known.placedAs, fields) : !broker.desk.numbers.isNew(client, number)) {
      throw new Refusal('Another order has this number');
    }
    // A repeat gets the id of the order that it placed the first time, and nothing is placed
    // again.
    const { id } = known ?? multiLegOrders.place(client, number, read(fields, market), fields);
    return `Order ${id} submitted`;
  }
  const order = multiLegOrders.all.find(
    ({ id, client: owner }) => id === fields[constants.C_V_TAG_GATEWAYORDERNO] && owner === client,
  );
  if (!order) throw new Refusal('There is no such order');
  const reason = change(call, order, read);
  if (reason) throw new Refusal(reason);
  return `Change of order ${order.id} submitted`;
}

/**
 * Gives the reason why nothing could be done; undefined means done, or done already by an earlier
 * copy of the request.
 */
function change(call: Call, order: MultiLegOrder, read: Reader): string | undefined {
  const { fields, broker } = call;
  if (requestType(call) === constants.C_V_ORDER_REQUEST_CANCEL) {
    return order.status === 'cancelled' ? undefined : broker.multiLegOrders.cancel(order);
  }
  // Compared with `request` and not with `placedAs`, which `take` uses to recognise a repeated
  // entry.
  if (isRepeat(order.request, fields)) return undefined;
  return broker.multiLegOrders.modify(order, read(fields, broker.market), fields);
}

const immediate = (fields: Dictionary): boolean =>
  Number(fields[constants.C_V_TAG_VALIDITY]) === constants.C_V_ORDER_IOC;

function readLegs(fields: Dictionary, market: Market): MultiLegTerms {
  const kind = fields[constants.C_S_TAG_ISSPREADSCRIP] ?? '';
  const isSpread = kind === constants.C_V_SPREAD;
  // "5$7" gives two entries, while an absent field gives one empty entry. The entries of the four
  // lists belong together by their index.
  const of = (tag: number) => (fields[tag] ?? '').split('$');
  const [tokens, sides, quantities, prices] = [
    of(constants.C_V_TAG_SCRIPTOKEN),
    of(constants.C_V_TAG_BUYORSELL),
    of(constants.C_V_TAG_ORIGQTY),
    of(constants.C_V_TAG_ORDPRICE),
  ];
  // The tokens decide how many legs there are. For a spread, prices of "950$0" give a difference
  // of 950 and leave both legs at price 0.
  return {
    kind,
    difference: isSpread ? Number(prices[0]) : 0,
    immediate: immediate(fields),
    legs: tokens.map((token, index) => ({
      quote: quoteOf(market, fields, token),
      side: Number(sides[index]) === constants.C_V_ORDER_BUY ? 'buy' : 'sell',
      quantity: Number(quantities[index]),
      price: isSpread ? 0 : Number(prices[index]),
    })),
  };
}

/** Its side is that of the second leg. */
function readSpread(fields: Dictionary, market: Market): MultiLegTerms {
  const quantity = Number(fields[constants.C_V_TAG_ORIGQTY]);
  const buys = Number(fields[constants.C_V_TAG_BUYORSELL]) === constants.C_V_ORDER_BUY;
  const leg = (tag: number, side: 'buy' | 'sell') => ({
    quote: quoteOf(market, fields, fields[tag] ?? ''),
    side,
    quantity,
    price: 0,
  });
  // A spread bought sells the first leg and buys the second; a spread sold does the reverse. Both
  // legs have the same quantity.
  return {
    kind: constants.C_V_SPREAD,
    difference: Number(fields[constants.C_V_TAG_ORDPRICE]) || 0,
    atMarket: Number(fields[constants.C_V_TAG_ORDERTYPE]) === constants.C_V_ORDER_REGULARLOT_MARKET,
    immediate: immediate(fields),
    legs: [
      leg(constants.C_V_TAG_FIRST_LEGPRICE, buys ? 'sell' : 'buy'),
      leg(constants.C_V_TAG_SECOND_LEGPRICE, buys ? 'buy' : 'sell'),
    ],
  };
}

function quoteOf(market: Market, fields: Dictionary, token: string) {
  const quote = market.quote(fields[constants.C_V_TAG_MKTSEGID] ?? '', token);
  if (!quote) throw new Refusal('There is no such scrip');
  return quote;
}
