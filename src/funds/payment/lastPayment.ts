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
  /** Since when it may stand in the funds report. Its client may come to look for it in his next session only. */
  openSince?: Date;
}

/** What is open of the payment made last, whichever form it came from. */
export const lastPayment = shallowReactive<LastPayment>({});

/** Where a client finds out, as a message says it. */
export function paymentPlace(): string {
  const report = placeUnder('FR');
  return report ? `${report} or at your bank` : 'at your bank or ask your broker';
}

/** For a client who isn't at the form, which says more. */
export function tellUnknown(payment: Pick<Payment, 'deed' | 'amount'>): void {
  Global.Popup.showAlert(Global.AppMsgBoxTitle, `${unknownText(payment)}. Look ${paymentPlace()}.`);
}

whenSessionEnds(() => {
  if (lastPayment.page) tellUnknown(lastPayment.page);
  lastPayment.page = lastPayment.unknown = undefined;
});
