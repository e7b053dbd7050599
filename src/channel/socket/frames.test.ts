import { deflateSync as zlibSync } from 'node:zlib';
import { deflateSync } from 'fflate';
import { expect, test, vi } from 'vitest';
import { FrameReader } from './FrameReader';
import { AddHTTPHeader } from './AddHTTPHeader';

const plain = { compressed: false, padding: 0 };
const bytes = (text: string) => Buffer.from(text, 'latin1');
const server = (payload: string | Buffer, kind = '\u0002') =>
  Buffer.concat([
    bytes(kind + String(payload.length).padStart(5, '0')),
    Buffer.from(payload as string, 'latin1'),
  ]);
/**
 * Four zeros as checksum are accepted, as the message "two" shows, while 1, 2, 3, 4 make the
 * reader drop the frame. The fitting value for abc is its Adler-32, 0x024d0127, high byte first.
 */
const deflated = (text: string, checksum: number[] = [0, 0, 0, 0]) =>
  server(Buffer.concat([bytes('x\u009c'), deflateSync(bytes(text)), Buffer.from(checksum)]), '\u0005');
const one = server('\u0002one');
const two = deflated('\u0002two');
const three = server('\u0002three');

test.each<[string, Buffer[], string[][]]>([
  ['a header split over two deliveries', [one.subarray(0, 3), one.subarray(3)], [[], ['one']]],
  ['a frame over three', [one.subarray(0, 7), one.subarray(7, 9), one.subarray(9)], [[], [], ['one']]],
  [
    'two frames and a bit',
    [Buffer.concat([one, two, three.subarray(0, 4)]), three.subarray(4)],
    [['one', 'two'], ['three']],
  ],
  ['several messages in a payload, up to its first NUL', [server('\u0002a\u0002\u0002b\0zz')], [['a', 'b']]],
  ['a length filled with blanks', [bytes('\u0002    4\u0002one')], [['one']]],
  ['a length with blanks behind it', [bytes('\u00024    \u0002one')], [['one']]],
  ['a length with a sign', [bytes('\u0002+0004\u0002one')], [['one']]],
  ['a length filled with NULs', [bytes('\u00024\0\0\0\0\u0002one')], [['one']]],
  ['an unknown kind', [server('one', '\u0003')], [['one']]],
  ['bytes beyond ASCII', [server('\u0002caf\u00e9 \u0080')], [['caf\u00e9 \u0080']]],
  ['a checksum that fits', [deflated('abc', [0x02, 0x4d, 0x01, 0x27])], [['abc']]],
  ['an empty delivery in a frame', [one.subarray(0, 8), Buffer.alloc(0), one.subarray(8)], [[], [], ['one']]],
])('reads %s', (_case, deliveries, messages) => {
  const reader = new FrameReader(vi.fn());
  expect(deliveries.map((delivery) => reader.DefragPacket(delivery))).toEqual(messages);
});

test.each<[string, Buffer]>([
  ['a length of zeros', bytes('\u000200000\u0002lost')],
  ['no length', bytes('\u0002length\u0002lost')],
  ['too long a length', bytes('\u000200011\u0002lost')],
  ['a length far beyond what comes', bytes('\u000299999\u0002lost')],
  ['damaged deflate data', bytes('\u000500012x\u009c\u00ff\u00ff\u00ff\u00ff\u00ff\u00ff\0\0\0\0')],
  ['a wrong checksum', deflated('lost', [1, 2, 3, 4])],
  ['a compressed payload without data', bytes('\u000500003abc')],
])('a frame with %s costs itself only', (_case, damaged) => {
  const reader = new FrameReader(vi.fn());
  expect(reader.DefragPacket(Buffer.concat([one, damaged, two, three]))).toEqual(['one', 'two', 'three']);
  expect(reader.DefragPacket(one)).toEqual(['one']);
});

test('compressed messages of any size keep nothing of each other', () => {
  const reader = new FrameReader(vi.fn());
  const texts = [300, 65_534, 65_535, 65_536, 200_000, 20, 3000].map((length, index) => {
    // Both what repeats and what doesn't.
    const varied = Array.from({ length: length / 2 }, (_, at) => (at * at * (index + 7)) % 9973).join('|');
    return varied.slice(0, length / 2).padEnd(length, `${index}`);
  });
  const frames = texts.map((text) => server(zlibSync(bytes(`\u0002${text}`)), '\u0005'));
  expect(reader.DefragPacket(Buffer.concat(frames))).toEqual(texts);
});

test("a new connection does not go on with the last one's unfinished frame", () => {
  const reader = new FrameReader(vi.fn());
  reader.DefragPacket(one.subarray(0, 8));
  // Without the reset, the first two bytes of the next frame would be taken as the missing end of
  // this one.
  reader.reset();
  expect(reader.DefragPacket(two)).toEqual(['two']);
});

const resume = '63=JX3.0|64=106|65=39|66=10:15:30|230=2';

test('frames a request for either server', () => {
  expect(Buffer.from(AddHTTPHeader(resume, plain)!).toString('latin1')).toBe(`\u000200039${resume}`);
  expect(Buffer.from(AddHTTPHeader(resume, { ...plain, padding: 4 })!).toString('latin1')).toBe(
    `\u000200043${resume}\0\0\0\0`,
  );
  expect(AddHTTPHeader('\u0141', plain)![6]).toBe(0x41);
});

test('compresses with the header and the checksum that the servers read', () => {
  const frame = Buffer.from(AddHTTPHeader('abc', { compressed: true, padding: 0 })!);
  expect(frame.subarray(0, 8).toString('latin1')).toBe(`\u0005000${frame.length - 6}x\u00da`);
  // The same Adler-32 of abc as in the reading test, but written low byte first.
  expect([...frame.subarray(-4)]).toEqual([0x27, 0x01, 0x4d, 0x02]);
});

// Padding counts towards the length: 99,999 still fits five digits and gives 100,005 bytes with
// the header, whereas 99,996 + 4 = 100,000 needs a sixth digit.
test('refuses what the length field can not tell', () => {
  expect(AddHTTPHeader('a'.repeat(99_999), plain)).toHaveLength(100_005);
  expect(AddHTTPHeader('a'.repeat(99_996), { ...plain, padding: 4 })).toBeUndefined();
});
