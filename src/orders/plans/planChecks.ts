/*
 * Turns what was typed for a plan into messages keyed by field, with undefined where a field is in
 * order. A field's checks stand in an ordered list and the first that fails supplies the text, so
 * their order decides what the client reads. refusalOf judges the settings alone, while
 * generalErrors and scheduleErrors judge the two halves of the form and hasErrors reduces either
 * result to a yes or no.
 */
import { amountOf, wholeOf as whole } from '@/core/numbers';
import type { fn_EQSipOrderEntryViewModel } from './fn_EQSipOrderEntryViewModel';
import { isMonthly } from './planSchedule';

type PlanField =
  'scrip' | 'SelQuantity' | 'SelCapPrice' | 'NoOfInstallments' | 'StartDate' | 'SelectedFrequencySpecific';

export type PlanErrors = Partial<Record<PlanField, string>>;

/** What is checked one after the other: the first that fails is told. */
type Check = readonly [fails: boolean, text: string];
/**
 * The whole list is built before it is searched, so later conditions also run on text that an
 * earlier one has refused and must not throw on it.
 */
const firstFailure = (checks: readonly Check[]): string | undefined => checks.find(([fails]) => fails)?.[1];

/**
 * Looser than the two patterns below: "12abc" passes here and is stopped by isInteger.
 */
const beginsWithNumber = (text: string): boolean => !Number.isNaN(amountOf(text));
/**
 * Takes a sign, "5." and ".5", but no grouped digits such as "1,000".
 */
const isDecimal = (text: string): boolean => /^[+-]?(\d+\.?\d*|\.\d+)$/.test(text);
const isInteger = (text: string): boolean => /^\d+$/.test(text);

function quantityError(quantity: string): string | undefined {
  return firstFailure([
    [quantity === '', 'Enter Quantity'],
    [!beginsWithNumber(quantity), 'Quantity must be a number'],
    [!isInteger(quantity), 'Quantity should not contain decimal'],
    [whole(quantity) < 1 || whole(quantity) > 99999, 'Quantity must be between 1 and  99999'],
  ]);
}

/**
 * The least value is compared before decimals are looked for, so "12.5" against a least of 500 is
 * told of the 500.
 */
function valueError(value: string, least = ''): string | undefined {
  return firstFailure([
    [value === '', 'Enter Value'],
    [!beginsWithNumber(value), 'Value must be a number'],
    [whole(value) < whole(least), `Value should not be less than ${least}`],
    [!isInteger(value), 'Value should not contain decimal'],
    [whole(value) < 0 || whole(value) > 9999999, 'Value must be between 0 and 9999999'],
  ]);
}

function capPriceError(price: string): string | undefined {
  // A cap price is optional; saveFields sends "0" for an empty one.
  if (price === '') return undefined;
  return firstFailure([
    [!isDecimal(price), 'Cap Price must be a number'],
    [whole(price) < 0, 'Cap Price should not be less than 0'],
    [price.includes('.'), 'Cap Price should not contain decimal'],
    [whole(price) > 999999, 'Cap Price should be less than 999999'],
  ]);
}

/**
 * The defaults let a plan without a frequency through the destructuring. Both limits are allowed
 * themselves: with 10 and 250, "9" fails and "10" passes.
 */
function installmentsError(count: string, { Min = '', Max = '' } = {}): string | undefined {
  return firstFailure([
    [count === '', 'Enter No. of Installments'],
    [!isDecimal(count) || Number.isNaN(whole(count)), 'Installment must be a number'],
    [count.includes('.'), 'Installment should not contain decimal'],
    [
      whole(count) < whole(Min) || whole(count) > whole(Max),
      `No. of Installments must be between ${Min} and ${Max}`,
    ],
  ]);
}

/** Why no plan at all can be made here, whatever is typed. */
export function refusalOf({ settings }: fn_EQSipOrderEntryViewModel): string | undefined {
  // Without settings there is nothing to judge yet, so nothing is refused.
  if (!settings) return undefined;
  const { 1: buying, 2: selling } = settings.kinds;
  const neither = `${buying.caption} and ${selling.caption} is not allowed. Kindly contact administrator`;
  return firstFailure([
    [!buying.isAllowed && !selling.isAllowed, neither],
    [settings.exchanges.length === 0, 'Exchange is not loaded. Kindly contact administrator'],
    [settings.frequencies.length === 0, 'Frequency setting is not available.Kindly contact administrator'],
  ]);
}

/** What is bought or sold. */
export function generalErrors(plan: fn_EQSipOrderEntryViewModel): PlanErrors {
  const byValue = plan.SelInvestedBy === '2';
  const amount = plan.SelQuantity.trim();
  return {
    // A name that was only typed may mean another scrip than the one that was found before.
    scrip: plan.scrip ? undefined : 'Enter Scrip name',
    SelQuantity: byValue ? valueError(amount, plan.settings?.leastValue) : quantityError(amount),
    SelCapPrice: capPriceError(plan.SelCapPrice.trim()),
  };
}

/** When it is bought or sold. */
export function scheduleErrors(plan: fn_EQSipOrderEntryViewModel): PlanErrors {
  // Days are compared as text, which works because year, month and day stand in that order:
  // "2026-12-31" sorts before "2027-01-01". An empty start passes unless unreadStart holds
  // something.
  const { StartDate, unreadStart, today } = plan;
  return {
    NoOfInstallments: installmentsError(plan.NoOfInstallments.trim(), plan.frequency),
    StartDate: firstFailure([
      [StartDate === '' && unreadStart !== '', `“${unreadStart}” is no date: choose the day again`],
      [StartDate !== '' && StartDate < today, 'Start Date should not be less than current date.'],
    ]),
    SelectedFrequencySpecific:
      isMonthly(plan) && plan.SelectedFrequencySpecific === ''
        ? 'Choose again on which days of the month'
        : undefined,
  };
}

/**
 * Fields in order are present with undefined, so the values count here, not the keys.
 */
export const hasErrors = (errors: PlanErrors): boolean => Object.values(errors).some(Boolean);
