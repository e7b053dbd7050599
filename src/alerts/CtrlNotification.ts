/*
 * Runs a screen of three lists, each fetched from its own source. The list on show is read on
 * entering, and another when its tab is chosen; leaving releases all three. From a recommendation
 * the client goes on to an order form filled from the chosen line, and from a link to the system's
 * browser.
 */
import { Global } from '@/core/Global';
import { FetchedList } from '@/core/lists/FetchedList';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { Device } from '@/platform/Device';
import { toEverybody, toMe } from './notifications';
import { openRecommendedOrder } from './openRecommendedOrder';
import { type Recommendation, type RecommendationLine, recommendations } from './recommendations';

const menuId = '1301';

/** What the broker has told everybody, what it has told this client, and what it recommends. */
export class CtrlNotification extends ScreenModel implements ScreenController {
  title = '';
  readonly all = new FetchedList(toEverybody);
  readonly my = new FetchedList(toMe);
  readonly research = new FetchedList(recommendations);
  shownTab: 'all' | 'my' | 'research' = 'all';

  entering(): void {
    this.title = Global.objMenuDisplayNames[menuId] || 'Notification Hub';
    // Leaving doesn't reset shownTab, so a controller that is entered again reads the tab it
    // showed last.
    void this[this.shownTab].doRefresh();
  }

  leaving(): void {
    for (const list of [this.all, this.my, this.research]) list.release();
  }

  /** Without a login nothing is recommended. */
  get hasResearch(): boolean {
    return Global.User.QCToken !== '';
  }

  onSlideMove(tab: CtrlNotification['shownTab']): void {
    this.shownTab = tab;
    void this[tab].doRefresh();
  }

  PopulateOEFromB5({ mappedSegmentId, token }: Recommendation, line: RecommendationLine): void {
    // Segment 1 and token 22 give "1$22".
    const scrip = `${mappedSegmentId}$${token}`;
    void openRecommendedOrder({ action: line.side, scrip, recoId: line.id, price: line.price });
  }

  OpenLink(address: string): void {
    // Upper or lower case makes no difference to the scheme. An address without one is not opened
    // but quoted in a message.
    if (/^https?:\/\//i.test(address)) return Device.openBrowser(address, 'system');
    const text = address ? `URL not starts with (http/ https) : ${address}` : 'URL is blank!';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }
}
