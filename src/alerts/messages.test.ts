/*
 * Checks how the message lists treat a reply whose `ResponseStatus` is false but which still
 * brings rows. Each case refreshes one list twice against faked services, first with rows and then
 * with plain words.
 */
import { beforeEach, expect, it } from 'vitest';
import { FetchedList } from '@/core/lists/FetchedList';
import { type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { brokerMessages, exchangeMessages, orderMessages } from './messageLists';
import { toEverybody, toMe } from './notifications';

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
});

const ofExchange = exchangeMessages(() => ({ SelSegment: '1', noOfHours: '1' }));
const messages = '2 Jan 10:00|7|Bought$2 Jan 10:01|8|Sold';
const notification = '|2027-01-02 10:00:00|A|Title|Topic';

// Order and exchange messages set `sendsRowsAnyway`, so both rows between the "$" count;
// `brokerMessages` reads none from a refusal.
it.each([
  ['GetOrderMessagesApps', new FetchedList(orderMessages), messages, 2],
  ['GetExchangeMessagesApps', new FetchedList(ofExchange), messages, 2],
  ['GetBrokerMessagesApps', new FetchedList(brokerMessages), messages, 0],
  ['GetNotification', new FetchedList(toEverybody), notification, 1],
  ['GetNotification', new FetchedList(toMe), notification, 0],
])('%s: of rows that come with a no, those that count show; words are a refusal', async (...row) => {
  const [method, list, ResponseString, count] = row;
  services.answer(method, { ResponseStatus: false, ResponseString });
  await list.doRefresh();
  expect([list.rowsOnShow.length, list.hasFailed]).toEqual([count, false]);
  // Words without rows must not empty a list: the earlier rows stay, and the words become its
  // `refusal`.
  services.answer(method, { ResponseStatus: false, ResponseString: 'Server is busy' });
  await list.doRefresh();
  expect([list.rowsOnShow.length, list.refusal]).toEqual([count, count > 0 ? 'Server is busy' : '']);
});
