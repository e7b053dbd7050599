import { shallowReactive } from 'vue';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';
import { tabTitle } from '@/core/tabTitle';
import { rupeesText, type UnknownPayment } from './payment';

interface LastPayment {
  /** The page of the bank on which it is being made. */
  page?: { amount: number; close: () => void };
  /** It ended without a result. */
  unknown?: UnknownPayment;
}

/** What is open of the payment made last, whichever form it came from. */
export const lastPayment = shallowReactive<LastPayment>({});

export function forgetPayment(): void {
  lastPayment.page = lastPayment.unknown = undefined;
}

/** For a client who isn't at the form, which says more. */
export function tellUnknown(amount: number): void {
  const text = `It is not known if ${rupeesText(amount)} was paid. Look under “${tabTitle('FR')}” or at your bank.`;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
}

whenSessionEnds(() => {
  if (lastPayment.page) tellUnknown(lastPayment.page.amount);
  forgetPayment();
});
