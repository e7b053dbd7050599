import { seededRandom } from '../random';
import { compressedKind } from './frames';

/** What tests make the line between the broker and its clients do wrong. */
export class LineFaults {
  /** Every connection is refused, as by a server that is down. */
  refusing = false;
  /** So many of the next attempts to connect get no answer at all. */
  hanging = 0;
  /** Connections stand, and nothing comes over them, as from a server that has gone without a word. */
  silent = false;
  /** Milliseconds that each frame is late. */
  delay = 0;
  /** Frames arrive split and joined by chance, instead of each in a message of its own. */
  fragmenting = false;
  /** So many of the next frames arrive damaged. */
  damaged = 0;
  private random = seededRandom(1);

  /** Damages a frame if the test wants it. */
  pass(frame: Buffer): Buffer {
    if (this.damaged === 0) return frame;
    this.damaged--;
    const spoilt = Buffer.from(frame);
    // Only what is compressed has a checksum; of the others the length is spoilt.
    if (spoilt[0] === compressedKind) spoilt.fill(0xff, frame.length >> 1);
    else spoilt.write('00000', 1, 'latin1');
    return spoilt;
  }

  /** Where to cut what is waiting to be sent. */
  cut(length: number): number {
    return this.fragmenting ? Math.ceil(this.random() * length) : length;
  }
}
