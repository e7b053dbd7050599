/**
 * Carries things from one side of the channel to the other a moment after they were handed over, in the same
 * order, so that neither side ever runs inside the other's code.
 */
export class Hop<Item> {
  private waiting: Item[] = [];

  constructor(private deliver: (item: Item) => void) {}

  send(item: Item): void {
    // One timer serves all that is handed over until it fires, so a burst of prices costs one task.
    if (this.waiting.push(item) === 1) setTimeout(() => this.deliverWaiting(), 1);
  }

  private deliverWaiting(): void {
    const items = this.waiting;
    this.waiting = [];
    for (const item of items) this.deliver(item);
  }
}
