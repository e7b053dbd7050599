/*
 * Checks the text of outgoing requests, character by character, for the socket, broadcast and web
 * service parsers. Long messages have their header checked for code, own length and time before
 * the body is compared; the short form of the web service is compared whole. A user and a clock
 * set before each test make session, template and time predictable. The last test checks that a
 * token with a delimiter in it yields no message.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { fn_MostActiveRequest } from '../records/fn_MostActiveRequest';
import { fn_TopGainerRequest } from '../records/fn_TopGainerRequest';
import { fn_PKDParser } from './fn_PKDParser';
import { fn_QCParser } from './fn_QCParser';
import { fn_QCSocketParser } from './fn_QCSocketParser';
import { fn_WCFParser } from './fn_WCFParser';

let services: FakeServices;
const socket = new fn_QCSocketParser();
const broadcast = new fn_PKDParser();
const service = new fn_WCFParser();

beforeEach(() => {
  services = startWithFakeServices();
  // The blank in the group id is there to show which logon removes it: the interactive one sends
  // 'A B', the broadcast one 'AB'.
  Object.assign(Global.User, { UserId: 'C7', QCToken: 'T', GroupId: 'A B', SITemplateId: 'HTML5' });
  // Only Date is faked, so real timers still run for the code that waits. Months count from 0, so
  // 2 is March.
  vi.useFakeTimers({ now: new Date(2026, 2, 12, 9, 5, 3), toFake: ['Date'] });
  // Vitest runs a function returned from beforeEach as the cleanup after each test.
  return () => void vi.useRealTimers();
});

/** Takes the header off, after checking that the message tells its own length. */
function bodyOf(message: string | undefined, code: number): string {
  const header = `63=JX3.0|64=${code}|65=${message?.length}|66=09:05:03|`;
  // A request that was not built fails here, before the non-null assertion below is relied on.
  expect(message).toMatch(header);
  return message!.slice(header.length);
}

// The placeholder takes 15 characters and gives way to the digits of the final length, which
// themselves count. So 111 - 15 + 2 = 98. For 112 both 99 with two digits and 100 with three would
// agree with themselves, and the larger is expected; 1011 likewise gives 1000 and not 999.
it.each([
  [60, 47],
  [99, 86],
  [100, 87],
  [111, 98],
  [112, 100],
  [999, 987],
  [1000, 988],
  [1010, 998],
  [1011, 1000],
])('gives a message of %i characters, placeholder included, the length %i', (unfinished, length) => {
  const codec = new fn_QCParser();
  const header = codec.CreateRequestMessageHeader(206);
  // The padding brings the header, placeholder included, to exactly the size under test.
  const message = codec.CalculateMessageLength(header.padEnd(unfinished, 'x'));
  expect(message).toContain(`|65=${length}|`);
  expect(message).toHaveLength(length);
});

/**
 * Segments and tokens come both as numbers and as text, and must be written alike.
 */
const scrips = [
  { MktSegId: 1, Token: '22' },
  { MktSegId: '3', Token: 48 },
];
const depth = new fn_BestFiveRequest();
Object.assign(depth.Scrip.ScripDet, { MktSegId: 3, Token: 48 });
/**
 * Value limits and record count are not given here, so 309=0, 310=9999999999999 and 36=10 in the
 * expected bodies come from the request classes' own defaults.
 */
const movers = { SegmentId: 1, BroadcastReqType: 1, Series: 'Nifty 50', MarketType: 2 };

// The builders are wrapped in functions because the table is made before beforeEach has filled the
// user; called at once, they would miss the session token.
it.each([
  ['touchlines', () => socket.CreateTouchLineRequest(1, scrips), 206, '4=T|1=1$7=22|1=3$7=48|230=1'],
  ['last prices', () => socket.CreateLTPTouchLineRequest(2, scrips), 347, '4=T|1=1$7=22|1=3$7=48|230=2'],
  [
    'indices',
    () => service.CreateMoreIndicesInfoRequest(1, [scrips[0]!]),
    262,
    '4=T|1=1$7=22|230=1|5015=HTML5',
  ],
  ['depth', () => broadcast.CreateBestFiveRequest(depth), 127, '4=T|7=48|1=3|230=1'],
  [
    'most active',
    () =>
      service.CreateMostActiveRequest(
        Object.assign(new fn_MostActiveRequest(), { ...movers, Series: undefined }),
      ),
    159,
    '4=T|95=1|309=0|310=9999999999999|1=1|38=2|32=|36=10',
  ],
  ['keep-alive', () => socket.CreateKeepAliveRequest(), 1000, '4=T'],
  ['suspend', () => service.CreateAppSuspendRequest(), 106, '230=1'],
  ['resume', () => socket.CreateAppResumeRequest(), 106, '230=2'],
  ['interactive logon', () => socket.CreateLoginRequest(), 255, '67=C7|68=|4=T|396=A B|51=4|395=127.0.0.1'],
  [
    'broadcast logon',
    () => broadcast.CreateLoginRequest(),
    101,
    '67=C7|68=|4=T|396=AB|400=0|51=4|395=127.0.0.1',
  ],
])('asks for %s with header and length', (_name, build, code, body) => {
  expect(bodyOf(build(), code)).toBe(body);
});

// The short form starts at the code, with no version, length or time. The template follows the
// requests that carry a session here, but neither the gainers nor the logon, whose body is empty.
it.each([
  [
    'touchlines',
    () => service.CreateTouchLineRequest(1, scrips),
    '64=206|4=T|1=1$7=22|1=3$7=48|230=1|5015=HTML5',
  ],
  [
    'last prices',
    () => service.CreateLTPTouchLineRequest(2, scrips),
    '64=347|4=T|1=1$7=22|1=3$7=48|230=2|5015=HTML5',
  ],
  [
    'depth, by mapped segment',
    () => service.CreateBestFiveRequest(depth),
    '64=127|4=T|7=48|1=8|230=1|5015=HTML5',
  ],
  [
    'gainers',
    () => service.CreateTopGainerRequest(Object.assign(new fn_TopGainerRequest(), movers)),
    '64=157|95=1|1=1|38=2|32=Nifty 50|309=0|310=9999999999999|36=10',
  ],
  ['market status', () => service.CreateMarketStatusRequest(), '64=110|4=T|5015=HTML5'],
  ['logon', () => service.CreateLoginRequest(), '64=255|'],
])('asks the web service for %s in the short form', (_name, build, message) => {
  expect(build()).toBe(message);
});

// Each token holds a character that would change the message's structure: '7|230=2' would add a
// field of its own, '7$1=2' another pair within the scrip.
it.each(['7|230=2', '7/T', '7$1=2'])('builds nothing from the token %s and logs no text', async (Token) => {
  expect(socket.CreateTouchLineRequest(1, [{ MktSegId: 1, Token }])).toBeUndefined();
  // The log entry goes out after the builder has returned, so it is looked for only once pending
  // work is done.
  await settled();
  const [line] = services.sent('LogError');
  expect(line).toContain('FUNCTIONNAME=CreateTouchLineRequest|FILENAME=QCParser');
  // The log may name the function and the file, but must not repeat the token.
  expect(line).not.toContain(Token);
});
