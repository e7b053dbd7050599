/*
 * Checks the books and limits that clients are told of, by placing orders with a practice broker
 * and reading its answers as an app would. Before each test a fresh broker is started and put
 * behind the fake services, and a session of its first client is stored as the token that requests
 * carry. The tests act on the broker directly, through its desk, standing orders, multi-leg orders
 * and market, then ask by method name and split the reply into records at "$" and fields at "|".
 * Expected figures are mostly worked out from the same quotes, so prices must hold still between
 * order and answer.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { askService } from '@/testing/askService';
import { Global } from '@/core/Global';
import { startWithBroker } from '@/testing/fakeServices';
import { type Broker, startBroker } from '../broker';
import type { OrderTerms } from '../orders/orders';
import { grouped } from '../records';
import { limitsStatement } from './limitsStatement';

let broker: Broker;

beforeEach(async () => {
  // No updates per second, as the expected amounts are computed from the quote's last price and
  // close.
  broker = await startBroker({ updatesPerSecond: 0 });
  startWithBroker(broker);
  Global.User.QCToken = broker.sessions.start(broker.clients[0]!, new Date()).token;
});
afterEach(() => broker.stop());

/**
 * Buys 10 at 100 below the last price, so that the order stays pending. Whatever is given replaces
 * these terms: a price of 0 makes it a market order, which the tests expect to be executed at
 * once.
 */
function place(number: number, given: Partial<OrderTerms> = {}) {
  const quote = broker.market.find('BRIGHTWAY', 1);
  const terms = { quote, side: 'buy', quantity: 10, disclosed: 0, trigger: 0, product: 'D' } as const;
  const price = quote.last - 100;
  return broker.desk.place(
    broker.clients[0]!,
    String(number),
    { ...terms, price, immediate: false, ...given },
    {},
  );
}

/**
 * Puts the session token behind a slash. Methods that take the token elsewhere, such as the last
 * field of GetGTDOrderSummary, go to askService directly.
 */
const ask = (method: string, text: string) => askService(method, `${text}/${Global.User.QCToken}`);

it('gives the order book a tab and a page at a time, the newest order first', async () => {
  for (const number of [1, 2, 3, 4]) place(number, number === 2 ? { price: 0 } : {});
  const page = (number: number, tab: string) =>
    ask('GetOrderBookEmberonApp', `397=1001|681=${number}|682=2|683=${tab}`);
  const first = await page(1, '1');
  // Orders 1, 3 and 4 are pending and order 2 is executed, hence 3, 1 and 4 in all after the tab's
  // number.
  expect(first).toMatchObject({ TotalRecords: '2', OBTabStatus: '1$3|1|4' });
  const rows = first.ResponseString!.split('$').map((row) => row.split('|'));
  expect(rows.map((fields) => [fields.length, fields[4], fields[8], fields[25]])).toEqual([
    [35, 'B', 'PENDING', '1'],
    [35, 'B', 'PENDING', '1'],
  ]);
  // The last field is itself a list with commas, and its item 23 is the client's order number. Of
  // 4, 3 and 1 the first page of two has 4 and 3.
  expect(rows.map((fields) => fields.at(-1)!.split(',')[23])).toEqual(['4', '3']);
  // Three pending orders at two a page leave one for the second.
  expect((await page(2, '1')).ResponseString!.split('$')).toHaveLength(1);
  expect((await page(1, '2')).ResponseString).toContain('|EXECUTED|');
});

it('shows nobody the orders of another client', async () => {
  place(1);
  expect(await ask('GetOrderBookEmberonApp', '397=1002|683=0')).toMatchObject({ ResponseString: '' });
});

it('books a trade and the position that it makes', async () => {
  const order = place(1, { price: 0 });
  const trades = await ask('GetTradeBookEmberonApp', '397=1001|681=1|682=20');
  // The keys are field positions, so only these fields are compared and the others may hold
  // anything.
  expect(trades.ResponseString!.split('|')).toMatchObject({
    0: 'B',
    2: '10',
    6: order.exchangeNumber,
    17: '0',
  });
  // Selling 4 of the 10 leaves a net 6, with both sides still told in fields 8 and 9.
  place(2, { price: 0, side: 'sell', quantity: 4 });
  const positions = await ask('GetNetPositionEmberonApp', '5023=0|67=AB1234|397=1001');
  expect(positions.ResponseString!.split('|')).toMatchObject({
    1: '6',
    5: 'DELIVERY',
    8: '10',
    9: '4',
    15: '1',
  });
});

