/*
 * Fetches the changes of company names with a single request, so the page number is ignored.
 */
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

export class fn_ChangeOfNameViewModel extends InformationList {
  protected override readonly ending = 'whole';

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal).getChangeOfName();
  }
}
