/*
 * Shows a text about the broker and keeps it in Global.Aboutus, so that an entry asks the service
 * only while that text is empty and otherwise goes straight to 'shown'.
 */
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { TitledScreen } from '@/core/TitledScreen';

/** What the broker says about itself; asked for once a run. */
export class Aboutctrl extends TitledScreen {
  protected readonly menuId = '1304';
  protected readonly ownTitle = 'About Us';
  state: 'loading' | 'failed' | 'shown' = 'loading';

  override entering(): void {
    super.entering();
    this.load();
  }

  load(): void {
    this.state = Global.Aboutus ? 'shown' : 'loading';
    if (Global.Aboutus) return;
    ViewGlobal.MarketDataService.loadAboutUsDetails(
      (reply) => {
        // An empty reply is shown too, but the next entry asks again.
        Global.Aboutus = reply.ResponseString ?? '';
        this.state = 'shown';
      },
      () => (this.state = 'failed'),
    );
  }

  get html(): string {
    return Global.Aboutus;
  }
}
