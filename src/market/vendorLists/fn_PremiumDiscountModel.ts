import type { vendor } from '../vendor/vendor';
import { VendorList } from './VendorList';

const records = 10;

/** The contracts that stand furthest above or below the price of what they are about. */
export class fn_PremiumDiscountModel extends VendorList {
  readonly arrType = [
    { id: 'premium', title: 'Premium' },
    { id: 'discount', title: 'Discount' },
  ] as const;
  DefSelType: 'premium' | 'discount' = 'premium';

  /** Each visit begins with the premiums. */
  override Activate(): void {
    this.choose('premium');
  }

  choose(type: 'premium' | 'discount'): void {
    this.DefSelType = type;
    void this.load();
  }

  protected ask = (asked: ReturnType<typeof vendor>) =>
    asked.getPremiumDiscount(this.DefSelType, '-', records);
}
