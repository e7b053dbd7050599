import { zlibSync } from 'fflate';
import { logChannelFailure, logged } from '@/core/logFailures';

export const headerLength = 6;
export const plainKind = 0x02;
export const compressedKind = 0x05;
/** The length field has five digits. */
const longestRegion = 99_999;

interface FrameForm {
  compressed: boolean;
  /** Zero bytes that the server expects behind the payload. */
  padding: number;
}

/** One request as the socket servers read it; nothing when it is too long for a frame. */
export const AddHTTPHeader = logged(
  (text: string, { compressed, padding }: FrameForm): Uint8Array<ArrayBuffer> | undefined => {
    const payload = compressed ? HandleCompressedData(text) : HandleConvertToByteArray(text);
    const length = payload.length + padding;
    if (length > longestRegion) throw new Error(`A request of ${length} bytes is too long to be sent`);
    const frame = new Uint8Array(headerLength + length);
    frame[0] = compressed ? compressedKind : plainKind;
    frame.set(HandleConvertToByteArray(String(length).padStart(5, '0')), 1);
    frame.set(payload, headerLength);
    return frame;
  },
  'AddHTTPHeader',
  'SocketCom',
  undefined,
  logChannelFailure,
);

/** One byte a character; a character beyond that range loses its high bits. */
const HandleConvertToByteArray = (text: string): Uint8Array =>
  Uint8Array.from(text, (character) => character.charCodeAt(0));

/** The servers want this header, and the checksum with its least significant byte first. */
function HandleCompressedData(text: string): Uint8Array {
  const compressed = zlibSync(HandleConvertToByteArray(text), { level: 6 });
  compressed.set([0x78, 0xda]);
  compressed.subarray(-4).reverse();
  return compressed;
}
