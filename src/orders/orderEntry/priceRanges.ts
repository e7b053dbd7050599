import { C_S_ORDER_BUY_TEXT } from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { decimal } from '@/trading/exchManager/orderValues';
import { MPNotAllowedForLTPMsg } from '@/trading/methods/priceMessages';
import { type Entry, fullNumber } from './entries';
import { isBracket, type OrderForm } from './form';

const isBuying = ({ SelBuySell }: OrderForm): boolean => SelBuySell === C_S_ORDER_BUY_TEXT;

/** Works out from the live price whether the product is possible now, and which prices its legs may have. */
export function fn_ComputeMPRange(form: OrderForm): void {
  Global.Validations.RemoveAllErrors();
  const bases: Record<string, number | undefined> = {
    0: form.MPClosePrice,
    1: form.MPLTP,
    2: form.MPBasePrice,
  };
  form.MPSetPrice = bases[Number(form.MPDPRFlag)] ?? form.MPSetPrice;
  const halfWidth = form.MPSetPrice * form.MPDPRRangePerc;
  form.MPVirtualHighPr = onTick(form, form.MPSetPrice + halfWidth, 'down');
  form.MPVirtualLowPr = onTick(form, form.MPSetPrice - halfWidth, 'down');
  form.MPActualHighPr = form.MPHighPr ? Math.min(form.MPHighPr, form.MPVirtualHighPr) : form.MPVirtualHighPr;
  form.MPActualLowPr = form.MPLowPr ? Math.max(form.MPLowPr, form.MPVirtualLowPr) : form.MPVirtualLowPr;

  form.MPSuccessFailure = hasRoomForLegs(form);
  if (form.MPSuccessFailure) {
    computeRanges(form);
    if (!form.ModifyFlag) offerLegPrices(form);
  } else {
    refuse(form);
  }
  fn_ShowMPError(form);
}

/** The last price must lie inside the day's band, with room for a stop-loss leg on its far side. */
function hasRoomForLegs(form: OrderForm): boolean {
  const { MPLTP: last, MPActualHighPr: high, MPActualLowPr: low } = form;
  const room = last * form.MPTrigLimitPerc;
  return isBuying(form) ? last <= high && low <= last - room : last >= low && high >= last + room;
}

/** The client must not be handed a price that is refused. What anybody has entered stays. */
function offerLegPrices(form: OrderForm): void {
  if (!isBracket(form)) return dropTakenPrice(form);
  for (const [field, offered] of offersOfBracket(form)) {
    if (fullNumber(form[field]) === 0) form[field] = offered;
  }
}

const offersOfBracket = (form: OrderForm) =>
  isBuying(form)
    ? ([
        ['SelMPTriggerPrice', form.MPTriggerPriceLowRange],
        ['SelProfitOrderPrice', form.ProfitPriceHighRange],
      ] as const)
    : ([
        ['SelMPTriggerPrice', form.MPTriggerPriceHighRange],
        ['SelProfitOrderPrice', form.ProfitPriceLowRange],
      ] as const);

/** A stop loss can't stand at the price at which the order itself would trade. */
function dropTakenPrice(form: OrderForm): void {
  const price = fullNumber(form.SelMPPrice);
  const isPossible =
    price >= decimal(form.MPLimitPriceLowRange) && price <= decimal(form.MPLimitPriceHighRange);
  if (form.SelMPPrice === form.TakenPrice && !isPossible) form.SelMPPrice = 0;
}

function refuse(form: OrderForm): void {
  const message = MPNotAllowedForLTPMsg(form.SelProduct, fullNumber(form.SelPrice) || 0);
  Global.Validations.AddError('OrderEntry', message);
  form.MPSuccessFailure = false;
}

/**
 * The ranges of the stop-loss leg's limit and trigger price and of the profit price, for the order's side. A sale
 * is a purchase seen in a mirror: with every price negated, low and high, up and down change places.
 */
export function computeRanges(form: OrderForm): void {
  const sign = isBuying(form) ? 1 : -1;
  const ranges = legRanges(form, sign);
  form.MPSuccessFailure = ranges !== undefined;
  if (!ranges) refuse(form);
  const ends = (range?: Range): [low: Entry, high: Entry, label: string] => {
    if (!range) return [0, 0, ''];
    const [low, high] = range.map((price) => fixedDecimals(price * sign, form.MPDecPrecision));
    return sign > 0 ? [low, high, label(low, high)] : [high, low, label(high, low)];
  };
  [form.MPLimitPriceLowRange, form.MPLimitPriceHighRange, form.LPRVal] = ends(ranges?.limit);
  [form.MPTriggerPriceLowRange, form.MPTriggerPriceHighRange, form.TPRVal] = ends(ranges?.trigger);
  [form.ProfitPriceLowRange, form.ProfitPriceHighRange, form.PPRVal] = ends(ranges?.profit);
}

const label = (low: Entry, high: Entry): string => `(Min: ${low} - Max: ${high})`;

