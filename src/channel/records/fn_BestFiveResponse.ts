import type { fn_ScripKey } from '@/core/fn_ScripKey';

/** What names the scrip of a depth record. */
export interface DepthScrip {
  ScripDet: fn_ScripKey;
  /** "1" or "2": a spread contract. */
  Spread?: string;
}

/** The orders waiting at one price on each side; "-" where a side has none. */
export interface DepthLevel {
  sBuyers: string;
  sBidQty: string;
  sBid: string;
  sSellers: string;
  sAskQty: string;
  sAsk: string;
  /** 0 for the best level. */
  RowIndex: number;
}

/** The five levels of a depth record before a reply has filled them; a screen shows "-" in their place. */
export function emptyLevels(text = ''): DepthLevel[] {
  return [0, 1, 2, 3, 4].map((RowIndex) => ({
    sBuyers: text,
    sBidQty: text,
    sBid: text,
    sSellers: text,
    sAskQty: text,
    sAsk: text,
    RowIndex,
  }));
}

/** The levels on show with what a reply says of them; one that it lacks stays. */
export const withLevels = (shown: readonly DepthLevel[], replied: readonly DepthLevel[]): DepthLevel[] =>
  shown.map((row, position) => {
    const level = replied[position];
    return level?.RowIndex === row.RowIndex ? { ...level } : row;
  });

/** Market depth and quote of one scrip; all texts are ready for display. */
export class fn_BestFiveResponse {
  ScripDesc?: string;
  Scrip?: DepthScrip;
  LTP?: string;
  PercNetChg?: string;
  ClosePrc?: string;
  OpenPrc?: string;
  LowPrc?: string;
  HighPrc?: string;
  LTQ?: string;
  LUT?: string;
  LTT?: string;
  Volume?: string;
  TotBuyQty?: string;
  TotSellQty?: string;
  ATPPrc?: string;
  YrLowPrc?: string;
  YrHighPrc?: string;
  DPR?: string;
  BestFiveData: DepthLevel[] = [];
  DecimalLocator?: number;
  /** A spread contract trades at zero and negative prices too. */
  IsSpread?: boolean;
  TER?: string;
  OI?: string;
  PercOpenInt?: string;
  HighOpenInt?: string;
  LowOpenInt?: string;
  NetChangeInRs?: string;
  /** Number of decimals of the prices. */
  PriceFormat = 2;
}
