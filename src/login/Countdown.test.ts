import { expect, it, vi } from 'vitest';
import { Countdown } from './Countdown';

it('goes on while the phone sleeps, which runs no timers', async () => {
  vi.useFakeTimers();
  const countdown = new Countdown();
  const onEnd = vi.fn();
  countdown.start(300, onEnd);
  await vi.advanceTimersByTimeAsync(3000);
  expect(countdown.clock).toBe('04:57');
  vi.setSystemTime(Date.now() + 200_000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(countdown.clock).toBe('01:36');
  vi.setSystemTime(Date.now() + 200_000);
  await vi.advanceTimersByTimeAsync(1000);
  expect([countdown.clock, countdown.isRunning, onEnd.mock.calls.length]).toEqual(['00:00', false, 1]);
  vi.useRealTimers();
});
