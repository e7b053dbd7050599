import { dateText, timeText } from '../books/texts';
import { kept } from '../kept';
import type { Client } from './clients';

const day = 24 * 60 * 60 * 1000;

const loginsOf = kept((_client: Client): Date[] => []);

/** When the client was here before this login; the first time it was on the day before. */
export function previousLogin(client: Client, now: Date): string {
  const logins = loginsOf(client);
  const previous = logins.at(-1) ?? new Date(now.getTime() - day);
  logins.push(now);
  return `${dateText(previous)} ${timeText(previous)}`;
}
