import { nextTick } from 'vue';
import { logFailure } from '@/core/logFailures';
import type { ScreenController } from '@/core/ScreenModel';

type Moment = keyof ScreenController;

/** Tells a controller when its screen is built, comes on show, goes and is dropped: each in its turn, and once. */
export class ScreenLife {
  private entered = false;

  constructor(
    readonly controller: ScreenController,
    private name: string,
  ) {
    this.tell('loaded');
  }

  enter(): void {
    if (this.entered) return;
    this.entered = true;
    this.tell('entering');
    void nextTick(() => {
      if (this.entered) this.tell('entered');
    });
  }

  leave(): void {
    if (!this.entered) return;
    this.entered = false;
    this.tell('leaving');
    this.tell('left');
  }

  end(): void {
    this.leave();
    this.tell('destroyed');
  }

  /** A screen whose controller fails at one moment still hears of the others. */
  private tell(moment: Moment): void {
    try {
      this.controller[moment]?.();
    } catch (error) {
      logFailure(error, moment, this.name);
    }
  }
}
