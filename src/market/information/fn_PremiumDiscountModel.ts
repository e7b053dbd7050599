import { vendor } from '../vendor/vendor';
import { VendorList } from './VendorList';

export type FuturesKind = 'premium' | 'discount';

/** Futures that cost more than their share, or less. A tab of the market's screen. */
export class fn_PremiumDiscountModel extends VendorList {
  protected override readonly ending = 'whole';
  DefSelType: FuturesKind = 'premium';

  override enter(): Promise<void> {
    this.DefSelType = 'premium';
    return super.enter();
  }

  choose(kind: FuturesKind): void {
    this.DefSelType = kind;
    void this.restart();
  }

  protected override ask(_page: number, signal: AbortSignal) {
    return vendor(signal).getPremiumDiscount(this.DefSelType);
  }
}
