/*
 * Runs the channel against a practice broker and watches it from both ends. A test opens a
 * session, publishes requests on the bus as a screen would, and compares the records that collect
 * gathers from the topics with the messages that the broker has noted in streaming.requests.
 * Faults set on the broker refuse, silence, delay or damage what passes between them. Global and
 * its bus are shared by the tests, so the session is closed after each one, and a collector has to
 * stand before the event that it is to catch.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { messages } from '../../practice/masters/messages';
import type { Quote } from '../../practice/market/Market';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { newGuestUser } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled } from '@/testing/fakeServices';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { collect, publishPart } from '@/testing/topics';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { fn_InitializeTrading } from './fn_InitializeTrading';
import { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import type { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';

vi.setConfig({ testTimeout: 30_000 });

let broker: Broker;
let share: Quote;
let other: Quote;
beforeEach(async () => {
  // Prices move only when a test trades, which lets tests compare exact prices and even count
  // them.
  broker = await startBroker({ updatesPerSecond: 0 });
  share = broker.market.find('ASTERA', 1);
  other = broker.market.find('CALDERA', 1);
});
afterEach(() => closePracticeSession(broker));

const keyOf = ({ instrument }: Pick<Quote, 'instrument'>): fn_ScripKey =>
  Object.assign(new fn_ScripKey(), { MktSegId: instrument.segment, Token: instrument.token });

/**
 * Operation 1 subscribes and 2 releases, as in RequestStore.
 */
function ask(topic: 'MTLREQ' | 'LTLREQ' | 'INDEXINFOREQ', quotes: Quote[], OperationType = 1): void {
  const request = Object.assign(new fn_MultiTouchLineRequest(), {
    OperationType,
    ScripList: quotes.map(keyOf),
  });
  publishPart(topic, request);
}

function askDepth(quote: Quote, OperationType = 1): void {
  // Depth requests hold the key one level deeper, in ScripDet, by which RequestStore counts them.
  const Scrip = Object.assign(new fn_Scrip(), { ScripDet: keyOf(quote) });
  const request = { Scrip, OperationType, ByPassRequestStore: false };
  Global.pubsub.publish('B5REQ', Object.assign(new fn_BestFiveRequest(), request));
}

/**
 * The list is filtered anew at each call, so it can be asked again and again inside eventually.
 */
const requests = (code: string) => broker.streaming.requests.filter((request) => request.code === code);
/**
 * Each connection logs on once, with one of the two codes. Two sockets that were dropped and came
 * back therefore make four.
 */
const logons = () => requests('255').length + requests('101').length;
const texts = (notices: fn_OnlineResponse[]) => notices.map(({ MsgData }) => MsgData);
/**
 * Takes the newest price of this scrip, or undefined while there is none, which makes the
 * comparison fail and eventually try again.
 */
const priceOf = (prices: fn_MultiTouchLineResponse[], quote: Quote) =>
  prices.findLast((price) => price.Scrip?.Token === quote.instrument.token)?.LTP;
/**
 * The market counts in hundredths: 12345 becomes "123.45", the text in which the channel gives its
 * prices.
 */
const rupees = (quote: Quote) => (quote.last / 100).toFixed(2);

/** Trades until the new price has reached the screens. */
async function pricesArrive(quote = share): Promise<void> {
  // A trade made before the subscription has reached the broker may bring no price, so trading
  // goes on until something arrives. Then it stops: if it went on, quote.last would keep running
  // ahead of the price on its way and the two might never match.
  const prices = collect('MTLRES');
  await eventually(() => {
    if (prices.length === 0) broker.market.trade(quote, quote.last + quote.instrument.tick);
    expect(priceOf(prices, quote)).toBe(rupees(quote));
  });
}

/**
 * MULTIQC decides whether prices have a connection of their own. The tests below run for both
 * cases, and what differs is the number of sockets and the notices after a loss.
 */
const setUps = [
  { name: 'one server', user: { MULTIQC: '' }, sockets: 1, dropped: ['Socket disconnected'] },
  {
    name: 'a broadcast server of its own',
    user: { MULTIQC: 'ON' },
    sockets: 2,
    dropped: [messages.ZQML100, messages.ZQML101],
  },
];

