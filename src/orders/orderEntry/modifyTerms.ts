import type { OrderTerms } from '@/channel/records/fn_OnlineResponse';
import { C_V_ORDER_STOPLOSS_MARKET } from '@/core/constants';
import { numberOf } from '@/core/numbers';
import type { OrderField } from './PopulateSelectedOE';
import type { Entry } from './entries';
import { isBracket, type OrderForm } from './form';
import { HandedOrder } from './HandedOrder';

/** Tells the broker which terms of a bracket order a modification changes: a sum of bits, 0 for none. */
export function GetBOModifyTerms(form: OrderForm): number {
  if (!isBracket(form) || !form.ModifyFlag) return 0;
  const booked = new HandedOrder(form.OEJSONData);
  const differs = (field: OrderField, entry: Entry) => booked.decimal(field) !== numberOf(entry);
  const stopsAtMarket = booked.decimal('OESLOrderType') === C_V_ORDER_STOPLOSS_MARKET;
  const stopLossChanged = stopsAtMarket
    ? numberOf(form.SelMPPrice) !== 0
    : differs('OESLORDERPRICE', form.SelMPPrice);

  const changes: [bit: number, changed: boolean][] = [
    [1, differs('OEPRICE', form.SelPrice)],
    [2, differs('OEQTY', form.SelQty)],
    [4, stopLossChanged || differs('OESLTRIGGERPRICE', form.SelMPTriggerPrice)],
    [8, differs('OESLJUMPPRICE', form.SelSLJumpPrice) || differs('OELTPJUMPPRICE', form.SelLTPJumpPrice)],
    [16, differs('OEPROFITORDERPRICE', form.SelProfitOrderPrice)],
    [32, booked.decimal('OESLJUMPPRICE') > 0 !== form.SelTrailingSL],
  ];
  return changes.reduce((terms, [bit, changed]) => (changed ? terms + bit : terms), 0);
}

/**
 * The order as its book handed it over, before the client changed it. Nothing for a bracket order that only has its exits
 * left: they have no row of their own.
 */
export function termsBefore(form: OrderForm): OrderTerms | undefined {
  if (isBracket(form) && !form.hasPrice) return undefined;
  const booked = new HandedOrder(form.OEJSONData);
  return {
    quantity: booked.decimal('OEQTY'),
    price: booked.decimal('OEPRICE'),
    trigger: booked.decimal('OETRIGPRICE'),
  };
}
