/*
 * Builds news items as fields and, once started, reports one about a share each minute through the
 * broker's `streaming`. The numbering of items is shared by the whole module, so items built
 * elsewhere with `newsItem` take their ids from the same counter.
 */
import * as constants from '@/core/constants';
import type { Broker } from '../broker';
import type { Instrument } from '../market/instruments';
import type { Fields } from '../records';

export const newsVendor = '3';
export const newsCategory = '101';

/**
 * Raised before use, so the first item gets 1 and no id repeats while the process runs.
 */
let lastId = 0;

/** Apps know a recommendation by the first digit of the item that it replaces. */
export function newsItem(headline: string, about?: Instrument, isRecommendation = false): Fields {
  return [
    [constants.C_S_TAG_NEWS_VENDORCODE, newsVendor],
    [constants.C_S_TAG_NEWSID, ++lastId],
    [constants.C_S_TAG_NEWS_OLDTOKEN, isRecommendation ? '23' : '13'],
    [constants.C_S_TAG_NEWS_CATEGORIES, newsCategory],
    [constants.C_S_TAG_ISIN_NO, about?.isin ?? ''],
    [constants.C_S_TAG_NEWS_ACTIVEFLAG, 'Y'],
    [constants.C_S_TAG_NEWS_HEADLINE, headline],
    [constants.C_S_TAG_NEWSTYPE, 'N'],
    [constants.C_S_TAG_NEWS_ERRORCODE, '2'],
  ];
}

const happenings = [
  'wins an order from the railways',
  'to raise its output by a fifth',
  'names a new finance chief',
  'reports a better quarter than expected',
];
const beat = 60_000;

/** Something happens to a share every minute, and now and then the broker recommends one. */
export function startNews({ market, streaming }: Broker): void {
  // Instruments without an ISIN are left out; at least one must remain for the timer below.
  const shares = market.quotes.map(({ instrument }) => instrument).filter(({ isin }) => isin !== '');
  let next = 0;
  // The first item comes after one full beat. `unref` lets the process end although the timer is
  // still running.
  setInterval(() => {
    // Steps of 7 spread the news over the list: ten shares are taken in the order 0, 7, 4, 1, 8.
    const share = shares[(next * 7) % shares.length]!;
    const isRecommendation = next % 4 === 3;
    const text = isRecommendation ? 'Add on dips, for six months' : happenings[next % happenings.length];
    streaming.report(newsItem(`${share.name}: ${text}`, share, isRecommendation));
    next++;
  }, beat).unref();
}
