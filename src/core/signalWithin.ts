/** Aborts with a signal, and at the latest after a time. `AbortSignal.any` isn't in every engine yet. */
export function signalWithin(milliseconds: number, signal?: AbortSignal): AbortSignal {
  const either = new AbortController();
  for (const first of [signal, AbortSignal.timeout(milliseconds)]) {
    const abort = () => either.abort(first!.reason);
    if (first?.aborted) abort();
    else first?.addEventListener('abort', abort, { once: true, signal: either.signal });
  }
  return either.signal;
}
