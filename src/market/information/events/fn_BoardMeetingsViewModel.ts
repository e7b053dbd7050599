/*
 * Asks the vendor for the board meetings of the inherited exchange, one page per call.
 */
import { vendor } from '../../vendor/vendor';
import { ExchangeList } from './ExchangeList';

export class fn_BoardMeetingsViewModel extends ExchangeList {
  protected override ask(page: number, signal: AbortSignal) {
    return vendor(signal).getBoardMeetings(this.exchange, page);
  }
}
