/*
 * Checks how a request leaves the app and what its caller gets back, from the envelope in the body
 * to the end of a session. The first group talks to a practice broker that runs for the whole
 * group; the second replaces fetch and keeps each posted body; the tests after them take their
 * answers from fake services. Most go through `ask`, which boils an answer down to its reply or
 * its failure. The app's state is global, so it is started anew before each request is made, and
 * settings such as the encryption mode are changed only after that start.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { decryptTripleDES } from '../../practice/keys';
import { eventually, settled, startWithBroker, startWithFakeServices } from '@/testing/fakeServices';
import { EncryptPwd, TripleDESEncryptQCToken } from './encryption';
import { replaceDelimiters } from './records';
import { inSingleQuotes, requestAt, type WebServiceResponse } from './request';
import { Global } from './Global';

/** One request, as its caller sees it. */
async function ask(method: string, request: string, service = Global.URL_ZENTRAWCF) {
  // Without a "/" the token is undefined and none is sent; with "67=A/" it is an empty text, which
  // still gets encrypted. Anything after a second "/" is dropped here.
  const [text = '', token] = request.split('/');
  const answer = await requestAt(service, method, text, token, {});
  return answer?.reply ?? answer?.failure;
}

describe('against the practice broker', () => {
  let broker: Broker;
  beforeAll(async () => {
    broker = await startBroker({ updatesPerSecond: 0 });
  });
  afterAll(() => broker.stop());
  beforeEach(() => {
    startWithBroker(broker);
    broker.faults.clear();
  });

  // Client and broker get the same mode and key, so a positive reply shows that the broker could
  // decrypt what the client encrypted.
  it.each(['OFF', 'ON'])('the broker reads the encrypted session token, Triple-DES %s', async (mode) => {
    broker.configuration.KOVA_TDES_MODE = Global.dConfigMaster.KOVA_TDES_MODE = mode;
    Global.dConfigMaster.KOVA_API_KEY = broker.configuration.KOVA_API_KEY!;
    const session = broker.sessions.start(broker.clients[0]!, new Date());
    expect(await ask('GetAppsMenu', `67=AB1234/${session.token}`)).toMatchObject({ ResponseStatus: true });

    // Takes both the event and any answer to the caller. The request must settle with undefined,
    // so "answered" may not turn up even in the extra wait after the first entry.
    const gone: unknown[] = [];
    Global.pubsub.subscribe('SESEXPRES', (_topic, argument) => gone.push(argument));
    broker.sessions.end(session, 1);
    void ask('GetAppsMenu', `67=AB1234/${session.token}`).then((answer) => answer && gone.push('answered'));
    await eventually(() => expect(gone).not.toEqual([]));
    await settled(50);
    expect(gone).toEqual(['true']);
  });

  // The encrypted text may itself hold "/" and "=", which travel as "::" and "**"; the broker has
  // to turn them back before it decrypts.
  it('a password arrives as typed, whatever characters it holds', () => {
    const password = 'a/b=c|d ₹é';
    expect(broker.keys.decryptPassword(replaceDelimiters(EncryptPwd(password)))).toBe(password);
  });

  it('tells callers who ask why a request brought nothing', async () => {
    broker.faults.plan('GetAppsMenu', 'refused', { times: 1 });
    expect(await ask('GetAppsMenu', '')).toBe('unanswered');
    broker.faults.plan('GetAppsMenu', 'nonsense', { times: 1 });
    expect(await ask('GetAppsMenu', '')).toBe('unreadable');
  });
});

// The array is shared and emptied in place, so index 0 is the first body of the test that is
// running.
describe('envelope', () => {
  const bodies: Record<string, string>[] = [];
  beforeEach(() => {
    startWithFakeServices();
    bodies.length = 0;
    vi.stubGlobal('fetch', async (_address: string, init: RequestInit) => {
      bodies.push(JSON.parse(String(init.body)) as Record<string, string>);
      return Response.json({ ResponseStatus: true });
    });
  });

  // The last column names fields whose encrypted or fixed values aren't compared. Together with
  // the third it must give the exact set of keys, since toMatchObject alone would let a surplus
  // field pass.
  it.each([
    ['LoadMenu', '', { strRequest: '' }, []],
    ['LoadMenu', '67=A"\\', { strRequest: '67=A"\\' }, []],
    ['LoadMenu', '67=A/', { strRequest: '67=A', isDetailsReq: 'true' }, ['strQCToken', 'EncQCToken']],
    ['ProcessCommRequest', '67=A/t/lost', { strRequest: '67=A' }, ['strQCToken', 'EncQCToken']],
  ])('%s %s', async (method, request, fields, furtherFields) => {
    await ask(method, request, 'http://broker.test/');
    expect(bodies[0]).toMatchObject(fields);
    expect(Object.keys(bodies[0]!).sort()).toEqual([...Object.keys(fields), ...furtherFields].sort());
  });

  // Left as they are, the quotes in b would close its value after "O" and add a second field c
  // with the value 3. The "/" survives because requestAt, unlike `ask`, doesn't split the text.
  it('carries a JSON request whole, in single quotes', async () => {
    const request = JSON.stringify({ a: '1/2', b: "O','c':'3" });
    await requestAt('http://broker.test/', 'MPIN', inSingleQuotes(request), undefined, {});
    expect(bodies).toEqual([{ strRequest: "{'a':'1/2','b':'O\\u0027,\\u0027c\\u0027:\\u00273'}" }]);
  });

  // The single body is the log line about the failed encryption, which goes out through the same
  // replaced fetch; LoadMenu itself never gets there.
  it('sends nothing when the token cannot be encrypted', async () => {
    Global.dConfigMaster.KOVA_TDES_MODE = 'ON';
    expect(await ask('LoadMenu', '67=A/token', 'http://broker.test/')).toBe('not sent');
    expect(bodies.map((body) => body.strRequest)).toEqual([
      expect.stringContaining('FUNCTIONNAME=TripleDESEncryptQCToken'),
    ]);
  });
});

