/*
 * Collects the market status of the segments, keeps it in the manager and turns it into coloured
 * rows for a screen. `takeStatuses` walks the table `rows`, reads each status from the exchange's
 * rules or from the refreshed table, and writes it to a manager field; `statusOf` later reads the
 * same fields through `statusFields`, so it is only as fresh as the last write. `auctionSessions`
 * keeps nothing and merges refreshed numbers and statuses into the sessions that the rules report.
 */
import * as names from '@/core/constants/exchanges';
import * as segments from '@/core/constants/segments';
import { C_S_REFRESH_MODE } from '@/core/constants';
import type { fn_HashTable } from '@/core/fn_HashTable';
import { segmentOf } from '@/core/segmentTable';
import type { fn_ExchManager } from '../fn_ExchManager';
import type { AuctionSession, ExchangeRules, OrderValue } from '../exchanges/ExchangeRules';
import { isOn, type Permissions } from './allowedExchanges';
import type { RulesByExchange } from './rulesByExchange';

/** A row of the market-status screen. */
export interface fn_MktStatus {
  Exchange: string;
  Status: string;
  /** Style classes that colour the row. */
  Color: string;
}

/**
 * Narrowed to the manager's own keys, so a misspelt field in the tables below doesn't compile.
 */
export type StatusField = Extract<keyof fn_ExchManager, `s${string}Status`>;

/**
 * A row without `preOpenField` needs its segment in this map: `takeStatuses` asserts that the
 * lookup succeeds.
 */
const statusFields = new Map<number, StatusField>([
  [segments.C_V_NSE_CASH, 'sNSEStatus'],
  [segments.C_V_NSE_DERIVATIVES, 'sNSEDervStatus'],
  [segments.C_V_BSE_CASH, 'sBSEStatus'],
  [segments.C_V_BSE_DERIVATIVES, 'sBSEDervStatus'],
  [segments.C_V_MCX_DERIVATIVES, 'sMCXStatus'],
  [segments.C_V_ICEX_DERIVATIVES, 'sICEXStatus'],
  [segments.C_V_NCDEX_DERIVATIVES, 'sNCDEXStatus'],
  [segments.C_V_NSEL_DERIVATIVES, 'sNSELStatus'],
  [segments.C_V_MSX_DERIVATIVES, 'sMSXStatus'],
  [segments.C_V_NSX_DERIVATIVES, 'sNSXStatus'],
  [segments.C_V_BSECDX_DERIVATIVES, 'sBSECDXStatus'],
  [segments.C_V_MSX_CASH, 'sMCXSXEQStatus'],
  [segments.C_V_MSX_FAO, 'sMCXSXFAOStatus'],
  [segments.C_V_DSE_CASH, 'sDSEEQStatus'],
  [segments.C_V_BSECOMM_DERIVATIVES, 'sBSECOMMFUTStatus'],
  [segments.C_V_DGCX_DERIVATIVES, 'sDGCXStatus'],
  [segments.C_V_BFX_DERIVATIVES, 'sBFXStatus'],
  [segments.C_V_NSECOMM_DERIVATIVES, 'sNSECOMMStatus'],
  [segments.C_V_OFS_IPO_BONDS, 'sNSEOTSStatus'],
]);

/** The last status of a segment, "-" before the first; "OPEN" for a segment that has none. */
export function statusOf(manager: fn_ExchManager, segmentId: OrderValue): string {
  const field = statusFields.get(Number(segmentId));
  return field ? manager[field] : 'OPEN';
}

interface StatusRow {
  caption: string;
  segment: number;
  /** Key in the table of refresh mode, where it is not the segment. */
  refreshKey?: string;
  /** That table never holds the status. */
  neverRefreshed?: boolean;
  /** The exchange's special pre-open session, by the field that both the manager and the rules keep it in. */
  preOpenField?: StatusField;
}

const row = (caption: string, segment: number, more?: Partial<StatusRow>): StatusRow => ({
  caption,
  segment,
  ...more,
});

/**
 * The order here is the order of the rows shown. A segment can stand twice, as BSE cash does; the
 * second row names its own field and so doesn't overwrite the normal session's status.
 */
