import * as tags from '@/core/constants';
import { inDays } from '@/core/dates';
import { fn_Scrip } from '@/core/fn_Scrip';
import { numberOf } from '@/core/numbers';
import { FormatNumber, groupDigits } from '@/trading/methods/numbers';
import { FormatScripDisplayName } from '@/trading/methods/scripDisplay';
import { isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import type { OrderField, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { priceText } from './entries';
import { decimalsOf, isTillDate, type OrderForm } from './form';
import { cutOffPrice } from './offerForSale';
import { valueText } from './orderValue';
import { disclosedCaption } from './quantities';
import { fullNameOf } from '../books/common/shownScrip';
import { dayName, marginName, productName, validityName } from '../names';

interface ConfirmationRow {
  caption: string;
  value: string;
}

export interface Confirmation {
  side: string;
  isModification: boolean;
  quantity: string;
  scrip: string;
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
  /** Whether a price is a limit or the market's is always said. */
  const priced = (price: string) =>
    price ? row('Limit price', groupDigits(price)) : row('Price', 'At market');
  const isStopLoss = given('SelOrderTypes') === tags.C_S_ORDER_STOPLOSS_TEXT;
  const isInAuction = given('SelOrderTypes') === tags.C_S_ORDER_CALLAUCTION_TEXT;
  const isAtMarket = numberOf(given('SelPrice')) === 0;
  const atCutOff = cutOffPrice(form);
  const isBidAtCutOff = given('ChkCutOff') && given('hasCutOff');
  const valuedPrice = atCutOff || numberOf(given(isAtMarket ? 'MPLTP' : 'SelPrice'));
  const profitPrice = given('ProfitOrderPrice');

  const protection = isZeroOrEmpty(given('SelProdPer'))
    ? []
    : row('Market protection', `${text('SelProdPer')} %`);

  const rows = [
    ...(isBidAtCutOff ? row('Price', 'Cut-off price') : priced(isAtMarket ? '' : form.PriceFormatted)),
    ...(atCutOff > 0 ? row('At most', groupDigits(priceText(atCutOff, decimalsOf(form)))) : []),
    ...(isStopLoss ? row('Trigger price', groupDigits(form.TriggerPriceFormatted)) : []),
    ...(isInAuction ? row('Trades in', 'Call auction') : []),
    ...row('Product', productName(text('SelProduct'))),
    ...row('Validity', lastDay(text('SelValidity'), given('SelDay')) ?? validityName(text('SelValidity'))),
    ...row(disclosedCaption(form), text('SelDiscQty') === text('SelQty') ? '' : text('SelDiscQty')),
    ...(form.isMPVisible ? [] : protection),
    ...row('Margin', form.hasMargin ? marginName(text('SelMargin')) : ''),
    ...(given('SelCOL') === true ? row('Cancel on logout', 'Yes') : []),
    ...(given('MarketStatus') === tags.C_S_AMO_TEXT ? row('Goes out', 'When the market opens') : []),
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
  return {
    side: text('SelOperation'),
    isModification: given('ModifyFlag') === true,
    quantity: quantityText(given('SelQty'), form.QtyCaption),
    ...namesOf(form),
    legs: [{ rows }, ...(form.isMPVisible ? [{ title: form.ProductTypeText, rows: rowsOfSecondLeg }] : [])],
    value: valueText(form, valuedPrice, given('SelQty'), isAtMarket),
  };
}

/** The contract of the order that was checked, and where it is traded, as all screens name them. */
export function namesOf({ dcOrderDetails }: OrderForm): Pick<Confirmation, 'scrip' | 'exchange'> {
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
