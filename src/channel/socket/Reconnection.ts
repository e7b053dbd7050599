import { configuredMilliseconds } from '@/core/configuredTimes';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { SocketConsoleLogs } from './trace';

/** A server that has stayed away for long may still come back before the client logs out. */
const pauseAfterGivingUp = 60_000;

/**
 * Paces the attempts to get a dropped connection back: one every "SOCKET_RECONNECTION_TIME_VALUE" ms, so that
 * a server that restarts is not stormed by its clients. Once "SOCKET_RECONNECTION_RETRY_COUNT" have failed it
 * gives up, so that something else can take the connection's place, and goes on once a minute.
 */
export class Reconnection {
  private ReconnectCntr = 0;
  private ReconnectTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private attempt: () => void,
    private giveUp: () => void,
  ) {}

  /** Does nothing while attempts are being made. */
  HandleSocketReconnection(): void {
    if (this.ReconnectTimer === undefined) this.scheduleNext();
  }

  /** Begins anew with an attempt right away: the network or the app has come back. */
  startNow(): void {
    this.DisposeTimer();
    this.SocketReconnectTimer();
  }

  DisposeTimer(): void {
    this.pause();
    this.ReconnectCntr = 0;
  }

  /** A connection stands. Until its server has said something, the attempts go on counting. */
  pause(): void {
    clearTimeout(this.ReconnectTimer);
    this.ReconnectTimer = undefined;
  }

  private scheduleNext(): void {
    const hasGivenUp = this.ReconnectCntr > this.mostTries;
    const wait = hasGivenUp ? pauseAfterGivingUp : configuredMilliseconds('SOCKET_RECONNECTION_TIME_VALUE');
    this.ReconnectTimer = setTimeout(() => this.SocketReconnectTimer(), wait);
  }

  private SocketReconnectTimer(): void {
    // Without a session there is nothing to connect to; the return of the network starts anew.
    if (!Global.User.QCToken || !ViewGlobal.isNetworkAvailable) return this.DisposeTimer();
    this.ReconnectCntr++;
    SocketConsoleLogs(` SocketReconnectTimer : ReconnectCntr ${this.ReconnectCntr}`);
    this.scheduleNext();
    if (this.ReconnectCntr === this.mostTries + 1) this.giveUp();
    else this.attempt();
  }

  private get mostTries(): number {
    return Number(Global.dConfigMaster.SOCKET_RECONNECTION_RETRY_COUNT) || 0;
  }
}
