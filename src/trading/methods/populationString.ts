import * as tags from '@/core/constants';
import { tagValues } from '@/core/records';
import { GetMappedMarketSegmentId } from './segments';

export type OrderValue = number | string | boolean | null | undefined;

/** The fields in their order, each with the position of the argument that fills it. */
const fields: readonly [tag: number | string, argument: number][] = [
  [tags.C_V_TAG_BUYORSELL, 1],
  [tags.C_S_EXCHNAME, 2],
  [tags.C_V_TAG_INSTRUMENTID, 3],
  [tags.C_V_TAG_SYMBOL, 4],
  [tags.C_V_TAG_SERIES, 5],
  [tags.C_V_TAG_EXPIRYDATE, 6],
  [tags.C_V_TAG_STRIKEPRICE, 7],
  [tags.C_V_TAG_OPTIONTYPE, 8],
  [tags.C_V_TAG_MARKETLOT, 9],
  [tags.C_V_TAG_ORIGQTY, 10],
  [tags.C_V_TAG_PRICETICK, 11],
  [tags.C_V_TAG_SELLPRICE, 12],
  [tags.C_V_TAG_BUYPRICE, 13],
  [tags.C_V_TAG_DECIMALLOCATOR, 14],
  [tags.C_V_TAG_MKTSEGID, 15],
];
