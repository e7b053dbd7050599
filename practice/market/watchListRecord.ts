import * as constants from '@/core/constants';
import { type Fields, grouped, tagged } from '../records';
import type { Instrument } from './instruments';
import { assetToken, expiryText, strikeText } from './scripRecords';
import { companyCode } from './vendorCodes';

/**
 * A scrip as the watch-list services write it: "tag=value" joined by "$". An untidy broker groups the digits of lots,
 * and leaves out the locator: prices are in the units of the segment then.
 */
export function watchListRecord(instrument: Instrument, isUntidy = false): string {
  const fields: Fields = [
    [constants.C_S_TAG_MKTSEGID, instrument.segment],
    [constants.C_S_TAG_SCRIPTOKEN, instrument.token],
    [constants.C_S_TAG_ASSETTOKEN, assetToken(instrument)],
    [constants.C_S_TAG_SYMBOL, instrument.symbol],
    [constants.C_S_TAG_SERIES, instrument.series],
    [constants.C_S_TAG_INSTRUMENTID, instrument.kind],
    [constants.C_S_TAG_EXPIRYDATE, expiryText(instrument.expiry)],
    [constants.C_S_TAG_DECIMALLOCATOR, isUntidy ? 0 : instrument.locator],
    [constants.C_S_TAG_STRIKEPRICE, strikeText(instrument)],
    [constants.C_S_TAG_OPTIONTYPE, instrument.optionType ?? 'XX'],
    [constants.C_S_TAG_MARKETLOT, isUntidy ? grouped(instrument.lot) : instrument.lot],
    [constants.C_S_TAG_PRICETICK, instrument.tick],
    [constants.C_S_TAG_ISIN_NO, instrument.isin],
    [constants.C_S_TAG_SPOSFLAG, '0'],
    [constants.C_S_TAG_GLOBALSCRIP, '0'],
    [constants.C_S_TAG_SPREAD, '0'],
    [constants.C_S_TAG_FIILIMIT, '0'],
    [constants.C_S_TAG_NRILIMIT, '0'],
    [constants.C_S_TAG_POS, '0'],
    [constants.C_S_TAG_SECURITYDESCRIPTION, instrument.name],
    ['cmotCode', companyCode(instrument)],
  ];
  return tagged(fields, '$');
}
