import * as constants from '@/core/constants';
import type { FieldFlag } from '@/trading/exchanges/ExchangeRules';
import { isBracket, isManual, isMarginPlus, isTillDate, type OrderForm } from './form';

const contractFields = [
  'hasExchange',
  'hasInstrument',
  'hasSymbol',
  'hasSeries',
  'hasExpire',
  'hasStrikePrice',
  'hasOptionType',
] as const satisfies FieldFlag[];

export type FormFlag = Exclude<FieldFlag, 'hasCutOff'>;

/** Closes the fields that say which contract the order is for. */
export function fn_DisableFieldsForMW(form: OrderForm): void {
  lock(form, contractFields);
}

/** A standing order, a position or a holding keeps its side and product too. */
export function fn_DisableFieldsForModify(form: OrderForm): void {
  lock(form, [...contractFields, 'hasBuySell', 'hasProductType']);
  form.hasDay = isTillDate(form.SelValidity);
}

function lock(form: OrderForm, fields: readonly FormFlag[]): void {
  form.lockedFields = [...new Set([...form.lockedFields, ...fields])];
  keepLocked(form);
}

export function unlock(form: OrderForm, field: FormFlag): void {
  form.lockedFields = form.lockedFields.filter((locked) => locked !== field);
  form[field] = true;
}

const closedForMarginPlus: FormFlag[] = ['hasPrice', 'hasTriggerPrice', 'hasDiscQty', 'hasOrderType'];
const closedForBracket: FormFlag[] = [
  'hasTriggerPrice',
  'hasDiscQty',
  'hasOrderType',
  'hasCOL',
  'hasValidity',
  'hasDay',
];

function closedByProduct(form: OrderForm): FormFlag[] {
  if (isMarginPlus(form)) return closedForMarginPlus;
  return isBracket(form) ? closedForBracket : [];
}

/**
 * The exchange's flags know neither where an order came from nor what its product needs: they must not open
 * what is closed.
 */
export function keepLocked(form: OrderForm): void {
  const locked = isManual(form) ? [] : (form.lockedFields as FormFlag[]);
  for (const field of [...locked, ...closedByProduct(form)]) form[field] = false;
  if (form.hasCutOff && form.SelCutOff) form.hasPrice = false;
}

export function disableOtherSide(form: OrderForm): void {
  form.disabledSides.push(form.ToggleBuySellButton ? form.C_S_BUYID : form.C_S_SELLID);
}

export function takeSide(form: OrderForm, side: string): void {
  form.SelOperation = form.SelBuySell = side;
  form.ToggleBuySellButton = side !== constants.C_S_ORDER_BUY_TEXT;
}

export const isAuction = ({ SelInstrument }: OrderForm): boolean => SelInstrument.startsWith('AUC');

/** Auctions of the commodity exchanges take one kind of order only. */
export function SetAuctionFields(form: OrderForm): void {
  form.SelDiscQty = 0;
  form.SelValidity = constants.C_S_VALUE_EOS;
  form.SelOrderTypes = form.ArrOrderTypes[0] ?? '';
  lock(form, ['hasExpire', 'hasDiscQty', 'hasValidity', 'hasOrderType']);
}

/** Buy-in auctions take sellers only, sell-out auctions buyers only. */
export function takeAuctionSide(form: OrderForm): void {
  const sides: Record<string, string | undefined> = {
    [constants.C_S_INSTRUMENT_AUCBI_TEXT]: constants.C_S_ORDER_SELL_TEXT,
    [constants.C_S_INSTRUMENT_AUCSO_TEXT]: constants.C_S_ORDER_BUY_TEXT,
  };
  const side = sides[form.SelInstrument];
  if (!side) return;
  takeSide(form, side);
  lock(form, ['hasBuySell']);
}
