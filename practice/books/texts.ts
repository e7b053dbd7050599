import { monthNames } from '@/core/dates';
import { decimalsOf, type Instrument } from '../market/instruments';
import { expiryText, strikeText } from '../market/scripRecords';
import { clock } from '../streaming/message';

/** A price in rupees, with the decimals of its instrument. */
export const rupees = (price: number, instrument: Instrument): string =>
  (price / instrument.locator).toFixed(decimalsOf(instrument));

/** Symbol, series, expiry, strike price and option type; what a contract does not have is empty. */
export const contractTerms = (instrument: Instrument): string[] => [
  instrument.symbol,
  instrument.expiry ? '' : instrument.series,
  expiryText(instrument.expiry),
  strikeText(instrument),
  instrument.optionType ?? '',
];

export const dateText = (date: Date): string =>
  `${String(date.getDate()).padStart(2, '0')}-${monthNames[date.getMonth()]}-${date.getFullYear()}`;

export const timeText = (date: Date): string => clock(date);
