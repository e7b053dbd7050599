/*
 * Checks when the client is told of other waiting orders after a sale has closed a position, and
 * with what words. The helper sellAll feeds order book rows to a fake service, follows a sent
 * sale, marks it as executed and hands back the text left on that order. The table of cases varies
 * what is left and which rows wait; the last test covers the alert and an order book that can't be
 * read. The client is shared by the tests and made anew before each one.
 */
import { beforeEach, expect, it } from 'vitest';
import { C_S_RECORD_DELIMITER } from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { orderRow, startWithClient } from '@/testing/bookReplies';
import { eventually } from '@/testing/fakeServices';
import { tellOfOthers } from './otherOrders';
import { followOrder, lastOrder } from './sentOrder';

let client: ReturnType<typeof startWithClient>;
beforeEach(() => void (client = startWithClient()));

type Terms = Partial<
  Record<'side' | 'product' | 'token' | 'number' | 'quantity' | 'trigger', number | string>
>;

/** A sale of BRIGHTWAY that waits. */
const waiting = ({ side = 'S', product = 'DELIVERY', token = 2002, number = 7, ...terms }: Terms) => {
  const { quantity = 10, trigger = '400.00' } = terms;
  return orderRow(
    { 4: side, 6: quantity, 9: quantity, 11: product },
    { 0: side, 13: token, 17: trigger, 23: number },
  );
};

const position = {
  scrip: { MktSegId: 1, Token: '2002' },
  product: 'DELIVERY',
  closingSide: 'SELL',
  quantityIn: () => 0,
};

/** A sale with the number 41 has closed a part of the position. */
async function sellAll(
  left: number,
  rows: string[] | undefined,
  isLeft = false,
): Promise<string | undefined> {
  const ResponseString = rows?.join(C_S_RECORD_DELIMITER);
  // Without rows the request fails, which leads to the text about an order book that could not be
  // read.
  client.services.answer(
    'GetOrderBookEmberonApp',
    rows ? { ResponseStatus: true, ResponseString } : new Error(),
  );
  const terms = { ClientOrderNumber: 41, OrderSide: 'SELL', Qty: 10, MarketSegID: 1, TokenNo: 2002 };
  followOrder(Object.assign(new fn_OrderEntryRequest(), terms), []);
  // The watch inside has to stand before the outcome changes: it reacts to a change, not to a
  // state already reached.
  tellOfOthers(position, left);
  lastOrder.isOnShow = !isLeft;
  lastOrder.order!.outcome = 'executed';
  await eventually(() => expect(client.services.sent('GetOrderBookEmberonApp')).toHaveLength(1));
  // The request has gone out, but its reply is still to be handled. Cases that expect no text have
  // nothing to wait for, hence a fixed pause.
  await new Promise((resolve) => setTimeout(resolve, 20));
  return lastOrder.order!.others;
}

// Columns: name, quantity left, waiting rows, expected text. The quantities of the rows are added
// and compared with what is left: 10 against 9 is told, 10 against 10 is not, 6 + 5 = 11 against
// 10 is. With -10 left the limit is 0, so the order itself, which is filtered out, leaves a sum of
// 0 and no text.
it.each<[string, number, Terms[], string | undefined]>([
  ['a stop loss for all of it', 0, [{}], 'Cancel it in the order book if it was for this position.'],
  ['one for more than is left', 9, [{}], 'SELL 10 BRIGHTWAY'],
  ['one for what is left', 10, [{}], undefined],
  [
    'several that are for more together',
    10,
    [{ quantity: 6 }, { quantity: 5, number: 8 }],
    'Cancel them in the order book if they were for this position.',
  ],
  ['a purchase', 0, [{ side: 'B' }], undefined],
  ['one of another product', 0, [{ product: 'MARGIN' }], undefined],
  ['one of another share', 0, [{ token: 2003 }], undefined],
  ['the order itself', 0, [{ number: 41, trigger: '' }], undefined],
  ['the order itself, for more than there was', -10, [{ number: 41, trigger: '' }], undefined],
  ['one of another device with its number', 0, [{ number: 41 }], 'SELL 10 BRIGHTWAY'],
])('once a position is closed, tells of %s', async (_what, left, orders, text) => {
  const told = await sellAll(left, orders.map(waiting));
  // An undefined text stays undefined here, so such a case demands that nothing was told.
  expect(told).toEqual(text && expect.stringContaining(text));
});

it('tells of it by a message when the client has left the result, and says when the book is not known', async () => {
  const told = await sellAll(0, [waiting({})], true);
  expect(client.alerts).toEqual([expect.stringContaining(told!)]);
  // sellAll expects exactly one request for the order book, and the last check expects no alert,
  // so the second run needs a client of its own.
  client = startWithClient();
  expect(await sellAll(0, undefined)).toContain('could not be read');
  expect(client.alerts).toEqual([]);
});
