import { ref } from 'vue';

const longestShowing = 20_000;

/** The one busy sign that all screens share. It never blocks a screen whose request is not answered. */
export class ProgressService {
  readonly visible = ref(false);
  private timer: ReturnType<typeof setTimeout> | undefined;
  private works = new Set<Promise<unknown>>();

  showLoader(): void {
    clearTimeout(this.timer);
    this.visible.value = true;
    this.timer = setTimeout(() => this.hide(), longestShowing);
  }

  /** Whoever is done with the sign doesn't take it from what else goes on. */
  hideLoader(): void {
    if (this.works.size === 0) this.hide();
  }

  /** Shows that the app is at work until the last of what was begun has ended, however it ends. */
  async during<Result>(work: Promise<Result>): Promise<Result> {
    this.works.add(work);
    this.showLoader();
    try {
      return await work;
    } finally {
      if (this.works.delete(work)) this.hideLoader();
    }
  }

  /** The next client doesn't wait for what this one has begun. */
  forget(): void {
    this.works.clear();
    this.hide();
  }

  private hide(): void {
    clearTimeout(this.timer);
    this.visible.value = false;
  }
}
