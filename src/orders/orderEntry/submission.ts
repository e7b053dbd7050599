import * as constants from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { refuseOffline } from '@/core/refuseOffline';
import { segmentIds } from '@/core/segmentTable';
import { withLoader } from '@/core/whileBusy';
import { expiryNotice, hasExpired } from '@/trading/hasExpired';
import { tellOfOthers } from '../otherOrders';
import { reasonToReadAgain, sendConfirmed, wasNotSent } from '../sendConfirmed';
import { lineOf } from './confirmation';
import { fullNumber, wholeNumber } from './entries';
import { noContractYet } from './fieldErrors';
import {
  agrees,
  alertTitle,
  exchangeManager,
  isFrom,
  isIn,
  type OrderForm,
  review,
  tell,
  wholeReview,
} from './form';
import { termsBefore } from './modifyTerms';
import { enterProtection, lacksProtection } from './protection';
import { closesPosition, leftAfter, position, positionOf, quantityToClose } from './squareOff';
import { ban } from './warnings';

const resultScreen = 'Main.OrderResult';

/**
 * The client wants to go on to the confirmation. One review at a time: if each further tap began the questions anew, an
 * impatient client would never get there.
 */
export function reviewOnce(form: OrderForm): void {
  const { underReview } = form;
  if (underReview?.signal.aborted === false) return void withLoader(underReview.end);
  const signal = form.questions.newest(wholeReview);
  const end = form.SubmitOrder().finally(() => signal.aborted || form.questions.drop(wholeReview));
  form.underReview = { signal, end };
}

/**
 * From "Review" to the confirmation an order passes six modules: `OrderEntryCtrl`, which checks the fields, this one,
 * `squareOff` if it closes a position, `validation` by the rules of its exchange, `hold` if shares for it have yet to be
 * held, and `warnings` of what the client should know of them. Then `OrderEntryCtrl` opens the confirmation.
 */
export async function SubmitOrder(form: OrderForm): Promise<void> {
  if (!form.SelToken) return tell(noContractYet(form));
  if (hasExpired(form.Scrip)) return tell(expiryNotice(form.Scrip));
  if (lacksProtection(form)) {
    form.hasProdPer = true;
    return tell(enterProtection);
  }
  if (Number.isNaN(fullNumber(form.SelPrice))) return tell('Please Enter Valid Price');
  if (Number.isNaN(fullNumber(form.SelTriggerPrice))) return tell('Please Enter Valid Trigger Price');
  if (!isFrom(form, constants.C_V_NETPOSITION_PAGENO) || (await closesPosition(form)))
    await form.PlaceOrder();
}

/** In a pre-open session of MSE it depends on the scrip which orders are taken, so the broker is asked first. */
export async function PlaceOrder(form: OrderForm): Promise<void> {
  form.dcOrderDetails.clear();
  const signal = form.questions.newest(review);
  const manager = exchangeManager();
  const isPreOpen =
    manager.sMCXSXEQSPOSStatus.toUpperCase() === 'SPOS OPEN' ||
    manager.sMCXSXEQStatus.toUpperCase() === 'PRE OPEN';
  if (!isIn(form, constants.C_V_MSX_CASH) || !isPreOpen) return form.ValidateOrder(form.SelExchange);
  const reply = await new Promise<WebServiceResponse | undefined>((resolve) => {
    manager.FetchSPOSStatusForMCXSXEQ(form.MapMarketSegmentId, form.SelToken, resolve, () =>
      resolve(undefined),
    );
  });
  if (signal.aborted) return;
  if (reply) await form._FetchSPOSStatusForMCXSXEQ(reply);
  else tell('The broker did not answer. Your order was not sent.');
}

export function _FetchSPOSStatusForMCXSXEQ(form: OrderForm, reply: WebServiceResponse): Promise<void> {
  const types = reply.ResponseStatus ? (reply.ResponseString?.split('|') ?? []) : [];
  if (types.length === 2) [form.SPOS, form.POSType] = types;
  return form.ValidateOrder(form.SelExchange);
}

const segmentsWithDelivery = segmentIds('derivatives', 'equity', 'mapped');

export async function OpenOrderConfirmation(form: OrderForm): Promise<void> {
  const isNew = !form.ModifyFlag;
  const inDerivatives = segmentsWithDelivery.includes(Number(form.MapMarketSegmentId));
  const text = Global.dMsgMaster.OE108 ?? 'This contract is settled by delivery. Do you want to go on?';
  const mustAsk = isNew && inDerivatives && form.showPhysicalSettlementPopup;
  if (!mustAsk) return form.GSMGradeCategoryMessage();
  if (await agrees(form, text)) form.OEOpenModelPopup();
}

/**
 * Sends the order that the client has read, as he has read it: what is asked first may stop it, never change it. One
 * opening of the confirmation sends one order at most.
 */
export async function ConfirmOrder(form: OrderForm): Promise<void> {
  if (!form.canConfirm || refuseOffline(alertTitle)) return;
  form.canConfirm = false;
  const { dcOrderDetails, ContextCtrl } = form;
  const closes = isFrom(form, constants.C_V_NETPOSITION_PAGENO);
  let order = orderOf(form);
  if (closes) {
    const confirmed = wholeNumber(dcOrderDetails.getItem('SelQty'));
    const quantity = await quantityToClose(form);
    if (!quantity) return;
    // The client has just read this figure.
    if (quantity < confirmed) order = lessOf(form, quantity);
  }
  // No answer to an earlier check may open the confirmation of an order that is on its way, which changes the position.
  form.questions.drop(review, position, ban);
  const reason = reasonToReadAgain(dcOrderDetails, dcOrderDetails.getItem('MarketSegmentId'));
  if (reason) {
    ContextCtrl.closeModal();
    return tell(reason, form.reviewOnce);
  }
  if (!sendConfirmed(order.request, [order.line], resultScreen, order.before)) {
    ContextCtrl.closeModal();
    return tell(wasNotSent);
  }
  if (closes) tellOfOthers(positionOf(form), leftAfter(form));
}

const orderOf = (form: OrderForm) => ({
  request: exchangeManager().FillOrderRequest(form.dcOrderDetails),
  line: lineOf(form),
  before: termsBefore(form),
});

function lessOf(form: OrderForm, quantity: number): ReturnType<typeof orderOf> {
  const { dcOrderDetails } = form;
  const disclosed = wholeNumber(dcOrderDetails.getItem('SelDiscQty'));
  dcOrderDetails.Add('SelQty', quantity);
  if (disclosed > quantity) dcOrderDetails.Add('SelDiscQty', quantity);
  return orderOf(form);
}
