import * as tags from '@/core/constants';
import { inDays } from '@/core/dates';
import { numberOf } from '@/core/numbers';
import { FormatNumber, groupDigits } from '@/trading/methods/numbers';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import type { OrderField, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { priceText } from './entries';
import { decimalsOf, isTillDate, type OrderForm } from './form';
import { cutOffPrice } from './offerForSale';
import { valueText } from './orderValue';
import { dayName, productName, validityName } from '../names';

interface ConfirmationRow {
  caption: string;
  value: string;
}

export interface Confirmation {
  side: string;
  isModification: boolean;
  quantity: string;
  symbol: string;
  exchange: string;
  /** Its terms, and those of the covering leg of a margin-plus or bracket order. */
  legs: { title?: string; rows: ConfirmationRow[] }[];
  value: string;
}

type Key = OrderField | 'SLJumpPrice' | 'LTPJumpPrice' | 'SelMargin' | 'SelCOL';

/**
 * What the client is asked to confirm. It is read once from the order that was checked, so that it says what will
 * be sent, whatever the market and the form do meanwhile.
 */
export function describeOrder(form: OrderForm): Confirmation {
  const given = (key: Key) => form.dcOrderDetails.getItem(key);
  const text = (key: Key) => String(given(key) ?? '');
  const row = (caption: string, value: string): ConfirmationRow[] =>
    value === '' || value === '0' ? [] : [{ caption, value }];
  const isStopLoss = given('SelOrderTypes') === tags.C_S_ORDER_STOPLOSS_TEXT;
  const isAtMarket = numberOf(given('SelPrice')) === 0;
  const atCutOff = cutOffPrice(form);
  const price = isAtMarket ? 'At market' : groupDigits(form.PriceFormatted);
  const contract = [text('SelExpire'), text('SelStrikePrice'), text('SelOptionType')];
  const valuedPrice = atCutOff || numberOf(given(isAtMarket ? 'MPLTP' : 'SelPrice'));
  const profitPrice = given('ProfitOrderPrice');

  const protection = isZeroOrEmpty(given('SelProdPer'))
    ? []
    : row('Market protection', `${text('SelProdPer')} %`);

  const rows = [
    ...row('Price', given('ChkCutOff') && given('hasCutOff') ? 'Cut-off price' : price),
    ...(atCutOff > 0 ? row('At most', groupDigits(priceText(atCutOff, decimalsOf(form)))) : []),
    ...(isStopLoss ? row('Trigger price', groupDigits(form.TriggerPriceFormatted)) : []),
    ...row('Product', productName(text('SelProduct'))),
    ...row('Validity', lastDay(text('SelValidity'), given('SelDay')) ?? validityName(text('SelValidity'))),
    ...row(form.DiscQtyCaption, text('SelDiscQty') === text('SelQty') ? '' : text('SelDiscQty')),
    ...(form.isMPVisible ? [] : protection),
    ...row('Margin', form.hasMargin ? text('SelMargin') : ''),
    ...(given('SelCOL') === true ? row('Cancel on logout', 'Yes') : []),
    ...(given('MarketStatus') === tags.C_S_AMO_TEXT ? row('Goes out', 'When the market opens') : []),
  ];
  const rowsOfSecondLeg = [
    ...row('Trigger price', groupDigits(form.MPTriggerPriceFormatted)),
    ...row('Price', groupDigits(form.MPPriceFormatted) || 'At market'),
    ...protection,
    ...row(
      'Profit price',
      isZeroOrEmpty(profitPrice) ? '' : groupDigits(priceText(profitPrice, decimalsOf(form))),
    ),
    ...(given('TrailingSL') === true
      ? [...row('Trails by', text('SLJumpPrice')), ...row('When the price moves by', text('LTPJumpPrice'))]
      : []),
  ];
  return {
    side: text('SelOperation'),
    isModification: given('ModifyFlag') === true,
    quantity: quantityText(given('SelQty'), form.QtyCaption),
    symbol: [text('SelSymbol'), ...contract].filter((part) => part !== '').join(' '),
    exchange: text('SelExchange'),
    legs: [{ rows }, ...(form.isMPVisible ? [{ title: form.ProductTypeText, rows: rowsOfSecondLeg }] : [])],
    value: valueText(form, valuedPrice, given('SelQty'), isAtMarket),
  };
}

/** An order that stands for some days names them as a number. */
function lastDay(validity: string, days: OrderValue): string | undefined {
  if (!isTillDate(validity) || typeof days !== 'number') return undefined;
  return `Until ${dayName(inDays(days))}`;
}

export function quantityText(entry: OrderValue, caption: string): string {
  const quantity = FormatNumber(numberOf(entry), 0);
  if (caption !== 'Lot') return quantity;
  return `${quantity} ${quantity === '1' ? 'lot' : 'lots'}`;
}
