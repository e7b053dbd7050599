/*
 * Holds at most one popup and ties its end to three events: a call of `close`, a route change and
 * the popup's own promise. All of them meet in `finish`, which cleans up only for the popup that
 * is still current.
 */
import { markRaw } from 'vue';
import { router } from '../navigation';
import { ViewGlobal } from '../ViewGlobal';
import type { OpenPopup } from './dialogs';
import { ViewClosePopupService } from './ViewClosePopupService';

/**
 * A control's popup: a tap outside closes it, and leaving the screen too. `onClosed` runs once for each
 * opening, however it ended.
 */
export class ScreenPopup {
  private popup: OpenPopup | undefined;
  private stopListening = () => {};

  constructor(
    private template: string,
    private onClosed: () => void = () => {},
  ) {
    markRaw(this);
  }

  get isOpen(): boolean {
    return !!this.popup;
  }

  open(scope: object, options: { sheet?: boolean } = {}): void {
    this.close();
    const popup = ViewGlobal.Popup.show({ template: this.template, scope, ...options });
    this.popup = popup;
    ViewClosePopupService.register(popup);
    // Returns nothing, so the navigation goes on.
    this.stopListening = router.beforeEach(() => this.close());
    void popup.then(() => this.finish(popup));
  }

  close(): void {
    const { popup } = this;
    popup?.close();
    this.finish(popup);
  }

  private finish(popup: OpenPopup | undefined): void {
    // After `close` the promise still resolves and comes here again, perhaps when a newer popup is
    // open.
    if (!popup || this.popup !== popup) return;
    // Cleared before `onClosed`, so that the callback may open the next one.
    this.popup = undefined;
    this.stopListening();
    this.onClosed();
  }
}
