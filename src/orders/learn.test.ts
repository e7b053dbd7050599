/*
 * Feeds pieces of news to `learn` and checks the title and hint that come out. The first table
 * test takes each set of news in every possible order and with repeats, since the result must
 * depend on what is known and not on when it came. The second tells its news once and in the order
 * written, for orders that end as cancelled. Every run follows a new order, which replaces the one
 * in `lastOrder`.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { learn, type News } from './learn';
import { hintOf, titleOf } from './resultTexts';
import { followOrder, lastOrder } from './sentOrder';

beforeEach(() => void startWithFakeServices());

const answered: News = { outcome: 'sent', text: 'Submitted' };
const passedOn: News = { outcome: 'sent', text: 'New Order Ack' };
const unanswered: News = { outcome: 'unknown', failure: 'The broker did not answer.' };
const denied: News = { outcome: 'unknown', denial: 'Blocked', failure: 'The broker said “Blocked”.' };
const stands: News = { outcome: 'open', text: 'Pending' };
const done: News = { outcome: 'executed', text: 'Executed' };
const refused: News = { outcome: 'refused', refusal: 'Margin shortfall', text: 'Gateway Error' };
/**
 * Has no outcome at all: being absent from the book is news of its own and not a refusal.
 */
const missing: News = { isInBook: false };
const booked: News = { isInBook: true, outcome: 'open' };
const halfTraded: News = { isInBook: true, outcome: 'traded', leastTraded: 50 };
/**
 * The time goes only into the text. Two calls with the same number and different times thus stand
 * for one trade told twice, and count as 50 and not 100.
 */
const trade = (number: string, time = '10:15', quantity = 50): News => ({
  outcome: 'traded',
  trade: { quantity, price: '101.05', number, text: `Trade ${time}` },
});

const isMissing = 'It is not in the order book so far.';
const notKnown = 'It is not known if your order was';

const orders: [title: string, hint: string | undefined, news: News[]][] = [
  ['Order placed', 'It stands at the exchange', [answered, stands]],
  ['Order executed', 'Traded 100 at 101.05.', [answered, stands, trade('1'), trade('2'), done]],
  ['Order trading', 'Traded 50 at 101.05.', [stands, trade('1'), trade('1', '10:20')]],
  ['Order trading', 'Traded 50 at 101.05.', [trade('1'), halfTraded]],
  ['Order trading', 'At least a part of it has traded.', [trade('1', '', 30), halfTraded]],
  // Without a number it may be the same trade, unless the book has as much.
  ['Order executed', 'Traded 100 at 101.05.', [trade(''), trade('', '10:20'), done]],
  ['Order trading', 'At least a part of it has traded.', [trade(''), trade('', '10:20'), halfTraded]],
  ['Order executed', 'Its prices stand in the trade book.', [trade('1'), done]],
  ['Order refused', undefined, [answered, refused]],
  ['Order sent', isMissing, [unanswered, passedOn, missing]],
  [`${notKnown} placed`, isMissing, [unanswered, missing]],
  [`${notKnown} placed`, 'The broker said “Blocked”.', [denied, passedOn, unanswered]],
  [`${notKnown} placed`, `The broker said “Blocked”. ${isMissing}`, [denied, passedOn, missing]],
  ['Order placed', 'It stands at the exchange', [denied, unanswered, missing, booked]],
];
/**
 * The same pieces of news are told here of a change, where an order missing from the book leads to
 * other words than for a new order.
 */
const changes: typeof orders = [
  [`${notKnown} changed`, 'The order book does not show your change', [answered, passedOn, missing]],
  ['Order changed', 'It stands at the exchange', [unanswered, missing, booked]],
  ['Change refused', undefined, [answered, missing, refused]],
];

/**
 * Puts each piece first in turn and arranges the rest behind it: three pieces give 6 orders, five
 * give 120. Pieces are told apart by identity, so a row must not hold the same object twice;
 * `trade` makes a new one at each call.
 */
function inEveryOrder(news: readonly News[]): News[][] {
  if (news.length < 2) return [[...news]];
  return news.flatMap((first) =>
    inEveryOrder(news.filter((other) => other !== first)).map((rest) => [first, ...rest]),
  );
}

it.each([
  ...orders.map((order) => [...order, false] as const),
  ...changes.map((change) => [...change, true] as const),
])('%#: "%s: %s" is what news comes to in any order, and told twice', (title, hint, news, ModifyFlag) => {
  for (const told of inEveryOrder(news)) {
    // For two pieces a and b these are: a b, then a b a b, then a a b b. Repeats are thus tried
    // both later on and at once.
    for (const all of [told, [...told, ...told], told.flatMap((each) => [each, each])]) {
      // A new order for each run, as news learned in the last one would otherwise carry over.
      followOrder(Object.assign(new fn_OrderEntryRequest(), { Qty: 100, ModifyFlag }), []);
      const order = lastOrder.order!;
      order.isOverdue = true;
      for (const each of all) learn(order, each);
      // Without an expected hint the result has to be undefined; otherwise it only has to contain
      // the words.
      expect([titleOf(order), hintOf(order)]).toEqual([title, hint && expect.stringContaining(hint)]);
    }
  }
});

const cancelled: News = { outcome: 'cancelled' };
const couldNot = 'It could not trade at once.';

// The third column overrides the request, and the news in the fourth ends with the cancelling each
// time.
it.each<[string, string | undefined, Partial<fn_OrderEntryRequest>, News[]]>([
  ['of which nothing has traded', couldNot, {}, [answered, stands, cancelled]],
  ['of which a part has traded', 'Traded 50 at 101.05.', {}, [trade('1'), cancelled]],
  ['of which it is not known how much has traded', 'At least a part', {}, [{ outcome: 'traded' }, cancelled]],
  ['that was cancelled while it waited for the market to open', undefined, {}, [booked, cancelled]],
  ['that was an order for the day before', undefined, { ModifyFlag: true }, [stands, cancelled]],
  ['that is none, but an order for the day', undefined, { Validity: 1 }, [stands, cancelled]],
])('of an "Immediate or cancel" %s, the result says "%s"', (_which, hint, given, news) => {
  // `given` comes last and so wins: the row with `Validity: 1` replaces the 4 and is no longer of
  // this kind.
  followOrder(Object.assign(new fn_OrderEntryRequest(), { Qty: 100, Validity: 4 }, given), []);
  for (const each of news) learn(lastOrder.order!, each);
  expect(hintOf(lastOrder.order!)).toEqual(hint && expect.stringContaining(hint));
});
