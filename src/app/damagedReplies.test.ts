/*
 * Feeds damaged replies, built from the data of a practice broker, to the code that reads them.
 * Each kind of list says how to write its records, join them and read the result, and the same two
 * tests run over every kind. The login reply is no list and has a test of its own. One broker
 * serves the whole file, while the fake services are set up again before each test.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { loginReply } from '../../practice/accounts/loginReply';
import { orderRow } from '../../practice/books/orderRows';
import { scripRecord } from '../../practice/market/scripRecords';
import { watchListRecord } from '../../practice/market/watchListRecord';
import { depositoryRows } from '../../practice/books/depositoryRows';
import { holdingRows } from '../../practice/books/holdingRows';
import { readDepositoryHoldings } from '@/funds/depository/holdingRow';
import { readHoldings } from '@/funds/holdings/holding';
import { fn_FillUser, readLoginReply } from '@/login/fn_FillUser';
import { readProfileScrips } from '@/market/watchLists/profileReply';
import { fieldsOfRow, orderBookRow } from '@/orders/books/orderBook/OrderBookRow';
import { readRows } from '@/core/lists/readRows';
import { damager } from '@/testing/damage';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Global } from '@/core/Global';
import { readScripRecord } from '@/trading/contracts/readScripRecord';

/**
 * Set only in beforeAll, after describe.each has already gone through the lists. Whatever needs
 * the broker must therefore be a function that a test calls.
 */
let broker: Broker;
beforeAll(async () => {
  broker = await startBroker({ updatesPerSecond: 0, earlierTrading: true });
});
afterAll(() => broker.stop());
beforeEach(() => {
  startWithFakeServices();
  vi.spyOn(Global.LogManager, 'WriteLog').mockReturnValue();
  Global.User.ExchangeAllowedVal = '1$2$8$16$13';
});

const client = () => broker.clients.find(({ userId }) => userId === 'AB1234')!;
const instruments = () => broker.market.quotes.map(({ instrument }) => instrument);

/** Each reply is a list: how its records are written and joined, and how the app reads them. */
const lists = {
  'a watch list': {
    records: () => instruments().map((instrument) => watchListRecord(instrument)),
    // Ten fields stand before the first record, the two given and eight empty ones, and "|" parts
    // the records as well.
    join: (records: string[]) => ['83=1', '36=9', ...Array<string>(8).fill(''), ...records].join('|'),
    read: (text: string) => readProfileScrips(text).scrips,
  },
  'a search': {
    records: () => instruments().map((instrument) => scripRecord(instrument)),
    join: (records: string[]) => records.join('#'),
    // A record that cannot be read adds nothing to the list, not even a gap.
    read: (text: string) => text.split('#').flatMap((record) => readScripRecord(record) ?? []),
  },
  'an order book': {
    records: () => broker.desk.orders.map((order) => orderRow(order)),
    join: (records: string[]) => records.join('$'),
    read: (text: string) => readRows(text, { fewest: fieldsOfRow, fileTag: 'test' }, orderBookRow),
  },
  holdings: {
    // Each is a row for either exchange and one for both.
    records: () => holdingRows(broker, client(), ['NSE', 'BSE']).split(/(?<=COMBINED[^$]*)\$/),
    // Puts back the "$" that the split took out. Only a "$" that ends a COMBINED row parts two
    // records; those between the rows of one record are still inside it.
    join: (records: string[]) => records.join('$'),
    read: (text: string) => readHoldings(text, 'test'),
  },
  'the shares at a depository': {
    records: () => depositoryRows(broker, client(), 'HDFC').split('$'),
    join: (records: string[]) => records.join('$'),
    read: (text: string) => readDepositoryHoldings(text, 'test'),
  },
};

describe.each(Object.entries(lists))('%s', (_name, { records, join, read }) => {
  it('reads the records beside a damaged one as if nothing had happened', () => {
    const { damage, below } = damager(3);
    const all = records();
    for (let round = 0; round < 150; round++) {
      // Leaves room for three records in a row: of 10, the start is drawn below 6, so the slice
      // stays inside the list. It needs more than four records.
      const start = below(all.length - 4);
      const [first, second, third] = all.slice(start, start + 3) as [string, string, string];
      const found = read(join([first, damage(second), third]));
      expect(found[0]).toEqual(read(join([first]))[0]);
      // Counted from the end, because the damaged record between may vanish or be read as
      // something else, which shifts the positions.
      expect(found.at(-1)).toEqual(read(join([third]))[0]);
    }
  });

  it('reads thousands of records', () => {
    const all = records();
    // Goes round the records until there are enough: of 12, index 12 takes the first again. The
    // readers must keep such repeats, or the count falls short.
    const many = Array.from({ length: 10_000 }, (_, index) => all[index % all.length]!);
    expect(read(join(many))).toHaveLength(10_000);
  });
});

it('a damaged login reply is read as far as it goes', () => {
  const [client] = broker.clients;
  const reply = loginReply(broker, client!, broker.sessions.start(client!, new Date()), '0');
  const { damage } = damager(4);
  // There is no expectation: the test fails only when reading or filling throws. Each round
  // damages the intact reply, so damage does not pile up.
  for (let round = 0; round < 500; round++) fn_FillUser(readLoginReply(damage(reply)));
});
