import type { VendorScripKey } from '@/channel/vendorFeed';
import type { fn_Scrip } from '@/core/fn_Scrip';

/** The key of a scrip as the vendor's client finds it: by its company code, or by its terms. */
export function vendorKeyOf(scrip: fn_Scrip): VendorScripKey {
  const { Symbol, InstrumentName: Instrument, ExpiryDate: Expiry, StrikePrice, OptionType } = scrip;
  return { ...scrip.ScripDet, Symbol, Instrument, Expiry, StrikePrice, OptionType };
}

export function nameForVendor(scrip: fn_Scrip, CMOTCode: string): void {
  Object.assign(scrip.ScripDet, vendorKeyOf(scrip), { CMOTCode });
}
