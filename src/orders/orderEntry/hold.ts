import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { areChanging, areSettled, instruct, isLocked, type Outcome, whileLocked } from '@/core/instruct';
import { type Answer, request, type WebServiceResponse } from '@/core/request';
import { tabTitle } from '@/core/tabTitle';
import { whileBusy } from '@/core/whileBusy';
import {
  accountFields,
  type ClientBeneficiaryRecord,
  type DPBankRecord,
  offerBanks,
  productWord,
} from '@/trading/depositoryAccount';
import { holdKinds, holdsPlace, readHolds } from '@/trading/shareHolds';
import { inTime } from '../books/positions/positionInUse';
import { type Entry, wholeNumber } from './entries';
import { alertTitle, exchangeManager, type OrderForm, review, tell } from './form';
import { isDeliverySale } from './ownChecks';

export { offerAccounts } from '@/trading/depositoryAccount';

const lock = 'hold';

interface HoldDetails {
  Table?: DPBankRecord[];
  Table1?: ClientBeneficiaryRecord[];
  DPQtyTable?: { PG_QuantityToHold?: string | number; sSecurityDesc?: string; ISIN?: string }[];
}

type Details = HoldDetails | 'nothing';
export type DepositoryAnswer = Answer<Details> | undefined;

/** Whether the depository has to say first that the shares are there. */
export const mayLackShares = (form: OrderForm): boolean =>
  isDeliverySale(form) &&
  form.IS_DP_AUTO_HOLD &&
  (!form.ModifyFlag || wholeNumber(form.SelQty) > form.PrevSelQty);

/**
 * Asks the depository about an order that closes a position while the broker is asked, too. Resolves with what is in
 * doubt: who must get out of a position is not held up.
 */
export async function askAhead(form: OrderForm, signal: AbortSignal): Promise<string> {
  form.askedAhead = undefined;
  // Of an order in a closed market it says nothing.
  const isClosed = /^close$/i.test(String(exchangeManager().GetMktStatus(form.MarketSegmentId)));
  if (isClosed || !mayLackShares(form)) return '';
  form.askedWhileHolding = areChanging(...holdKinds);
  const answer = await inTime(askForDetails(form, signal));
  form.askedAhead = { answer };
  return answer?.reply ? '' : `The depository ${reasonOf(answer)}.`;
}

/** Asks how many of the shares to be sold still have to be held at the depository. */
export async function GetDPBankClientBeneficiaryList(form: OrderForm): Promise<void> {
  if (form.askedAhead) {
    const { reply } = form.askedAhead.answer ?? {};
    // Without one, the client has agreed to go on.
    return reply ? form.GetDPBankClientBeneficiaryListSuccess(reply) : form.OpenOrderConfirmation();
  }
  form.askedWhileHolding = areChanging(...holdKinds);
  const signal = form.questions.newest(review);
  const answer = await whileBusy(askForDetails(form, signal));
  if (signal.aborted || !answer) return;
  if (answer.reply) return form.GetDPBankClientBeneficiaryListSuccess(answer.reply);
  tellWithoutDetails(answer);
}

function askForDetails(form: OrderForm, signal: AbortSignal): Promise<Answer<Details> | undefined> {
  const user = Global.User;
  const { MapMktSegId, Token } = form.Scrip.ScripDet;
  const fields = [
    [constants.C_V_TAG_USERID, user.UserId],
    [constants.C_V_TAG_GROUPID, user.GroupId],
    [constants.C_V_TAG_HARNUSER, user.HarnUser],
    [constants.C_V_TAG_LOGINTHRUHARN, user.LoginThruHarn],
    [constants.C_V_TAG_SI_TEMPLATEID, user.SITemplateId],
    [constants.C_V_TAG_MANAGERVERSION, user.ManagerVersion],
    [constants.C_V_TAG_SELLQTY, form.SelQty],
    [constants.C_V_TAG_USERCODE, user.UserCode],
    [constants.C_V_TAG_MKTSEGID, MapMktSegId],
    [constants.C_V_TAG_SCRIPTOKEN, Token],
  ] as const;
  return request('payments', 'GetDPAutoHoldStockDetails', fields, { signal, read: readDetails });
}

