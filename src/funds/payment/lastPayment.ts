import { shallowReactive } from 'vue';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';
import { placeUnder } from '@/core/tabTitle';
import { type Payment, type UnknownPayment, unknownText } from './payment';

interface LastPayment {
  /** The page of the bank on which it is being made. */
  page?: Pick<Payment, 'deed' | 'amount'> & { close: () => void };
  /** It ended without a result. */
  unknown?: UnknownPayment;
  /** The form on show, which tells of both itself. */
  form?: object;
}

/** What is open of the payment made last, whichever form it came from. */
export const lastPayment = shallowReactive<LastPayment>({});

export function forgetPayment(): void {
  lastPayment.page = lastPayment.unknown = undefined;
}

/** Where a client finds out, as a message says it: `more` belongs to the report. */
export function paymentPlace(more = ''): string {
  const report = placeUnder('FR', more);
  return report ? `${report} or at your bank` : 'at your bank or ask your broker';
}

/** For a client who isn't at the form, which says more. */
export function tellUnknown(payment: Pick<Payment, 'deed' | 'amount'>, place = paymentPlace()): void {
  Global.Popup.showAlert(Global.AppMsgBoxTitle, `${unknownText(payment)}. Look ${place}.`);
}

whenSessionEnds(() => {
  // In the next session the report begins with the first bank.
  if (lastPayment.page) tellUnknown(lastPayment.page, paymentPlace(', with that bank chosen,'));
  forgetPayment();
});