describe.each(setUps)('with $name', ({ user, sockets, dropped }) => {
  it.each(['OFF', 'ON'])('streams what is subscribed, requests compressed: %s', async (mode) => {
    openPracticeSession(broker, { user, configuration: { CONST_VAL_COMPRESSION_REQUEST: mode } });
    await connected(broker, sockets);
    const [prices, depths, indices] = [collect('MTLRES'), collect('B5RES'), collect('INDEXINFORES')];
    ask('MTLREQ', [share]);
    ask('LTLREQ', [other]);
    askDepth(other);
    // An index is asked for by segment and token alone, so this stands in for a full quote.
    ask('INDEXINFOREQ', [{ instrument: { segment: 1, token: '26000' } } as Quote]);
    // MTLREQ and LTLREQ are both answered on MTLRES, so the two prices are told apart by their
    // tokens.
    await eventually(() => {
      expect([priceOf(prices, share), priceOf(prices, other)]).toEqual([rupees(share), rupees(other)]);
      expect(depths.at(-1)?.BestFiveData[0]?.sBid).toBe((other.bids[0]!.price / 100).toFixed(2));
      expect(indices.at(-1)).toMatchObject({ IndexValue: '24709.00', Scrip: { Token: '26000' } });
    });
    // The replies above could be answers to the requests; a price after a new trade shows that the
    // stream runs.
    await pricesArrive();
  });

  it('gets a dropped connection and its subscriptions back', async () => {
    openPracticeSession(broker, { user });
    ask('MTLREQ', [share]);
    await pricesArrive();
    await connected(broker, sockets);
    const notices = collect('OLRES');
    broker.streaming.drop();
    // One logon for each socket at the start and one more after the drop.
    await eventually(() => expect(logons()).toBe(2 * sockets));
    // The test has not asked again, so a price can come only if the channel has renewed the
    // subscription itself.
    await pricesArrive();
    expect(texts(notices)).toEqual(expect.arrayContaining(dropped));
  });

  it('asks again on a new day for what has not traded since', async () => {
    openPracticeSession(broker, { user });
    ask('MTLREQ', [share]);
    await pricesArrive();
    // The close is changed without a trade, so nothing is pushed. Only the answer to a new request
    // can bring it, as 100000 / 100 = 1000.
    share.close = 100_000;
    const prices = collect('MTLRES');
    Global.pubsub.publish('NewDay');
    await eventually(() => expect(Number(prices.at(-1)?.ClosePrice)).toBe(1000));
  });

  it('polls the prices when no attempt brings the connection back', async () => {
    const quickEnd = { SOCKET_RECONNECTION_TIME_VALUE: '10', SOCKET_RECONNECTION_RETRY_COUNT: '2' };
    openPracticeSession(broker, { user });
    ask('MTLREQ', [share]);
    ask('LTLREQ', [other]);
    await pricesArrive();
    await connected(broker, sockets);
    // The short limits are set once the connection stands, so the first one is made under the
    // usual limits.
    Object.assign(Global.dConfigMaster, quickEnd);
    broker.streaming.faults.refusing = true;
    // The connection that carries the prices is dropped: the broadcast one where there are two,
    // else the only one.
    broker.streaming.drop(sockets === 2 ? 'broadcast' : 'interactive');
    // LoginMode is 1 once the channel has given up streaming, and 2 while it streams.
    await eventually(() => expect(Global.User.LoginMode).toBe(1));
    await pricesArrive();
    await pricesArrive(other);
    // With two servers the connection for orders is not affected, which leaves 1; with one server
    // 0 are left.
    await connected(broker, sockets - 1);
  });

  it('closes when the network goes and connects at once when it returns', async () => {
    // A minute is longer than the test may take, so a connection that comes back in time has not
    // waited for the next regular attempt.
    openPracticeSession(broker, { user, configuration: { SOCKET_RECONNECTION_TIME_VALUE: '60000' } });
    ask('MTLREQ', [share]);
    await pricesArrive();
    const notices = collect('OLRES');
    // The argument is worked out before the call, so ViewGlobal already has the new state when
    // subscribers hear of it.
    Global.pubsub.publish('NW:SWITCH', (ViewGlobal.isNetworkAvailable = false));
    await connected(broker, 0);
    Global.pubsub.publish('NW:SWITCH', (ViewGlobal.isNetworkAvailable = true));
    await connected(broker, sockets);
    await pricesArrive();
    // The app closed the connection itself, so this is not reported as a loss.
    expect(texts(notices)).not.toContain(dropped[0]);
  });

  it('connects at once when the app comes back to the front', async () => {
    openPracticeSession(broker, { user, configuration: { SOCKET_RECONNECTION_TIME_VALUE: '60000' } });
    await connected(broker, sockets);
    const notices = collect('OLRES');
    broker.streaming.drop();
    // The app has to know of the loss before it is brought to the front, or it might find nothing
    // to repair.
    await eventually(() => expect(texts(notices)).toEqual(expect.arrayContaining(dropped)));
    Global.pubsub.publish('APPRESUME_SOCKETCHECK');
    await eventually(() => expect(logons()).toBe(2 * sockets));
  });

  it('ends with the session and starts again with the next one', async () => {
    openPracticeSession(broker, { user });
    ask('MTLREQ', [share]);
    await connected(broker, sockets);
    const { QCToken } = Global.User;
    // The token goes before the messages, so whoever hears them already finds the session ended.
    Global.User.QCToken = '';
    Global.pubsub.publish('SOCKETDISCONNECT');
    Global.pubsub.publish('StopAutoRefresh');
    await connected(broker, 0);

    Object.assign(Global.User, { QCToken, LoginMode: 2 });
    // Emptied so that the counts below hold the second session alone.
    broker.streaming.requests.length = 0;
    fn_InitializeTrading();
    await connected(broker, sockets);
    ask('MTLREQ', [other]);
    await pricesArrive(other);
    expect(logons()).toBe(sockets);
    // Only the new scrip may be asked for: a subscription to the first one would mean that the old
    // session's list had survived.
    expect(requests('206').map(({ text }) => text)).toEqual([
      expect.stringContaining(`|1=1$7=${other.instrument.token}|230=1`),
    ]);
  });
});

