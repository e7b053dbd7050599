import { Global } from '@/core/Global';

/**
 * The answer for an order that could not be checked to its end, or for whose exchange there are no rules:
 * such an order is never sent.
 */
export function refuseUncheckedOrder(): true {
  Global.Validations.AddError(
    'OrderEntry',
    'This order could not be checked, so it was not sent. Please try again.',
  );
  return true;
}
