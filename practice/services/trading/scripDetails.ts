/*
 * Answers a request that names several scrips at once with the records of those found, joined by
 * '|'.
 */
import * as tags from '@/core/constants';
import { readTagValues, tagValues } from '@/core/records';
import type { Instrument } from '../../market/instruments';
import type { Handler } from '../load';

const nothing = 'XX';

/** Contracts by segment and token, each as one record of tag=value fields. */
export const LoadScripDetailsForApp: Handler = ({ broker, text }) => {
  // The piece before the first bar is not a scrip and is skipped, and so are empty pieces:
  // 'a|b||c' leaves b and c.
  const asked = text
    .split('|')
    .slice(1)
    .filter(Boolean)
    .map((scrip) => readTagValues(scrip, '$'));
  const found = asked.flatMap((scrip) =>
    broker.market.quotes
      .map(({ instrument }) => instrument)
      .filter(
        ({ segment, token }) =>
          isSame(scrip[tags.C_V_TAG_MKTSEGID], segment) && scrip[tags.C_V_TAG_SCRIPTOKEN] === token,
      ),
  );
  return { ResponseStatus: found.length > 0, ResponseString: found.map(details).join('|') };
};
