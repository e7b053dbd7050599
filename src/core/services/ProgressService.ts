import { ref } from 'vue';

const longestShowing = 20_000;

/** The one busy sign that all screens share. It never blocks a screen whose request is not answered. */
export class ProgressService {
  readonly visible = ref(false);
  private timer: ReturnType<typeof setTimeout> | undefined;

  showLoader(): void {
    clearTimeout(this.timer);
    this.visible.value = true;
    this.timer = setTimeout(() => this.hideLoader(), longestShowing);
  }

  hideLoader(): void {
    clearTimeout(this.timer);
    this.visible.value = false;
  }
}
