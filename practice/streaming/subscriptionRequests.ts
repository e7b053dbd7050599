/*
 * Links the code of a market data request to the function that answers it, and finds the quotes
 * the request names. A caller takes the entry for the code, passes it with the raw text to
 * `requested`, and gives each quote found to the entry's `reply`.
 */
import type { Client } from '../accounts/clients';
import { tradedSegment } from '../market/constituents';
import type { IndexQuote, Market, Quote } from '../market/Market';
import { depth, indexValue, lastPrice, touchLine } from './marketMessages';

interface Subscription {
  list: 'touchLines' | 'lastPrices' | 'depths' | 'indices';
  /**
   * `never` lets functions for different kinds of quote share this type; callers have to cast the
   * quote they pass.
   */
  reply: (quote: never, now: Date) => string;
}

/** The requests for market data by their message code, and what answers them. */
export const subscriptionRequests: Record<string, Subscription> = {
  206: { list: 'touchLines', reply: touchLine },
  347: { list: 'lastPrices', reply: lastPrice },
  127: { list: 'depths', reply: depth },
  262: { list: 'indices', reply: indexValue },
};

/** The scrips or indices that a request names, as far as the client may see them. */
export function requested(
  text: string,
  { list }: Subscription,
  market: Market,
  client?: Client,
): (Quote | IndexQuote)[] {
  // Depth requests name the token first, as in `|7=22|1=1`, the others the segment, as in
  // `|1=1$7=22`. Both become segment and token.
  const scrips =
    list === 'depths'
      ? [...text.matchAll(/\|7=([^|]*)\|1=(\d+)/g)].map(([, token, segment]) => [segment, token])
      : [...text.matchAll(/\|1=(\d+)\$7=([^|]*)/g)].map(([, segment, token]) => [segment, token]);
  return scrips.flatMap(([segment = '', token = '']) => {
    // Without a client, no segment is held back.
    if (client && !client.segments.includes(tradedSegment(Number(segment)))) return [];
    const scrip = list === 'indices' ? undefined : market.quote(segment, token);
    const isIndex = (index: IndexQuote) => String(index.segment) === segment && index.token === token;
    // Depth has no fallback to an index, which has no levels to send. Unknown scrips drop out
    // through the empty array.
    return scrip ?? (list === 'depths' ? undefined : market.indexQuotes.find(isIndex)) ?? [];
  });
}
