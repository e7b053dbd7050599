/*
 * Checks under fake timers when and how often messages reach their topics: market statuses keep
 * their order across two sockets, and a repeated notice is given once.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { fn_QCSocketParser } from './codecs/fn_QCSocketParser';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { ResponseStore } from './ResponseStore';
import { dispatch, type Receiver } from './socket/dispatch';

beforeEach(() => {
  startWithFakeServices();
  ResponseStore.ClearStore();
  // One minute before midnight, so that a step of 60 seconds reaches the next day.
  vi.useFakeTimers({ now: new Date(2027, 0, 4, 23, 59) });
});
afterEach(() => void vi.useRealTimers());

const socket = (): Receiver => ({
  QCParser: new fn_QCSocketParser(),
  SocketChannelId: 'Interactive',
  isFirstMktStatusResponse: true,
  loggedOff: () => undefined,
});

it("gives the markets' status in the order in which it came, though the first one has to wait and the clock is set", () => {
  const given = collect('MKTSTATUSRES');
  const [one, other] = [socket(), socket()];
  // Two messages in one frame; only the one with code 110 shows up on the topic.
  dispatch('63=JX3.0|64=102|70=1|63=JX3.0|64=110|1=1', one);
  dispatch('63=JX3.0|64=110|1=2|', one);
  // Moves the clock back without running timers. The three waiting statuses still come between
  // 4901 and 5101 ms of timer time.
  vi.setSystemTime(new Date(2027, 0, 4, 22));
  dispatch('63=JX3.0|64=110|1=3', one);
  dispatch('63=JX3.0|64=110|1=4', other);
  const segments = () => given.map(({ ResponseString }) => ResponseString.at(-1)).join('');
  vi.advanceTimersByTime(1001);
  expect(segments()).toBe('1');
  vi.advanceTimersByTime(3900);
  expect(segments()).toBe('1');
  vi.advanceTimersByTime(200);
  expect(segments()).toBe('1234');
});

it('gives a message once, until the day or the session changes', () => {
  const given = collect('OLRES');
  const tell = (MsgData: string, MsgTime = '09:15:00') => {
    ResponseStore.SendOnlineResponse(Object.assign(new fn_OnlineResponse(), { MsgData, MsgTime }));
    vi.advanceTimersByTime(1);
    return given.length;
  };
  // The counts are running totals: different spacing makes no new message, another time does.
  expect([tell('Order placed'), tell('Order  placed '), tell('Order placed', '09:15:01')]).toEqual([1, 1, 2]);
  vi.advanceTimersByTime(60_000);
  expect([tell('Order placed'), tell('Order placed')]).toEqual([3, 3]);
  // Forgets what was given, so the same text counts as new on the same day.
  ResponseStore.ClearStore();
  expect(tell('Order placed')).toBe(4);
});
