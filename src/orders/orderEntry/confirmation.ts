import { inDays } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { numberOf } from '@/core/numbers';
import { FormatNumber, groupDigits } from '@/trading/methods/numbers';
import { FormatScripDisplayName, fullNameOf } from '@/trading/methods/scripDisplay';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import type { OrderField, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { priceText } from './entries';
import { decimalsOf, hasSecondLeg, isMarginPlus, isTillDate, type OrderForm } from './form';
import { cutOffPrice } from './offerForSale';
import { valueText } from './orderValue';
import { disclosedCaption } from './quantities';
import type { SentLine } from '../orderState';
import { dayName, marginName, priceName, productName, validityName } from '../names';

interface ConfirmationRow {
  caption: string;
  value: string;
}

export interface Confirmation extends SentLine {
  /** The name without the terms of the contract, which has room on a button. */
  symbol: string;
  isModification: boolean;
  /** Its terms, and those of the covering leg of a margin-plus or bracket order. */
  legs: { title?: string; rows: ConfirmationRow[] }[];
  value: string;
}

type Key = OrderField | 'SLJumpPrice' | 'LTPJumpPrice' | 'SelMargin' | 'SelCOL' | 'IsSetPrice' | 'SetPrice';

/**
 * What the client is asked to confirm. It is read once from the order that was checked, so that it says what will
 * be sent, whatever the market and the form do meanwhile.
 */
export function describeOrder(form: OrderForm): Confirmation {
  const given = (key: Key) => form.dcOrderDetails.getItem(key);
  const text = (key: Key) => String(given(key) ?? '');
  const row = (caption: string, value: string): ConfirmationRow[] =>
    value === '' || value === '0' ? [] : [{ caption, value }];
  /** Whether a price is a limit or the market's is always said. */
  const priced = (price: string) =>
    price ? row('Limit price', groupDigits(price)) : row('Price', 'At market');
  const isStopLoss = given('SelOrderTypes') === constants.C_S_ORDER_STOPLOSS_TEXT;
  const isInAuction = given('SelOrderTypes') === constants.C_S_ORDER_CALLAUCTION_TEXT;
  const atCutOff = cutOffPrice({
    hasCutOff: given('hasCutOff') === true,
    SelCutOff: given('ChkCutOff') === true,
    IsSetPrice: numberOf(given('IsSetPrice')),
    SetPrice: numberOf(given('SetPrice')),
  });
  const isCovered = hasSecondLeg(productOf(form));
  const price = atCutOff || numberOf(given(changesCover(form) ? 'MPPrice' : 'SelPrice'));
  const line = lineOf(form);
  const limit = changesCover(form) ? form.MPPriceFormatted : form.PriceFormatted;
  const profitPrice = given('ProfitOrderPrice');

  const protection = isZeroOrEmpty(given('SelProdPer'))
    ? []
    : row('Market protection', `${text('SelProdPer')} %`);

  const rows = [
    ...(line.price === cutOff ? row('Price', 'Cut-off price') : priced(limit)),
    ...(atCutOff > 0 ? row('At most', groupDigits(priceText(atCutOff, decimalsOf(form)))) : []),
    ...(isStopLoss ? row('Trigger price', groupDigits(form.TriggerPriceFormatted)) : []),
    ...(isInAuction ? row('Trades in', 'Call auction') : []),
    ...row('Product', productName(text('SelProduct'))),
    ...row('Validity', standsFor(text('SelValidity'), given('SelDay'))),
    ...row(disclosedCaption(form), text('SelDiscQty') === text('SelQty') ? '' : text('SelDiscQty')),
    ...(isCovered ? [] : protection),
    ...row('Margin', form.hasMargin ? marginName(text('SelMargin')) : ''),
    ...(given('SelCOL') === true ? row('Cancel on logout', 'Yes') : []),
    ...(given('MarketStatus') === constants.C_S_AMO_TEXT ? row('Goes out', 'When the market opens') : []),
  ];
  const rowsOfSecondLeg = [
    ...row('Trigger price', groupDigits(form.MPTriggerPriceFormatted)),
    ...priced(form.MPPriceFormatted),
    ...protection,
    ...row(
      'Profit price',
      isZeroOrEmpty(profitPrice) ? '' : groupDigits(priceText(profitPrice, decimalsOf(form))),
    ),
    ...(given('TrailingSL') === true
      ? [...row('Trails by', text('SLJumpPrice')), ...row('When the price moves by', text('LTPJumpPrice'))]
      : []),
  ];
  const secondLeg = { title: form.ProductTypeText, rows: rowsOfSecondLeg };
  return {
    ...line,
    symbol: text('SelSymbol'),
    isModification: given('ModifyFlag') === true,
    legs: changesCover(form) ? [{ rows: rowsOfSecondLeg }] : [{ rows }, ...(isCovered ? [secondLeg] : [])],
    value: valueText(form, price || given('MPLTP'), given('SelQty'), price === 0),
  };
}

const cutOff = 'cut-off';

/** Of a booked margin-plus order, only the leg that covers it can change. */
export const changesCover = (form: OrderForm): boolean =>
  form.dcOrderDetails.getItem('ModifyFlag') === true && isMarginPlus(productOf(form));

const productOf = ({ dcOrderDetails }: OrderForm) => ({
  SelProduct: String(dcOrderDetails.getItem('SelProduct') ?? ''),
});

/** The order in one line. A covering leg stands on the other side. */
export function lineOf(form: OrderForm): SentLine {
  const given = (key: Key) => form.dcOrderDetails.getItem(key);
  const isCover = changesCover(form);
  const isBuy = (given('SelOperation') === constants.C_S_ORDER_BUY_TEXT) !== isCover;
  const [limit, trigger, orderType] = isCover
    ? [form.MPPriceFormatted, form.MPTriggerPriceFormatted, given('MPOrderType')]
    : [form.PriceFormatted, form.TriggerPriceFormatted, given('SelOrderTypes')];
  const isStopLoss = orderType === constants.C_S_ORDER_STOPLOSS_TEXT;
  const price = isStopLoss ? priceName(limit, trigger) : groupDigits(limit);
  return {
    side: isBuy ? constants.C_S_ORDER_BUY_TEXT : constants.C_S_ORDER_SELL_TEXT,
    ...namesOf(form),
    quantity: quantityText(given('SelQty'), form.QtyCaption),
    price: given('ChkCutOff') && given('hasCutOff') ? cutOff : price,
  };
}

/** The contract of the order that was checked, and where it is traded, as all screens name them. */
function namesOf({ dcOrderDetails }: OrderForm): Pick<SentLine, 'scrip' | 'exchange'> {
  const text = (key: OrderField) => String(dcOrderDetails.getItem(key) ?? '');
  const scrip = Object.assign(new fn_Scrip(), {
    ExchangeName: text('SelExchange'),
    InstrumentName: text('SelInstrument'),
    Symbol: text('SelSymbol'),
    ExpiryDate: text('SelExpire'),
    StrikePrice: text('SelStrikePrice'),
    OptionType: text('SelOptionType'),
  });
  scrip.ScripDet.MktSegId = Number(text('MarketSegmentId'));
  const { DisplayExchange } = FormatScripDisplayName(scrip);
  return { scrip: fullNameOf(scrip), exchange: DisplayExchange };
}

/** How long an order stands. One that does for some days names them as a number. */
export function standsFor(validity: string, days: OrderValue): string {
  if (!isTillDate(validity) || typeof days !== 'number') return validityName(validity);
  return `Until ${dayName(inDays(days))}`;
}

export function quantityText(entry: OrderValue, caption: string): string {
  const quantity = FormatNumber(numberOf(entry), 0);
  if (caption !== 'Lot') return quantity;
  return `${quantity} ${quantity === '1' ? 'lot' : 'lots'}`;
}
