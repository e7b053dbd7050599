import { markRaw } from 'vue';

/**
 * What a screen, a form or a dialog has asked and still waits for. A request that was given one of its signals
 * brings nothing any more once it has been replaced or dropped.
 */
export class Questions {
  private awaited = new Map<string, AbortController>();

  constructor() {
    markRaw(this);
  }

  /** For the newest question of its kind: the one before it is not wanted any more. */
  newest(kind = ''): AbortSignal {
    this.awaited.get(kind)?.abort();
    const controller = new AbortController();
    this.awaited.set(kind, controller);
    return controller.signal;
  }

  /** Nothing of what was asked so far is wanted any more, or nothing of these kinds. */
  drop(...kinds: string[]): void {
    for (const kind of kinds.length > 0 ? kinds : [...this.awaited.keys()]) {
      this.awaited.get(kind)?.abort();
      this.awaited.delete(kind);
    }
  }
}
