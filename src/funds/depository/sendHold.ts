import { C_S_FIELD_DELIMITER } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked } from '@/core/instruct';
import { type Answer, request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { accountFields, type DepositoryAccount, productWord } from '@/trading/depositoryAccount';
import { holdsPlace, readHolds } from '@/trading/shareHolds';
import { isSure } from '../isSure';
import { wayOf } from './banks';
import { errorTitle, type fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';
import { errorOf, type HoldKind, itemsOf, kinds, sharesIn } from './holdRequest';
import type { DPHoldingRow } from './holdingRow';
import { openToConfirm, unconfirmed, whereToConfirm } from './unconfirmed';

const title = 'Holding View';

/** Holds or releases what the client has ticked: the quantities entered, or `all` that there is. */
export async function submitHold(
  model: fn_HoldingViewViewModel,
  kind: HoldKind,
  all: boolean,
): Promise<void> {
  const { account, rowsOnShow } = model;
  if (!account || isLocked(kind)) return;
  for (const row of rowsOnShow) row.ErrorMessage = errorOf(row, kind, all);
  if (rowsOnShow.some(({ ErrorMessage }) => ErrorMessage)) return;
  const items = itemsOf(rowsOnShow, kind, all);
  if (!items) return Global.Popup.showAlert(errorTitle, kinds[kind].nothing);
  const sent = rowsOnShow.filter(({ chkBoxHold }) => chkBoxHold).map((row) => ({ ...row }));
  const name = `${kind} of ${sharesIn(items)}`;
  // Such a bank has done nothing yet with its yes.
  const isConfirmedOnPage = wayOf(account.bank.sDPBankId) === 'page in the browser';
  const outcome = await instruct({
    lock: kind,
    name,
    title,
    place: holdsPlace(),
    isSure: () => isSure(title, 'Are you sure you want to proceed ?'),
    send: () => send(account, kind, items),
    isTakenByWords: true,
    success: (reply) => (isConfirmedOnPage ? '' : successOf(kind, reply)),
    readPlace: readHolds,
    form: model.untilLeft(),
    show: ({ state, text }) => Global.Popup.showAlert(state === 'taken' ? title : errorTitle, text),
  });
  if (outcome?.state !== 'taken' && outcome?.state !== 'unknown') return;
  const isOnShow = model.account === account;
  if (isOnShow) model.forget(sent);
  if (outcome.reply && isConfirmedOnPage) await confirmOnPage(model, account, name, outcome.reply);
  else if (outcome.reply && isOnShow) showHeld(model, outcome.reply);
  // To read all anew would open the page on which such a bank shows shares.
  else if (isOnShow) void (isConfirmedOnPage ? model.readFromBankPage(account) : model.readAgain());
}

/** `warned` is what the broker answered with a warning, which the client has been told. */
async function send(
  account: DepositoryAccount,
  kind: HoldKind,
  items: string,
  warned?: string,
): Promise<Answer | undefined> {
  // The fields of a release end with whether it goes on in spite of a warning, and with what belongs to that.
  const resent = [warned !== undefined, (warned ?? '').replace('|', '*#*')];
  const fields = [...accountFields(account), items, productWord, ...(kind === 'release' ? resent : [])];
  const answer = await request('payments', kinds[kind].method, encodeURIComponent(fields.join('|')));
  const { ResponseStatus, ResponseString = '', ResponseObject } = answer?.reply ?? {};
  const isWarning = kind === 'release' && ResponseStatus !== false && ResponseObject && warned === undefined;
  if (!isWarning || wayOf(account.bank.sDPBankId) === 'page in the browser') return answer;
  Global.Popup.showAlert(title, ResponseObject);
  return send(account, kind, '', ResponseString);
}

/** What the broker says in place of the shares as they are now. A second warning leaves it open what was released. */
const wordsIn = ({ ResponseString = '', ResponseObject }: WebServiceResponse): string =>
  ResponseObject || (ResponseString.includes(C_S_FIELD_DELIMITER) ? '' : ResponseString);

const successOf = (kind: HoldKind, reply: WebServiceResponse): string =>
  wordsIn(reply) || Global.dMsgMaster[kinds[kind].done] || `The ${kind} is made.`;

function showHeld(model: fn_HoldingViewViewModel, reply: WebServiceResponse): void {
  const rows = wordsIn(reply) ? [] : rowsIn(model, reply);
  if (rows.length > 0) model.show(rows);
  else void model.readAgain();
}

function rowsIn(model: fn_HoldingViewViewModel, { ResponseString }: WebServiceResponse): DPHoldingRow[] {
  try {
    return model.readAnew(ResponseString);
  } catch {
    // The log has what is wrong with them, and the depository is asked.
    return [];
  }
}

/** The client may be elsewhere by now. The bank may have words of its own. */
async function confirmOnPage(
  model: fn_HoldingViewViewModel,
  account: DepositoryAccount,
  name: string,
  { ResponseString: data = '', ResponseObject }: WebServiceResponse,
): Promise<void> {
  const one = { name, account, data };
  unconfirmed.add(one);
  const button = await ViewGlobal.Popup.show({
    title,
    text: `${whereToConfirm(one)} Open it now?`,
    ...(ResponseObject && { template: 'BrokerText', scope: { text: ResponseObject } }),
    buttons: [{ text: 'Later' }, { text: 'OK', kind: 'main' }],
  });
  if (button === 2) await openToConfirm(model, one);
}
