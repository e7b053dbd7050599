import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { configuredMilliseconds } from '../configuredTimes';

/**
 * Paces the attempts to get a dropped connection back: one every "SOCKET_RECONNECTION_TIME_VALUE" ms, so that
 * a server that restarts is not stormed by its clients, until "SOCKET_RECONNECTION_RETRY_COUNT" have failed.
 */
export class Reconnection {
  private attempts = 0;
  private nextAttempt: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private attempt: () => void,
    private giveUp: () => void,
  ) {}

  /** Does nothing while attempts are being made. */
  start(): void {
    if (this.nextAttempt === undefined) this.scheduleNext();
  }

  /** Begins anew with an attempt right away: the network or the app has come back. */
  startNow(): void {
    this.stop();
    this.tick();
  }

  stop(): void {
    clearTimeout(this.nextAttempt);
    this.nextAttempt = undefined;
    this.attempts = 0;
  }

  private scheduleNext(): void {
    const wait = configuredMilliseconds('SOCKET_RECONNECTION_TIME_VALUE');
    this.nextAttempt = setTimeout(() => this.tick(), wait);
  }

  private tick(): void {
    // Without a session there is nothing to connect to; the return of the network starts anew.
    if (!Global.User.QCToken || !ViewGlobal.isNetworkAvailable) return this.stop();
    this.attempts++;
    const mayTry = this.attempts <= Number(Global.dConfigMaster.SOCKET_RECONNECTION_RETRY_COUNT);
    if (!mayTry) {
      this.stop();
      return this.giveUp();
    }
    this.scheduleNext();
    this.attempt();
  }
}
