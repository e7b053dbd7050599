/*
 * Normalises the raw fields of a scrip record, so that a missing value reads "NA" and a strike is
 * in rupees. Each reader takes one raw text, and most let the mapped segment id overrule it, as
 * some segments have a fixed instrument or series or no expiry. Strikes are handed on to the price
 * converters, with a divisor that depends on segment and instrument.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_MCXFUTSPT_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
} from '@/core/constants';
import * as ids from '@/core/constants/segments';
import { ungrouped } from '@/core/numbers';
import type { Locator } from './priceDecimals';
import { ConvertToRe, ConvertToReWithPrice } from './prices';

/** What every scrip record holds where the scrip has no such value. */
const none = 'NA';

/** The segments are mapped ids. */
type SegmentId = number | string;

/**
 * In these segments the instrument is set to equities and the expiry to "NA", whatever the record
 * says.
 */
const tradesEquitiesOnly = (segmentId: SegmentId) =>
  [ids.C_V_MAPPED_MSX_CASH, ids.C_V_MAPPED_DSE_CASH].includes(Number(segmentId));

export function GetInstrName(raw: string, segmentId: SegmentId): string {
  const name = raw.trim();
  const isNselSpot = Number(segmentId) === ids.C_V_MAPPED_NSEL_SPOT;
  // Tested before the equities rule, so this name is kept or replaced even in a segment that
  // trades equities only.
  if (name === C_S_INSTRUMENT_MCXFUTSPT_TEXT) return isNselSpot ? name : C_S_INSTRUMENT_FUTSPT_TEXT;
  return raw === '' || tradesEquitiesOnly(segmentId) ? C_S_INSTRUMENT_EQUITIES_TEXT : name.toUpperCase();
}

export function GetSeries(raw: string | undefined, segmentId: SegmentId): string {
  // Accepts the mapped and the plain id of NSEL spot, and ignores the raw series there.
  const isNselSpot = [ids.C_V_MAPPED_NSEL_SPOT, ids.C_V_NSEL_SPOT].includes(Number(segmentId));
  return isNselSpot ? 'EQ' : withoutPlaceholder(raw);
}

/**
 * The segment has no influence on the result.
 */
export function GetOptionType(raw: string | undefined, _segmentId?: SegmentId): string {
  return withoutPlaceholder(raw);
}

function withoutPlaceholder(raw = ''): string {
  const text = raw.trim();
  return text === '' || text === 'XX' ? none : text;
}

/** Dates that servers send for "no expiry". */
const noExpiry = ['', '0', '01Jan1980'];

export function GetExpiryDate(raw: string | undefined, segmentId: SegmentId, instrument = ''): string {
  const text = (raw ?? '').trim();
  const expiry = text.toUpperCase();
  if (noExpiry.includes(text) || expiry === '01JAN2020') return none;
  // On NSEL derivatives only "FUTCOM" contracts keep their date. With the default empty instrument
  // the date is dropped there.
  const isNselSpotContract =
    Number(segmentId) === ids.C_V_MAPPED_NSEL_DERIVATIVES && instrument.trim() !== C_S_INSTRUMENT_FUTCOM_TEXT;
  return isNselSpotContract || tradesEquitiesOnly(segmentId) ? none : expiry;
}

/**
 * Here the locator applies to any instrument, not just to currency options.
 */
const scaledByLocator = [
  ids.C_V_MAPPED_BFX_DERIVATIVES,
  ids.C_V_MAPPED_MSX_FAO,
  ids.C_V_MAPPED_BSECDX_DERIVATIVES,
];

/** The strike in rupees. A text with a decimal point is in rupees already. */
export function GetStrikePrice(
  raw: string,
  segmentId?: SegmentId,
  instrument?: string,
  locator?: Locator,
): string {
  const text = raw.trim();
  // Must come before the test for a decimal point, or "0.00" would pass as a strike in rupees.
  if (raw === '' || ['-1', '0', '0.00', none].includes(text)) return none;
  if (text.includes('.')) return ungrouped(raw);
  // Without a segment this is NaN, which matches no id, so the strike is read as hundredths.
  const id = Number(segmentId);
  const isCurrencyOption = instrument === C_S_INSTRUMENT_OPTCUR_TEXT;
  // The divisor is fixed and a locator passed in is ignored: "730000" is 73 rupees.
  if (isCurrencyOption && id === ids.C_V_MAPPED_MSX_DERIVATIVES) return ConvertToRe(text, id, '10000');
  // If the locator is missing or not positive, `ConvertToRe` uses the one listed for the segment,
  // which is 10000 for mapped BSECDX derivatives.
  if ((isCurrencyOption && id === ids.C_V_MAPPED_NSX_DERIVATIVES) || scaledByLocator.includes(id)) {
    return ConvertToRe(text, id, locator);
  }
  // The remaining strikes are in hundredths: "1000000" becomes "10000.00".
  return ConvertToReWithPrice(text);
}
