import * as names from '@/core/constants/exchanges';
import * as segments from '@/core/constants/segments';
import { C_S_OFF, C_S_ON, C_V_AUCTIONSTATUS_PAGE, C_V_INDEXWATCH_PAGE } from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import { type Segment, segmentOf, segmentTable } from '@/core/segmentTable';

/** "ON" or "OFF" by normal segment id. */
export type Permissions = fn_HashTable<string>;

/** Every exchange, in the order in which lists show them. */
const exchangeOrder = [
  names.C_S_NSE_EXCHANGE_TEXT,
  names.C_S_BSE_EXCHANGE_TEXT,
  names.C_S_MCX_EXCHANGE_TEXT,
  names.C_S_ICEX_EXCHANGE_TEXT,
  names.C_S_NCDEX_EXCHANGE_TEXT,
  names.C_S_NSEL_EXCHANGE_TEXT,
  names.C_S_MSX_EXCHANGE_TEXT,
  names.C_S_BSECOMM_EXCHANGE_TEXT,
  names.C_S_DSE_EXCHANGE_TEXT,
  names.C_S_NSX_EXCHANGE_TEXT,
  names.C_S_BSECDX_EXCHANGE_TEXT,
  names.C_S_NSECOMM_EXCHANGE_TEXT,
  names.C_S_DGCX_EXCHANGE_TEXT,
  names.C_S_BFX_EXCHANGE_TEXT,
  names.C_S_OTSTXT_EXCHANGE_TEXT,
];

/** The segments that a login can allow; spot segments follow their derivatives. */
const allowable: Segment[] = segmentTable.filter(
  ({ kind, exchange }) => kind !== 'spot' && exchangeOrder.includes(exchange),
);

export function permissions(segmentIds: readonly string[]): Permissions {
  const table = new fn_HashTable<string>();
  for (const { id } of allowable) table.Add(id, segmentIds.includes(String(id)) ? C_S_ON : C_S_OFF);
  return table;
}

export const isOn = (table: Permissions, segmentId: number): boolean => table.getItem(segmentId) === C_S_ON;

/** Names of the exchanges with an allowed segment, or with allowed derivatives. */
export function exchangesIn(table: Permissions, onlyDerivatives = false): string[] {
  const allowed = allowable
    .filter(({ id, kind }) => isOn(table, id) && (!onlyDerivatives || kind === 'derivatives'))
    .map(({ exchange }) => exchange);
  return exchangeOrder.filter((name) => allowed.includes(name));
}

/** Mapped ids of the allowed segments, and of the cash or spot market on which their contracts stand. */
export function withUnderlyings(table: Permissions): Permissions {
  const seen = new fn_HashTable<string>();
  for (const segment of allowable.filter(({ id }) => isOn(table, id))) {
    const underlyings = segmentTable.filter(
      ({ exchange, asset, kind }) =>
        exchange === segment.exchange && asset === segment.asset && kind !== 'derivatives',
    );
    for (const { mapped } of [segment, ...underlyings]) seen.Add(mapped, C_S_ON);
  }
  return seen;
}

/** Captions of the allowed segments, by mapped id. */
export function segmentCaptions(table: Permissions): fn_HashTable<string> {
  const captions = new fn_HashTable<string>();
  for (const { id, mapped, description } of allowable) if (isOn(table, id)) captions.Add(mapped, description);
  return captions;
}

/** Segment ids joined by "$", with what to call each. */
export function namedSegments(
  segmentIds: string,
  name: 'exchange' | 'description',
): { Name: string; ID: string }[] {
  return segmentIds.split('$').map((ID) => ({ Name: segmentOf(Number(ID))?.[name] ?? '', ID }));
}

/** Exchanges that a screen can show anything of. */
export const exchangesOfPage = new Map<number, string[]>([
  [
    C_V_INDEXWATCH_PAGE,
    [
      names.C_S_NSE_EXCHANGE_TEXT,
      names.C_S_BSE_EXCHANGE_TEXT,
      names.C_S_MCX_EXCHANGE_TEXT,
      names.C_S_NCDEX_EXCHANGE_TEXT,
      names.C_S_MSX_EXCHANGE_TEXT,
      names.C_S_ICEX_EXCHANGE_TEXT,
    ],
  ],
  [
    C_V_AUCTIONSTATUS_PAGE,
    [
      names.C_S_NSE_EXCHANGE_TEXT,
      names.C_S_MCX_EXCHANGE_TEXT,
      names.C_S_NSEL_EXCHANGE_TEXT,
      names.C_S_ICEX_EXCHANGE_TEXT,
    ],
  ],
]);

/** The segment to which an exchange's indices belong. */
export const indexSegments = new Map<string, number>([
  [names.C_S_NSE_EXCHANGE_TEXT, segments.C_V_NSE_CASH],
  [names.C_S_BSE_EXCHANGE_TEXT, segments.C_V_BSE_CASH],
  [names.C_S_MCX_EXCHANGE_TEXT, segments.C_V_MCX_SPOT],
  [names.C_S_ICEX_EXCHANGE_TEXT, segments.C_V_MCX_SPOT],
  [names.C_S_NCDEX_EXCHANGE_TEXT, segments.C_V_NCDEX_SPOT],
  [names.C_S_MSX_EXCHANGE_TEXT, segments.C_V_MSX_CASH],
]);
