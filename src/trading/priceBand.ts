import { numberOf } from '@/core/numbers';

/**
 * The prices between which a scrip can trade today: low, "-", high. A limit below zero begins with another "-", and
 * some write it last: "5--3".
 */
export function priceBand(text = ''): [low: number, high: number] {
  const [, first, second] = /^(-?[^-]*)-(.*)$/.exec(text) ?? [];
  const [low, high] = [numberOf(first), numberOf(second)];
  // Any other that seems turned stays: a 0 in place of the upper limit means that there is none.
  return low >= 0 && high < 0 ? [high, low] : [low, high];
}
