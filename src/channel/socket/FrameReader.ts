import { C_S_CHAR0, C_S_CHAR2 } from '@/core/constants';
import { inflateMessage, textOf } from '@/core/inflate';
import { compressedKind, headerLength, plainKind } from './AddHTTPHeader';

/**
 * Turns what a socket delivers into message texts. Frames may be split over several deliveries or stand
 * together in one. A damaged frame is left out, and reading goes on at the next place that looks like a header.
 */
export class FrameReader {
  private baOldData: Uint8Array | undefined;

  /** `reportDamage` hears once of each delivery in which something is lost. */
  constructor(private reportDamage: (error: unknown) => void) {}

  /** A new connection must not go on with the last one's unfinished frame. */
  reset(): void {
    this.baOldData = undefined;
  }

  DefragPacket(delivery: Uint8Array): string[] {
    if (delivery.length === 0) return [];
    const bytes = this.baOldData ? AppendOrCopyBuffer(this.baOldData, delivery) : delivery;
    const messages: string[] = [];
    let damage: unknown;
    let start = 0;
    while (bytes.length - start >= headerLength) {
      const end = start + headerLength + GetMessageLength(bytes, start);
      if (end > bytes.length && !holdsHeader(bytes, start + 1)) break;
      try {
        messages.push(...messagesOf(bytes, start, end));
        start = end;
      } catch (error) {
        damage ??= error;
        start = findHeader(bytes, start + 1);
      }
    }
    if (damage) this.reportDamage(damage);
    this.baOldData = start < bytes.length ? bytes.slice(start) : undefined;
    return messages;
  }
}

/** Throws when the frame is damaged. */
function messagesOf(bytes: Uint8Array, start: number, end: number): string[] {
  // An empty one is none.
  if (lengthAt(bytes, start) === 0 && mayBegin(bytes, end)) return [];
  const fits = end > start + headerLength && end <= bytes.length && mayBegin(bytes, end);
  const payload = bytes.subarray(start + headerLength, end);
  const messages =
    fits && splitMessages(bytes[start] === compressedKind ? inflateMessage(payload) : textOf(payload));
  if (!messages) throw new Error('The length of a frame is wrong');
  return messages;
}

function AppendOrCopyBuffer(first: Uint8Array, second: Uint8Array): Uint8Array {
  const joined = new Uint8Array(first.length + second.length);
  joined.set(first);
  joined.set(second, first.length);
  return joined;
}

/** 0 when the length field holds no number. */
const GetMessageLength = (bytes: Uint8Array, start: number): number => lengthAt(bytes, start) ?? 0;

const [nul, blank, plus] = [0x00, 0x20, 0x2b];

/** The number that the length field shows: servers fill it up with zeros, blanks or NULs, and may put a "+". */
function lengthAt(bytes: Uint8Array, start: number): number | undefined {
  let length: number | undefined;
  let hasEnded = false;
  const end = Math.min(start + headerLength, bytes.length);
  for (let at = start + 1; at < end; at++) {
    const byte = bytes[at]!;
    const digit = byte - 0x30;
    if (digit >= 0 && digit <= 9 && !hasEnded) length = (length ?? 0) * 10 + digit;
    else if (byte === blank || byte === nul) hasEnded = length !== undefined;
    else if (byte !== plus || length !== undefined) return undefined;
  }
  // What has not come yet may be a number.
  return length ?? (end < start + headerLength ? 0 : undefined);
}

/**
 * Behind a frame the next one begins: with its kind, or if that is damaged with its length, as far as it has come.
 * Anything else shows that the frame's own length is wrong.
 */
const mayBegin = (bytes: Uint8Array, start: number): boolean =>
  isKind(bytes[start]) || hasLength(bytes, start);

const isKind = (byte: number | undefined): boolean => byte === plainKind || byte === compressedKind;

const hasLength = (bytes: Uint8Array, start: number): boolean => lengthAt(bytes, start) !== undefined;

/**
 * Where the next header begins, or may begin if the bytes end in it. No message begins with five digits, so
 * that text after a message's start byte is never taken for a header.
 */
function findHeader(bytes: Uint8Array, from: number): number {
  for (let start = from; start < bytes.length; start++) {
    if (isKind(bytes[start]) && hasLength(bytes, start)) return start;
  }
  return bytes.length;
}

/** A whole header inside a frame that seems unfinished shows that the frame's length is wrong. */
const holdsHeader = (bytes: Uint8Array, from: number): boolean =>
  findHeader(bytes, from) + headerLength <= bytes.length;

/** Nothing when there is a header among the messages: then the frame's length is wrong. */
function splitMessages(text: string): string[] | undefined {
  const firstNul = text.indexOf(C_S_CHAR0);
  const end = firstNul < 0 ? text.length : firstNul;
  const messages: string[] = [];
  for (let start = 0; start < end;) {
    const next = text.indexOf(C_S_CHAR2, start);
    const stop = next < 0 || next > end ? end : next;
    if (stop > start) messages.push(text.slice(start, stop));
    start = stop + 1;
  }
  return holdsNextHeader(text.slice(0, end), messages) ? undefined : messages;
}

const compressedMark = String.fromCharCode(compressedKind);

const holdsNextHeader = (text: string, messages: string[]): boolean =>
  text.includes(compressedMark) || messages.some((message) => /^\d{5}/.test(message));
