import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { eventually } from '@/testing/fakeServices';
import { lastAlert, startTrading } from '@/testing/orderForm';
import { instruct, isLocked, type Outcome, reasonToWait } from './instruct';
import type { Answer } from './request';
import { endSession } from './session';

beforeEach(() => void startTrading());
afterEach(endSession);

function later<Value>() {
  let resolve!: (value: Value) => void;
  const promise = new Promise<Value>((settle) => (resolve = settle));
  return { promise, resolve };
}

/** Sends a withdrawal; what it comes to is given later. */
function withdraw(terms: Partial<Parameters<typeof instruct>[0]> = {}) {
  const settled = later<Answer | undefined>();
  const send = vi.fn(() => settled.promise);
  const outcome = instruct({
    ...{ lock: 'withdrawal', name: 'withdrawal of ₹5.00', place: 'in the list', title: 'Money' },
    ...{ send, readPlace: () => Promise.resolve(true) },
    ...terms,
  });
  return { outcome, send, answer: settled.resolve };
}

const taken: Answer = { reply: { ResponseStatus: true, ResponseString: 'Requested' } };
const unanswered: Answer = { failure: 'unanswered' };

it('is sent once, from the question on until its answer, and its form shows the outcome', async () => {
  const shown: Outcome[] = [];
  const yes = later<boolean>();
  const first = withdraw({ isSure: () => yes.promise, show: (outcome) => void shown.push(outcome) });
  const second = withdraw();
  expect(await second.outcome).toBeUndefined();
  yes.resolve(true);
  await eventually(() => expect(reasonToWait('withdrawal')).toBe('Your withdrawal of ₹5.00 is on its way.'));
  expect(await withdraw().outcome).toBeUndefined();
  first.answer(taken);
  expect(await first.outcome).toMatchObject({ state: 'taken' });
  expect([first.send.mock.calls.length, second.send.mock.calls.length, shown.length]).toEqual([1, 0, 1]);
  await eventually(() => expect(isLocked('withdrawal')).toBe(false));
});

it('is not sent after a no, which locks nothing', async () => {
  const { outcome, send } = withdraw({ isSure: () => Promise.resolve(false) });
  expect(await outcome).toBeUndefined();
  expect([send.mock.calls.length, isLocked('withdrawal')]).toEqual([0, false]);
});

it('tells by a message that names it when its form was left', async () => {
  const form = new AbortController();
  const show = vi.fn();
  const { outcome, answer } = withdraw({ form: form.signal, show });
  form.abort();
  answer(taken);
  await outcome;
  expect(lastAlert()).toBe('Your withdrawal of ₹5.00: Requested');
  expect(show).not.toHaveBeenCalled();
});

it('stays locked without an answer until the place was read where it would stand', async () => {
  vi.useFakeTimers();
  const readPlace = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true);
  const { outcome, answer } = withdraw({ readPlace });
  answer(unanswered);
  expect(await outcome).toMatchObject({ state: 'unknown' });
  expect(lastAlert()).toContain('so your withdrawal of ₹5.00 may have arrived. Look in the list');
  await vi.advanceTimersByTimeAsync(4_000);
  expect(reasonToWait('withdrawal')).toContain('It is not known what became of your withdrawal');
  await vi.advanceTimersByTimeAsync(1_000);
  expect([readPlace.mock.calls.length, isLocked('withdrawal')]).toEqual([2, false]);
  vi.useRealTimers();
});

it('ends with its session, which says what is open, and locks nothing of the next one', async () => {
  const old = withdraw();
  await eventually(() => expect(old.send).toHaveBeenCalled());
  endSession();
  expect(lastAlert()).toContain('You were logged off before the broker answered');
  const next = withdraw();
  old.answer(undefined);
  expect(await old.outcome).toBeUndefined();
  expect(isLocked('withdrawal')).toBe(true);
  next.answer(taken);
  await next.outcome;
});
