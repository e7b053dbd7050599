/*
 * Asks the vendor for the announcements of the inherited exchange, one page per call.
 */
import { vendor } from '../../vendor/vendor';
import { ExchangeList } from './ExchangeList';

export class fn_DailyAnnouncementViewModel extends ExchangeList {
  protected override ask(page: number, signal: AbortSignal) {
    return vendor(signal).getAnnouncements(this.exchange, page);
  }
}
