import type { fn_ScripKey } from '@/core/fn_ScripKey';
import type { VendorScripKey } from './vendorFeed';

export type ScripId = Pick<fn_ScripKey, 'MktSegId' | 'Token'>;

/**
 * Values by segment and token, in the order in which they were added. Segment 1 and "1" are the same; a
 * look-up costs the same however many scrips there are.
 */
export class ScripMap<Value> {
  private entries = new Map<string, Value>();

  get(scrip: ScripId): Value | undefined {
    return this.entries.get(keyOf(scrip));
  }

  has(scrip: ScripId): boolean {
    return this.entries.has(keyOf(scrip));
  }

  set(scrip: ScripId, value: Value): Value {
    this.entries.set(keyOf(scrip), value);
    return value;
  }

  delete(scrip: ScripId): void {
    this.entries.delete(keyOf(scrip));
  }

  values(): Value[] {
    return [...this.entries.values()];
  }

  clear(): void {
    this.entries.clear();
  }
}

/** Ids come as numbers and as texts. The market-data vendor knows scrips and indices by names of its own. */
export const keyOf = (scrip: ScripId): string => {
  const { MktSegId, Token } = scrip;
  return Token && Token !== '0' ? `${MktSegId}|${Token}` : `${MktSegId}|${vendorName(scrip)}`;
};

function vendorName(scrip: Partial<VendorScripKey>): string {
  const { CMOTCode, CMOTGroup, Symbol, Expiry, ExpiryDate, StrikePrice, OptionType } = scrip;
  return Number(CMOTCode) > 0
    ? `code ${CMOTCode}`
    : [CMOTGroup, Symbol, Expiry ?? ExpiryDate, StrikePrice, OptionType].filter(Boolean).join(' ');
}

export const isSameScrip = (one: ScripId, other: ScripId): boolean => keyOf(one) === keyOf(other);
