import { randomBytes } from 'node:crypto';
import type { Client } from './clients';

/** Sessions of the broker's single-sign-on service; each begins with a password and is confirmed by a code. */
export class SignOn {
  private sessions = new Map<string, { client: Client; confirmed: boolean }>();

  start(client: Client, confirmed: boolean): string {
    const id = randomBytes(16).toString('hex');
    this.sessions.set(id, { client, confirmed });
    return id;
  }

  clientOf(id: string): Client | undefined {
    return this.sessions.get(id)?.client;
  }

  /** A confirmed session logs its client in once. */
  use(client: Client, id: string): boolean {
    const session = this.sessions.get(id);
    return session?.client === client && session.confirmed && this.sessions.delete(id);
  }
}
