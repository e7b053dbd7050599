import type { ScripId } from '@/channel/ScripMap';
import { readRows } from '@/core/lists/readRows';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { amountOf } from '@/core/numbers';
import { readScripRecord } from '@/trading/contracts/readScripRecord';
import { GetMarketSegmentID } from '@/trading/methods/segments';

/** Shares of one kind in the client's account at a depository. */
export interface DPHoldingRow extends ScripId {
  ScripName: string;
  ISIN: string;
  /** All that are there, those on hold, and those that can still be held; of a fund, there may be parts of a unit. */
  nFreeDPBalanceQty: number;
  nBlockQty: number;
  nAvailDPBalanceQty: number;
  UnderProcessQuantity: number;
  BlockCellQuantity: number;
  LTP: number;
  ClosePrice: number;
  /** In rupees, with two decimals. */
  StockValue: string;
  LTPTrend: 'up' | 'down' | '';
  /** Nothing where the depository doesn't say which scrip it is. */
  objScripInfo: fn_Scrip | undefined;
  /** What the client enters to hold or release. */
  Quantity: string;
  ErrorMessage: string;
  chkBoxHold: boolean;
}

const fields = {
  name: 6,
  isin: 7,
  all: 8,
  blocked: 9,
  available: 10,
  underProcess: 12,
  blockedToSell: 13,
  lastPrice: 14,
  value: 15,
  token: 16,
  closePrice: 17,
  segment: 18,
  scrip: 19,
} as const;

const mappedSegment = 25;

/**
 * The scrip's own record has no segment: it stands beside it. On an exchange that the app doesn't know, its token may
 * be another share's.
 */
function scripOf(record: string, segment: string): fn_Scrip | undefined {
  if (!record || GetMarketSegmentID(Number(segment)) < 0) return undefined;
  const parts = record.split('^');
  parts[mappedSegment] = segment;
  return readScripRecord(Array.from(parts, (part) => part ?? '').join('|'));
}

function holdingRow(texts: string[]): DPHoldingRow {
  const text = (field: keyof typeof fields) => texts[fields[field]] ?? '';
  const number = (field: keyof typeof fields) => amountOf(text(field)) || 0;
  return {
    ScripName: text('name'),
    ISIN: text('isin'),
    nFreeDPBalanceQty: number('all'),
    nBlockQty: number('blocked'),
    nAvailDPBalanceQty: number('available'),
    UnderProcessQuantity: number('underProcess'),
    BlockCellQuantity: number('blockedToSell'),
    LTP: number('lastPrice'),
    ClosePrice: number('closePrice'),
    StockValue: text('value'),
    LTPTrend: '',
    MktSegId: GetMarketSegmentID(Number(text('segment'))),
    Token: text('token').trim(),
    objScripInfo: scripOf(text('scrip'), text('segment')),
    Quantity: '',
    ErrorMessage: '',
    chkBoxHold: false,
  };
}

export const readDepositoryHoldings = (text: string | undefined, fileTag: string): DPHoldingRow[] =>
  readRows(text, { fewest: fields.available + 1, fileTag }, holdingRow);
