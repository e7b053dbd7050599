import { randomBytes } from 'node:crypto';
import type { Client } from './clients';

export interface Session {
  token: string;
  client: Client;
  startedAt: Date;
}

/** Who is logged in. A client has one session; a new one ends the old. */
export class Sessions {
  private byToken = new Map<string, Session>();
  private endListeners = new Set<(session: Session, reason: number) => void>();

  start(client: Client, startedAt: Date): Session {
    const session = { token: randomBytes(16).toString('hex'), client, startedAt };
    this.byToken.set(session.token, session);
    return session;
  }

  find(token: string): Session | undefined {
    return this.byToken.get(token);
  }

  of(client: Client): Session | undefined {
    return [...this.byToken.values()].find((session) => session.client === client);
  }

  /** Ends a session; the streaming servers tell its app the reason code. */
  end(session: Session, reason: number): void {
    if (!this.byToken.delete(session.token)) return;
    for (const listener of this.endListeners) listener(session, reason);
  }

  onEnd(listener: (session: Session, reason: number) => void): void {
    this.endListeners.add(listener);
  }
}
