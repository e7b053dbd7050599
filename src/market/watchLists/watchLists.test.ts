/*
 * Takes one watch list through its whole life against a practice broker that runs for the length
 * of the file. Before each test the fake services are set up, then the real fetch and the broker's
 * address are put in place so that requests reach it, and a new session is started for its first
 * client. The steps of the test build on one another and can't be reordered.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../../practice/broker';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import type { Field } from '@/core/records';
import { useSettings } from '@/core/settings';
import { startWithFakeServices } from '@/testing/fakeServices';
import { readLists } from './lists';
import { addScripToProfile, askAboutProfiles, createProfile, textOf } from './requests';

let broker: Broker;
/**
 * Taken while the module loads, before any setup can replace the global one.
 */
const realFetch = fetch;
beforeAll(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterAll(() => broker.stop());

beforeEach(() => {
  startWithFakeServices();
  // Has to follow startWithFakeServices, or a fetch replaced there would stay in force.
  vi.stubGlobal('fetch', realFetch);
  useSettings({ serviceAddress: broker.address, rsaPublicKey: broker.keys.publicKey });
  Global.URL_TRADINGWCF = `${broker.address}TradingJSONWCF.svc/`;
  const [client] = broker.clients;
  const QCToken = broker.sessions.start(client!, new Date()).token;
  Object.assign(Global.User, { UserId: client!.userId, UserCode: client!.userCode, QCToken });
});

const ask = async (method: string, fields: Field[]) => textOf(await askAboutProfiles(method, fields));

/**
 * readLists leaves its result in Global.User, so the lists are read from there once it has
 * finished.
 */
async function lists(): Promise<ProfileEntry[]> {
  await readLists();
  return Global.User.ProfileList;
}

it('a client creates a list, fills it, renames it and removes it', async () => {
  const { instrument } = broker.market.quotes[0]!;
  const scrip = { MktSegId: instrument.segment, Token: instrument.token, MapMktSegId: '', IsGlobal: '0' };
  const create = async () => textOf(await createProfile('GROWTH'));
  // The second call uses a name that is taken by then and is answered with 1 instead of 0.
  expect([await create(), await create()]).toEqual(['0', '1']);

  const growth = (await lists()).at(-1)!;
  expect(growth).toMatchObject({ ProfileName: 'GROWTH', IsEditRenameButtonVisible: true });
  const add = async () => textOf(await addScripToProfile(growth, scrip));
  // This reply carries the new record behind its 0, so isDone would not accept it as a bare 0.
  expect(await add()).toMatch(`0|1=1$7=${instrument.token}$`);
  expect(await add()).toBe('-1');

  const id: Field = [83, growth.ProfileId];
  // The first ten parts of the reply are not scrips. Exactly one part may follow them, which also
  // shows that the refused second add left no duplicate.
  const scrips = (await ask('GetProfileScripsForApps', [id]))!.split('|').slice(10);
  expect(scrips).toEqual([expect.stringContaining(`$31=${instrument.symbol}$`)]);

  // TECH is the name of another list of this client, as the last check shows, so it is refused;
  // VALUE is free.
  expect(await ask('RenameMarketWatchProfile', [id, [480, 'TECH']])).toBe('1');
  expect(await ask('RenameMarketWatchProfile', [id, [480, 'VALUE']])).toBe('0');
  expect((await lists()).at(-1)?.ProfileName).toBe('VALUE');
  expect(await ask('RemoveMarketWatchProfile', [id])).toBe('0');
  expect((await lists()).map((list) => list.ProfileName)).toEqual(['MY STOCK', 'TECH', 'BANKS']);
});
