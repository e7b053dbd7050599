/*
 * Closes one trading day and opens the next for a broker. Open positions are settled into the
 * clients' money and holdings first. Then the desk's book is replaced, the market moves on to the
 * new date, and positions that last overnight are put into the new book at their average cost. The
 * order matters: settling and picking what to carry read the old book and the old prices.
 */
import { C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE } from '@/core/constants/products';
import { dayText } from '@/core/dates';
import { bookShares, holdingsOf } from './accounts/holdings';
import { beginAccountDay, moneyProducts, moveMoney } from './accounts/money';
import { watchListsOf } from './accounts/watchLists';
import { alertsOf } from './alerts/priceAlerts';
import type { Broker } from './broker';
import type { Instrument } from './market/instruments';
import { netQuantity, type Position } from './orders/orders';
import { inPaise, isDelivery } from './orders/risk';

const day = 24 * 3600_000;

/** What a broker does until another day begins: he settles what was traded, and begins new books. */
export function sleepUntil(broker: Broker, date: Date): void {
  const { market, desk, clients, standingOrders, multiLegOrders } = broker;
  const today = dayText(date);
  // Taken before market.sleepUntil runs, while market.now() still gives the old day.
  const daysLater = (Date.parse(today) - Date.parse(dayText(market.now()))) / day;
  // A contract still counts as listed on its expiry day itself.
  const isListed = ({ expiry }: Instrument) => !expiry || dayText(expiry) >= today;

  for (const client of clients) {
    for (const holding of holdingsOf(client)) holding.receivable = 0;
    for (const list of watchListsOf(client, market)) list.scrips = list.scrips.filter(isListed);
    const alerts = alertsOf(client);
    // The array is changed in place, so whoever holds it sees the shorter list; the filter runs
    // before splice empties it.
    alerts.splice(0, alerts.length, ...alerts.filter(({ quote }) => isListed(quote.instrument)));
  }
  const { positions } = desk;
  positions.forEach(settle);
  clients.forEach(beginAccountDay);
  const carried = positions.filter((position) => isCarried(position) && isListed(position.quote.instrument));

  desk.endDay();
  multiLegOrders.all = [];
  market.sleepUntil(date);
  for (const position of carried) {
    const { client, quote, product } = position;
    desk.book.carry(client, quote, product, netQuantity(position), costOf(position));
  }
  // Opening releases the queued after-market orders, so the carried positions must be in the book
  // by now.
  desk.open = true;
  standingOrders.beginDay(daysLater);
}

/** Shares are paid for and change hands; of all else a client gets or pays what he has gained that day. */
function settle(position: Position): void {
  const { client, quote, boughtValue, soldValue, carried } = position;
  const { instrument, last, close } = quote;
  const quantity = netQuantity(position);
  const isShare = isDelivery(position);
  // With 100 carried at a close of 50, 40 sold at 55 and a last price of 56: 2200 + 60 * 56 - 100
  // * 50 = 560.
  const earned = soldValue - boughtValue + (isShare ? 0 : quantity * last - carried * close);
  moveMoney(client, moneyProducts[0], Math.round(inPaise(earned, instrument)));
  if (isShare && quantity !== 0) {
    bookShares(client, instrument.symbol, quantity, costOf(position) / instrument.locator);
  }
}

const isCarried = (position: Position): boolean =>
  position.product === C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE &&
  !isDelivery(position) &&
  netQuantity(position) !== 0;

/** What one of them was bought for on average or, where more was sold, sold for. */
function costOf(position: Position): number {
  const { bought, boughtValue, sold, soldValue, carried, carriedValue } = position;
  // With 100 carried at 5000 and 50 bought for 2800, the average is 7800 / 150 = 52. A carried
  // short has a negative value and counts on the sold side.
  return netQuantity(position) > 0
    ? (boughtValue + Math.max(0, carriedValue)) / (bought + Math.max(0, carried))
    : (soldValue + Math.max(0, -carriedValue)) / (sold + Math.max(0, -carried));
}
