/*
 * Checks what a bracket order has beyond its first leg: the terms of a modification, the trailing
 * stop-loss jumps and the profit price. Each check yields pairs of a field and a text, and yields
 * nothing for an order without a second leg or that is no bracket order. Amounts pass through
 * priceFaults for their form first and are then compared with each other, with a band or with the
 * first leg.
 */
import { Global } from '@/core/Global';
import { PriceOutOfRangeMsg } from '@/trading/methods/priceMessages';
import { isOutside, readAmount } from '../amounts';
import type { Check } from '../Check';
import { message } from '../messages';
import { readBand } from '../Order';
import { priceFaults } from '../prices';
import { sideFaults } from './price';

const stopLossJump = { field: 'SLJumpPrice', caption: 'SL Jump Price' };
const lastPriceJump = { field: 'LTPJumpPrice', caption: 'LTP Jump Price' };
const profitPrice = { field: 'ProfitOrderPrice', caption: 'Profit Order Price' };

export const modificationChangesSomething: Check = function* (
  { secondLeg, isBracket, isModification, entries },
  rules,
) {
  if (!secondLeg || !isBracket || !isModification || rules.secondLeg?.takesEmptyModification) return;
  // The form gives a number; no entry at all says nothing about what changed.
  if (entries.getItem('BOModifyTerms') === 0) yield ['Price', message('ZQML375')];
};

export const trailingStopLossIsSound: Check = function* (order, rules) {
  const { entries, isBracket, secondLeg } = order;
  if (!secondLeg || !isBracket || !entries.getItem('TrailingSL')) return;
  const jump = readAmount(entries.getItem('SLJumpPrice'));
  yield* priceFaults(jump, order, rules, stopLossJump);
  if (!Global.User.IsJumpBothLTPAndTrigPrice) return;
  const lastJump = readAmount(entries.getItem('LTPJumpPrice'));
  yield* priceFaults(lastJump, order, rules, lastPriceJump);
  // Nothing entered reads as 0 and unreadable text as NaN. Either one in the last-price jump ends
  // the comparison. Jumps of 2 and 2 pass; 3 against 2 is a fault.
  if (lastJump.value && jump.value > lastJump.value) yield [stopLossJump.field, message('ZQML361')];
};

export const profitIsSound: Check = function* (order, rules) {
  const { entries, isBracket, isBuy, secondLeg } = order;
  if (!secondLeg || !isBracket) return;
  const profit = readAmount(entries.getItem('ProfitOrderPrice'));
  yield* priceFaults(profit, order, rules, profitPrice);
  // Stops at both 0 and NaN, so the band and the side are asked only of a real price.
  if (!profit.value) return;
  const band = readBand(entries.getItem('ProfitPriceLowRange'), entries.getItem('ProfitPriceHighRange'));
  if (isOutside(profit.value, band)) yield [profitPrice.field, PriceOutOfRangeMsg(profitPrice.caption)];
  // A buy with a limit of 100 needs a profit price above it: 100 itself is a fault, 101 passes.
  yield* sideFaults(profit.value, isBuy ? 'above' : 'below', order, profitPrice);
};
