import type { VendorScripKey } from '@/channel/vendorFeed';
import type { fn_Scrip } from '@/core/fn_Scrip';

/** The vendor's client finds a scrip by its company code, or by its terms. */
export function nameForVendor(scrip: fn_Scrip, CMOTCode: string): void {
  const { Symbol, InstrumentName: Instrument, ExpiryDate: Expiry, StrikePrice, OptionType } = scrip;
  const names: Partial<VendorScripKey> = { CMOTCode, Symbol, Instrument, Expiry, StrikePrice, OptionType };
  Object.assign(scrip.ScripDet, names);
}
