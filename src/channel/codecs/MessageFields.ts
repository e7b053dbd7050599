import { numberAt, shownPrice, shownQuantity } from './priceText';

const highestTag = 511;
const fieldEnd = 124; // "|"
const nameEnd = 61; // "="
const zero = 48;

/** Copies of this length and more are kept by reference to the text that they were cut from. */
const longestCopy = 12;

/**
 * The fields of a price message. One pass over the text notes where each tag's value stands; values are read
 * from there when they are asked for. The object is used again for every message, so that a busy market
 * leaves no garbage but the texts that records keep.
 */
export class MessageFields {
  private message = '';
  private starts = new Int32Array(highestTag + 1);
  private ends = new Int32Array(highestTag + 1);

  /** A later field replaces an earlier one with the same tag. */
  read(message: string): void {
    this.message = message;
    const { starts, ends } = this;
    starts.fill(0);
    ends.fill(0);
    const { length } = message;
    for (let position = 0; position < length; position++) {
      let tag = 0;
      let character = message.charCodeAt(position);
      while (character !== nameEnd && character !== fieldEnd && position < length) {
        tag = tag * 10 + character - zero;
        character = message.charCodeAt(++position);
      }
      if (character !== nameEnd) continue;
      const start = position + 1;
      position = message.indexOf('|', start);
      if (position < 0) position = length;
      if (tag >= 0 && tag <= highestTag) {
        starts[tag] = start;
        ends[tag] = position;
      }
    }
  }

  has(tag: number): boolean {
    return this.starts[tag] !== 0;
  }

  text(tag: number): string {
    const start = this.starts[tag]!;
    const end = this.ends[tag]!;
    const middle = start + longestCopy;
    // In two pieces, or a record that keeps the text would keep the whole message in memory.
    return end <= middle
      ? this.message.slice(start, end)
      : this.message.slice(start, middle) + this.message.slice(middle, end);
  }

  /** The number with which the value begins; 0 without one. */
  number(tag: number): number {
    return numberAt(this.message, this.starts[tag]!, this.ends[tag]!);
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
}
