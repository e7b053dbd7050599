/*
 * Checks how the OrderDesk takes, matches, changes, refuses and ends orders, and what its book of
 * positions holds afterwards. Each test gets a market, a desk and a client of its own, and moves
 * the price itself with market.trade. Matching happens within these calls, so results can be
 * checked right after them.
 */
import { beforeEach, expect, it } from 'vitest';
import * as segments from '@/core/constants/segments';
import { type Client, practiceClients } from '../accounts/clients';
import { Market, type Quote } from '../market/Market';
import { OrderDesk } from './OrderDesk';
import { averagePrice, netQuantity, type OrderTerms } from './orders';

let market: Market;
let desk: OrderDesk;
let client: Client;
let quote: Quote;

beforeEach(() => {
  // The fixed seed and the absence of timed updates keep prices the same from run to run.
  market = new Market({ seed: 7, updatesPerSecond: 0 });
  desk = new OrderDesk(market);
  client = practiceClients()[0]!;
  quote = market.find('BRIGHTWAY', segments.C_V_NSE_CASH);
});

/**
 * Price 0 makes a market order, and trigger 0 one that is active from the start.
 */
const terms = (given: Partial<OrderTerms>): OrderTerms => ({
  quote,
  side: 'buy',
  quantity: 10,
  disclosed: 0,
  price: 0,
  trigger: 0,
  product: 'M',
  immediate: false,
  ...given,
});
const place = (number: string, given: Partial<OrderTerms>) => desk.place(client, number, terms(given), {});

it('fills a market order at once, and the same order sent twice only once', () => {
  const order = place('1', { quantity: 500 });
  expect(place('1', { quantity: 500 })).toBe(order);
  expect([order.status, order.filled, desk.orders.length]).toEqual(['executed', 500, 1]);
  // A purchase works its way up the asks, so its average can't be below the best one.
  expect(averagePrice(order)).toBeGreaterThanOrEqual(quote.asks[0]!.price);
  expect(netQuantity(desk.positions[0]!)).toBe(500);
});

it('keeps a limit order until the market comes to it, and lets it be changed and cancelled', () => {
  const price = quote.last - 100;
  const order = place('1', { price });
  expect(order.status).toBe('pending');
  // A resting order takes no more than the last trade's quantity, here 4 of its 10.
  market.trade(quote, price, 4);
  expect([order.status, order.filled]).toEqual(['pending', 4]);
  expect(desk.modify(order, { quantity: 3 })).toMatch('traded already');
  expect(desk.cancel(order)).toBeUndefined();
  expect(desk.cancel(order)).toMatch('not open');
});

it('wakes a stop-loss order when its trigger price is reached', () => {
  const order = place('1', { side: 'sell', trigger: quote.last - 50 });
  // Still 45 above the trigger, so the sell order sleeps on.
  market.trade(quote, quote.last - 5);
  expect(order.status).toBe('pending');
  // Uses the order's trigger, because quote.last has moved since the order was placed.
  market.trade(quote, order.trigger, 10);
  expect(order.status).toBe('executed');
});

// The side comes from the defaults, so each row is a purchase.
it.each<[Partial<OrderTerms>, string]>([
  [{ quantity: 0 }, 'quantity'],
  [{ price: 41602 }, 'tick'],
  [{ price: 5 }, 'daily range'],
  [{ quantity: 1_000_000, product: 'D' }, 'Margin shortfall'],
  [{ price: 41500, trigger: 41600 }, 'trigger price'],
])('refuses %j', (given, reason) => {
  const order = place('1', given);
  expect([order.status, order.reason]).toEqual(['refused', expect.stringContaining(reason)]);
});

it('converts a position to another product at its average price', () => {
  place('1', {});
  // Only 10 were bought, so 11 can't move; after 4 have moved, 6 stay behind.
  expect(desk.book.convert(client, quote, 'M', 'D', 11)).toMatch('no such quantity');
  expect(desk.book.convert(client, quote, 'M', 'D', 4)).toBeUndefined();
  expect(desk.positions.map(netQuantity)).toEqual([6, 4]);
});

it('keeps after-market orders until the exchange opens, and takes no others while it is closed', () => {
  desk.open = false;
  const [refused, queued] = [place('1', {}), place('2', { product: 'AM' })];
  expect([refused.reason, queued.status]).toEqual(['The market is closed', 'queued']);
  // The price moves, but a closed desk matches nothing.
  market.trade(quote, quote.last + 5);
  expect(queued.filled).toBe(0);
  // Setting this sends the queued order at once and turns its product into the one for market
  // hours.
  desk.open = true;
  expect(queued).toMatchObject({ status: 'executed', product: 'M' });
});

it('sells for delivery only what the client has and has not promised already', () => {
  // A price above the market keeps the sales resting, so their shares stay promised.
  const sale = { side: 'sell', product: 'D', price: quote.last + 100 } as const;
  expect(place('1', { ...sale, quantity: 250 }).status).toBe('pending');
  // After 250 are promised 50 remain. The refused order promises nothing, so the next sale of 50
  // still fits.
  expect(place('2', { ...sale, quantity: 60 }).reason).toBe('You have 50 shares to deliver');
  expect(place('3', { ...sale, quantity: 50 }).status).toBe('pending');
});

it('lets positions in a banned contract be closed only', () => {
  const banned = market.find('ELMWOOD', segments.C_V_NSE_DERIVATIVES);
  const { lot } = banned.instrument;
  // One carried lot gives the sale below something to close.
  desk.book.carry(client, banned, 'D', lot, banned.last);
  const order = { quote: banned, quantity: lot, product: 'D' };
  expect(place('1', order).reason).toMatch('banned');
  expect(place('2', { ...order, side: 'sell' }).status).toBe('executed');
});

it('cancels what stands only while its client is logged in', () => {
  const price = quote.last - 100;
  // The same text serves as order number and as the request's field, and only the order with "2"
  // ends at logout.
  const orders = ['1', '2'].map((cancelOnLogout) =>
    desk.place(client, cancelOnLogout, terms({ price }), { '57': cancelOnLogout }),
  );
  desk.logOut(client);
  expect(orders.map(({ status }) => status)).toEqual(['pending', 'cancelled']);
});
