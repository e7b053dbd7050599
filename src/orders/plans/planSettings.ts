import { C_S_ON, C_V_BSE_CASH, C_V_MSX_CASH, C_V_NSE_CASH } from '@/core/constants';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import type { UsualDays } from './planSchedule';
import { type PickItem, pickItems, readTables, type Table } from './planTables';

export interface FrequencyItem extends PickItem {
  /** The fewest and the most instalments. */
  Min: string;
  Max: string;
}

/** What the broker allows in a plan. */
export interface PlanSettings {
  kinds: Record<PlanKind, { caption: string; isAllowed: boolean }>;
  exchanges: PickItem[];
  frequencies: FrequencyItem[];
  monthlyOptions: PickItem[];
  /** The least value of an instalment; nothing when there is none. */
  leastValue: string | undefined;
  usualDays: UsualDays;
}

/** "1" buys at each instalment, "2" sells. */
export type PlanKind = '1' | '2';

const tableOf = {
  kinds: 0,
  frequencies: 1,
  weekdays: 2,
  every: 3,
  general: 9,
  monthlyOptions: 10,
  monthlyDays: 14,
  exchanges: 18,
};

/** The segments by the ids that the service knows them by. */
const segments: Record<string, number | undefined> = { 1: C_V_NSE_CASH, 8: C_V_BSE_CASH, 512: C_V_MSX_CASH };

const mayTradeAt = ([id = '']: string[]): boolean =>
  segments[id] !== undefined && Global.ExchManager?.LoginAllowed.getItem(segments[id]) === C_S_ON;

/** Throws for a reply without the kinds of plans: nothing can be chosen then. */
export function readSettings({ ResponseString }: WebServiceResponse): PlanSettings {
  const tables = readTables(ResponseString);
  const [buying, selling] = tables[tableOf.kinds] ?? [];
  if (!buying || !selling) throw new Error('The settings name no kinds of plans');
  const kind = (row: string[]) => ({ caption: row[2] ?? '', isAllowed: row[3] === '1' });
  return {
    kinds: { 1: kind(buying), 2: kind(selling) },
    exchanges: pickItems(tables[tableOf.exchanges]?.filter(mayTradeAt)),
    frequencies: frequenciesOf(tables[tableOf.frequencies]),
    monthlyOptions: pickItems(tables[tableOf.monthlyOptions]),
    leastValue: tables[tableOf.general]?.[0]?.[0],
    usualDays: usualDaysOf(tables),
  };
}

/** The days of monthly plans come without their codes, which the list of all weekdays has. */
function usualDaysOf(tables: Table[]): UsualDays {
  const weekly = pickItems(tables[tableOf.weekdays]);
  const allowed = pickItems(tables[tableOf.monthlyDays]);
  return {
    weekly,
    monthly: allowed.flatMap(({ Name }) => weekly.find((day) => day.Name === Name) ?? []),
    every: pickItems(tables[tableOf.every]),
  };
}

function frequenciesOf(table: Table = []): FrequencyItem[] {
  const offered = table.filter((row) => Number(row[4]) === 1);
  return offered.map(([Value = '', Name = '', Min = '', Max = '']) => ({ Value, Name, Min, Max }));
}
