/*
 * Runs watchDay on fake time and counts what it publishes. The device starts at 22:00, which is
 * also the login time, and the broker's clock at 23:58. marketOpens only sets a flag, so time must
 * run on to the next look before anything is told.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { Global } from './Global';
import { marketOpens, watchDay } from './newDay';

let news: unknown[];
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 2, 30, 22) });
  startWithFakeServices();
  Global.User.HarnMgrDate = new Date(2027, 2, 30, 23, 58);
  Global.User.loggedInAt = Date.now();
  news = collect('NewDay');
  watchDay();
});
afterEach(() => void vi.useRealTimers());

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);

it("tells of the broker's new day once, and again after a market has opened", async () => {
  await vi.advanceTimersByTimeAsync(119_000);
  expect(news).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(600_000);
  expect(news).toHaveLength(1);
  await minutes(60);
  marketOpens();
  marketOpens();
  // By the look at 23:12 the news told at 22:02 is over an hour old, so NewDay comes again; both
  // calls set the same flag, hence one message.
  await minutes(10);
  expect(news).toHaveLength(2);
});

it('asks nobody to read again what he has read within the hour before a market opens', async () => {
  const openings = collect('MarketOpened');
  const told = () => [news.length, openings.length];
  Global.User.HarnMgrDate = new Date(2027, 2, 30, 8);
  const opens = async () => {
    marketOpens();
    await minutes(2);
  };
  // The looks that count come at 22:56, within an hour of the login, at 23:13, past it, and at
  // 23:30, within an hour of the NewDay just told.
  await minutes(55);
  await opens();
  expect(told()).toEqual([0, 1]);
  await minutes(15);
  await opens();
  expect(told()).toEqual([1, 1]);
  await minutes(15);
  await opens();
  expect(told()).toEqual([1, 2]);
});

it('tells at once when the app wakes on another day', async () => {
  // Moves the clock without firing the interval, so the look comes from APPRESUME.
  vi.setSystemTime(new Date(2027, 2, 31, 7));
  Global.pubsub.publish('APPRESUME');
  await vi.advanceTimersByTimeAsync(10);
  expect(news).toHaveLength(1);
});
