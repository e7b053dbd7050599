import {
  ScripStoreDecimalLocator,
  ScripStoreExpiryDate,
  ScripStorePriceTick,
  ScripStoreRegularLot,
  ScripStoreStrikePrice,
} from '@/core/constants/scripStore';
import { monthNames } from '@/core/dates';
import { segmentOf } from '@/core/segmentTable';
import { grouped, row } from '../records';
import { indices } from './indices';
import type { Instrument } from './instruments';
import { companyCode } from './vendorCodes';

/** A date as the broker writes expiries, such as "28JAN2027". */
export function expiryText(date: Date | undefined): string {
  if (!date) return '';
  return `${String(date.getDate()).padStart(2, '0')}${monthNames[date.getMonth()]}${date.getFullYear()}`;
}

/** A spread has the expiries of both its legs. */
export const expiryOf = ({ expiry, spreadOf }: Instrument): string =>
  spreadOf ? spreadOf.map((leg) => expiryText(leg.expiry)).join('-') : expiryText(expiry);

/** Dates of the information records: seconds since the start of 1980, local time. */
export function secondsSince1980(date: Date | undefined): number {
  return date ? Math.round((date.getTime() - new Date(1980, 0, 1).getTime()) / 1000) : 0;
}

/** The strike price in rupees. */
export function strikeText({ strike, locator }: Instrument): string {
  return strike === undefined ? '' : (strike / locator).toFixed(2);
}

const indexOfSymbol: Record<string, string | undefined> = { NIFTY: 'Nifty 50', BANKNIFTY: 'Nifty Bank' };

/** What an option's spot price is that of. */
export function assetToken({ symbol, underlying }: Instrument): string {
  const index = indices.find(({ name }) => name === indexOfSymbol[symbol]);
  return index?.token ?? underlying?.token ?? '';
}

/** The fixed terms of a contract, by position; the last is the market-data vendor's code. */
export function scripRecord(instrument: Instrument, code = companyCode(instrument)): string {
  const multipliers = [instrument.multiplier, 1, 1, 1];
  return row([
    instrument.token,
    instrument.symbol,
    instrument.optionType ?? 'XX',
    strikeText(instrument),
    expiryOf(instrument),
    instrument.series,
    instrument.kind,
    instrument.name,
    instrument.lot,
    instrument.tick,
    instrument.locator,
    instrument.isin,
    assetToken(instrument),
    '0', // special pre-open session
    '0', // global scrip
    instrument.spreadOf ? '1' : '0',
    '0', // limits of foreign and non-resident investors
    '0',
    '0', // pre-open session
    '',
    '',
    ...multipliers,
    segmentOf(instrument.segment)!.mapped,
    code,
  ]);
}

/**
 * The same with the strike as a whole number of the contract's price unit, expiries such as "28Jan2027" and figures
 * whose digits are grouped.
 */
export function untidyScripRecord(instrument: Instrument): string {
  const fields = scripRecord(instrument).split('|');
  const monthOf = (name: string) => name.charAt(0) + name.slice(1).toLowerCase();
  fields[ScripStoreStrikePrice] = String(instrument.strike ?? '');
  fields[ScripStoreExpiryDate] = expiryOf(instrument).replace(/[A-Z]+/g, monthOf);
  for (const position of [ScripStoreRegularLot, ScripStorePriceTick, ScripStoreDecimalLocator]) {
    fields[position] = grouped(fields[position]!);
  }
  return fields.join('|');
}
