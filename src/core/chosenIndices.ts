import type { IndexRow } from './IndexRow';
import { ViewGlobal } from './ViewGlobal';

/** Where the device keeps the indices that its clients have chosen, in their order. */
const storageKey = 'UserIndex';

export const symbolOf = ({ ScripDetail }: IndexRow): string => ScripDetail.Symbol;

export function readChosenIndices(): IndexRow[] {
  const stored = ViewGlobal.LocalStorage.getObject<unknown>(storageKey);
  const rows = Array.isArray(stored) ? (stored as (IndexRow | null)[]) : [];
  return rows.filter((row): row is IndexRow => !!row?.ScripDetail?.Symbol);
}

export const storeChosenIndices = (rows: readonly IndexRow[]): void =>
  ViewGlobal.LocalStorage.setObject(storageKey, rows);