const reasonOf = (answer: Answer<Details> | undefined): string =>
  answer?.failure === 'unreadable' ? 'gave no answer that can be read' : 'did not answer';

const tellWithoutDetails = (answer: Answer<Details>): void =>
  tell(`The depository ${reasonOf(answer)}. Your order was not sent.`);

/** No tables when the depository has nothing to say of the order. */
function readDetails({ ResponseStatus, ResponseString }: WebServiceResponse): Details {
  return ResponseStatus === false ? 'nothing' : (JSON.parse(ResponseString ?? '') as HoldDetails);
}

export function GetDPBankClientBeneficiaryListSuccess(form: OrderForm, details: Details): Promise<void> {
  if (details !== 'nothing') takeDetails(form, details);
  return form.OpenOrderConfirmation();
}

function takeDetails(form: OrderForm, details: HoldDetails): void {
  const isGone = offerBanks(form, details.Table, details.Table1);
  const isEnough = wholeNumber(form.PG_QuantityToHold) >= wholeNumber(form.HoldQty);
  if (isGone || !isEnough) form.PG_QuantityToHold = form.HoldQty;
  takeShortfall(form, details);
}

/** Without a word of the depository, `otherwise` is missing. */
function takeShortfall(
  form: OrderForm,
  { DPQtyTable: [shares] = [] }: HoldDetails,
  otherwise = form.HoldQty,
): void {
  const { HoldQty: before, ISIN } = form;
  form.HoldQty = otherwise;
  if (shares?.PG_QuantityToHold !== undefined) {
    const shortfall = wholeNumber(shares.PG_QuantityToHold);
    form.HoldQty = form.ModifyFlag ? shortfall - form.PrevSelQty : shortfall;
  }
  form.IsAutoHoldPopupEnable = wholeNumber(form.HoldQty) > 0;
  form.PG_Scrip_SecurityDesc = shares?.sSecurityDesc?.trim() ?? form.PG_Scrip_SecurityDesc;
  form.ISIN = shares?.ISIN?.trim() ?? form.ISIN;
  if (ISIN !== form.ISIN || !staysEntered(form, before)) form.PG_QuantityToHold = form.HoldQty;
  form.holdFault = '';
}

/** What the client has entered, perhaps half of it, stays unless more is missing now than before and than that. */
function staysEntered(
  { PG_QuantityToHold: entered, HoldQty: missing, IsAutoHoldPopupEnable }: OrderForm,
  before: Entry,
): boolean {
  const isOffered = String(entered) === String(before);
  const isEnough = [before, entered].some((quantity) => wholeNumber(quantity) >= wholeNumber(missing));
  return IsAutoHoldPopupEnable && !isOffered && isEnough;
}

/** Every way to the confirmation ends here: a shortfall is dealt with first. */
export function OEOpenModelPopup(form: OrderForm): void {
  if (!form.IsAutoHoldPopupEnable) return form.ContextCtrl.openModal();
  form.ContextCtrl.openDPModal();
  if (form.askedWhileHolding) void askOnceSettled(form, form.questions.newest(review));
}

/**
 * A hold that was on its way may bring what is missing: it is asked for anew once that has ended, and nothing is held
 * meanwhile. The client stays at the dialog, also when nothing is missing any more.
 */
async function askOnceSettled(form: OrderForm, order: AbortSignal): Promise<void> {
  await areSettled(...holdKinds);
  if (order.aborted) return;
  const answer = await whileLocked(lock, (explain) => {
    explain('The depository is asked how many shares are still missing.');
    return askForDetails(form, form.questions.newest(review));
  });
  if (!answer) return;
  if (answer.reply) return takeShortfall(form, answer.reply === 'nothing' ? {} : answer.reply, 0);
  form.ContextCtrl.closeDPModal();
  tellWithoutDetails(answer);
}

export function ShortfallQtyOnClick(form: OrderForm, operation: 'add' | 'remove'): void {
  const quantity = wholeNumber(form.PG_QuantityToHold) || 0;
  const isLeast = operation === 'remove' && quantity <= wholeNumber(form.HoldQty);
  form.holdFault = isLeast ? `${form.C_S_AUTOHOLD_ERR_MSG}${form.HoldQty}` : '';
  if (!isLeast) form.PG_QuantityToHold = quantity + (operation === 'add' ? 1 : -1);
}

