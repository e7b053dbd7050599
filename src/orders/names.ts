/*
 * Puts the codes, prices and dates of orders into words. Codes are looked up in tables, and one
 * that a table lacks is no error: it comes back as it is, or through inWords if it is a product.
 */
import * as constants from '@/core/constants';
import { dayText } from '@/core/dates';
import { writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { inWords } from '@/core/texts';
import { groupDigits } from '@/trading/methods/numbers';

const products: Record<string, string | undefined> = {
  MARGINPLUS: 'Margin plus',
  CARRYFORWARD: 'Carry forward',
};

export const productName = (caption: string): string => products[caption] ?? inWords(caption);

const orderTypes: Record<string, string | undefined> = {
  [constants.C_S_ORDER_REGULARLOT_TEXT]: 'Limit',
  [constants.C_S_ORDER_REGULARLOT_MARKET_TEXT]: 'Market',
  [constants.C_S_ORDER_STOPLOSS_TEXT]: 'Stop loss',
  [constants.C_S_ORDER_STOPLOSS_MARKET_TEXT]: 'Stop loss market',
};

/**
 * Spaces around the code are ignored for the lookup only; an unknown type keeps them.
 */
export const orderTypeName = (orderType: string): string => orderTypes[orderType.trim()] ?? orderType;

/** What follows "at": "420.65", "market", or "market from 1,010.00", the trigger of a stop loss without a limit. */
export function priceName(price: string, trigger = ''): string {
  // A price other than zero wins, and the trigger is then ignored: 420.65 with a trigger of
  // 1010.00 gives 420.65.
  if (numberOf(price) !== 0) return groupDigits(price);
  return numberOf(trigger) > 0 ? `market from ${groupDigits(trigger)}` : 'market';
}

const validities: Record<string, string | undefined> = {
  [constants.C_S_VALUE_DAY]: 'Day',
  [constants.C_S_VALUE_IOC]: 'Immediate or cancel',
  [constants.C_S_VALUE_GTC]: 'Until cancelled',
  [constants.C_S_VALUE_GTD]: 'Until a date',
  [constants.C_S_VALUE_EOS]: 'End of session',
  [constants.C_S_VALUE_EOSESS]: 'End of session',
  [constants.C_S_VALUE_EOTODY]: 'End of day',
  [constants.C_S_VALUE_EOSTLM]: 'End of settlement',
  [constants.C_S_ORDER_FOK]: 'Fill or kill',
};

export function validityName(validity: string): string {
  // This code is read from Global at each call, so it isn't a key of the table, which is filled
  // once on loading. It borrows the entry of the other code, 'Until a date'.
  const isEquityTillDate = validity === Global.Constants.C_S_VALUE_EQUITY_GTD;
  return validities[isEquityTillDate ? constants.C_S_VALUE_GTD : validity] ?? validity;
}

/** Of a bid in an offer for sale. */
export const marginName = (margin: string): string =>
  margin === constants.C_S_FULL_MARGIN ? 'Full' : 'Fixed';

export const dayName = (date: Date): string => writeDay(dayText(date));
