import { C_V_MCX_DERIVATIVES, C_V_TAG_SCRIPTOKEN } from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import type { Broker } from '../../broker';
import { constituentsOf } from '../../market/constituents';
import type { Index } from '../../market/indices';
import { watchListRecord } from '../../market/watchListRecord';
import { indexGroup } from '../../market/vendorCodes';
import { table } from '../../records';
import { answered, type Handler } from '../handlers';

const names = (index: Index) => [
  index.name,
  index.token,
  segmentOf(index.segment)!.mapped,
  indexGroup(index),
  index.token,
];

/** Every index; the app leaves out what its client may not see. */
export const LoadAllIndices: Handler = ({ broker }) =>
  answered(table(broker.market.indexQuotes.map(names), '|', '$'));
export const KovaLoadAllIndices = LoadAllIndices;

const [usual, aScrip, chosenByDefault] = [1, 2, 3];

/** Clients may follow them among the indices. Unlike elsewhere, their segment is the mapped one. */
function followedScrips({ market }: Broker): string[][] {
  const { instrument: gold } = market.find('GOLDM', C_V_MCX_DERIVATIVES);
  const record = watchListRecord({ ...gold, segment: segmentOf(gold.segment)!.mapped });
  return [[String(aScrip), ...record.split('$')]];
}

export const LoadDefaultIndices: Handler = ({ broker }) => {
  const records = broker.market.indexQuotes.map((index) => [
    index.byDefault ? chosenByDefault : usual,
    ...names(index),
  ]);
  return answered(table([...records, ...followedScrips(broker)], '|', '$'));
};

/** Before login everybody sees the same few. */
export const KovaLoadDefaultIndices: Handler = ({ broker }) => {
  const shown = broker.market.indexQuotes.filter(({ byDefault }) => byDefault);
  return answered(
    table(
      shown.map((index) => [usual, ...names(index)]),
      '|',
      '$',
    ),
  );
};

/** What runs across the top of the market: the scrips of an index. */
export const LoadTickerDetails: Handler = ({ broker, fields }) => {
  const scrips = constituentsOf(broker.market, fields[C_V_TAG_SCRIPTOKEN] ?? '');
  return answered(
    table(
      scrips.map(({ symbol, token, segment }) => [symbol, token, segmentOf(segment)!.mapped]),
      '|',
      '$',
    ),
  );
};
