/*
 * Fetches the leaders of a ranking in one market and returns them as rows for the broker's lists.
 * `moversOf` finds the market from the instrument and segment, and the entry of `lists` for
 * ranking and market supplies the path, the log name and the place of the records in the reply.
 * `askVendor` sends the request and `readMover` converts each record. A list is passed on whole or
 * not at all, so callers need no check for gaps.
 */
import * as constants from '@/core/constants';
import { askVendor, type Piece } from './askVendor';
import { type MoverRow, readMover } from './moverRows';

/** Of which market the ten scrips that moved or traded most are wanted. */
export interface MarketChoice {
  /**
   * Part of the path for shares and commodities; derivatives and currencies send the instrument
   * instead. Each row also takes it as its `ExchangeName`.
   */
  exchange: string;
  instrument: string;
  /**
   * Selects the market unless the instrument is equities, and goes into the key of each row.
   */
  segment: number;
}

export type Market = 'equity' | 'derivatives' | 'commodity' | 'currency';
type Ranking = 'gainers' | 'losers' | 'volume' | 'value';

interface List {
  /** What the broker's log calls it. */
  name: string;
  /**
   * The pieces are positional: leaving out a "-" would shift all that follow it.
   */
  path: (choice: MarketChoice) => Piece[];
  /**
   * List and item as in "TopGainersList.TopGainers". There is no "?" in it, so a reply without the
   * list counts as unreadable, not as empty.
   */
  list: string;
}

/**
 * Like the three makers below, takes the fixed parts when the table is built and returns a
 * function that fills in the choice at each request.
 */
const shares =
  (head: string) =>
  ({ exchange }: MarketChoice): Piece[] => {
    // Any exchange but NSE gets the BSE group. For NSE the path can be
    // "Equity-Top-Gainers/NSE/NIFTY/-/10".
    const isNSE = exchange === constants.C_S_NSE_EXCHANGE_TEXT;
    const group = isNSE ? constants.C_S_SP_CNX_NIFTY : constants.C_S_SC_GROUP_PARAM_BSE;
    return [head, exchange, group, '-', 10];
  };
const contracts =
  (head: string) =>
  ({ instrument }: MarketChoice): Piece[] => [head, instrument, '-', '-', 10];
/**
 * `order` must come escaped already, as in "volume%20desc": `askVendor` escapes only "/", "?" and
 * "#".
 */
const commodities =
  (head: string, order = '-') =>
  ({ exchange }: MarketChoice): Piece[] => [head, exchange, '-', '-', '-', order, 10];
/**
 * One query serves both directions, so the ranking is an argument here and not part of the head.
 */
const currencies =
  (head: string, ranking: string) =>
  ({ instrument }: MarketChoice): Piece[] => [head, instrument, ranking, 10];

/**
 * The item must be in the vendor's own case, since members are looked up by exact name:
 * "topgainers" and "TopGainers" are different lists.
 */
const list = (name: string, path: List['path'], item: string): List => ({
  name,
  path,
  list: `${item}List.${item}`,
});

/**
 * The type demands an entry for each pair of ranking and market, so the lookup in `moversOf` needs
 * no check.
 */
const lists: Record<Ranking, Record<Market, List>> = {
  gainers: {
    equity: list('getEQTopGainners', shares('Equity-Top-Gainers'), 'TopGainers'),
    derivatives: list('getFNOTopGainners', contracts('FNO-Top-Gainers'), 'topgainers'),
    commodity: list('getCommodityTopGainners', commodities('Commodity-Top-Gainers'), 'TopGainers'),
    currency: list(
      'getCurrencyTopGainerLosers',
      currencies('Currency-Future-Option-Gain-Loss', 'gainer'),
      'FutureOptionGainLoss',
    ),
  },
  losers: {
    equity: list('getEQTopLosers', shares('Equity-Top-Losers'), 'TopLosers'),
    derivatives: list('getFNOTopLosers', contracts('FNO-Top-Losers'), 'toplosers'),
    commodity: list('getCommodityTopLosers', commodities('Commodity-Top-Losers'), 'TopLosers'),
    currency: list(
      'getCurrencyTopGainerLosers',
      currencies('Currency-Future-Option-Gain-Loss', 'loser'),
      'FutureOptionGainLoss',
    ),
  },
  volume: {
    equity: list('getEQMASByVolume', shares('Equity-Most-Active-Volume'), 'MostActiveVolume'),
    derivatives: list(
      'getFNOMASByVolume',
      contracts('Most-Active-Securities-Volume'),
      'MostActiveSecuritiesVolume',
    ),
    commodity: list(
      'getCommodityMASByVolume',
      commodities('commodity-volume-toppers', 'volume%20desc'),
      'VolumeToppers',
    ),
    currency: list(
      'getCurrencyMAS',
      currencies('Currency-Active-Future-Option', 'volume'),
      'ActiveFutureOption',
    ),
  },
  value: {
    equity: list('getEQMASByValue', shares('Equity-Most-Active-Value'), 'MostActiveValue'),
    derivatives: list(
      'getFNOMASByValue',
      contracts('Most-Active-Securities-Value'),
      'MostActiveSecuritiesValue',
    ),
    commodity: list('getCommodityMASByValue', commodities('commodity-value-toppers'), 'ValueToppers'),
    currency: list(
      'getCurrencyMAS',
      currencies('Currency-Active-Future-Option', 'value'),
      'ActiveFutureOption',
    ),
  },
};

/**
 * A segment that isn't listed has no market, and then no request is sent.
 */
const bySegment: Record<number, Market | undefined> = {
  [constants.C_V_NSE_DERIVATIVES]: 'derivatives',
  [constants.C_V_MCX_DERIVATIVES]: 'commodity',
  [constants.C_V_NCDEX_DERIVATIVES]: 'commodity',
  [constants.C_V_NSX_DERIVATIVES]: 'currency',
  [constants.C_V_MSX_DERIVATIVES]: 'currency',
};

/**
 * The instrument is checked first: equities with segment 2 are still shares.
 */
const marketOf = ({ instrument, segment }: MarketChoice): Market | undefined =>
  instrument === constants.C_S_INSTRUMENT_EQUITIES_TEXT ? 'equity' : bySegment[segment];

interface Movers {
  recordcount: number;
  rows: MoverRow[];
}

/** The ten scrips of a market that lead a ranking; nothing where the vendor has none or its list is incomplete. */
export async function moversOf(
  ranking: Ranking,
  choice: MarketChoice,
  signal: AbortSignal,
): Promise<Movers | undefined> {
  const market = marketOf(choice);
  if (!market) return undefined;
  const { name, path, list } = lists[ranking][market];
  const answer = await askVendor(path(choice), list, { signal, logName: name });
  // Covers failures as well as questions that were given up; callers then publish nothing.
  if (!answer?.reply) return undefined;
  const { rows, recordcount } = answer.reply;
  // Rows beyond the count are cut before they are read, so a surplus row can't spoil the list. `??
  // []` lets a refused record vanish, which shortens the result.
  const movers = rows.slice(0, recordcount).flatMap((row) => readMover(row, market, choice) ?? []);
  // With a count of 2 and one usable row the result is undefined. A count of 0 passes and gives an
  // empty list, which callers do publish.
  return movers.length === recordcount ? { recordcount, rows: movers } : undefined;
}
