import type { Broker } from '../broker';
import { type Client, clientFrom } from './clients';
import { quickLoginOf } from './quickLogin';

/** Opens an account for who asks for one. What it takes to log in comes as a text message. */
export function openAccount(broker: Broker, person: Pick<Client, 'name' | 'email' | 'mobile'>): void {
  const number = broker.clients.length + 1;
  const client = clientFrom({ ...person, userId: `QN${1000 + number}`, userCode: String(1000 + number) });
  quickLoginOf(client).mpin = undefined;
  broker.clients.push(client);
  const { mobile, userId, password } = client;
  broker.textMessages.send(mobile, `Dear customer, your User ID is ${userId} and your password ${password}`);
}
