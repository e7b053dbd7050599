import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { isWebPage } from '@/platform/openBrowser';

/** Shows a web page inside the app. Whoever opens the screen sets the page's address and title first. */
export class iFrameCtrl extends ScreenModel {
  address = '';
  title = '';

  entering(): void {
    // A script's address would run with all that the app may do.
    this.address = isWebPage(Global.IframeUrl ?? '') ? Global.IframeUrl! : '';
    this.title = Global.IframeTitle ?? '';
  }
}
