import * as tags from '@/core/constants';
import { type Fields, tagged } from '../records';
import type { Instrument } from './instruments';
import { assetToken, expiryText, strikeText } from './scripRecords';
import { companyCode } from './vendorCodes';

/** A scrip as the watch-list services write it: "tag=value" joined by "$". */
export function watchListRecord(instrument: Instrument): string {
  const fields: Fields = [
    [tags.C_S_TAG_MKTSEGID, instrument.segment],
    [tags.C_S_TAG_SCRIPTOKEN, instrument.token],
    [tags.C_S_TAG_ASSETTOKEN, assetToken(instrument)],
    [tags.C_S_TAG_SYMBOL, instrument.symbol],
    [tags.C_S_TAG_SERIES, instrument.series],
    [tags.C_S_TAG_INSTRUMENTID, instrument.kind],
    [tags.C_S_TAG_EXPIRYDATE, expiryText(instrument.expiry)],
    [tags.C_S_TAG_DECIMALLOCATOR, instrument.locator],
    [tags.C_S_TAG_STRIKEPRICE, strikeText(instrument)],
    [tags.C_S_TAG_OPTIONTYPE, instrument.optionType ?? 'XX'],
    [tags.C_S_TAG_MARKETLOT, instrument.lot],
    [tags.C_S_TAG_PRICETICK, instrument.tick],
    [tags.C_S_TAG_ISIN_NO, instrument.isin],
    [tags.C_S_TAG_SPOSFLAG, '0'],
    [tags.C_S_TAG_GLOBALSCRIP, '0'],
    [tags.C_S_TAG_SPREAD, '0'],
    [tags.C_S_TAG_FIILIMIT, '0'],
    [tags.C_S_TAG_NRILIMIT, '0'],
    [tags.C_S_TAG_POS, '0'],
    [tags.C_S_TAG_SECURITYDESCRIPTION, instrument.name],
    ['cmotCode', companyCode(instrument)],
  ];
  return tagged(fields, '$');
}
