import { type Day, today, writeDay } from '@/core/days';
import type { LockKind } from '@/core/instruct';
import { positional } from '@/core/records';
import { request } from '@/core/request';
import { placeUnder } from '@/core/tabTitle';
import { sessionFields } from './sessionFields';

interface HoldFilters {
  status: string;
  type: number;
  /** 0 asks for every day, 1 for those from the first to the last. */
  condition: 0 | 1;
  days: readonly Day[];
}

/** What asks a depository for the holds and releases of the past. */
export function holdsRequest({ status, type, condition, days }: HoldFilters): string {
  return positional([
    ...sessionFields(),
    status,
    type,
    condition,
    ...days.map((day) => writeDay(day, 'mm:dd:yyyy')),
  ]);
}

/** Where a hold or a release shows that has been asked for, as a message says it. */
export const holdsPlace = (): string | undefined => placeUnder('TR', ' of the depository');

/** The kinds of instructions that change what is on hold. */
export const holdKinds: readonly LockKind[] = ['hold', 'release'];

/** Reads the holds of today again; true once they have come. */
export async function readHolds(): Promise<boolean> {
  const text = holdsRequest({ status: 'A', type: 0, condition: 1, days: [today(), today()] });
  const answer = await request('payments', 'getDPTransactionReportTable', text);
  return answer?.reply !== undefined;
}
