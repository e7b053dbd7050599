/*
 * Packs messages into frames for the app and unpacks its requests. A frame is a kind byte, five
 * digits of length and a payload, plain or compressed.
 */
import { inflateRawSync, deflateSync } from 'node:zlib';

const headerLength = 6;
const plainKind = 2;
export const compressedKind = 5;

/** Messages for the app as one frame. */
export function frameOf(messages: readonly string[], compress: boolean): Buffer {
  const text = Buffer.from(messages.map((message) => `\u0002${message}`).join(''), 'latin1');
  const payload = compress ? deflateSync(text) : text;
  // Counts the payload as sent, after compression: 312 bytes give "00312".
  const header = String(payload.length).padStart(5, '0');
  return Buffer.concat([Buffer.from([compress ? compressedKind : plainKind]), Buffer.from(header), payload]);
}

/** The request in a frame of the app. Throws when it is not framed as the servers want it. */
export function requestIn(frame: Buffer, padding: number): string {
  const region = frame.subarray(headerLength);
  if (Number(frame.subarray(1, headerLength)) !== region.length) throw new Error('The length is wrong');
  const payload = region.subarray(0, region.length - padding);
  if (region.subarray(payload.length).some((byte) => byte !== 0)) throw new Error('The padding is wrong');
  if (frame[0] === plainKind) return payload.toString('latin1');
  if (frame[0] !== compressedKind || payload[0] !== 0x78 || payload[1] !== 0xda)
    throw new Error('Unknown kind');
  // The two header bytes and the checksum are cut off and the rest inflated raw, because the
  // checksum is read with its low byte first, while zlib expects the high byte first.
  const text = inflateRawSync(payload.subarray(2, -4));
  if (payload.readUInt32LE(payload.length - 4) !== adler32(text)) throw new Error('The checksum is wrong');
  return text.toString('latin1');
}

function adler32(bytes: Buffer): number {
  let [low, high] = [1, 0];
  for (const byte of bytes) [low, high] = [(low + byte) % 65521, (high + low + byte) % 65521];
  // Multiplied, not shifted, as a shift could turn the result negative.
  return high * 65536 + low;
}
