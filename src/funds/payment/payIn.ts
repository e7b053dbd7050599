/*
 * Takes a filled-in form to the bank by one of three routes: the broker settles it alone, a bank
 * page opens inside the app, or the address goes to the browser. SubmitClick checks the form,
 * freezes it into a Payment and builds the address before anything is awaited, so later typing
 * can't change what is sent. The bank's rule then picks the route. All routes share one lock and
 * write to lastPayment, which remembers an open page and a payment without a known result.
 */
import { Global } from '@/core/Global';
import { instruct, isLocked, whileLocked } from '@/core/instruct';
import { logged } from '@/core/logFailures';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { withLoader } from '@/core/whileBusy';
import { wordsOf } from '@/core/wordsOf';
import { placeUnder } from '@/core/tabTitle';
import { Device } from '@/platform/Device';
import { visitBankPage } from '../bankPage';
import { asReceived, requestHead } from '../requestHead';
import { lastPayment, tellUnknown } from './lastPayment';
import type { fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';
import { errorTitle, payInError } from './payInErrors';
import { opensInBrowser, type Payment, paymentAddress, rupeesText, type UnknownPayment } from './payment';

/**
 * Expects a form that payInError has passed, since the product is taken as present. An account
 * value of "A/2#^#C7" becomes account "A/2" and customer "C7". Where no account is needed, cards
 * send "0".
 */
function paymentOf(form: fn_ToBrokerAccountViewModel): Payment {
  const [account = '', customer = ''] = form.needsAccount
    ? (form.BankAccSelected?.sAccountNoCustId ?? '').split('#^#')
    : [form.BankingOption === 'DC' ? '0' : ''];
  const names = {
    NB: form.PGBankSelected?.sBankName,
    DC: form.GatewaySelected?.sBankName,
    UP: form.SelectedUPIGateway?.sBankName,
  };
  // The key upiId is left out unless the option is UP, because paymentAddress and opensInBrowser
  // recognise UPI by its being defined.
  return {
    deed: form.deed,
    key: form.key,
    rule: form.rule,
    product: form.PGProductSel!,
    bankName: names[form.BankingOption] ?? '',
    amount: form.amountToPay,
    mode: form.mode,
    account,
    customer,
    brokerCode: form.BankBrokerCode,
    endsOn: form.ExpiryDate,
    ...(form.BankingOption === 'UP' && { upiId: form.UPIID }),
  };
}

const lock = 'payment';

/** Makes the payment that the form describes and that has passed its checks: one at a time. */
export const SubmitClick = logged(
  async (form: fn_ToBrokerAccountViewModel): Promise<void> => {
    // Comes before the form is touched, so a second tap leaves the error on show as it is.
    if (isLocked(lock)) return;
    form.error = payInError(form);
    if (form.error || refuseOffline(errorTitle)) return;
    const payment = paymentOf(form);
    const address = paymentAddress(`${form.setting('pages')}PaymentGateway/`, payment);
    // Set before the route is chosen, so it holds for all three. The OK button in showStatus
    // clears it.
    lastPayment.openSince = new Date();
    // Has to stay outside whileLocked, because transact hands the same lock to instruct.
    if (payment.rule.first === 'transaction') return transact(form, payment, address);
    await whileLocked(lock, async (explain) => {
      if (payment.rule.first === 'validation' && !(await mayOpen(form, payment, explain))) return;
      await visit(form, payment, address, explain);
    });
  },
  'SubmitClick',
  'pg_ToBrokerAccount',
);

type Explain = (reason: string) => void;

/**
 * Some banks are asked first; only one of them may refuse, and only a release. A page doesn't open over the screen to
 * which the client has gone meanwhile.
 */
async function mayOpen(
  form: fn_ToBrokerAccountViewModel,
  { deed, key, amount, product, rule, mode, bankName }: Payment,
  explain: Explain,
): Promise<boolean> {
  // Taken before the request, so that a departure during the wait shows as aborted afterwards.
  const left = form.questions.newest('outcome');
  explain(`${bankName} is being asked. Its page opens then.`);
  const text = asReceived([...requestHead(), key.bankId, amount, product.sProductId]);
  const answer = await withLoader(request('payments', 'ValidateReleaseTransaction', text));
  if (!answer) return false;
  const { reply } = answer;
  // The status must be exactly false; a reply without a status is no refusal. A false status for a
  // hold still lets the page open.
  const isRefused = reply?.ResponseStatus === false && !!rule.ends && mode === 'RELEASE';
  if (reply && !isRefused && !left.aborted) return true;
  // The later assignments win: a refusal is told in the bank's words even if the client has left
  // too.
  let message = `You left before the page of ${bankName} could open. Nothing was ${deed.done}.`;
  if (!reply) message = `The bank could not be asked. Nothing was ${deed.done}. Please try again.`;
  if (isRefused) message = wordsOf(reply);
  Global.Popup.showAlert(errorTitle, message);
  return false;
}

/** The broker does the whole payment with the bank; no page is shown. */
async function transact(form: fn_ToBrokerAccountViewModel, payment: Payment, address: string): Promise<void> {
  const { deed, key, amount, product } = payment;
  // The values inside the address are encoded already, so they are encoded twice here: a space
  // travels as "%2520".
  const fields = [key.bankId, amount, product.sProductId, encodeURIComponent(address)];
  const text = asReceived([...requestHead(), ...fields]);
  const outcome = await instruct({
    lock,
    name: `${deed.name} of ${rupeesText(amount)}`,
    title: 'To Broker Account',
    place: placeUnder('FR'),
    send: () => request('payments', 'TBAVOSKTransaction', text),
    isTakenByWords: true,
    readPlace: () => form.report.isReadAgain(),
    form: form.questions.newest('outcome'),
    // An unknown result gets no alert here; it is recorded by leaveOpen below.
    show({ state, text }) {
      if (state === 'taken') showStatus(form, text);
      else if (state !== 'unknown') Global.Popup.showAlert(errorTitle, text);
    },
  });
  // A refusal changes nothing here, so an earlier payment with an unknown result stays on record.
  if (outcome?.state === 'taken') lastPayment.unknown = undefined;
  if (outcome?.state === 'unknown') leaveOpen(payment, 'broker');
}

/** A page in the browser doesn't tell when it ends: for this long a second tap is taken for the first. */
const doubleTap = 1_000;

async function visit(
  form: fn_ToBrokerAccountViewModel,
  payment: Payment,
  address: string,
  explain: Explain,
): Promise<void> {
  if (opensInBrowser(payment)) {
    explain(`The page of ${payment.bankName} opens in your browser.`);
    Device.openBrowser(address, 'system');
    leaveOpen(payment, 'browser');
    // The caller holds the lock until this promise resolves, which is what swallows the second tap
    // for 1,000 ms.
    return new Promise((resolve) => setTimeout(resolve, doubleTap));
  }
  // Kept to be compared by identity after the wait, before lastPayment is written again.
  const user = Global.User;
  const seen = await visitBankPage(address, {
    element: 'divTransactionStatus',
    isFinal: (markup) => markup.trim() !== '',
    withAddress: payment.rule.first !== 'validation',
    // The earlier unknown payment is forgotten only once a page is really open; if none opens, it
    // stays.
    opened(close) {
      lastPayment.page = { ...payment, close };
      lastPayment.unknown = undefined;
      explain(`The page of ${payment.bankName} is open. Finish there, or close it to go on here.`);
    },
  });
  // Whoever uses the app by then has paid nothing.
  if (user !== Global.User) return;
  lastPayment.page = undefined;
  // Three endings: an outcome is shown, no result at all is dropped, and a result without an
  // outcome is recorded as unknown.
  if (seen?.outcome) return showStatus(form, seen.outcome);
  if (!seen) return;
  leaveOpen(payment, 'page');
  if (!lastPayment.form) tellUnknown(payment);
}

/** Nobody knows yet: whoever comes to pay is told first. */
function leaveOpen({ deed, amount, bankName }: Payment, where: UnknownPayment['where']): void {
  lastPayment.unknown = { deed, amount, bankName, at: new Date(), where };
}

/** Whether it went well is for the bank to say. */
function showStatus(form: fn_ToBrokerAccountViewModel, text: string): void {
  const popup = ViewGlobal.Popup.show({
    title: 'Transaction Status',
    template: 'BrokerText',
    scope: { text },
    buttons: [{ text: 'OK' }, { text: 'Funds View' }],
    ofSession: true,
  });
  // Not awaited, so the payment's lock doesn't wait for the client to close the popup. Buttons
  // count from 1, and other values do nothing.
  void popup.then((button) => {
    if (button === 1) {
      lastPayment.openSince = undefined;
      void form.ClearClick();
    }
    if (button === 2) ViewGlobal.State.go('Main.FundsView');
  });
}
