import type { ScripId } from '@/channel/ScripMap';

/** Ids come as numbers and as texts: 1 and "1" are the same. */
export function isSameScrip(one: ScripId, other: ScripId): boolean {
  return String(one.MktSegId) === String(other.MktSegId) && String(one.Token) === String(other.Token);
}