it('prices from a server of their own go on when the connection for orders is given up', async () => {
  // No further attempts and no automatic refresh, so the loss is final at once and polling cannot
  // be the source of the prices.
  const configuration = { AUTOREFRESH_ONOFF_STATUS: 'OFF', SOCKET_RECONNECTION_RETRY_COUNT: '0' };
  openPracticeSession(broker, { user: { MULTIQC: 'ON' }, configuration });
  await connected(broker, 2);
  const givenUp = collect('StartAutoRefresh');
  broker.streaming.drop('interactive');
  await eventually(() => expect(givenUp).toEqual(['Interactive']));
  // Asked for only after the connection for orders is gone, so the request has to go out on the
  // other one.
  ask('MTLREQ', [share]);
  await pricesArrive();
  expect(requests('206')).toHaveLength(1);
});

it('asks for a scrip once, however many screens show it, and serves later ones at once', async () => {
  openPracticeSession(broker);
  await connected(broker, 1);
  ask('MTLREQ', [share]);
  await pricesArrive();
  const served = collect('MTLRES');
  // The broker hears of the second scrip alone; the first is served from the kept reply.
  ask('MTLREQ', [share, other]);
  await eventually(() => expect(priceOf(served, other)).toBe(rupees(other)));
  expect(priceOf(served, share)).toBe(rupees(share));
  // Two requests hold the share, so this release leaves one and sends nothing. The next one frees
  // both scrips, in a single message.
  ask('MTLREQ', [share], 2);
  ask('MTLREQ', [share, other], 2);
  const { token } = share.instrument;
  await eventually(() =>
    expect(requests('206').map(({ text }) => text.split('|').slice(1).join('|'))).toEqual([
      `1=1$7=${token}|230=1`,
      `1=1$7=${other.instrument.token}|230=1`,
      `1=1$7=${token}|1=1$7=${other.instrument.token}|230=2`,
    ]),
  );
});

