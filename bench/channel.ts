/*
 * Measures what it costs to bring price records from received bytes to the subscriber of their
 * topic. Frames are built ahead, so that the timed passes hold only reading, dispatch and the
 * hand-overs that the replaced setTimeout has queued. The same records as JSON serve as the
 * yardstick, and passes over 100 and 2,000 scrips show whether the cost grows with their number. A
 * last pass of a million deliveries compares the heap before and after.
 */
import { fn_QCSocketParser } from '@/channel/codecs/fn_QCSocketParser';
import { dispatch, type Receiver } from '@/channel/socket/dispatch';
import { FrameReader } from '@/channel/socket/FrameReader';
import { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { TopicBus } from '@/core/TopicBus';
import { frameOf } from '../practice/streaming/frames';
import { costsOf, heapInUse, tell } from './measure';

/**
 * Throws its second argument, or the only one it gets, so it serves both a call with a source
 * first and one with the error alone.
 */
const rethrow = (_source: unknown, error = _source) => {
  throw error;
};
Global.User = new fn_User();
Global.pubsub = new TopicBus(rethrow);
let delivered = 0;
Global.pubsub.subscribe('MTLRES', () => delivered++);

/** The hand-overs on the way to a screen wait for timers; here they run at once, so that only work counts. */
const due: (() => void)[] = [];
globalThis.setTimeout = ((call: () => void) => due.push(call)) as never;

const socket: Receiver = {
  QCParser: new fn_QCSocketParser(),
  SocketChannelId: 'Interactive',
  isFirstMktStatusResponse: true,
  loggedOff: () => undefined,
};
const frames = new FrameReader(rethrow);

/** From received bytes to the subscriber of the topic. */
function deliver(bytes: Uint8Array): void {
  for (const text of frames.DefragPacket(bytes)) dispatch(text, socket);
  // A hand-over may queue another while it runs. The loop takes that one too, so no work of this
  // frame is timed with the next.
  for (let call = due.shift(); call; call = due.shift()) call();
}

/** A touchline reply as the server sends it; `change` moves its prices, quantities and times. */
function touchline(token: number, change: number): string {
  // Token 1000 gives 729,000 at change 0 and 729,035 at change 1; the remainder keeps prices from
  // 10,000 to 909,999.
  const price = 10_000 + ((token * 7919 + change * 35) % 900_000);
  const time = `2026-03-12 1015${String((token + change) % 60).padStart(2, '0')}`;
  return [
    `63=JX3.0|64=209|65=318|66=10:15:30|1=1|7=${token}|74=${time}|399=100|8=${price}|54=1.25`,
    `9=${1 + (change % 500)}|73=${time}|2=${200 + change}|3=${price - 5}|5=${150 + change}|6=${price + 5}`,
    `79=${token * 1033 + change}|76=${price - 130}|80=${price - 20}|393=1.30|75=${price - 100}`,
    `77=${price + 200}|78=${price - 300}|88=0|81=${token * 977}|82=${token * 877}|93=${price + 9000}`,
    `94=${price - 9000}|380=${price / 200}-${price / 50}`,
  ].join('|');
}

const perFrame = 10;

/** So many replies about each scrip, all different. */
function framesFor(scrips: number, replies: number, firstChange = 0): Uint8Array[] {
  return Array.from({ length: (scrips * replies) / perFrame }, (_, frame) => {
    const messages = Array.from({ length: perFrame }, (_, place) => {
      const index = frame * perFrame + place;
      // All scrips get a reply before any gets its next: with 100 scrips, index 250 is token 1050
      // at change 2.
      return touchline(1000 + (index % scrips), firstChange + Math.floor(index / scrips));
    });
    return new Uint8Array(frameOf(messages, false));
  });
}

const [few, many, records] = [100, 2000, 20_000];
const ofFew = framesFor(few, records / few);
const ofMany = framesFor(many, records / many);
const asJSON = ofMany
  .flatMap((bytes) => frames.DefragPacket(bytes))
  .map((text) => JSON.stringify(socket.QCParser.ProcessMultiTouchLineResponse(text)));
const cost = costsOf({
  few: () => ofFew.forEach(deliver),
  many: () => ofMany.forEach(deliver),
  JSON: () => asJSON.forEach((text) => JSON.parse(text)),
});

const heapAfterFirst = heapInUse();
delivered = 0;
// The subscriber counts, not the sender, so the loop ends only after a million have arrived. Each
// step makes its frames anew and keeps none, so that they do not weigh on the heap.
for (let change = 0; delivered < 1_000_000; change++) framesFor(many, 1, change).forEach(deliver);
const heapAfterAll = heapInUse();

tell('Prices delivered, against JSON.parse on the same records', cost.many / cost.JSON, 1);
tell('Cost of a price with 2,000 scrips subscribed, against 100', cost.many / cost.few, 1.5);
tell('Heap after a million prices, against the first pass', heapAfterAll / heapAfterFirst, 1.2);
