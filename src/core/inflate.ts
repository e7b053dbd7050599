import { strFromU8, unzlibSync } from 'fflate';

/** Expands a zlib-compressed payload into a text of one character a byte. Throws when it is damaged. */
export function inflateToText(bytes: ArrayLike<number>): string {
  return strFromU8(unzlibSync(Uint8Array.from(bytes)), true);
}