it('books what stands until its date, with the orders and steps that it was', async () => {
  const client = broker.clients[0]!;
  // This order is placed for its terms, which the standing order takes over with a quantity of 7
  // in place of 10.
  const { quote, ...terms } = place(1);
  const request = { '21': '5', '16': '11' };
  const order = broker.standingOrders.place(client, '2', { ...terms, quote, quantity: 7 }, request);
  const [row] = (await ask('GetGTDBookEmberonApp', '397=1001|681=1|682=20')).ResponseString!.split('$');
  const record = row!.split('|').at(-1)!.split(',');
  // The 11 and the 5 are the request's fields 16 and 21, handed back as they were sent.
  expect(record.slice(38)).toEqual(['ACTIVE', '7', '7', '0', '0', '11', '5', '60001', '0']);
  const summary = await askService('GetGTDOrderSummary', `AB1234|60001|1|20|HTML5|${Global.User.QCToken}`);
  expect(summary.ResponseString!.split('|&|')).toMatchObject({
    length: 17,
    4: order.exchangeNumber,
    12: 'ACTIVE',
  });
  broker.desk.cancel(order);
  const steps = await ask('GetOrderActivityForApps', `397=1001|18=${order.exchangeNumber}`);
  // The steps come oldest first, each with its status and quantity; the price may be any number.
  expect(steps.ResponseString).toMatch(/^PENDING\|7\|[\d.]+\$CANCELLED\|7\|/);
});

it('writes a multi-leg order as a row with a set of columns for each leg', async () => {
  const client = broker.clients[0]!;
  const quote = broker.market.find('NIFTY', 2);
  const leg = { quote, side: 'buy', quantity: 75, price: quote.lowest } as const;
  const terms = {
    kind: '5',
    legs: [leg, { ...leg, side: 'sell' as const }],
    difference: 0,
    immediate: false,
  };
  broker.multiLegOrders.place(client, '1', terms, {});
  const { ResponseString } = await ask('GetMultiOrderBookEmberonApp', '397=1001|513=5|681=1|682=20');
  // The text is JSON here: the orders are in Table and the count of pages in Table1.
  const { Table, Table1 } = JSON.parse(ResponseString!) as Record<string, Record<string, unknown>[]>;
  expect(Table1).toEqual([{ TotalPages: 1 }]);
  expect(Table).toMatchObject([
    { OrderStatus: '5', nMarketSegmentId: 2, nL1BuyOrSell: 1, nL2BuyOrSell: 2, L2RegularLot: 75 },
  ]);
});

it('counts what earlier days left at its cost until the expiry, and at the last close for the day', async () => {
  const quote = broker.market.find('CRUDEOIL', 5);
  broker.desk.book.carry(broker.clients[0]!, quote, 'D', -2, 600_000);
  // Type 1 counts until the expiry and type 0 for the day. The slice takes the values bought and
  // sold, then the lots bought and sold.
  const values = async (type: number) => {
    const { ResponseString } = await ask('GetNetPositionEmberonApp', `5023=${type}|67=AB1234|397=1001`);
    return ResponseString!.split('|').slice(6, 10);
  };
  // Two lots of 100. At the carried cost of 600,000 paise, or 6000 rupees, they come to 1,200,000.
  const barrels = 200;
  expect(await values(1)).toEqual(['0.00', '1200000.00', '0', '2']);
  expect(await values(0)).toEqual(['0.00', ((barrels * quote.close) / 100).toFixed(2), '0', '2']);
});

it.each([-3000, 3000])('lets a client use what his losses leave, and no gain (%i)', async (change) => {
  const { quote } = place(1, { price: 0 });
  broker.market.trade(quote, quote.last + change);
  const rows = limitsStatement(broker, broker.clients[0]!, 'all', false).split('$');
  // The label is sought between its bars, so that it matches a whole cell. Cell 2 is the trading
  // amount, after the plus sign and the label.
  const amountOf = (label: string) => Number(rows.find((row) => row.includes(`|${label}|`))!.split('|')[2]);
  const [left, limit] = [amountOf('Available for trading'), amountOf('Total trading power limit')];
  // A loss makes the total utilisation larger than the limit utilisation and is taken off at once.
  // A gain makes it smaller, so the limit utilisation still counts.
  expect(left).toBe(
    change < 0 ? limit - amountOf('Total utilisation') : limit - amountOf('Limit utilisation'),
  );
  expect(amountOf('Available for allocation or withdrawal')).toBe(left);
  const asked = `AB1234/${Global.User.QCToken}`;
  const balances = await askService('GetProductBalanceTable', asked, Global.URL_PGDPWCF);
  expect(balances.ResponseObject).toContain(`|${grouped(left.toFixed(2))}$IPO|`);
});