it('tries again when the first connection fails or nobody answers whether the session stands', async () => {
  broker.streaming.faults.refusing = true;
  const configuration = { SOCKET_RECONNECTION_TIME_VALUE: '30' };
  // Nobody answers the session check here, and the broker refuses connections as well, so both
  // obstacles are there from the start.
  openPracticeSession(broker, { answersSessionCheck: false, configuration });
  const checks = collect('CheckSessionValidity');
  ask('MTLREQ', [share]);
  // A second check shows that the channel does not wait for ever for the answer to the first.
  await eventually(() => expect(checks.length).toBeGreaterThan(1));
  broker.streaming.faults.refusing = false;
  // From here on each check is answered at once, and the next attempt can go through.
  Global.pubsub.subscribe('CheckSessionValidity', () => Global.pubsub.publish('CheckSessionComplete'));
  await pricesArrive();
  expect(Global.User.LoginMode).toBe(2);
});

it('a session check that is answered when the network has gone connects nothing', async () => {
  openPracticeSession(broker, { answersSessionCheck: false });
  await connected(broker, 1);
  const checks = collect('CheckSessionValidity');
  broker.streaming.drop();
  await eventually(() => expect(checks).not.toHaveLength(0));
  // The network goes while the check is still open; its answer comes too late and must not lead to
  // a connection.
  Global.pubsub.publish('NW:SWITCH', (ViewGlobal.isNetworkAvailable = false));
  Global.pubsub.publish('CheckSessionComplete');
  // Time for a wrong connection to show itself, since the count below is right from the start.
  await settled(100);
  expect(logons()).toBe(1);
});

it('an attempt that hangs is given up for the next one', async () => {
  openPracticeSession(broker);
  await connected(broker, 1);
  // One attempt is to hang. The second logon can therefore come only from the attempt after it.
  broker.streaming.faults.hanging = 1;
  broker.streaming.drop();
  await eventually(() => expect(requests('255')).toHaveLength(2));
  // The fault has been used up, so an attempt really did hang.
  expect(broker.streaming.faults.hanging).toBe(0);
});

it('ends a dead connection at once, and does not speak of it in the next session', async () => {
  openPracticeSession(broker);
  await connected(broker, 1);
  const [dead] = broker.streaming.connections;
  // The broker's end stops reading, so the app gets no answer when it closes the connection.
  dead!.socket.pause();
  const notices = collect('OLRES');
  Global.pubsub.publish('SocketReconnect');
  await eventually(() => expect(requests('255')).toHaveLength(2));
  expect(texts(notices)).toContain('Socket disconnected');
  // A paused socket would not end by itself, so it is cut off before the broker is closed.
  dead!.socket.terminate();
});

it('a log-off by the server is told with its reason and ends all attempts', async () => {
  // Attempts would come every 10 milliseconds, so the pause of 100 below is long enough to notice
  // one.
  const configuration = { SOCKET_RECONNECTION_TIME_VALUE: '10' };
  const { client } = openPracticeSession(broker, { user: { MULTIQC: 'ON' }, configuration });
  await connected(broker, 2);
  const told = collect('OLRES');
  // The reason, 7, comes back as the text of the notice. The broadcast connection is left alone,
  // hence the 1 below.
  broker.streaming.logOff(client, 7, 'interactive');
  await eventually(() =>
    expect(told).toContainEqual(expect.objectContaining({ MsgCode: '109', MsgData: '7' })),
  );
  await connected(broker, 1);
  // Several times as long as an attempt would take to come.
  await settled(100);
  expect(requests('255')).toHaveLength(1);
});

it('a client who comes back after a log-off that left the session standing stays connected again', async () => {
  const { client } = openPracticeSession(broker);
  await connected(broker, 1);
  broker.streaming.logOff(client, 11);
  await connected(broker, 0);
  Global.pubsub.publish('APPRESUME_SOCKETCHECK');
  await connected(broker, 1);
  broker.streaming.drop();
  // The logons are the first one, the one after coming back, and the one after the drop, which
  // shows that attempts are made again.
  await eventually(() => expect(requests('255')).toHaveLength(3));
});

