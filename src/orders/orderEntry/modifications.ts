/*
 * Fills the form for changing a booked order of a product with several legs, and decides which
 * fields stay open. Margin plus turns the form to the covering side and closes the first leg; a
 * bracket keeps its side and opens its legs by the bits that the book sent. Both expect a form
 * that is partly filled: the one reads SelBuySell and SelMPPrice, the other Precision.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import type { OrderField } from './PopulateSelectedOE';
import { priceText } from './entries';
import type { OrderForm } from './form';
import type { HandedOrder } from './HandedOrder';
import { disableOtherSide, takeSide } from './locks';

/** Only the covering leg still stands, on the other side. */
export function fillMarginPlusModification(form: OrderForm, order: HandedOrder): void {
  const isStopLoss = order.text('OEORDERTYPE') === constants.C_S_ORDER_STOPLOSS_TEXT;
  form.SelMPOrderType = order.text('OEORDERTYPE');
  form.SelOrderTypes = constants.C_S_ORDER_REGULARLOT_TEXT;
  form.SelPrice = form.SelDiscQty = 0;
  // A stop loss at market names no price.
  if (numberOf(form.SelMPPrice) === 0) form.SelMPPrice = 0;
  form.SelTriggerPrice = '';
  form.hasPrice = form.hasTriggerPrice = form.hasQty = false;
  form.hasDiscQty = form.hasValidity = form.hasOrderType = false;
  form.hasMPPrice = true;
  // Just a stop loss has a trigger, so for other types the trigger and the type itself stay
  // closed.
  form.hasMPOrderType = form.hasMPTriggerPrice = isStopLoss;
  form.showTriggerMP = isStopLoss;
  if (isStopLoss) form.SelMPTriggerPrice = order.decimal('OETRIGPRICE');
  const isBuy = form.SelBuySell === constants.C_S_ORDER_BUY_TEXT;
  // disableOtherSide reads the toggle that takeSide sets, so it has to come second. A booked buy
  // turns the form to sell, and the buy side is then disabled.
  takeSide(form, isBuy ? constants.C_S_ORDER_SELL_TEXT : constants.C_S_ORDER_BUY_TEXT);
  disableOtherSide(form);
}

/** The book says which legs can still change. With the first leg, all of them can. */
export function fillBracketModification(form: OrderForm, order: HandedOrder, protection: string): void {
  const price = (field: OrderField) => priceText(order.decimal(field), form.Precision!);
  // The price booked with a stop loss at market only protects it: kept as a limit, it would change the order.
  const stopsAtMarket = order.whole('OESLOrderType') === constants.C_V_ORDER_STOPLOSS_MARKET;
  form.SelMPPrice = stopsAtMarket ? 0 : price('OESLORDERPRICE');
  form.SelMPTriggerPrice = price('OESLTRIGGERPRICE');
  form.SelProfitOrderPrice = price('OEPROFITORDERPRICE');
  // The book has no separate mark for trailing: a jump price above 0 means that it is on.
  form.SelTrailingSL = order.decimal('OESLJUMPPRICE') > 0;
  if (form.SelTrailingSL) {
    form.SelSLJumpPrice = price('OESLJUMPPRICE');
    if (Global.User.IsJumpBothLTPAndTrigPrice) form.SelLTPJumpPrice = price('OELTPJUMPPRICE');
  }
  form.SelProdPer = protection;
  form.BracketOrderId = order.text('OEBRACKETORDERID');
  form.LegIndicator = order.text('OELEGINDICATOR');
  form.BOGatewayOrderNo = order.text('OEBOGATEWAYORDERNO');

  // Without usable bits this is 0, and every leg stays closed.
  const legs = order.whole('OEBRACKETORDERMODIFYBIT') || 0;
  // The mask of the first leg is added to each test, so its bit opens all three legs, while the
  // bit of the second opens just the stop loss fields.
  const canChange = (leg: number) => (legs & (leg | constants.C_V_BRACKET_ORDER_MODIFY_LEG1_MASKBIT)) !== 0;
  form.hasQty = form.hasPrice = canChange(constants.C_V_BRACKET_ORDER_MODIFY_LEG1_MASKBIT);
  form.hasMPPrice = canChange(constants.C_V_BRACKET_ORDER_MODIFY_LEG2_MASKBIT);
  form.hasMPTriggerPrice = form.hasTrailingSL = form.hasMPPrice;
  form.hasProfitOrderPrice = canChange(constants.C_V_BRACKET_ORDER_MODIFY_LEG3_MASKBIT);
  if (!form.hasPrice) form.hasProdPer = false;
  form.hasMPOrderType = form.hasDiscQty = form.hasValidity = form.hasOrderType = false;
  form.SelDiscQty = undefined;
}
