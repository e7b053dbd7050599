import { amountOf } from '@/core/numbers';

/** How an option's strike stands to the price of its underlying. */
const atTheMoney = 1;
const nearOutOfTheMoney = 2;
const nearInTheMoney = 3;
const inTheMoney = 4;
const outOfTheMoney = 5;

/** `strikes` are the option's series; near is what lies within one and a half of its steps. */
export function CalculateMoneyMode(
  spot: number,
  strikePrice: string,
  optionType: string,
  strikes: readonly string[],
): number {
  const distance = amountOf(strikePrice) - spot;
  if (distance === 0) return atTheMoney;
  const [first, second] = strikes.map(amountOf);
  const step = second === undefined ? 0 : second - first!;
  const isNear = step > 0 && distance >= -1.5 * step + 0.0001 && distance <= 1.5 * step;
  const isWorthMore = ['PA', 'PE'].includes(optionType) === distance > 0;
  if (isNear) return isWorthMore ? nearInTheMoney : nearOutOfTheMoney;
  return isWorthMore ? inTheMoney : outOfTheMoney;
}
