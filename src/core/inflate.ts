import { strFromU8, unzlibSync } from 'fflate';

/** Expands a zlib-compressed payload into a text of one character a byte. Throws when it is damaged. */
export function inflateToText(bytes: ArrayLike<number>): string {
  const payload = Uint8Array.from(bytes);
  const data = unzlibSync(payload);
  const expected = new DataView(payload.buffer).getUint32(payload.length - 4);
  if (checksum(data) !== expected) throw new Error('Damaged compressed data');
  return strFromU8(data, true);
}

/** The Adler-32 value that ends such a payload; the library does not compare it. */
function checksum(data: Uint8Array): number {
  let sum = 1;
  let sumOfSums = 0;
  for (const byte of data) {
    sum = (sum + byte) % 65521;
    sumOfSums = (sumOfSums + sum) % 65521;
  }
  return sumOfSums * 65536 + sum;
}
