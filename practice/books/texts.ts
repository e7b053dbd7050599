import { monthNames } from '@/core/dates';
import { decimalsOf, type Instrument } from '../market/instruments';
import { expiryText, strikeText } from '../market/scripRecords';
import { clock } from '../streaming/message';

/** A price in rupees, with the decimals of its instrument. */
export const rupees = (price: number, instrument: Instrument): string =>
  (price / instrument.locator).toFixed(decimalsOf(instrument));

/**
 * Symbol, series, expiry, strike price and option type. What a contract does not have is empty. An untidy broker marks
 * it, and writes strikes as whole numbers of the price unit.
 */
export function contractTerms(instrument: Instrument, isUntidy = false): string[] {
  const series = instrument.expiry ? '' : instrument.series;
  const expiry = expiryText(instrument.expiry);
  const { symbol, strike = -1, optionType = '' } = instrument;
  return isUntidy
    ? [symbol, series || 'XX', expiry || '01Jan1980', String(strike), optionType || 'XX']
    : [symbol, series, expiry, strikeText(instrument), optionType];
}

export const dateText = (date: Date): string =>
  `${String(date.getDate()).padStart(2, '0')}-${monthNames[date.getMonth()]}-${date.getFullYear()}`;

export const timeText = (date: Date): string => clock(date);
