import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { VendorList } from '../VendorList';

export class fn_DelistedSharesViewModel extends VendorList {
  protected override ask(page: number, signal: AbortSignal) {
    return vendor(signal).getDelistedShares(page, pageSize());
  }
}
