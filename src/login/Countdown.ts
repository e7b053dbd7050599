import { ScreenModel } from '@/core/ScreenModel';

/**
 * Counts seconds down for a screen or a dialog, which stops it when it closes. It counts to a time: a phone that sleeps
 * runs no timers meanwhile.
 */
export class Countdown extends ScreenModel {
  left = 0;
  isRunning = false;
  private timer?: ReturnType<typeof setInterval>;

  start(seconds: number, onEnd: () => void): void {
    this.stop();
    this.left = seconds;
    this.isRunning = true;
    const end = Date.now() + seconds * 1000;
    this.timer = setInterval(() => {
      this.left = Math.max(0, Math.round((end - Date.now()) / 1000));
      if (this.left > 0) return;
      this.stop();
      onEnd();
    }, 1000);
  }

  stop(): void {
    clearInterval(this.timer);
    this.isRunning = false;
  }

  /** Minutes and seconds, such as "01:00". */
  get clock(): string {
    const twoDigits = (number: number) => String(number).padStart(2, '0');
    return `${twoDigits(Math.floor(this.left / 60))}:${twoDigits(this.left % 60)}`;
  }
}

/** A configured number of seconds; a minute when there is none. */
export function secondsOf(configured: string | undefined): number {
  const seconds = Number.parseInt(configured ?? '', 10);
  return seconds >= 0 ? seconds : 60;
}
