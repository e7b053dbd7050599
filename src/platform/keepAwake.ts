import { ifPossible } from './ifPossible';

let wanted = false;

function request(): void {
  if (wanted && document.visibilityState === 'visible') ifPossible(navigator.wakeLock?.request('screen'));
}

export const keepAwake = {
  /** Keeps the screen on while the app is on it. The system takes the lock away whenever the app is left. */
  on(): void {
    if (!wanted) document.addEventListener('visibilitychange', request);
    wanted = true;
    request();
  },
};