function faultOf(quantity: string, { C_S_AUTOHOLD_ERR_MSG, HoldQty }: OrderForm): string {
  if (quantity === '') return 'Please enter shortfall quantity';
  if (!/^\d+$/.test(quantity) || Number(quantity) === 0) return 'Please enter valid shortfall quantity';
  return Number(quantity) < wholeNumber(HoldQty) ? `${C_S_AUTOHOLD_ERR_MSG} ${HoldQty}` : '';
}

export function SubmitHoldRequest(form: OrderForm): void {
  if (isLocked(lock)) return;
  const quantity = String(form.PG_QuantityToHold ?? '').trim();
  form.holdFault = faultOf(quantity, form);
  if (form.holdFault) return;
  void form.SubmitHoldAjaxCall(holdItem(form.PG_Scrip_SecurityDesc, form.ISIN, quantity));
}

/** A value from outside must not end the item or the request. */
const holdItem = (...parts: Entry[]): string =>
  parts.map((part) => String(part).replace(/[$|]/g, ' ').trim()).join('$');

/** Banks that hold the shares at once; the others confirm the hold in their own way. */
const banksThatHoldAtOnce = ['BOM', 'SIB', 'CBI', 'OBC', 'HDFC', 'ANDHRA', 'UBI', 'QEL', 'SHCIL'];

/** What a bank's yes means; it sends no words with it, but rows. `told` is what the client reads before he goes on. */
function yesOf(form: OrderForm, { sDPBankId = '', sDPBankName = '' }: Partial<DPBankRecord> = {}) {
  if (banksThatHoldAtOnce.includes(sDPBankId)) {
    return { text: 'The shares are held.', told: form.C_S_AUTOHOLD_SUCCESS_MSG };
  }
  if (sDPBankId !== constants.C_S_PNB_BANKID) return { text: 'Your bank has the request.' };
  // There is no way from here to that page, and without it nothing is held.
  const text =
    `${sDPBankName} has not held the shares yet: you have to confirm it on the bank’s own page, which opens when ` +
    `you hold them under “${tabTitle('HV')}” of the depository.`;
  return { text, told: text };
}

/** The hold belongs to the order that is on show: sent, changed or left, that order hears nothing of it any more. */
export async function SubmitHoldAjaxCall(form: OrderForm, item: string): Promise<void> {
  const account = { bank: form.DPBankSel, beneficiary: form.ClientBenifSel };
  const fields = [...accountFields(account), item, productWord].map((field) =>
    String(field).replaceAll('|', ' '),
  );
  const yes = yesOf(form, account.bank);
  const order = form.questions.newest(review);
  const quantity = item.split('$').at(-1);
  const outcome = await instruct({
    lock,
    name: `hold of ${quantity} ${form.SelSymbol}`,
    title: alertTitle,
    place: holdsPlace(),
    send: () => request('payments', 'ProcessDPHoldRequest', encodeURIComponent(fields.join('|'))),
    isTakenByWords: true,
    success: () => yes.text,
    readPlace: readHolds,
    form: order,
    show: (outcome) => form.SubmitHoldRequestSuccess(outcome, yes.told, order),
  });
  // It was meant for that hold, not for the next.
  const isUsed = outcome?.state === 'taken' && String(form.PG_QuantityToHold) === quantity;
  if (isUsed) form.PG_QuantityToHold = form.HoldQty;
}

/** Answered, the client can go on with his order, whatever became of the hold. */
export function SubmitHoldRequestSuccess(
  form: OrderForm,
  { state, text }: Outcome,
  toldOfYes: string | undefined,
  order: AbortSignal,
): void {
  const goOn = () => order.aborted || form.DPAlertCallback();
  if (state === 'refused') return tell(text, goOn);
  if (state === 'taken') return void (toldOfYes ? tell(toldOfYes, goOn) : goOn());
  tell(text);
  // Nobody knows whether those shares are missing still.
  if (state === 'unknown') void askOnceSettled(form, order);
}

export function goOnToConfirmation({ ContextCtrl }: OrderForm): void {
  ContextCtrl.closeDPModal();
  ContextCtrl.openModal();
}
