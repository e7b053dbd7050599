import { onScreenChange, router } from '@/core/navigation';

/** Fulfilled when a first screen has been opened: what that one does without stays out of its way. */
export const firstScreenOpened = new Promise<void>((resolve) => {
  const stop = onScreenChange((entered) => {
    // The empty page before it is none.
    if (!router.hasRoute(entered)) return;
    stop();
    resolve();
  });
});
