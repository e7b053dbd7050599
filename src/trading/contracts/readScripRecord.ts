/*
 * Turns a record of fields split at "|" into a scrip by rewriting it as tagged text, which
 * ConvertScripDetailStringToObj then parses. A table pairs positions with tags, so scripByPosition
 * can also serve records laid out differently. Afterwards read tidies the description and adds the
 * CMOT code.
 */
import * as constants from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { logged } from '@/core/logFailures';
import { tagValues } from '@/core/records';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import { ConvertScripDetailStringToObj } from '../methods/scripDetails';

/** Where a record that goes by position has what the records of watch lists name by tag. */
export type TagOfPosition = readonly (readonly [position: number, tag: string])[];

export function scripByPosition(
  fields: readonly string[],
  segment: number,
  tagOfPosition: TagOfPosition,
): fn_Scrip | undefined {
  // The segment goes in first under its own tag. A position beyond the end of the record gives an
  // empty value, so its tag is still passed on.
  const text = [
    tagValues([[constants.C_S_TAG_MKTSEGID, segment]]),
    ...tagOfPosition.map(([position, tag]) => tagValues([[tag, fields[position] ?? '']])),
  ].join(constants.C_S_RECORD_DELIMITER);
  return ConvertScripDetailStringToObj(text, 'device list');
}

/**
 * A field not paired here never reaches the converter, which is why read sets the CMOT code
 * itself.
 */
const ofScripStore: TagOfPosition = [
  [constants.ScripStoreToken, constants.C_S_TAG_SCRIPTOKEN],
  [constants.ScripStoreSymbol, constants.C_S_TAG_SYMBOL],
  [constants.ScripStoreOptionType, constants.C_S_TAG_OPTIONTYPE],
  [constants.ScripStoreStrikePrice, constants.C_S_TAG_STRIKEPRICE],
  [constants.ScripStoreExpiryDate, constants.C_S_TAG_EXPIRYDATE],
  [constants.ScripStoreSeries, constants.C_S_TAG_SERIES],
  [constants.ScripStoreInstrumentName, constants.C_S_TAG_INSTRUMENTID],
  [constants.ScripStoreSecurityDesc, constants.C_S_TAG_SECURITYDESCRIPTION],
  [constants.ScripStoreRegularLot, constants.C_S_TAG_MARKETLOT],
  [constants.ScripStorePriceTick, constants.C_S_TAG_PRICETICK],
  [constants.ScripStoreDecimalLocator, constants.C_S_TAG_DECIMALLOCATOR],
  [constants.ScripStoreISIN, constants.C_S_TAG_ISIN_NO],
  [constants.ScripStoreAssetToken, constants.C_S_TAG_ASSETTOKEN],
  [constants.ScripStoreSPOSType, constants.C_S_TAG_SPOSFLAG],
  [constants.ScripStoreSpread, constants.C_S_TAG_SPREAD],
  [constants.ScripStoreFIILimit, constants.C_S_TAG_FIILIMIT],
  [constants.ScripStoreNRILimit, constants.C_S_TAG_NRILIMIT],
  [constants.ScripStorePOS, constants.C_S_TAG_POS],
];

/**
 * "GOLD MINI" becomes "Gold Mini". A word runs to the next space, so "A-B" becomes "A-b".
 */
const titleCase = (text: string) =>
  text.replace(
    /(\w)(\S*)/g,
    (_word, first: string, rest: string) => first.toUpperCase() + rest.toLowerCase(),
  );

/** `asked` is the segment that was asked for, where the record itself doesn't name one. */
function read(record: string, asked?: number): fn_Scrip | undefined {
  const fields = record.split('|');
  const named = fields[constants.ScripStoreMarketSegmentId];
  if (!named && asked === undefined) throw new Error('A scrip without a segment');
  // A segment passed as `asked` wins even over one the record names, and is used unconverted.
  // Callers that map over records must therefore not pass the index along.
  const segment = asked ?? ConvertFromMappedSegmentIdToNormal(Number(named));
  const scrip = scripByPosition(fields, segment, ofScripStore);
  if (!scrip) return undefined;
  scrip.SecurityDesc = titleCase(scrip.SecurityDesc);
  const code = fields[constants.ScripStoreCMOTCodePos];
  // A record too short to have the position gets "0", while an empty field stays empty; ScripDet
  // receives the code only if it has text.
  scrip.CMOTCode = code ?? '0';
  if (code) Object.assign(scrip.ScripDet, { CMOTCode: code });
  return scrip;
}

/** The contract of a scrip store record. A damaged record is logged and gives nothing. */
export const readScripRecord = logged(read, 'readScripRecord', 'tr_SymbolLookup');