it('frames arrive late, split, joined and damaged, and only the damaged ones are lost', async () => {
  openPracticeSession(broker);
  ask('MTLREQ', [share]);
  await pricesArrive();
  // On a busy machine several trades were needed, whose prices are still on their way through the bus.
  await settled();
  const { faults } = broker.streaming;
  // Set after the first price, so the logon and the subscription pass undisturbed.
  Object.assign(faults, { fragmenting: true, delay: 2 });
  const prices = collect('MTLRES');
  for (let count = 1; count <= 40; count++) {
    // With its depth a price fills a frame that is worth compressing.
    if (count === 17) askDepth(share);
    // Hits the trades 4, 12, 20, 28 and 36. The last one, 40, arrives whole, so its price can be
    // waited for.
    if (count % 8 === 4) faults.damaged = 1;
    broker.market.trade(share, share.last + 5);
    await settled(2);
  }
  await eventually(() => expect(priceOf(prices, share)).toBe(rupees(share)));
  // The record shows its last price before the bus has delivered it.
  await settled();
  // 40 trades less the 5 damaged frames make 35 prices: each other frame has to arrive, and none
  // twice.
  expect(prices).toHaveLength(40 - 5);
});

it('comes back when the broker has taken it for lost', async () => {
  // Set before the session opens, so that the connection soon counts as silent and the broker ends
  // it.
  broker.streaming.longestSilence = 20;
  openPracticeSession(broker);
  await eventually(() => expect(logons()).toBeGreaterThan(1));
});

it('keeps the interactive connection alive, and tells when the app sleeps and wakes', async () => {
  openPracticeSession(broker, { user: { MULTIQC: 'ON' }, configuration: { KEEPALIVE_TIMER_VALUE: '20' } });
  await connected(broker, 2);
  Global.pubsub.publish('APPSUSPEND');
  Global.pubsub.publish('APPRESUME');
  await eventually(() => expect(requests('1000').length).toBeGreaterThan(2));
  // The set folds equal messages into one, so a single entry means that each one went over the
  // interactive connection with the client's token.
  expect(new Set(requests('1000').map(({ kind, text }) => `${kind} ${text}`))).toEqual(
    new Set([`interactive 4=${Global.User.QCToken}`]),
  );
  // Sleeping is told as 1 and waking as 2, in this order, on the broadcast connection.
  await eventually(() =>
    expect(requests('106')).toEqual(
      ['1', '2'].map((state) => ({ kind: 'broadcast', code: '106', text: `230=${state}` })),
    ),
  );
});

it('a client without streaming gets prices and the state of the markets through the web service', async () => {
  openPracticeSession(broker, { user: { StreamingAllowed: false } });
  const statuses = collect('MKTSTATUSRES');
  const prices = collect('MTLRES');
  ask('MTLREQ', [share]);
  await eventually(() => expect(priceOf(prices, share)).toBe(rupees(share)));
  await eventually(() => expect(statuses).toEqual([expect.objectContaining({ ResponseFlag: 1 })]));
  await pricesArrive();
  // A second status shows that the state of the markets is asked for repeatedly and not just at
  // the start.
  await eventually(() => expect(statuses.length).toBeGreaterThan(1));
  expect(broker.streaming.connections.size).toBe(0);
});

it('a client whose prices come once only is told that they stand still', async () => {
  openPracticeSession(broker, {
    user: { StreamingAllowed: false },
    configuration: { AUTOREFRESH_ONOFF_STATUS: 'OFF' },
  });
  const live = collect('LiveData');
  Global.pubsub.publish('SocketReconnect');
  // The exact list also shows that the state is told once and not repeated.
  await eventually(() => expect(live).toEqual([{ prices: false, orders: true }]));
});

describe('a server that stands and says nothing', () => {
  it.each([
    ['prices and order updates', 'OFF'],
    ['prices, and with it the one for order updates', 'ON'],
  ])('is left for a new connection for %s once the app is back from a pause', async (_what, MULTIQC) => {
    openPracticeSession(broker, { user: { MULTIQC } });
    await connected(broker, MULTIQC === 'ON' ? 2 : 1);
    ask('MTLREQ', [share]);
    await pricesArrive();
    const live = collect('LiveData');
    // The connection stays open, so nothing but the missing answer can show that the server is
    // dead.
    broker.streaming.faults.silent = true;
    Global.pubsub.publish('APPRESUME_SOCKETCHECK');
    // Both are reported as not live, even where orders have a connection of their own.
    await eventually(() => expect(live).toContainEqual({ prices: false, orders: false }));
    broker.streaming.faults.silent = false;
    await pricesArrive();
  });

  it('leads to polling, however often it takes a connection', async () => {
    const configuration = { SOCKET_RECONNECTION_TIME_VALUE: '20', SOCKET_RECONNECTION_RETRY_COUNT: '3' };
    broker.streaming.faults.silent = true;
    openPracticeSession(broker, { configuration });
    // Connections come and go faster than the 20 milliseconds between attempts. If a mere
    // connection started the count of attempts again, the channel would never give up.
    const dropping = setInterval(() => broker.streaming.drop(), 10);
    ask('MTLREQ', [share]);
    await eventually(() => expect(Global.User.LoginMode).toBe(1));
    await pricesArrive();
    clearInterval(dropping);
  });
});

