import type { VendorScripKey } from '@/channel/vendorFeed';
import { numberOf } from '@/core/numbers';
import { segmentOf } from '@/core/segmentTable';

/** The terms of a contract as far as the vendor's prices tell them. */
type Terms = Pick<VendorScripKey, 'Symbol' | 'Expiry' | 'StrikePrice' | 'OptionType'>;

const expiryOf = (text: string): string => text.replaceAll('-', '').toLowerCase();

/** A future has no strike, whatever stands for it. */
const strikeOf = ({ StrikePrice }: Terms): number => Math.max(0, numberOf(StrikePrice));

function isSameContract(one: Terms, other: Terms): boolean {
  if (one.Symbol !== other.Symbol || !one.Expiry || !other.Expiry) return false;
  if (expiryOf(one.Expiry) !== expiryOf(other.Expiry)) return false;
  const strike = strikeOf(one);
  return strike === strikeOf(other) && (strike === 0 || one.OptionType === other.OptionType);
}

/** A company code of "0" names no company. */
const isSameCompany = (one: VendorScripKey, other: VendorScripKey): boolean =>
  numberOf(one.CMOTCode) > 0 && String(one.CMOTCode) === String(other.CMOTCode);

const isSameIndex = (one: VendorScripKey, other: VendorScripKey): boolean =>
  Boolean(one.CMOTGroup) && one.CMOTGroup === other.CMOTGroup;

/** The vendor's prices name no token: shares are told by their company, indices by their group, contracts by terms. */
export function isSameForVendor(one: VendorScripKey, other: VendorScripKey): boolean {
  if (String(one.MktSegId) !== String(other.MktSegId)) return false;
  if (segmentOf(Number(one.MktSegId))?.kind === 'derivatives') return isSameContract(one, other);
  return isSameCompany(one, other) || isSameIndex(one, other);
}
