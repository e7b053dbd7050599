import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openLink } from '../shell/openLink';
import { TitledScreen } from '@/core/TitledScreen';

/** Pages of the exchanges and others that the broker recommends; asked for once a run. */
export class OtherlinksCtrl extends TitledScreen {
  protected readonly menuId = '1303';
  protected readonly ownTitle = 'Links';
  state: 'loading' | 'failed' | 'shown' = 'loading';
  links: typeof Global.ExchLinks = [];

  override entering(): void {
    super.entering();
    this.load();
  }

  load(): void {
    if (Global.ExchLinks.length > 0) return this.show();
    this.state = 'loading';
    ViewGlobal.MarketDataService.loadExchangeLinksDetails(
      ({ ResponseString = '' }) => {
        const records = ResponseString.split('$').filter((record) => record !== '');
        Global.ExchLinks = records.map((record) => {
          const [LinkTitle = '', LinkAddress = ''] = record.split('|');
          return { LinkTitle, LinkAddress };
        });
        this.show();
      },
      () => (this.state = 'failed'),
    );
  }

  private show(): void {
    this.links = Global.ExchLinks;
    this.state = 'shown';
  }

  openLink(title: string): void {
    const address = this.links.find((link) => link.LinkTitle === title)?.LinkAddress;
    if (!address) return;
    const inFrame = Global.dConfigMaster.IFRAME_MODE_FOR_LINKS === C_S_ON;
    openLink(address, inFrame ? 'frame' : 'over the app', this.title);
  }
}
