import { amountOf } from '@/core/numbers';
import type { OrderDetails, OrderValue } from '../exchanges/ExchangeRules';

/** Order forms and books hold numbers as numbers or as texts, and flags as flags, numbers or texts. */
export const decimal: (value: OrderValue) => number = amountOf;

export const isEmpty = (value: OrderValue): value is undefined | '' => value === undefined || value === '';

export const isZeroOrEmpty = (value: OrderValue): boolean => isEmpty(value) || decimal(value) === 0;

export const isSet = (value: OrderValue): boolean => value === true || value === 1 || value === '1';

type FieldKeys<Target> = { [Field in keyof Target]?: string };

/** Copies what the order holds under the given keys; a field whose key it lacks keeps its default. */
export function copyGiven<Target extends object>(
  target: Target,
  details: OrderDetails,
  keys: FieldKeys<Target>,
  isMissing: (value: OrderValue) => boolean = (value) => value === undefined,
): void {
  for (const [field, key] of Object.entries(keys) as [keyof Target, string][]) {
    const value = details.getItem(key);
    if (!isMissing(value)) target[field] = value as Target[keyof Target];
  }
}
