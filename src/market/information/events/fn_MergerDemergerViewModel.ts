/*
 * Asks for the mergers of the inherited days in one request without pages, and gives today as the
 * latest day.
 */
import { today } from '@/core/days';
import { vendor } from '../../vendor/vendor';
import { DatedList } from '../DatedList';

export class fn_MergerDemergerViewModel extends DatedList {
  protected override readonly ending = 'whole';

  override get limits() {
    return { latest: today() };
  }

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal).getMergerDemergers('', ...this.days);
  }
}
