/*
 * Checks that the combined signal aborts with its owner or when its time is up, whichever comes
 * first.
 */
import { expect, it } from 'vitest';
import { settled } from '@/testing/fakeServices';
import { signalWithin } from './signalWithin';

it('ends with its owner, also with one that has ended already, and at the latest after its time', async () => {
  const owner = new AbortController();
  const signal = signalWithin(60_000, owner.signal);
  expect(signal.aborted).toBe(false);
  owner.abort();
  expect(signal.aborted).toBe(true);
  // An aborted signal fires no further event, so this case rests on the check of its aborted flag.
  expect(signalWithin(60_000, owner.signal).aborted).toBe(true);

  const [alone, owned] = [signalWithin(5), signalWithin(5, new AbortController().signal)];
  await settled(50);
  expect([alone.aborted, owned.aborted]).toEqual([true, true]);
});
