import * as tags from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { whileSessionLasts } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { followOrder } from '../sentOrder';
import { quantityText, scripText } from './confirmation';
import { fullNumber } from './entries';
import { alertTitle, exchangeManager, isIn, type OrderForm, tell } from './form';
import { enterProtection, lacksProtection } from './protection';

const resultScreen = 'Main.OrderResult';
const untilResultScreen = 500;
const isOffline = 'Your device is offline. Your order was not sent: confirm it again once you are online.';

export function SubmitOrder(form: OrderForm): void {
  if (lacksProtection(form)) {
    form.hasProdPer = true;
    return tell(enterProtection);
  }
  if (Number.isNaN(fullNumber(form.SelPrice))) return tell('Please Enter Valid Price');
  if (Number.isNaN(fullNumber(form.SelTriggerPrice))) return tell('Please Enter Valid Trigger Price');
  form.PlaceOrder();
}

/** In a pre-open session of MSE it depends on the scrip which orders are taken, so the broker is asked first. */
export function PlaceOrder(form: OrderForm): void {
  form.dcOrderDetails.clear();
  const manager = exchangeManager();
  const isPreOpen =
    manager.sMCXSXEQSPOSStatus.toUpperCase() === 'SPOS OPEN' ||
    manager.sMCXSXEQStatus.toUpperCase() === 'PRE OPEN';
  if (!isIn(form, tags.C_V_MSX_CASH) || !isPreOpen) return form.ValidateOrder(form.SelExchange);
  manager.FetchSPOSStatusForMCXSXEQ(
    form.MapMarketSegmentId,
    form.SelToken,
    form.replies.only('preOpen', form._FetchSPOSStatusForMCXSXEQ),
    () => tell('The broker did not answer. Your order was not sent.'),
  );
}

export function _FetchSPOSStatusForMCXSXEQ(form: OrderForm, reply: WebServiceResponse): void {
  const types = reply.ResponseStatus ? (reply.ResponseString?.split('|') ?? []) : [];
  if (types.length === 2) [form.SPOS, form.POSType] = types;
  form.ValidateOrder(form.SelExchange);
}

export function yesCallbackOrderEntry(form: OrderForm, yes: boolean): void {
  if (yes) form.OpenOrderConfirmation();
}

const segmentsWithDelivery = [
  tags.C_V_MAPPED_NSE_DERIVATIVES,
  tags.C_V_MAPPED_BSE_DERIVATIVES,
  tags.C_V_MAPPED_MSX_FAO,
];

export function OpenOrderConfirmation(form: OrderForm): void {
  const isNew = !form.ModifyFlag;
  const inDerivatives = segmentsWithDelivery.includes(Number(form.MapMarketSegmentId));
  if (isNew && inDerivatives && form.showPhysicalSettlementPopup) {
    const text = Global.dMsgMaster.OE108 ?? 'This contract is settled by delivery. Do you want to go on?';
    const goOn = form.replies.only('question', form.YesCallback);
    return void Global.Popup.ask(alertTitle, text).then(goOn);
  }
  form.GSMGradeCategoryMessage();
}

/** Sends the order that the client has read. One opening of the confirmation sends one order at most. */
export function ConfirmOrder(form: OrderForm): void {
  if (!form.canConfirm) return;
  if (!ViewGlobal.isNetworkAvailable) return tell(isOffline);
  form.canConfirm = false;
  ViewGlobal.Progress.showLoader();
  const request = exchangeManager().FillOrderRequest(form.dcOrderDetails);
  const price = form.hasCutOff && form.SelCutOff ? 'cut-off' : form.PriceFormatted;
  if (request) {
    const quantity = quantityText(request.Qty, form.QtyCaption);
    followOrder(request, { scrip: scripText(form), quantity, price });
  }
  if (!request || !Global.pubsub.publish('OEREQ', request)) {
    ViewGlobal.Progress.hideLoader();
    form.ContextCtrl.closeModal();
    return tell('Your order was not sent. Try again, or log in anew.');
  }
  const showResult = whileSessionLasts<void>(() => ViewGlobal.State.go(resultScreen));
  ViewGlobal.Timeout(() => showResult(), untilResultScreen);
}
