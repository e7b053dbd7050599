import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { TitledScreen } from '@/core/TitledScreen';

/** What the broker says about itself; asked for once a run. */
export class Aboutctrl extends TitledScreen {
  protected readonly menuId = '1304';
  protected readonly ownTitle = 'About Us';
  state: 'loading' | 'failed' | 'shown' = 'loading';
  html = '';

  override entering(): void {
    super.entering();
    this.load();
  }

  load(): void {
    if (Global.Aboutus) return this.show();
    this.state = 'loading';
    ViewGlobal.MarketDataService.loadAboutUsDetails(
      (reply) => {
        Global.Aboutus = reply.ResponseString ?? '';
        this.show();
      },
      () => (this.state = 'failed'),
    );
  }

  private show(): void {
    this.html = Global.Aboutus;
    this.state = 'shown';
  }
}
