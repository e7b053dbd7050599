import { shallowReactive } from 'vue';
import { whenSessionEnds } from '@/core/session';
import type { UnknownPayment } from './payment';

interface LastPayment {
  /** Closes the page of the bank on which it is being made. */
  closePage?: () => void;
  /** It ended without a result. */
  unknown?: UnknownPayment;
}

/** What is open of the payment made last, whichever form it came from. */
export const lastPayment = shallowReactive<LastPayment>({});

export function forgetPayment(): void {
  lastPayment.closePage = lastPayment.unknown = undefined;
}

whenSessionEnds(forgetPayment);
