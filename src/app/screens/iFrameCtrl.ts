import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';

/** Shows a web page inside the app. Whoever opens the screen sets the page's address and title first. */
export class iFrameCtrl extends ScreenModel {
  address = '';
  title = '';

  entering(): void {
    this.address = Global.IframeUrl ?? '';
    this.title = Global.IframeTitle ?? '';
  }
}
