/*
 * Reduces three status flags to one caption by precedence: the after-market flag wins over the
 * extended-market flag, and the market flag counts only when neither is "1". Some market flags
 * have a meaning only on segments with a pre-open session.
 */
import {
  C_S_AMO_TEXT,
  C_S_CLOSE_TEXT,
  C_S_EXTENDEDMARKET_TEXT,
  C_S_OPEN_TEXT,
  C_S_POST_CLOSING,
  C_S_PREOPENMARKET_TEXT,
  C_S_PREOPENMARKETEND_TEXT,
  C_S_UNAVAILABLE_TEXT,
  C_V_BSE_CASH,
  C_V_BSE_DERIVATIVES,
  C_V_MSX_CASH,
  C_V_NSE_CASH,
  C_V_NSE_DERIVATIVES,
} from '@/core/constants';

const textOfFlag: Record<string, string> = {
  '1': C_S_OPEN_TEXT,
  '2': C_S_CLOSE_TEXT,
  '4': C_S_POST_CLOSING,
  '5': C_S_CLOSE_TEXT,
};

const preOpenTextOfFlag: Record<string, string> = {
  '0': C_S_PREOPENMARKET_TEXT,
  '3': C_S_PREOPENMARKETEND_TEXT,
};

const segmentsWithPreOpen = [
  C_V_NSE_CASH,
  C_V_NSE_DERIVATIVES,
  C_V_BSE_CASH,
  C_V_BSE_DERIVATIVES,
  C_V_MSX_CASH,
];

/** What the status flags of a segment mean. Exchange rules and the exchange manager both answer with it. */
export function GetMktStatusDesc(
  marketFlag: string | undefined,
  afterMarketFlag: string | undefined,
  extendedMarketFlag: string | undefined,
  segmentId: number | string,
): string {
  if (afterMarketFlag === '1') return C_S_AMO_TEXT;
  if (extendedMarketFlag === '1') return C_S_EXTENDEDMARKET_TEXT;
  const flag = marketFlag ?? '';
  // The id may be a text, and `includes` compares strictly, hence `Number`. Flag "0" reads as
  // pre-open on a listed segment, but as unavailable on another.
  const preOpen = segmentsWithPreOpen.includes(Number(segmentId)) ? preOpenTextOfFlag[flag] : undefined;
  return textOfFlag[flag] ?? preOpen ?? C_S_UNAVAILABLE_TEXT;
}
