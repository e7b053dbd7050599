import { configuredMilliseconds } from '@/core/configuredTimes';

/**
 * Tells the server every "KEEPALIVE_TIMER_VALUE" ms that the client is still there. The server decides that
 * interval: it closes connections that stay silent for longer. Without a value nothing is sent.
 */
export class KeepAlive {
  private nextMessage: ReturnType<typeof setInterval> | undefined;

  start(send: () => void): void {
    this.stop();
    const interval = configuredMilliseconds('KEEPALIVE_TIMER_VALUE', 0);
    if (interval > 0) this.nextMessage = setInterval(send, interval);
  }

  stop(): void {
    clearInterval(this.nextMessage);
  }
}
