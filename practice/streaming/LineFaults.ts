import { seededRandom } from '../random';

/** What tests make the line between the broker and its clients do wrong. */
export class LineFaults {
  /** Every connection is refused, as by a server that is down. */
  refusing = false;
  /** Connections are made, but nothing is answered. */
  silent = false;
  /** Milliseconds that each frame is late. */
  delay = 0;
  /** Frames arrive split and joined by chance, instead of each in a message of its own. */
  fragmenting = false;
  /** So many of the next frames arrive with a damaged payload or length. */
  damaged = 0;
  private random = seededRandom(1);

  /** Damages a frame if the test wants it. */
  pass(frame: Buffer): Buffer {
    if (this.damaged === 0) return frame;
    this.damaged--;
    const spoilt = Buffer.from(frame);
    // A wrong length in every other frame; else bytes inside it that no message has.
    if (this.damaged % 2 === 0) spoilt.write('00000', 1, 'latin1');
    else spoilt.fill(0xff, frame.length >> 1);
    return spoilt;
  }

  /** Where to cut what is waiting to be sent. */
  cut(length: number): number {
    return this.fragmenting ? Math.ceil(this.random() * length) : length;
  }
}
