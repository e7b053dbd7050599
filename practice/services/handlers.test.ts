/*
 * Tries `forClient` with requests that name their sender in different ways. The handler under test
 * answers with the user id of the client it was given, so the reply shows whose session was
 * settled on. Two clients are logged in, so that one can name the other's id, code or session.
 */
import { expect, it } from 'vitest';
import { practiceClients } from '../accounts/clients';
import { Sessions } from '../accounts/Sessions';
import { answered, type Call, forClient } from './handlers';

const [client, other] = practiceClients();
const sessions = new Sessions();
const session = sessions.start(client!, new Date());
const { token: othersToken } = sessions.start(other!, new Date());
const whoAsks = forClient(({ client }) => answered(client.userId));

it.each<[string, Partial<Call>, answer: string]>([
  ['whose envelope names a session', { session }, client!.userId],
  ['whose fields name a session', { fields: { 4: session.token } }, client!.userId],
  ['who names himself', { session, fields: { 67: client!.userId, 397: client!.userCode } }, client!.userId],
  ['who is not logged in', { fields: { 67: client!.userId } }, ''],
  ['with an unknown session', { fields: { 4: 'unknown' } }, ''],
  ["who names another's user id", { session, fields: { 67: other!.userId } }, ''],
  ["who names another's user code", { session, fields: { 397: other!.userCode } }, ''],
  ["who names another's session", { session, fields: { 4: othersToken } }, ''],
])('tells a client %s only what is his', async (_who, call, ResponseString) => {
  // The row's own fields replace the empty ones. The broker has just its sessions, which is all
  // that `forClient` reads of it.
  const reply = await whoAsks({ broker: { sessions }, fields: {}, ...call } as Call);
  expect(reply).toEqual({ ResponseStatus: ResponseString !== '', ResponseString });
});
