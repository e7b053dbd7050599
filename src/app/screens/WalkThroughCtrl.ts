import { menuController } from '@ionic/vue';
import { C_S_STATE_NAME_LOGIN, C_S_STATE_NAME_MARKET_MAIN } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { TitledScreen } from '@/core/TitledScreen';

/** The quick tour: a few pictures of what the app does. */
export class WalkThroughCtrl extends TitledScreen {
  protected readonly menuId = '1306';
  protected readonly ownTitle = 'Quick Tour';
  /** One slide is about the back key, which an iPhone does not have. */
  readonly isAndroid = Device.platform !== 'ios';
  readonly lastIndex = this.isAndroid ? 7 : 6;
  index = 0;

  loaded(): void {
    Device.splash.hide();
  }

  get buttonText(): string {
    return this.index === this.lastIndex ? 'Got It' : 'Skip Intro';
  }

  /** From the second slide on a drag to the right goes back, so it must not bring the menu. */
  slideChanged(index: number): void {
    this.index = Math.min(Math.max(index, 0), this.lastIndex);
    void menuController.swipeGesture(this.index === 0);
  }

  next(): void {
    this.slideChanged(this.index + 1);
  }

  previous(): void {
    this.slideChanged(this.index - 1);
  }

  leaving(): void {
    void menuController.swipeGesture(true);
  }

  startApp(): void {
    ViewGlobal.State.go(Global.User.QCToken ? C_S_STATE_NAME_MARKET_MAIN : C_S_STATE_NAME_LOGIN);
  }
}
