/** With prices subscribed something comes every few seconds; a quiet scrip has been known to need longer. */
const longestSilence = 30_000;

/** A server that is there answers a question at once, and a slow line within this. */
const patience = 5_000;

interface Line {
  /** The other end has reason to speak: prices are subscribed, and a market is open. */
  isExpected(): boolean;
  /** Asks for something that is answered at once. */
  ask(): void;
  /** Nothing has come: the connection only seems to stand. */
  isLost(): void;
}

/** Notices when the other end of a connection has gone without a word. */
export class Health {
  private heardAt = -Infinity;
  private next: ReturnType<typeof setTimeout> | undefined;

  constructor(private line: Line) {}

  /** The logon that begins a connection is answered at once, whatever else there is to say. */
  start(): void {
    this.awaitAnswer();
  }

  stop(): void {
    clearTimeout(this.next);
    this.next = undefined;
  }

  heard(): void {
    this.heardAt = performance.now();
  }

  /** After a pause nobody knows what has become of the connection. */
  askNow(): void {
    if (this.next === undefined || !this.line.isExpected()) return;
    this.line.ask();
    this.awaitAnswer();
  }

  private awaitAnswer(): void {
    clearTimeout(this.next);
    const askedAt = performance.now();
    this.next = setTimeout(() => {
      if (this.heardAt < askedAt) this.line.isLost();
      else this.checkIn(longestSilence);
    }, patience);
  }

  private checkIn(milliseconds: number): void {
    clearTimeout(this.next);
    this.next = setTimeout(() => {
      const silence = performance.now() - this.heardAt;
      if (silence < longestSilence) return this.checkIn(longestSilence - silence);
      this.checkIn(longestSilence);
      this.askNow();
    }, milliseconds);
  }
}
