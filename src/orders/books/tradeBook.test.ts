/*
 * Checks how the trade book gathers trades into one row per order, with replies faked by the test
 * service. Each test loads the first page with GetTradeBook, and those about paging add the second
 * with LoadMore.
 */
import { expect, it } from 'vitest';
import { startWithClient } from '@/testing/bookReplies';
import { fn_TradeBookViewModel } from './fn_TradeBookViewModel';

/**
 * Writes the 22 fields of a trade in the order in which tradeRow reads them. The trade number is
 * made of order and quantity, so two trades of one order need different quantities to count as
 * two.
 */
const trade = (
  quantity: number,
  price: string,
  { order = 'X1', token = 2002, pending = 0, locator = 100 } = {},
) =>
  ['B', '', quantity, price, '10:15:00', 'DELIVERY', order, `${order}-${quantity}`, 'EQUITIES', token]
    .concat(['NSE', 'BRIGHTWAY', 'EQ', '', '', '', locator, pending, 'MOBILE', '', 1, 7])
    .join('|');

it('gathers the trades of an order over all pages, each counted once', async () => {
  const { services } = startWithClient();
  const pages = [
    [trade(10, '100.00', { pending: 30 }), trade(5, '90.00', { order: 'X2', locator: 10_000 })],
    [trade(30, '104.00'), trade(1, '50.00', { token: 2003 })],
  ];
  // The digit after "681=" in the request picks the page, counted from 1.
  services.answer('GetTradeBookEmberonApp', (text) => ({
    ResponseString: pages[Number(/681=(\d)/.exec(text)![1]) - 1]!.join('$'),
    TotalRecords: '2',
  }));
  const book = new fn_TradeBookViewModel();
  await book.GetTradeBook();
  // 10 have traded and 30 are pending: 100 * 10 / (10 + 30) is 25.
  expect(book.FrontData[0]).toMatchObject({ Qty: 10, PercOfTrade: 25 });
  await book.LoadMore();
  // X1 averages (10 * 100 + 30 * 104) / 40 = 103.00. X2 has a locator of 10000, hence four
  // decimals. The last row is also an X1, but of token 2003, and so an order of its own.
  expect(book.FrontData.map(({ Qty, Price, NO_Of_Trd }) => [Qty, Price, NO_Of_Trd])).toEqual([
    [40, '103.00', 2],
    [5, '90.0000', 1],
    [1, '50.00', 1],
  ]);
  expect(book.FrontData[0]!.PercOfTrade).toBe(100);
});

// A missing quantity spoils both the sum and the average; a missing price leaves the sum, 5 + 10 =
// 15.
it.each([
  ['quantity', trade(10, '100.00').replace('|10|', '||'), ['--', '--']],
  ['price', trade(10, ''), [15, '--']],
])('names no average of trades of which one has no %s', async (_what, incomplete, shown) => {
  const { services } = startWithClient();
  services.answer('GetTradeBookEmberonApp', { ResponseString: [trade(5, '90.00'), incomplete].join('$') });
  const book = new fn_TradeBookViewModel();
  await book.GetTradeBook();
  expect(book.FrontData.map(({ Qty, Price }) => [Qty, Price])).toEqual([shown]);
});

it('counts a trade once that comes on two pages, as when another one happens meanwhile', async () => {
  const { services } = startWithClient();
  const [first, second] = [trade(10, '100.00'), trade(5, '100.00')];
  // Without a trade number nothing shows that two trades are the same.
  const unnumbered = trade(7, '100.00').replace('X1-7', '');
  services.answer('GetTradeBookEmberonApp', (text) => ({
    ResponseString: (text.includes('681=1') ? [first, second, unnumbered] : [second, unnumbered]).join('$'),
    TotalRecords: '2',
  }));
  const book = new fn_TradeBookViewModel();
  await book.GetTradeBook();
  await book.LoadMore();
  // The second trade counts once and the unnumbered one on both pages: 10 + 5 + 7 + 7 = 29, from 4
  // trades.
  expect(book.FrontData.map(({ Qty, NO_Of_Trd }) => [Qty, NO_Of_Trd])).toEqual([[29, 4]]);
});
