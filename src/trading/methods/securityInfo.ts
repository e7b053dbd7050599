/*
 * Turns the raw fields of a security record into display texts and supplies the captions for its
 * high and low. GetSecurityInfo reads through the helpers of detailsOf, then writes the new fields
 * onto the same record and returns it, so the caller's object changes. The segment must be a
 * normal id, since the exchange name and the MSX cash check both go by that form.
 */
import { C_S_NSEL_EXCHANGE_TEXT } from '@/core/constants';
import * as ids from '@/core/constants/segments';
import { fixedDecimals } from '@/core/numbers';
import { type DetailRecord, detailsOf, fn_CheckForNonMinusOne, notGiven } from './detailRecord';
import { FormatNumber } from './numbers';
import { GetExchangeName } from './segments';

/** Adds what the security section shows to the record that the trading service sent. */
export function GetSecurityInfo<Security extends DetailRecord>(record: Security, segmentId: number) {
  const { text, date, figure, orNotGiven } = detailsOf(record);
  /** A figure as `write` puts it; one that can't be read stays empty. */
  const shown = (name: string, write: (value: number) => string) => {
    const value = figure(name);
    // The test is for undefined, so a figure of 0 is still written out, as 0.00 for a price tick.
    if (value !== undefined) return write(value);
    return fn_CheckForNonMinusOne(text(name)) ? '' : notGiven;
  };
  const hundredths = (value: number) => fixedDecimals(value / 100, 2);
  // Fractions of a hundredth are cut before dividing: 1250.7 becomes 1250 and shows as 12.50.
  const wholeHundredths = (value: number) => hundredths(Math.trunc(value));
  const percent = (value: number) => `${wholeHundredths(value)}%`;
  // This value alone makes CallAuction YES, but SPOS also needs its own field to be 12. That field
  // is overwritten with Yes or No below, so a second call on the same record would no longer find
  // the 12.
  const isSpecialPreOpen = text('SPOSTYPE') === '12';
  const isNsel = GetExchangeName(segmentId) === C_S_NSEL_EXCHANGE_TEXT;
  // NSEL leaves both book closure dates empty, whatever the record holds.
  const bookClosure = (name: string) => (isNsel ? '' : date(name, 'ddmmmyyyy'));
  return Object.assign(record, {
    SecurityName: text('sSecurityDesc'),
    Token: text('nToken'),
    Instrument: text('nInstrumentType'),
    ISIN: text('sISINCode'),
    MarketLot: orNotGiven('nRegularLot'),
    PriceTick: shown('nPriceTick', hundredths),
    IssuedCapital: shown('nIssuedCapital', (value) => FormatNumber(value, 2)),
    FaceValue: shown('nFaceValue', wholeHundredths),
    QtyFreeze: shown('nFreezePercent', percent),
    Margin: shown('nMarginMultiplier', percent),
    Multiplier: orNotGiven('nIntrinsicValue'),
    GSMCategoryDisplay: text('sData'),
    GSMCategory: text('nIssueRate'),
    PreOpen: text('nNormal_SecurityStatus'),
    SPOS: text('SPOS') === '12' && isSpecialPreOpen ? 'Yes' : 'No',
    CallAuction: text('nPriceQuotFactor') === '5' || isSpecialPreOpen ? 'YES' : 'No',
    StartDate: bookClosure('nBookClosureStartDate'),
    EndDate: bookClosure('nBookClosureEndDate'),
    ExDate: date('nExDate', 'ddmmmyyyy'),
    Purpose: segmentId === ids.C_V_MSX_CASH ? '' : text('sRemarks'),
  });
}

const yearly = [
  ids.C_V_NSE_CASH,
  ids.C_V_BSE_CASH,
  ids.C_V_MSX_CASH,
  ids.C_V_DSE_CASH,
  ids.C_V_OFS_IPO_BONDS,
];
/**
 * Ids may be text: '1' gives 52W. Whatever isn't listed, an unknown id included, gets LT.
 */
const period = (segmentId: number | string) => (yearly.includes(Number(segmentId)) ? '52W' : 'LT');

/** Shares show the high and low of a year, contracts those of their life. */
export const GetLifeTimeHighCaption = (segmentId: number | string): string => `${period(segmentId)} H`;

export const GetLifeTimeLowCaption = (segmentId: number | string): string => `${period(segmentId)} L`;
