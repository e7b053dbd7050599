/*
 * Plays through a varied day for one client: positions from earlier days, a good-till-date order,
 * executed, refused, cancelled and waiting orders, a bracket and a two-leg order. The steps share
 * one Day, which hands out the client's order numbers, so their sequence decides which order gets
 * which number. Orders are placed now and dated back afterwards.
 */
import * as constants from '@/core/constants';
import type { Client } from '../accounts/clients';
import type { Broker } from '../broker';
import type { Order, Protection } from '../orders/orders';
import { awayFrom, Day } from './Day';

const delivery = constants.C_S_PRODUCTTYPE_DELIVERY_VALUE;
const intraday = constants.C_S_PRODUCTTYPE_MARGIN_VALUE;
const bracket = constants.C_S_PRODUCTTYPE_BRACKET_VALUE;

/** A client who trades a little of everything: each book and each state of an order has an example. */
export function usualDay(broker: Broker, client: Client): void {
  const day = new Day(broker, client);
  carryPositions(day);
  standTillDate(day);
  tradeShares(day);
  leaveOrdersOpen(day);
  coverWithBracket(day);
  tradeTwoExpiries(day);
}

function carryPositions(day: Day): void {
  const { book } = day.broker.desk;
  const share = day.quote('ASTERA', constants.C_V_NSE_DERIVATIVES);
  const oil = day.quote('CRUDEOIL', constants.C_V_MCX_DERIVATIVES);
  // Carried quantities are signed: one lot long from 1.2% below the last price, and below it 2
  // short from 0.8% above, so both stand at a gain.
  book.carry(day.client, share, delivery, share.instrument.lot, awayFrom(share, -0.012));
  book.carry(day.client, oil, delivery, -2, awayFrom(oil, 0.008));
}

function tradeShares(day: Day): void {
  const { market, desk } = day.broker;
  const [steel, logistics, bank] = [day.quote('CALDERA'), day.quote('BRIGHTWAY'), day.quote('HARBOURBNK')];
  day.place(240, day.terms('buy', 100, steel, intraday));
  // Comes between purchase and sale, so that the sale can meet a price 0.6% higher.
  market.trade(steel, awayFrom(steel, 0.006));
  day.place(195, day.terms('sell', 100, steel, intraday));
  day.place(180, day.terms('buy', 50, logistics, delivery));
  day.place(150, day.terms('sell', 20, bank, delivery));
  day.place(140, day.terms('buy', 5, day.quote('USDINR', constants.C_V_NSX_DERIVATIVES), delivery));
  day.place(95, day.terms('buy', 500, day.quote('NIRMANCEM'), delivery)); // more than there is money for
  const cancelled = day.place(90, day.terms('buy', 40, bank, delivery, { price: awayFrom(bank, -0.03) }));
  desk.cancel(cancelled);
  // Dated once more, because the cancellation came after place had set the times.
  day.date(cancelled, 90);
}

function leaveOrdersOpen(day: Day): void {
  const [software, tea, lab] = [day.quote('JALTECH'), day.quote('FERNHILL'), day.quote('ASTERA')];
  // Buying below the last price, and selling above it in the next order, keeps both waiting.
  day.place(75, day.terms('buy', 10, software, delivery, { price: awayFrom(software, -0.02) }));
  day.place(60, day.terms('sell', 30, lab, delivery, { price: awayFrom(lab, 0.035) }));
  // A stop to buy lies above the market: from a last price of 1000 with a tick of 1, the trigger
  // is 1030 and the limit 1032.
  const stop = { trigger: awayFrom(tea, 0.03), price: awayFrom(tea, 0.032) };
  day.place(45, day.terms('buy', 60, tea, intraday, stop));
}

const workingDay = 24 * 60;

function standTillDate(day: Day): void {
  const { broker, client } = day;
  const quote = day.quote('TARACHEM');
  const request = {
    [constants.C_S_TAG_MSGCODE]: constants.C_V_MSGCODES_GTDORDER_ORDER_REQUEST,
    [constants.C_V_TAG_VALIDITY]: String(constants.C_V_ORDER_EQUITY_GTD),
    [constants.C_V_TAG_ORDGTD]: '12',
  };
  const terms = day.terms('buy', 25, quote, delivery, { price: awayFrom(quote, -0.025) });
  const order = broker.standingOrders.place(client, day.nextNumber, terms, request);
  day.date(order, 300);
  // A copy of today's order with an id and outcome of its own. It traded 15 of 40, which leaves
  // the 25 that today's order is for.
  const yesterday: Order = {
    ...order,
    id: '269001',
    exchangeNumber: String(Number(order.exchangeNumber) - 900_000),
    quantity: 40,
    filled: 15,
    status: 'cancelled',
    reason: 'The day is over',
  };
  // Goes to the front, as the list runs from oldest to newest, and is dated 300 + 1440 minutes
  // back. It joins the standing order only, not the desk's orders.
  broker.standingOrders.of(order)?.orders.unshift(day.date(yesterday, 300 + workingDay));
}

function coverWithBracket(day: Day): void {
  const quote = day.quote('LOTUSPHARM');
  const protection: Protection = {
    id: '8000',
    exits: [],
    stopLoss: { price: awayFrom(quote, -0.03), trigger: awayFrom(quote, -0.02), atMarket: false },
    profitPrice: awayFrom(quote, 0.03),
    lastPriceJump: 0,
    stopLossJump: 0,
    reference: 0,
    isConverted: false,
  };
  const request = {
    [constants.C_S_TAG_MSGCODE]: constants.C_V_MSGCODES_BRACKETORDER_ORDER_REQUEST,
    [constants.C_V_TAG_MKT_PROT]: '500',
  };
  const more = { protection, leg: constants.C_V_BRACKET_MAIN_LEG_INDICATOR };
  const main = day.place(30, day.terms('buy', 50, quote, bracket), request, more);
  // Can be set only now, since the order doesn't exist until place returns. The desk was given
  // this same protection object, and the status of a bracket is read from its main order and
  // exits.
  protection.main = main;
  // The list was empty at first; this dates whatever exits the placing has added to it.
  for (const exit of protection.exits) day.date(exit, 30);
}

/**
 * Taking nextNumber apart here reads the getter once, which uses up one order number even if the
 * function returns early.
 */
function tradeTwoExpiries({ broker, client, nextNumber }: Day): void {
  const [near, far] = broker.market.quotes.filter(({ instrument }) => instrument.symbol === 'GBPINR');
  if (!near || !far) return;
  // Each leg asks for 1% better than the last price, so the order stays pending.
  const legs = [
    { quote: near, side: 'sell', quantity: 2, price: awayFrom(near, 0.01) },
    { quote: far, side: 'buy', quantity: 2, price: awayFrom(far, -0.01) },
  ] as const;
  const terms = { kind: constants.C_V_2L, legs: [...legs], difference: 0, immediate: false };
  broker.multiLegOrders.place(client, nextNumber, terms, {});
}
