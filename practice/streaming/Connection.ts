import type { WebSocket } from 'ws';
import type { Session } from '../accounts/Sessions';
import type { IndexQuote, Quote } from '../market/Market';
import { frameOf } from './frames';
import type { LineFaults } from './LineFaults';
import { clock, message } from './message';

export type Kind = 'interactive' | 'broadcast';

/** Smaller frames are not worth compressing. */
const leastCompressed = 600;

/** One app on one of the streaming servers, from its logon on. */
export class Connection {
  kind: Kind | undefined;
  session: Session | undefined;
  suspended = false;
  readonly touchLines = new Set<Quote | IndexQuote>();
  readonly lastPrices = new Set<Quote | IndexQuote>();
  readonly depths = new Set<Quote>();
  readonly indices = new Set<IndexQuote>();
  private waiting = Buffer.alloc(0);
  private silence: NodeJS.Timeout | undefined;

  constructor(
    readonly socket: WebSocket,
    private faults: LineFaults,
  ) {}

  /** Sends messages in one frame. */
  send(...messages: string[]): void {
    if (messages.length === 0 || this.faults.silent) return;
    const long = messages.reduce((length, text) => length + text.length, 0) >= leastCompressed;
    const frame = this.faults.pass(frameOf(messages, long));
    if (this.faults.delay > 0) setTimeout(() => this.deliver(frame), this.faults.delay);
    else this.deliver(frame);
  }

  /** An app that then stays silent for longer is taken for lost. */
  heard(longestSilence: number): void {
    clearTimeout(this.silence);
    this.silence = setTimeout(() => this.socket.terminate(), longestSilence).unref();
  }

  /** Ends the connection for a reason that the app shows. */
  logOff(reason: number, now: Date): void {
    this.send(message(109, clock(now), [[451, reason]]));
    this.socket.close();
  }

  private deliver(frame: Buffer): void {
    this.waiting = Buffer.concat([this.waiting, frame]);
    const end = this.faults.cut(this.waiting.length);
    this.socket.send(this.waiting.subarray(0, end));
    this.waiting = this.waiting.subarray(end);
    if (this.waiting.length > 0) setTimeout(() => this.deliver(Buffer.alloc(0)), 1);
  }
}
