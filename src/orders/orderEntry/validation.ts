/*
 * Takes an order from the form to the next step before its confirmation, or stops it with an
 * alert. Checks that need only the form come first; then the settled terms are copied into
 * `dcOrderDetails`, which the exchange's rules judge. Faults travel through the shared
 * `Global.Validations`, whose message the alert reads. Only an order that passes gets its display
 * texts and is handed on.
 */
import { brokerNow } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { GetDaysDiffInDates } from '@/core/dates';
import { Global } from '@/core/Global';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import { noteDay } from '../sendConfirmed';
import { type Entry, priceText } from './entries';
import { agrees, decimalsOf, exchangeManager, type OrderForm } from './form';
import { mayLackShares } from './hold';
import { fillDetails, settledTerms } from './orderDetails';
import { faultOfSource, isTillDateAtMarket, noMarketTillDate } from './ownChecks';
import { refuseCallAuction } from './prices';

const errorTitle = 'Order Error!';

/**
 * Checks the order as it stands on the form and puts it into the order's details, from which it is confirmed and
 * sent: nothing that changes afterwards, a price least of all, changes the order.
 */
export async function ValidateOrder(form: OrderForm, exchange: string): Promise<void> {
  form.showPhysicalSettlementPopup = isNearDelivery(form);
  if (isTillDateAtMarket(form)) return Global.Popup.showAlert(errorTitle, noMarketTillDate);
  if (form.SelMPOrderType === constants.C_S_ORDER_CALLAUCTION_TEXT) return refuseCallAuction();
  // Must come before `fillDetails`, which reads these terms from the form.
  Object.assign(form, settledTerms(form));
  fillDetails(form.dcOrderDetails, form);
  noteDay(form.dcOrderDetails);
  // The order of the two checks matters: `doesNotFitSource` clears the error list, so it may run
  // only once the exchange's check has passed, or that check's message would be lost.
  const isRefused = exchangeManager().ValidateOrder(exchange, form.dcOrderDetails) || doesNotFitSource(form);
  if (isRefused) return Global.Popup.showAlert(errorTitle, Global.Validations.GetErrorMessage());
  formatForConfirmation(form);
  form.IsAutoHoldPopupEnable = false;
  await handOn(form);
}

/** A contract that is settled by delivery needs a warning some days before it expires. */
function isNearDelivery(form: OrderForm): boolean {
  const { C_S_PRODUCTTYPE_CARRYFORWARD_TEXT, C_S_PRODUCTTYPE_INTRADAY_TEXT } = Global.Constants;
  const warnedDays: Record<string, string | undefined> = {
    [C_S_PRODUCTTYPE_CARRYFORWARD_TEXT]: form.noOfDaysCarryFwd,
    [C_S_PRODUCTTYPE_INTRADAY_TEXT]: form.noOfDaysIntraday,
  };
  if (form.settlementType !== constants.C_S_PHYSICAL_DELIVERY_UNIT || !(form.SelProduct in warnedDays)) {
    // Other contracts and products keep the flag as it stands, since the caller assigns this
    // result back to it.
    return form.showPhysicalSettlementPopup;
  }
  const days = warnedDays[form.SelProduct];
  if (days === undefined) return false;
  // "-1" warns whatever the date; with "5", a difference of 5 days warns and 6 does not.
  return days === '-1' || GetDaysDiffInDates(form.Scrip.ExpiryDate, brokerNow()) <= Number(days);
}

function doesNotFitSource(form: OrderForm): boolean {
  const { Validations } = Global;
  // Errors left from an earlier check would otherwise refuse this order too.
  Validations.RemoveAllErrors();
  const fault = faultOfSource(form);
  if (fault) Validations.AddError(...fault);
  return Validations.HasErrors;
}

function formatForConfirmation(form: OrderForm): void {
  const shown = (price: Entry) => (isZeroOrEmpty(price) ? '' : priceText(price, decimalsOf(form)));
  form.PriceFormatted = shown(form.SelPrice);
  form.TriggerPriceFormatted = shown(form.SelTriggerPrice);
  form.MPPriceFormatted = shown(form.SelMPPrice);
  form.MPTriggerPriceFormatted = shown(form.SelMPTriggerPrice);
  // Unlike the prices above, this one is overwritten on the form itself; the order's details are
  // filled by then.
  if (!isZeroOrEmpty(form.SelProfitOrderPrice)) form.SelProfitOrderPrice = shown(form.SelProfitOrderPrice);
  if (form.isMPVisible) form.ProductTypeText = `${form.SelProduct} Details`;
}

async function handOn(form: OrderForm): Promise<void> {
  const status = String(form.dcOrderDetails.getItem('MarketStatus') ?? '');
  form.bConfReq = status.toUpperCase() === 'CLOSE';
  form.strMessage = 'Do you want to place the order?';
  // A closed market leads past the check for shares to be held. A no ends here, with no
  // confirmation opened.
  if (form.bConfReq) {
    form.strMessage = Global.dMsgMaster.ZQML247 ?? 'The market is closed. Do you want to place the order?';
    if (await agrees(form, form.strMessage)) await form.OpenOrderConfirmation();
    return;
  }
  await (mayLackShares(form) ? form.GetDPBankClientBeneficiaryList() : form.OpenOrderConfirmation());
}
