/*
 * Checks that damaged input does limited harm, first in FrameReader, which cuts a byte stream into
 * messages, then in dispatch, which turns messages into published records. The stream tests
 * compare the texts read with those framed; the last test collects what would go to the screens
 * and searches it for bad numbers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../../practice/broker';
import { frameOf } from '../../../practice/streaming/frames';
import {
  depth,
  indexValue,
  lastPrice,
  marketStatus,
  touchLine,
} from '../../../practice/streaming/marketMessages';
import { orderMessages } from '../../../practice/streaming/orderMessages';
import { damager } from '@/testing/damage';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_QCSocketParser } from '../codecs/fn_QCSocketParser';
import { WorkerHelper } from '../WorkerHelper';
import { dispatch } from './dispatch';
import { FrameReader } from './FrameReader';

it('a damaged frame costs itself and at most one beside it, wherever deliveries are cut', () => {
  const { below, damage } = damager(1);
  const damaged = 3;
  for (let round = 0; round < 300; round++) {
    const texts = Array.from(
      { length: 8 },
      (_, index) => `63=JX3.0|64=209|7=${index}|${'8'.repeat(below(300))}`,
    );
    // In latin1 one character stands for one byte, so a frame can be damaged as a string and
    // turned back into bytes unchanged.
    const frames = texts.map((text) => frameOf([text], below(2) === 0).toString('latin1'));
    frames[damaged] = damage(frames[damaged]!);
    const stream = Buffer.from(frames.join(''), 'latin1');
    const reader = new FrameReader(() => undefined);
    const read: string[] = [];
    // The 1 added below keeps a delivery from being empty, so the loop moves on even when below
    // gives 0.
    for (let start = 0; start < stream.length;) {
      const end = start + 1 + below(250);
      read.push(...reader.DefragPacket(Uint8Array.from(stream.subarray(start, end))));
      start = end;
    }
    // Leaves out the damaged frame itself: with frame 3 damaged, only nothing, frame 2 or frame 4
    // may be missing. Frame 2 is at risk because the reader accepts a frame only if a header seems
    // to follow it.
    const lost = texts.flatMap((text, index) => (index === damaged || read.includes(text) ? [] : index));
    expect([[], [damaged - 1], [damaged + 1]]).toContainEqual(lost);
  }
});

it('a stream of megabytes may come in one delivery', () => {
  const texts = Array.from(
    { length: 15_000 },
    (_, index) => `63=JX3.0|64=209|65=100|7=${index}|${'8=1|'.repeat(20)}`,
  );
  // Each text has over 100 characters, so the 15,000 frames make more than 1.5 million bytes.
  const stream = Buffer.concat(texts.map((text) => frameOf([text], false)));
  expect(new FrameReader(vi.fn()).DefragPacket(stream)).toEqual(texts);
});

let broker: Broker;
// This holds for the tests above as well, since a hook at the top level of a file runs before each
// of its tests.
beforeEach(async () => {
  startWithFakeServices();
  broker = await startBroker({ updatesPerSecond: 0, earlierTrading: true });
});
afterEach(() => broker.stop());

it('a damaged message never throws, and no price on the screens is other than a number', () => {
  const now = new Date();
  const { market, desk } = broker;
  const published: [topic: string, record: unknown][] = [];
  vi.spyOn(WorkerHelper, 'SendMessageToUI').mockImplementation((...given) => void published.push(given));
  const channel = {
    QCParser: new fn_QCSocketParser(),
    SocketChannelId: 'IQC',
    isFirstMktStatusResponse: false,
    loggedOff: vi.fn(),
  };
  const messages = [
    ...market.quotes
      .slice(0, 3)
      .flatMap((quote) => [touchLine, lastPrice, depth].map((write) => write(quote, now))),
    indexValue(market.indexQuotes[0]!, now),
    marketStatus([1, 2], true, now),
    ...desk.orders.slice(0, 5).flatMap((order) => orderMessages('accepted', order)),
  ];
  const { damage } = damager(2);
  for (const message of messages) {
    for (let round = 0; round < 100; round++) dispatch(damage(message), channel);
  }
  const prices = published.filter(([topic]) => topic !== 'OLRES');
  // Without this lower bound the next check would also pass if every damaged message were dropped.
  expect(prices.length).toBeGreaterThan(300);
  expect(JSON.stringify(prices)).not.toMatch(/NaN|Infinity|undefined|\[object/);
});
