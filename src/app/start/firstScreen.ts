import { C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MPIN_LOGIN, C_S_STATE_NAME_QT } from '@/core/constants';
import { onScreenChange, router } from '@/core/navigation';

/** The tour and the login show no prices. */
const simple = [C_S_STATE_NAME_QT, C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MPIN_LOGIN];
export const showsPrices = (screen: string) => router.hasRoute(screen) && !simple.includes(screen);

/** The first seconds of a simple screen belong to what the client sees and does. */
const untilAtRest = 8_000;

/** Fulfilled when a screen opens that shows prices, or a simple one has been on show for a while. */
export const startIsOver = new Promise<void>((resolve) => {
  let rest: ReturnType<typeof setTimeout> | undefined;
  const stop = onScreenChange((entered) => {
    if (simple.includes(entered)) rest ??= setTimeout(resolve, untilAtRest);
    if (!showsPrices(entered)) return;
    stop();
    resolve();
  });
});
