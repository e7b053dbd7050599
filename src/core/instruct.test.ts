/*
 * Checks how an instruction travels through `instruct`: the lock is taken, the client may be
 * asked, the request goes out, and the answer becomes an outcome that is shown or told. Most tests
 * begin with `withdraw`, which holds the answer back until the test gives it, so the state in
 * between can be looked at. Locks and unanswered instructions live in the module, not in a test,
 * so what one test leaves behind could block the next. Tests of waiting times switch to a fake
 * clock first and back at their end.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { eventually } from '@/testing/fakeServices';
import { lastAlert, startTrading } from '@/testing/orderForm';
import { instruct, isLocked, type Outcome, reasonToWait } from './instruct';
import type { Answer } from './request';
import { endSession } from './session';
import { ViewGlobal } from './ViewGlobal';
import { isBusy } from './whileBusy';

beforeEach(() => void startTrading());
// Ending the session clears the module's locks and its set of unanswered instructions.
afterEach(endSession);

/**
 * A promise that is settled from outside. The executor runs at once, so `resolve` is set before it
 * is returned.
 */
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
    lock: 'withdrawal',
    name: 'withdrawal of ₹5.00',
    place: 'in the list',
    title: 'Money',
    send,
    // The place reads well at the first try, so by default an unknown outcome frees its lock
    // without the five-second pause.
    readPlace: () => Promise.resolve(true),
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
  // The lock is taken before the question is asked, so the second call gets nothing although the
  // first has sent nothing yet.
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

it.each([
  ['Requested', 'Your withdrawal of ₹5.00: Requested'],
  ['Your withdrawal of 5.00 is requested.', 'Your withdrawal of 5.00 is requested.'],
])('tells by a message that names it once when its form was left: %s', async (ResponseString, told) => {
  // The signal is looked at only when the outcome is told, so leaving the form after sending still
  // turns `show` into a message. Names are compared without "₹", commas and case: "withdrawal of
  // 5.00" is found in the second reply, which therefore gets no prefix.
  const form = new AbortController();
  const show = vi.fn();
  const { outcome, answer } = withdraw({ form: form.signal, show });
  form.abort();
  answer({ reply: { ResponseStatus: true, ResponseString } });
  await outcome;
  expect(lastAlert()).toBe(told);
  expect(show).not.toHaveBeenCalled();
});

// The fourth value is the state expected when words count as a yes; left out, it equals the third.
it.each<[name: string, answer: Answer, state: Outcome['state'], stateByWords?: Outcome['state']]>([
  ['a yes', { reply: { ResponseStatus: true } }, 'taken'],
  ['a no', { reply: { ResponseStatus: false, ResponseString: 'Closed' } }, 'refused'],
  ['words alone', { reply: { ResponseString: 'Plan P10 registered' } }, 'unknown', 'taken'],
  ['rows alone', { reply: { ResponseObject: 'a|b' } }, 'unknown', 'taken'],
  ['the JSON of a gateway', { reply: { error: 'Bad gateway' } as never }, 'unknown'],
  ['what is no reply', { failure: 'unreadable' }, 'unknown'],
  ['silence', unanswered, 'unknown'],
])('takes %s for what it is', async (_name, answer, state, stateByWords = state) => {
  for (const isTakenByWords of [false, true]) {
    const sent = withdraw({ isTakenByWords });
    sent.answer(answer);
    expect((await sent.outcome)?.state).toBe(isTakenByWords ? stateByWords : state);
    // An unknown outcome resolves before its place has been read. Without this wait the second
    // round could meet the lock of the first and get `undefined`.
    await eventually(() => expect(isLocked('withdrawal')).toBe(false));
  }
});

it('shows that it is under way, whoever else is done, and keeps no other form waiting', async () => {
  const { outcome, send, answer } = withdraw();
  await eventually(() => expect(send).toHaveBeenCalled());
  ViewGlobal.Progress.hideLoader();
  expect([ViewGlobal.Progress.visible.value, isBusy.value, isLocked('payment')]).toEqual([
    true,
    false,
    false,
  ]);
  answer(taken);
  await outcome;
  expect(ViewGlobal.Progress.visible.value).toBe(false);
});

it('lets nobody wait for its busy sign for more than twenty seconds', async () => {
  vi.useFakeTimers();
  const { outcome, answer } = withdraw();
  await vi.advanceTimersByTimeAsync(19_000);
  expect(ViewGlobal.Progress.visible.value).toBe(true);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(ViewGlobal.Progress.visible.value).toBe(false);
  answer(taken);
  await outcome;
  vi.useRealTimers();
});

it('stays locked without an answer until the place was read where it would stand', async () => {
  vi.useFakeTimers();
  // The first read fails and the next comes after 5,000 ms: still locked at 4,000, free at 5,000
  // after two reads.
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

// Repeated failures end with the 60,000 ms limit, and a read that never settles loses the race
// against the same limit.
it.each([
  ['can not be read', () => Promise.resolve(false)],
  ['does not answer', () => new Promise<boolean>(() => {})],
])('is locked for a minute at most where that place %s', async (_name, readPlace) => {
  vi.useFakeTimers();
  const { outcome, answer } = withdraw({ readPlace });
  answer(unanswered);
  await outcome;
  await vi.advanceTimersByTimeAsync(59_000);
  expect(isLocked('withdrawal')).toBe(true);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(isLocked('withdrawal')).toBe(false);
  vi.useRealTimers();
});

it('sends the client to his broker where no place shows it', async () => {
  const { outcome, answer } = withdraw({ place: undefined });
  answer(unanswered);
  expect((await outcome)?.text).toContain('may have arrived. Ask your broker before you repeat it.');
});

it('is named at the end of its session, also when that is all that its answer said', async () => {
  const { outcome, answer } = withdraw();
  // An empty answer returns before the instruction is taken off the unanswered ones, so the
  // session's end still finds it to name.
  answer(undefined);
  expect(await outcome).toBeUndefined();
  endSession();
  expect(lastAlert()).toContain(
    'You were logged off before the broker answered, so your withdrawal of ₹5.00',
  );
});

it('ends with its session, which says what is open, and locks nothing of the next one', async () => {
  const old = withdraw();
  await eventually(() => expect(old.send).toHaveBeenCalled());
  endSession();
  expect(ViewGlobal.Progress.visible.value).toBe(false);
  expect(lastAlert()).toContain('You were logged off before the broker answered');
  const next = withdraw();
  // The old call finishes while the new one holds a lock of the same name. It deletes a lock only
  // if that is the very one it set, so the new one stays.
  old.answer(undefined);
  expect(await old.outcome).toBeUndefined();
  expect(isLocked('withdrawal')).toBe(true);
  next.answer(taken);
  await next.outcome;
});