const rows: StatusRow[] = [
  row(names.C_S_NSE_EQ_DESC, segments.C_V_NSE_CASH),
  row(names.C_S_NSE_DERV_DESC, segments.C_V_NSE_DERIVATIVES),
  row(names.C_S_BSE_EQ_DESC, segments.C_V_BSE_CASH),
  row('BSE Special PreOpen', segments.C_V_BSE_CASH, {
    refreshKey: String(segments.C_V_BSE_SPOS),
    preOpenField: 'sBSESPOSStatus',
  }),
  row(names.C_S_BSE_DERV_DESC, segments.C_V_BSE_DERIVATIVES),
  row(names.C_S_MCX_FUTURES_DESC, segments.C_V_MCX_DERIVATIVES),
  row(names.C_S_ICEX_FUTURES_DESC, segments.C_V_ICEX_DERIVATIVES),
  row(names.C_S_NCDEX_FUTURES_DESC, segments.C_V_NCDEX_DERIVATIVES),
  row(names.C_S_NSEL_SPTCOM_DESC, segments.C_V_NSEL_DERIVATIVES),
  row(names.C_S_MCXSX_FUTURES_DESC, segments.C_V_MSX_DERIVATIVES),
  row(names.C_S_NSX_FUTURES_DESC, segments.C_V_NSX_DERIVATIVES, { neverRefreshed: true }),
  row(names.C_S_BSECDX_FUTURES_DESC, segments.C_V_BSECDX_DERIVATIVES, { neverRefreshed: true }),
  row('MSE EQ', segments.C_V_MSX_CASH),
  row('MSE EQ Special PreOpen', segments.C_V_MSX_CASH, {
    refreshKey: '92',
    preOpenField: 'sMCXSXEQSPOSStatus',
  }),
  row('MSE FAO', segments.C_V_MSX_FAO),
  row('DSE EQ', segments.C_V_DSE_CASH),
  row('BSECOMM', segments.C_V_BSECOMM_DERIVATIVES),
  row('BFX', segments.C_V_BFX_DERIVATIVES),
  row('NSECOMM', segments.C_V_NSECOMM_DERIVATIVES, { refreshKey: '91' }),
  row('NSE-OTS', segments.C_V_OFS_IPO_BONDS),
];

/**
 * Takes the status of every allowed segment, from the exchanges' rules or in refresh mode from `refreshed`,
 * keeps it in the manager and returns the rows to show.
 */
export function takeStatuses(
  manager: fn_ExchManager,
  rulesByExchange: RulesByExchange,
  loginMode: number | '',
  refreshed: fn_HashTable<string> | '',
): fn_MktStatus[] {
  const shown: fn_MktStatus[] = [];
  for (const { caption, segment, refreshKey, neverRefreshed, preOpenField } of rows) {
    // The assertion holds only while each segment in `rows` is known to the segment table.
    const rules = rulesByExchange.get(segmentOf(segment)!.exchange);
    // A row skipped here leaves the manager's field as it was, so an earlier status or the initial
    // one stays.
    if (!rules || !isOn(manager.ExchangeAllowed, segment)) continue;
    // The refreshed table counts only in refresh mode, when one was given and the row allows it;
    // otherwise the status comes from the rules, even in refresh mode.
    const table = loginMode === C_S_REFRESH_MODE && !neverRefreshed && refreshed ? refreshed : undefined;
    const received = table
      ? table.getItem(refreshKey ?? segment)
      : preOpenField
        ? rules.GetSPOSStatus?.()
        : rules.GetStatus(segment);
    // Only a missing status becomes "-", for instance when the rules have no `GetSPOSStatus`; an
    // empty text stays empty and gets the same colour.
    const status = received ?? '-';
    manager[preOpenField ?? statusFields.get(segment)!] = status;
    // A pre-open status taken from the table bypassed the rules, so it is written back to them to
    // keep both copies equal. Without a table it came from the rules in the first place.
    if (table && preOpenField) rules[preOpenField] = status;
    shown.push({ Exchange: caption, Status: status, Color: statusColour(status) });
  }
  return shown;
}

const colours: Record<string, string> = {
  OPEN: 'OPEN',
  'PRE OPEN': 'OPEN',
  'SPOS OPEN': 'OPEN',
  'MATCHING OPEN': 'OPEN',
  CLOSE: 'CLOSE',
  'SPOS CLOSE': 'CLOSE',
  'MATCHING CLOSE': 'CLOSE',
  'PRE OPEN ENDED': 'CLOSE',
  UNAVAILABLE: 'UNAV',
  '': 'UNAV',
  '-': 'UNAV',
  'EXTENDED MARKET': 'EXTMKT',
};

/**
 * The lookup ignores case because the keys are upper case: 'Pre Open' gives 'Exchange_tile OPEN'.
 * A status that the table lacks gets 'AMO'.
 */
export function statusColour(status: string): string {
  return `Exchange_tile ${colours[status.toUpperCase()] ?? 'AMO'}`;
}

const auctionSegments: Record<string, number> = {
  NSE: segments.C_V_NSE_CASH,
  MCX: segments.C_V_MCX_DERIVATIVES,
  ICEX: segments.C_V_ICEX_DERIVATIVES,
  NSEL: segments.C_V_NSEL_DERIVATIVES,
};

/** The auction sessions of an exchange. In refresh mode their numbers and statuses are those given. */
export function auctionSessions(
  rules: ExchangeRules | undefined,
  allowed: Permissions,
  exchange: string,
  loginMode: number | '',
  refreshed: readonly Partial<AuctionSession>[],
): AuctionSession[] {
  const segment = auctionSegments[exchange];
  if (segment === undefined || !isOn(allowed, segment)) return [];
  const sessions = rules?.GetAuctionStatusData?.() ?? [];
  if (loginMode !== C_S_REFRESH_MODE) return sessions;
  // Sessions are paired by position, so `refreshed` must follow the order of the rules. With two
  // sessions and three refreshed entries the third is ignored; a session without an entry keeps
  // its own status but not its number.
  return sessions.map((session, index) => ({
    ...session,
    SessionNumber: refreshed[index]?.SessionNumber,
    SessionStatus: refreshed[index]?.SessionStatus ?? session.SessionStatus,
  }));
}
