/*
 * Lists the market's indices and the contracts that make up one of them. Both handlers build
 * records of fixed column order and leave the joining to table, but with the two separators
 * swapped, so a reader of one cannot parse the other.
 */
import { C_V_TAG_SYMBOL } from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { constituentsOf } from '../../market/constituents';
import { expiryText } from '../../market/scripRecords';
import { indexGroup } from '../../market/vendorCodes';
import { table } from '../../records';
import { answered, type Handler } from '../handlers';

export const GetIndexDetails: Handler = ({ broker }) => {
  // The segment goes out as its mapped id, which requires that the segment table know the segment
  // of each index.
  const records = broker.market.indexQuotes.map((index) => [
    segmentOf(index.segment)!.mapped,
    index.token,
    index.name,
    index.name.toUpperCase(),
    indexGroup(index),
    index.token,
  ]);
  return answered(table(records, '|', '$'));
};

/** The index is known by its name. */
export const GetIndexConstituentsDetails: Handler = ({ broker, fields }) => {
  // A missing name is looked up as an empty text. A constituent without an option type shows XX,
  // and one without a strike an empty column.
  const records = constituentsOf(broker.market, fields[C_V_TAG_SYMBOL] ?? '').map((scrip) => [
    scrip.token,
    scrip.symbol,
    scrip.optionType ?? 'XX',
    scrip.strike ?? '',
    expiryText(scrip.expiry),
    scrip.series,
    scrip.kind,
    scrip.name,
    scrip.lot,
    scrip.tick,
    scrip.locator,
  ]);
  return answered(table(records, '$', '|'));
};
