import { whileAwaited } from '@/channel/whileAwaited';
import { Global } from '@/core/Global';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { accountFields, type DepositoryAccount, productWord } from '@/trading/depositoryAccount';
import { isSure } from '../isSure';
import { whileBusy } from '@/core/whileBusy';
import { wordsOf } from '@/core/wordsOf';
import { wayOf } from './banks';
import { visitDepositoryPage } from './depositoryPage';
import { errorTitle, fileTag, type fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';
import { errorOf, type HoldKind, itemsOf, kinds } from './holdRequest';
import { readDepositoryHoldings } from './holdingRow';

const title = 'Holding View';

/** Holds or releases what the client has ticked: the quantities entered, or `all` that there is. */
export async function submitHold(
  model: fn_HoldingViewViewModel,
  kind: HoldKind,
  all: boolean,
): Promise<void> {
  const { account, rowsOnShow } = model;
  if (!account || model.isSending) return;
  for (const row of rowsOnShow) row.ErrorMessage = errorOf(row, kind, all);
  if (rowsOnShow.some(({ ErrorMessage }) => ErrorMessage)) return;
  const items = itemsOf(rowsOnShow, kind, all);
  if (!items) return Global.Popup.showAlert(errorTitle, kinds[kind].nothing);
  model.isSending = true;
  try {
    const question = 'Are you sure you want to proceed ?';
    if (await isSure(title, question)) await send(model, account, kind, items);
  } finally {
    model.isSending = false;
  }
}

/** `warned` is what the broker answered with a warning, which the client has been told. */
async function send(
  model: fn_HoldingViewViewModel,
  account: DepositoryAccount,
  kind: HoldKind,
  items: string,
  warned?: string,
): Promise<void> {
  // The fields of a release end with whether it goes on in spite of a warning, and with what belongs to that.
  const resent = [warned !== undefined, (warned ?? '').replace('|', '*#*')];
  const fields = [...accountFields(account), items, productWord, ...(kind === 'release' ? resent : [])];
  const sent = request('payments', kinds[kind].method, encodeURIComponent(fields.join('|')));
  const answer = await whileBusy(whileAwaited(kind, 'transaction report', sent));
  if (!answer) return;
  if (!answer.reply) {
    const text =
      answer.failure === 'not sent'
        ? 'The request could not be sent.'
        : `The depository did not answer. It is not known if the ${kind} was made: see the transaction report.`;
    Global.Popup.showAlert(errorTitle, text);
    if (model.account === account) void model.readAgain();
    return;
  }
  const { ResponseStatus, ResponseString = '', ResponseObject } = answer.reply;
  if (!ResponseStatus) return Global.Popup.showAlert(errorTitle, wordsOf(answer.reply));
  if (wayOf(account.bank.sDPBankId) === 'page in the browser') {
    if (kind === 'release' && ResponseObject) await showMarkup(ResponseObject);
    return visitDepositoryPage(model, account, ResponseString);
  }
  if (kind === 'release' && ResponseObject && warned === undefined) {
    Global.Popup.showAlert(title, ResponseObject);
    return send(model, account, kind, '', ResponseString);
  }
  finish(model, account, kind, answer.reply);
}

function finish(
  model: fn_HoldingViewViewModel,
  account: DepositoryAccount,
  kind: HoldKind,
  { ResponseString, ResponseObject }: WebServiceResponse,
): void {
  // A second warning leaves it open whether anything was released.
  const text = ResponseObject || Global.dMsgMaster[kinds[kind].done] || `The ${kind} is made.`;
  Global.Popup.showAlert(title, text);
  if (model.account !== account) return;
  if (ResponseObject || wayOf(account.bank.sDPBankId) !== 'answer') return void model.readAgain();
  model.show(readDepositoryHoldings(ResponseString, fileTag));
}

const showMarkup = (text: string): Promise<number> =>
  ViewGlobal.Popup.show({ title, template: 'BrokerText', scope: { text }, buttons: [{ text: 'OK' }] });