type Range = [low: number, high: number];
type Ranges = Record<'limit' | 'trigger' | 'profit', Range>;

/** In the prices of a purchase; nothing when the product is not possible at this price. */
function legRanges(form: OrderForm, sign: number): Ranges | undefined {
  if (!(form.MPPriceTick > 0)) return undefined;
  const reference = fullNumber(form.SelPrice) || form.MPLTP;
  const price = reference * sign;
  const triggerToLimit = reference * form.MPTrigLimitPerc;
  const farthestTrigger = price - reference * form.MPLimitTrigPerc;
  const nearestLimit = price - reference * numberOf(form.MPLimitTrigPercMin);
  const { MPActualLowPr: low, MPActualHighPr: high } = form;
  const [lowest, highest] = sign > 0 ? [low, high] : [-high, -low];

  const up = (value: number) => onTick(form, value * sign, sign > 0 ? 'up' : 'down') * sign;
  const down = (value: number) => onTick(form, value * sign, sign > 0 ? 'down' : 'up') * sign;
  const asLimit = (value: number) => Math.max(Math.min(value, nearestLimit, highest), lowest);
  /** An entry in these prices, or `otherwise` where there is none or it lies outside. */
  const entered = (entry: Entry, from: number, to: number, otherwise: number) => {
    const value = fullNumber(entry) * sign;
    return value && value >= from && value <= to ? value : otherwise;
  };

  const stopLoss = entered(form.SelMPPrice, lowest, asLimit(price - triggerToLimit), lowest);
  const triggerLow = up(Math.max(stopLoss + triggerToLimit, farthestTrigger));
  const triggerHigh = down(price) - form.MPPriceTick;
  const leastTrigger = Math.max(lowest + triggerToLimit, farthestTrigger);
  const usualTrigger = isBracket(form) ? triggerLow : price;
  const trigger = entered(form.SelMPTriggerPrice, leastTrigger, price, usualTrigger);
  const limitLow = up(lowest);
  const limitHigh = down(asLimit(trigger - triggerToLimit));
  const profitLow = up(price + form.MPPriceTick);
  const farthestProfit = price + reference * numberOf(form.ProfitPricePerc);
  const profitHigh = down(Math.max(Math.min(highest, farthestProfit), profitLow));

  const hasNoRoom = lowest > Math.min(nearestLimit, price - triggerToLimit) || price > highest;
  if (limitLow > limitHigh || triggerLow > triggerHigh) return undefined;
  if (isBracket(form) && (profitLow > highest || hasNoRoom)) return undefined;
  return {
    limit: [limitLow, limitHigh],
    trigger: [triggerLow, triggerHigh],
    profit: [profitLow, profitHigh],
  };
}

/** Moves a price to a tick; one that lies on a tick stays, whatever a remainder of fractions says. */
function onTick(form: OrderForm, price: number, direction: 'up' | 'down'): number {
  const inUnits = (value: number) => Math.round(value * form.MPDecLoc);
  const [units, tick] = [inUnits(Number(price.toFixed(form.MPDecPrecision))), inUnits(form.MPPriceTick)];
  if (tick <= 0) return Number(price.toFixed(form.MPDecPrecision));
  const steps = direction === 'up' ? Math.ceil(units / tick) : Math.floor(units / tick);
  return (steps * tick) / form.MPDecLoc;
}

/** The limit range follows a trigger price that lies in its own range. */
export function fn_ValidateTrigPrMarginPlus(form: OrderForm): void {
  Global.Validations.RemoveAllErrors();
  const trigger = fullNumber(form.SelMPTriggerPrice);
  const isOutside =
    trigger < decimal(form.MPTriggerPriceLowRange) || trigger > decimal(form.MPTriggerPriceHighRange);
  if (!isOutside) computeRanges(form);
}

/** The legs of a bracket order lie around its main price; those that nobody has touched move with it. */
export function fn_ValidateProfitOrderPrice(form: OrderForm): void {
  if (!form.BOSuccessFailure) return;
  Global.Validations.RemoveAllErrors();
  if (!form.MPActualLowPr && !form.MPActualHighPr) return;
  const untouched = form.ModifyFlag
    ? []
    : offersOfBracket(form).filter(([field, offer]) => form[field] === offer);
  for (const [field] of untouched) form[field] = undefined;
  computeRanges(form);
  if (form.MPSuccessFailure && !form.ModifyFlag) offerLegPrices(form);
  fn_ShowMPError(form);
  // The next price is checked too, whatever became of this one.
  form.BOSuccessFailure = true;
}

/** Says why the product is not possible; the order can't be sent then. */
export function fn_ShowMPError(form: OrderForm): void {
  const { Validations } = Global;
  form.refusal = !form.MPSuccessFailure && Validations.HasErrors ? Validations.GetErrorMessage() : '';
  form.BOSuccessFailure = form.EnbDisSubmit;
  if (form.refusal) Global.Popup.showAlert('Order Error!', form.refusal);
}
