/*
 * Lists links to outside pages and opens the chosen one. The records arrive as one text, are split
 * into title and address and kept in Global.ExchLinks, which outlives the screen and spares later
 * entries the request.
 */
import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openLink } from '../shell/openLink';

/** Pages of the exchanges and others that the broker recommends; asked for once a run. */
export class OtherlinksCtrl extends TitledScreen {
  protected readonly menuId = '1303';
  protected readonly ownTitle = 'Links';
  state: 'loading' | 'failed' | 'shown' = 'loading';

  override entering(): void {
    super.entering();
    this.load();
  }

  load(): void {
    const known = Global.ExchLinks.length > 0;
    this.state = known ? 'shown' : 'loading';
    if (known) return;
    ViewGlobal.MarketDataService.loadExchangeLinksDetails(
      ({ ResponseString = '' }) => {
        // 'A|x$B|y$' gives two links, A to x and B to y; the empty piece after the last '$' is
        // dropped.
        const records = ResponseString.split('$').filter((record) => record !== '');
        Global.ExchLinks = records.map((record) => {
          const [LinkTitle = '', LinkAddress = ''] = record.split('|');
          return { LinkTitle, LinkAddress };
        });
        this.state = 'shown';
      },
      () => (this.state = 'failed'),
    );
  }

  get links(): typeof Global.ExchLinks {
    return Global.ExchLinks;
  }

  openLink(title: string): void {
    // With equal titles the first link wins, and one without an address opens nothing.
    const address = this.links.find((link) => link.LinkTitle === title)?.LinkAddress;
    if (!address) return;
    const inFrame = Global.dConfigMaster.IFRAME_MODE_FOR_LINKS === C_S_ON;
    openLink(address, inFrame ? 'frame' : 'over the app', this.title);
  }
}
