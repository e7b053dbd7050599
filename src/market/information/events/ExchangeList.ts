/*
 * Keeps which exchange a paged list is asked for: entering goes back to 'nse', and a choice starts
 * the list anew.
 */
import { InformationList } from '../InformationList';

export type Exchange = 'nse' | 'bse';

/** A list that each exchange has one of. */
export abstract class ExchangeList extends InformationList {
  protected override readonly ending = 'short page';
  exchange: Exchange = 'nse';

  override enter(): Promise<void> {
    this.exchange = 'nse';
    return super.enter();
  }

  choose(exchange: Exchange): void {
    this.exchange = exchange;
    void this.restart();
  }
}