it('asks for prices again only when the last answer has come', async () => {
  openPracticeSession(broker, { user: { StreamingAllowed: false } });
  ask('MTLREQ', [share]);
  await pricesArrive();
  const asked = vi.spyOn(broker.faults, 'next');
  // This answer takes longer than the whole test, so the question stays open while the calls are
  // counted.
  broker.faults.plan('ProcessCommRequest', 'late', { milliseconds: 60_000 });
  await eventually(() => expect(asked).toHaveBeenCalled());
  // Several times as long as the next question would take to come.
  await settled(200);
  // The prices, and the state of the markets.
  expect(asked.mock.calls.length).toBeLessThanOrEqual(2);
});

it('takes no price any more that it had asked for before prices were pushed', async () => {
  const configuration = { SOCKET_RECONNECTION_TIME_VALUE: '10', SOCKET_RECONNECTION_RETRY_COUNT: '2' };
  broker.streaming.faults.refusing = true;
  openPracticeSession(broker, { configuration });
  ask('MTLREQ', [share]);
  await eventually(() => expect(Global.User.LoginMode).toBe(1));
  await pricesArrive();
  const asked = vi.spyOn(broker.faults, 'next');
  // The prices, and the state of the markets.
  const answers = [1, 2].map(() => broker.faults.hold('ProcessCommRequest'));
  // Both questions have to be on their way, with their answers held back, before streaming
  // returns.
  await eventually(() => expect(asked).toHaveBeenCalledTimes(2));
  broker.streaming.faults.refusing = false;
  Global.pubsub.publish('APPRESUME_SOCKETCHECK');
  await eventually(() => expect(Global.User.LoginMode).toBe(2));
  await pricesArrive();
  const prices = collect('MTLRES');
  // Of several trades the last may come late.
  await eventually(async () => {
    // Passes once 100 milliseconds have gone by without a new price, so that no pushed price is
    // taken for a late answer.
    const heard = prices.length;
    await settled(100);
    expect(prices).toHaveLength(heard);
  });
  // Emptied just before the held answers are let go, so whatever is found afterwards comes from
  // them.
  prices.length = 0;
  answers.forEach((answer) => answer());
  await settled(100);
  expect(prices).toEqual([]);
});

it.each([
  ['reaches the client who sent it', false, 1],
  ['never reaches the next client on the device', true, 0],
])('an answer to an order %s', async (_name, hasChanged, heard) => {
  openPracticeSession(broker);
  await connected(broker, 1);
  // The state of the markets is asked for first.
  await eventually(() => expect(broker.calls).toContain('ProcessCommRequest'));
  // Holds the next call of this name, which is the order, as the one for the markets has been made
  // by now.
  const answer = broker.faults.hold('ProcessCommRequest');
  const notices = collect('OLRES');
  Global.pubsub.publish('OEREQ', Object.assign(new fn_OrderEntryRequest(), { ClientOrderNumber: 7 }));
  // The order has to leave under the first client, before another takes over.
  await settled(50);
  // The whole user is replaced, token included, as when somebody else logs in on the device.
  if (hasChanged) Global.User = Object.assign(newGuestUser(), { QCToken: 'next' });
  answer();
  // Where no notice is expected, the check below would pass at once, so a wrong one gets time to
  // arrive first.
  await settled(200);
  await eventually(() => expect(notices.filter(({ MsgCode }) => MsgCode === '121')).toHaveLength(heard));
});