it('a field that a server has not filled is absent; a reply that its reader fails on counts as unreadable', async () => {
  const services = startWithFakeServices();
  services.answer('LoadMenu', { ResponseStatus: true, ResponseString: null } as never);
  const read = (reply: WebServiceResponse) => {
    expect(reply).toEqual({ ResponseStatus: true });
    void reply.ResponseString!.length;
  };
  // A failed expectation inside `read` would be caught and come back as "unreadable" too. Only the
  // logged message about 'length' proves that the reader got past it.
  const answer = await requestAt('http://broker.test/', 'LoadMenu', '', undefined, { read });
  expect(answer).toEqual({ failure: 'unreadable' });
  await settled();
  expect(services.sent('LogError')).toEqual([
    expect.stringMatching(/reading 'length'.*FUNCTIONNAME=LoadMenu/),
  ]);
});

it.each([
  ['False', false],
  ['true', true],
])('reads a status that a service writes as the text "%s"', async (ResponseStatus, status) => {
  startWithFakeServices().answer('LoadMenu', { ResponseStatus } as never);
  expect(await ask('LoadMenu', '', 'http://broker.test/')).toEqual({ ResponseStatus: status });
});

// All three requests have the same user as sender, and the session's end is announced for the
// first reply alone. The later ones still give their callers undefined, so no "reply" is added.
it('ends a session once, however many replies say that it is gone', async () => {
  const services = startWithFakeServices();
  const ended: unknown[] = [];
  Global.pubsub.subscribe('SESEXPRES', (_topic, argument) => ended.push(argument));
  services.answer('GetBook', { ResponseCode: 109 });
  for (const _ of [1, 2, 3]) {
    void ask('GetBook', 'x/token', 'http://broker.test/').then((answer) => answer && ended.push('reply'));
  }
  await eventually(() => expect(ended).not.toEqual([]));
  await settled(50);
  expect(ended).toEqual(['true']);
});

// The "|" is what would begin a new field, so the "=" after it can stay: "FILENAME=z" remains part
// of the message.
it('what a log line tells adds no field to it', async () => {
  const services = startWithFakeServices();
  Global.LogManager.WriteLog('Exception: x (y)|FILENAME=z', 'fn_A()', 'tr_B', '');
  await settled();
  expect(services.sent('LogError')).toEqual([
    'MESSAGE=Exception x yFILENAME=z|FUNCTIONNAME=fnA|FILENAME=trB|INFOFLAG=',
  ]);
});

// The second and fourth calls find "x" still on its way and are dropped, which leaves x and y.
// Once those have settled, "x" goes out again. Nine characters are "MESSAGE=" and the letter.
it('a line is not sent again while it is under way', async () => {
  const services = startWithFakeServices();
  const write = (text: string) => Global.LogManager.WriteLog(text, 'fn_A()', 'tr_B');
  for (const text of ['x', 'x', 'y', 'x']) write(text);
  await settled();
  write('x');
  expect(services.sent('LogError').map((line) => line.slice(0, 9))).toEqual([
    'MESSAGE=x',
    'MESSAGE=y',
    'MESSAGE=x',
  ]);
});

// Sixteen bytes fill two blocks of eight, so padding adds a third: 24 bytes, or 32 characters in
// Base64. The key is set after the start, so one remembered from earlier would fail to decrypt
// here.
it('Triple-DES pads a full block and uses the key now configured', () => {
  startWithFakeServices();
  Global.dConfigMaster.KOVA_API_KEY = 'one key';
  const encrypted = TripleDESEncryptQCToken('sixteen letters!')!;
  expect(encrypted).toHaveLength(32);
  expect(decryptTripleDES(encrypted, 'one key')).toBe('sixteen letters!');
});
