import { inflateSync, strFromU8, unzlibSync } from 'fflate';

/** The checksum that ends a zlib payload. */
const checksumLength = 4;
const headLength = 2;

/** Expands a zlib-compressed payload into a text of one character a byte. Throws when it is damaged. */
export function inflateToText(bytes: ArrayLike<number>): string {
  const payload = Uint8Array.from(bytes);
  const data = expand(unzlibSync, payload);
  if (checksumOf(data) !== checksumAtEnd(payload).getUint32(0)) throw new Error('Damaged compressed data');
  return textOf(data);
}

/** The same for a message from a socket, whose servers are less exact about what stands around the data. */
export function inflateMessage(payload: Uint8Array): string {
  if (payload.length < headLength + checksumLength) throw new Error('too short');
  const data = expand(inflateSync, payload.subarray(headLength, -checksumLength));
  if (data.length === 0) throw new Error('empty');
  const expected = checksumAtEnd(payload).getInt32(0);
  // Some servers send no checksum, and none can be told from a negative one.
  if (expected > 0 && expected !== checksumOf(data)) throw new Error('wrong checksum');
  return textOf(data);
}

/** Every payload is expanded here, as a new buffer for each costs several times what the expanding does. */
const buffer = new Uint8Array(65_536);

/** What it returns holds until the next call only, and so must not leave this module. */
function expand(inflate: typeof inflateSync, compressed: Uint8Array): Uint8Array {
  const data = inflate(compressed, { out: buffer });
  // What doesn't fit is cut off without a word.
  return data.length < buffer.length ? data : inflate(compressed);
}

const checksumAtEnd = (payload: Uint8Array): DataView =>
  new DataView(payload.buffer, payload.byteOffset + payload.length - checksumLength);

/** So many bytes can be summed up before the sums outgrow 31 bits, where they are fast. */
const summedAtOnce = 2048;

/** The Adler-32 value of the data; the library does not compare it. */
function checksumOf(data: Uint8Array): number {
  let [sum, sumOfSums] = [1, 0];
  for (let start = 0; start < data.length; start += summedAtOnce) {
    const end = Math.min(start + summedAtOnce, data.length);
    for (let at = start; at < end; at++) {
      sum += data[at]!;
      sumOfSums += sum;
    }
    sum %= 65521;
    sumOfSums %= 65521;
  }
  return sumOfSums * 65536 + sum;
}

const ascii = new TextDecoder('utf-8', { fatal: true });

/** One character a byte. The platform's decoder is ten times faster, but right for plain ASCII only. */
export function textOf(bytes: Uint8Array): string {
  try {
    const text = ascii.decode(bytes);
    if (text.length === bytes.length) return text;
  } catch {
    // Not even UTF-8.
  }
  return strFromU8(bytes, true);
}
