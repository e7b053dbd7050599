/*
 * Ties each tab to the market segments it scans and to the field of a scan that admits it, and
 * works out from that table what can be offered. Exchanges are turned into entries to choose from,
 * while scans are passed or refused one by one. The flags of a scan are text, so they are compared
 * with 'True': the text 'False' would count as true by itself.
 */
import * as ids from '@/core/constants/segments';
import { segmentIds } from '@/core/segmentTable';
import type { ListedSegment } from '../movers/listedSegments';
import type { ScannerRecord } from './scannerService';

export type ScanTab = 'equity' | 'derivatives' | 'commodity' | 'currency';

/** What is scanned together, and which field of a scan says that it belongs there. */
export const scanTabs: {
  id: ScanTab;
  title: string;
  segments: number[];
  allowed: keyof ScannerRecord;
}[] = [
  {
    id: 'equity',
    title: 'Equity',
    allowed: 'scannerEqallowed',
    segments: [ids.C_V_NSE_CASH, ids.C_V_BSE_CASH],
  },
  {
    id: 'derivatives',
    title: 'Derivatives',
    allowed: 'scannerDervallowed',
    segments: [ids.C_V_NSE_DERIVATIVES, ids.C_V_BSE_DERIVATIVES],
  },
  {
    id: 'commodity',
    title: 'Commodity',
    allowed: 'scannerCommallowed',
    segments: [
      ids.C_V_MCX_DERIVATIVES,
      ids.C_V_BSECOMM_DERIVATIVES,
      ids.C_V_NSECOMM_DERIVATIVES,
      ids.C_V_ICEX_DERIVATIVES,
      ids.C_V_NCDEX_DERIVATIVES,
    ],
  },
  {
    id: 'currency',
    title: 'Currency',
    allowed: 'scannerCurrallowed',
    segments: segmentIds('derivatives', 'currency'),
  },
];

/** An exchange to scan or, of shares, one of its indices or sectors. */
export interface ScannerExchangeEntry {
  Name: string;
  segment: ListedSegment;
  /** "0": the whole exchange; "1": an index; "2": a sector. */
  flagIndexSector: '0' | '1' | '2';
}

const parts = [
  { title: ' All', flagIndexSector: '0' },
  { title: ' Index', flagIndexSector: '1' },
  { title: ' Sector', flagIndexSector: '2' },
] as const;

export function exchangeEntries(tab: ScanTab, exchanges: readonly ListedSegment[]): ScannerExchangeEntry[] {
  // The assertion holds as long as every ScanTab has its entry in scanTabs; an id added to the
  // type alone would throw here.
  const { segments } = scanTabs.find(({ id }) => id === tab)!;
  const own = exchanges.filter(({ MarketSegmentId }) => segments.includes(MarketSegmentId));
  // Kinds are the outer loop, so NSE and BSE give NSE All, BSE All, NSE Index, BSE Index and so
  // on. Other tabs list each exchange once, under its bare name.
  const kinds = tab === 'equity' ? parts : [{ title: '', flagIndexSector: '0' } as const];
  return kinds.flatMap(({ title, flagIndexSector }) =>
    own.map((segment) => ({ Name: segment.ExchName + title, segment, flagIndexSector })),
  );
}

/** Whole exchanges, and what isn't shares, are scanned as one. */
export const all = 'All';

export const contractKinds = [
  { id: all, title: 'All' },
  { id: 'FUT', title: 'Futures' },
  { id: 'OPT', title: 'Options' },
  { id: 'CE', title: 'Call' },
  { id: 'PE', title: 'Put' },
];

export const months = [
  { id: 'Near', title: 'Near Month' },
  { id: 'Next', title: 'Next Month' },
  { id: 'Far', title: 'Far Month' },
];

/** A scan looks at futures, at options or at both. */
export function scansKind(scanner: ScannerRecord, kind: string): boolean {
  if (kind === all) return true;
  // Whatever isn't FUT goes by the option flag, so OPT, CE and PE pass or fail together.
  return (kind === 'FUT' ? scanner.scannerIsFutFlag : scanner.scannerIsOptFlag) === 'True';
}

export function isListed(scanner: ScannerRecord, tab: ScanTab, isClient: boolean): boolean {
  const { allowed } = scanTabs.find(({ id }) => id === tab)!;
  // Empty text becomes 0 and unreadable text NaN; both fail the two tests below, which hides the
  // scan. With 2, only clients see it.
  const enabled = Number(scanner.scannerIsenable);
  return (
    scanner[allowed] === 'True' &&
    scanner.scannerFundamOrTech === 'T' &&
    (enabled === 1 || (enabled > 1 && isClient))
  );
}
