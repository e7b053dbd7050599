import { whileAwaited } from '@/channel/whileAwaited';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { visitBankPage } from '../bankPage';
import { asReceived, requestHead } from '../requestHead';
import { whileBusy } from '@/core/whileBusy';
import { wordsOf } from '@/core/wordsOf';
import { errorTitle, type fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';
import { payInError } from './payInErrors';
import { opensInBrowser, type Payment, paymentAddress } from './payment';

function paymentOf(form: fn_ToBrokerAccountViewModel): Payment {
  const [account = '', customer = ''] = form.needsAccount
    ? (form.BankAccSelected?.sAccountNoCustId ?? '').split('#^#')
    : [form.BankingOption === 'DC' ? '0' : ''];
  const names = {
    NB: form.PGBankSelected?.sBankName,
    DC: form.GatewaySelected?.sBankName,
    UP: form.SelectedUPIGateway?.sBankName,
  };
  return {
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

/** Makes the payment that the form describes and that has passed its checks. A second tap waits for the first. */
export const SubmitClick = logged(
  async (form: fn_ToBrokerAccountViewModel): Promise<void> => {
    if (form.isPaying) return;
    form.error = payInError(form);
    if (form.error || refuseOffline(errorTitle)) return;
    form.isPaying = true;
    form.unknown = undefined;
    const payment = paymentOf(form);
    try {
      if (payment.rule.first === 'transaction') await transact(form, payment);
      else if (payment.rule.first !== 'validation' || (await mayOpen(payment))) await visit(form, payment);
    } finally {
      form.isPaying = false;
    }
  },
  'SubmitClick',
  'pg_ToBrokerAccount',
);

const pagesOf = (form: fn_ToBrokerAccountViewModel) => `${form.setting('pages')}PaymentGateway/`;

/** Some banks are asked first; only one of them may refuse, and only a release. */
async function mayOpen({ key, amount, product, rule, mode }: Payment): Promise<boolean> {
  const text = asReceived([...requestHead(), key.bankId, amount, product.sProductId]);
  const answer = await whileBusy(request('payments', 'ValidateReleaseTransaction', text));
  if (!answer) return false;
  if (!answer.reply) {
    Global.Popup.showAlert(errorTitle, 'The bank could not be asked. Nothing was paid. Please try again.');
    return false;
  }
  const isRefused = !answer.reply.ResponseStatus && !!rule.ends && mode === 'RELEASE';
  if (isRefused) Global.Popup.showAlert(errorTitle, wordsOf(answer.reply));
  return !isRefused;
}

/** The broker does the whole payment with the bank; no page is shown. */
async function transact(form: fn_ToBrokerAccountViewModel, payment: Payment): Promise<void> {
  const { key, amount, product } = payment;
  const address = encodeURIComponent(paymentAddress(pagesOf(form), payment));
  const text = asReceived([...requestHead(), key.bankId, amount, product.sProductId, address]);
  const sent = request('payments', 'TBAVOSKTransaction', text);
  const answer = await whileBusy(whileAwaited('payment', 'funds report', sent));
  if (!answer) return;
  if (answer.failure === 'not sent') {
    return Global.Popup.showAlert(errorTitle, 'The payment could not be sent. Please try again.');
  }
  if (!answer.reply) return leaveOpen(form, payment);
  if (answer.reply.ResponseStatus) showStatus(form, wordsOf(answer.reply));
  else Global.Popup.showAlert(errorTitle, wordsOf(answer.reply));
}

async function visit(form: fn_ToBrokerAccountViewModel, payment: Payment): Promise<void> {
  const address = paymentAddress(pagesOf(form), payment);
  if (opensInBrowser(payment)) {
    Device.openBrowser(address, 'system');
    return leaveOpen(form, payment, true);
  }
  const user = Global.User;
  const seen = await visitBankPage(address, {
    element: 'divTransactionStatus',
    isFinal: (markup) => markup.trim() !== '',
    withAddress: payment.rule.first !== 'validation',
  });
  // Whoever uses the app by then has paid nothing.
  if (!seen || user !== Global.User) return;
  if (seen.outcome) showStatus(form, seen.outcome);
  else leaveOpen(form, payment);
}

/** The form stays as it is, and says that nobody knows yet. */
function leaveOpen(form: fn_ToBrokerAccountViewModel, payment: Payment, inBrowser = false): void {
  const { amount, bankName } = payment;
  form.unknown = { amount, bankName, at: new Date(), inBrowser };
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
  void popup.then((button) => {
    if (button === 1) form.ClearClick();
    if (button === 2) ViewGlobal.State.go('Main.FundsView');
  });
}
