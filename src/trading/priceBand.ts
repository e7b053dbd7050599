import { numberOf } from '@/core/numbers';

/** The prices between which a scrip can trade today: low, "-", high. A limit below zero begins with another "-". */
export function priceBand(text = ''): [low: number, high: number] {
  const [, low, high] = /^(-?[^-]*)-(.*)$/.exec(text) ?? [];
  return [numberOf(low), numberOf(high)];
}
