import { vendor } from '../../vendor/vendor';
import { VendorList } from '../VendorList';

export class fn_ChangeOfNameViewModel extends VendorList {
  protected override readonly ending = 'whole';

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal).getChangeOfName();
  }
}
