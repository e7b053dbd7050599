/*
 * Lists what differs between a booked order and the same order as it was last checked, as captions
 * with a text before and after. The booked terms are read from the hand-over and the new ones from
 * `dcOrderDetails`, so the form has to be checked before this is called. Both sides go through the
 * same formatters, and a last filter drops the pairs whose texts are equal. A margin-plus order
 * takes a shorter way, with the trigger and price of its covering leg alone.
 */
import { brokerNow } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { daysUntil } from '@/core/dates';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import { groupDigits } from '@/trading/methods/numbers';
import { changesCover, quantityText, standsFor } from './confirmation';
import { priceText } from './entries';
import { decimalsOf, isBracket, type OrderForm } from './form';
import { HandedOrder } from './HandedOrder';

type Change = [caption: string, before: string, after: string];

/** What a change makes new of a booked order: the terms as its book handed them over, and as they were checked. */
export function changesOf(form: OrderForm): Change[] {
  const given = (key: string) => form.dcOrderDetails.getItem(key);
  if (given('ModifyFlag') !== true) return [];
  const booked = new HandedOrder(form.OEJSONData);
  // Zero and empty read as the same word, and other prices get the contract's decimals, so 101.5
  // and 101.50 don't count as a change.
  const price = (value: OrderValue, missing = 'None') =>
    isZeroOrEmpty(value) ? missing : groupDigits(priceText(value, decimalsOf(form)));
  const limit = (value: OrderValue) => price(value, given('hasCutOff') ? 'Cut-off price' : 'At market');
  // A trigger left over on another type of order has no effect, so it reads as "None": from a stop
  // loss at 101.00 to a plain order gives 101.00 → None.
  const trigger = (orderType: OrderValue, value: OrderValue) =>
    price(orderType === constants.C_S_ORDER_STOPLOSS_TEXT ? value : 0);
  const [bookedPrice, bookedTrigger] = [booked.decimal('OEPRICE'), booked.decimal('OETRIGPRICE')];
  const bookedType = booked.text('OEORDERTYPE');

  if (changesCover(form)) {
    return onlyNew([
      [
        'Trigger price',
        trigger(bookedType, bookedTrigger),
        trigger(given('MPOrderType'), given('MPTriggerPrice')),
      ],
      ['Price', limit(bookedPrice), limit(given('MPPrice'))],
    ]);
  }

  const quantity = (value: OrderValue) => quantityText(value, form.QtyCaption);
  // Disclosing nothing in particular and disclosing the whole quantity both read as "All". Of 20,
  // a change from 0 to 20 is therefore none.
  const disclosed = (value: OrderValue, whole: OrderValue) =>
    isZeroOrEmpty(value) || Number(value) === Number(whole) ? 'All' : quantity(value);
  // A stop loss at market may still carry a limit price in its book; it is replaced by 0 below, so
  // that it reads as at market.
  const stopsAtMarket = booked.whole('OESLOrderType') === constants.C_V_ORDER_STOPLOSS_MARKET;
  const stopLossAndProfit: Change[] = [
    ['Stop loss at', price(booked.decimal('OESLTRIGGERPRICE')), price(given('SLTriggerPrice'))],
    [
      'Limit of the stop loss',
      limit(stopsAtMarket ? 0 : booked.decimal('OESLORDERPRICE')),
      limit(given('SLOrderPrice')),
    ],
    ['Profit price', price(booked.decimal('OEPROFITORDERPRICE')), price(given('ProfitOrderPrice'))],
    [
      'Stop loss trails by',
      price(booked.decimal('OESLJUMPPRICE')),
      price(given('TrailingSL') ? given('SLJumpPrice') : 0),
    ],
  ];

  // At the cut-off the entered price doesn't count: 0 is passed on, for which `limit` says
  // "Cut-off price".
  const isAtCutOff = given('ChkCutOff') === true && given('hasCutOff') === true;
  return onlyNew([
    ['Quantity', quantity(booked.decimal('OEQTY')), quantity(given('SelQty'))],
    ['Price', limit(bookedPrice), limit(isAtCutOff ? 0 : given('SelPrice'))],
    [
      'Trigger price',
      trigger(bookedType, bookedTrigger),
      trigger(given('SelOrderTypes'), given('SelTriggerPrice')),
    ],
    [
      'Validity',
      standsFor(booked.text('OEVALIDITY'), form.bookedTill && daysUntil(form.bookedTill, brokerNow())),
      standsFor(String(given('SelValidity')), given('SelDay')),
    ],
    [
      'Disclosed quantity',
      disclosed(booked.decimal('OEDISCQTY'), booked.decimal('OEQTY')),
      disclosed(given('SelDiscQty'), given('SelQty')),
    ],
    ...(isBracket({ SelProduct: String(given('SelProduct')) }) ? stopLossAndProfit : []),
  ]);
}

/**
 * Compares the texts that the client would see, not the values behind them.
 */
const onlyNew = (changes: Change[]): Change[] => changes.filter(([, before, after]) => before !== after);
