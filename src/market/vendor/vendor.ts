import { type Dictionary, Global } from '@/core/Global';
import type { Answer } from '@/core/request';
import { askVendor } from './askVendor';
import { queries } from './queries';
import type { Query } from './query';

type Queries = {
  [Name in keyof typeof queries]: (
    ...given: Parameters<(typeof queries)[Name]['path']>
  ) => Promise<Answer<Dictionary[]> | undefined>;
};

/**
 * What the market-data vendor knows, as records of texts:
 *
 *     const answer = await vendor(signal).getBulkDeals('nse', from, to);
 *
 * It answers as `request` does: nothing once `signal` has ended. `Global.CMOTSService` is its price feed.
 */
export function vendor(signal?: AbortSignal): Queries {
  const askers = Object.entries(queries).map(([name, query]) => [
    name,
    (...given: unknown[]) => ask(name, query as Query<unknown[]>, given, signal),
  ]);
  return Object.fromEntries(askers) as Queries;
}

async function ask(
  name: string,
  { path, list, keptIn, logName = name }: Query<unknown[]>,
  given: unknown[],
  signal: AbortSignal | undefined,
): Promise<Answer<Dictionary[]> | undefined> {
  const kept = keptIn && Global[keptIn];
  if (kept?.length) return { reply: kept };
  const place = typeof list === 'function' ? list(...given) : list;
  const answer = await askVendor(path(...given), place, { signal, logName });
  if (!answer?.reply) return answer;
  const { rows } = answer.reply;
  if (keptIn) Global[keptIn] = rows;
  return { reply: rows };
}
