import { numberAt, shownPrice, shownQuantity } from './priceText';

const highestTag = 511;
const fieldEnd = 124; // "|"
const zero = 48;
const nameEnd = 61 - zero; // "="

/** Whole numbers of so many digits are read while the fields are found. */
const shortNumber = 9;
const notRead = -1;

/** Copies of this length and more are kept by reference to the text that they were cut from. */
const longestCopy = 12;

const encoder = new TextEncoder();

/**
 * The fields of a price message. One pass over its bytes, which costs a third of a pass over the text, notes where
 * each tag's value stands and reads the short whole numbers; other values are read when they are asked for. The
 * object is used again for every message, so that a busy market leaves no garbage but the texts that records keep.
 */
export class MessageFields {
  private message = '';
  private bytes = new Uint8Array(4096);
  private starts = new Int32Array(highestTag + 1);
  private ends = new Int32Array(highestTag + 1);
  private wholes = new Int32Array(highestTag + 1);

  /** A later field replaces an earlier one with the same tag. */
  read(message: string): void {
    this.message = message;
    this.takeBytes();
    const { bytes, starts, ends, wholes } = this;
    const { length } = message;
    starts.fill(0);
    for (let position = 0; position < length; position++) {
      let tag = 0;
      let digit = bytes[position]! - zero;
      while (digit >= 0 && digit <= 9) {
        tag = (tag * 10 + digit) | 0;
        digit = bytes[++position]! - zero;
      }
      if (digit !== nameEnd || tag > highestTag) {
        while (bytes[position] !== fieldEnd) position++;
        continue;
      }
      const start = ++position;
      let value = 0;
      digit = bytes[position]! - zero;
      while (digit >= 0 && digit <= 9) {
        value = (value * 10 + digit) | 0;
        digit = bytes[++position]! - zero;
      }
      if (bytes[position] !== fieldEnd || position - start > shortNumber) {
        value = notRead;
        while (bytes[position] !== fieldEnd) position++;
      }
      starts[tag] = start;
      ends[tag] = position;
      wholes[tag] = value;
    }
  }

  has(tag: number): boolean {
    return this.starts[tag] !== 0;
  }

  text(tag: number): string {
    const start = this.starts[tag]!;
    if (start === 0) return '';
    const end = this.ends[tag]!;
    const middle = start + longestCopy;
    // In two pieces, or a record that keeps the text would keep the whole message in memory.
    return end <= middle
      ? this.message.slice(start, end)
      : this.message.slice(start, middle) + this.message.slice(middle, end);
  }

  /** The number with which the value begins; 0 without one. */
  number(tag: number): number {
    const start = this.starts[tag]!;
    if (start === 0) return 0;
    const whole = this.wholes[tag]!;
    return whole === notRead ? numberAt(this.message, start, this.ends[tag]!) : whole;
  }

  whole(tag: number): number {
    return Math.trunc(this.number(tag));
  }

  quantity(tag: number): number | '' {
    return shownQuantity(this.whole(tag));
  }

  price(tag: number, locator: number, decimals: number): string {
    return shownPrice(this.number(tag), locator, decimals);
  }

  /** Ends them like a field, so that the last one needs no care of its own. */
  private takeBytes(): void {
    const { message } = this;
    if (message.length >= this.bytes.length) this.bytes = new Uint8Array(2 * message.length);
    const { bytes } = this;
    // Beyond ASCII a character takes several bytes there, and places would not be those in the text.
    if (encoder.encodeInto(message, bytes).written !== message.length) {
      for (let place = 0; place < message.length; place++)
        bytes[place] = Math.min(message.charCodeAt(place), 255);
    }
    bytes[message.length] = fieldEnd;
  }
}
