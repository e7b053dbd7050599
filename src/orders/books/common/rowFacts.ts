import * as statuses from '@/core/constants/orderStatuses';
import { IsAllowedClientFacility } from '@/core/permissions';
import { Global } from '@/core/Global';
import { amountOf } from '@/core/numbers';

export type StatusStyle = 'pending' | 'executed' | 'reject';
export type Side = 'BUY' | 'SELL';
export type SideStyle = 'B-status' | 'S-status';

export const sideOfCode = (code: string | undefined): Side => (code?.trim() === 'B' ? 'BUY' : 'SELL');

export const sideStyle = (side: Side): SideStyle => (side === 'BUY' ? 'B-status' : 'S-status');

/** Whatever waits for something counts as pending, also "ADMIN PENDING". */
export function statusStyle(status: string, pending: string, ...done: string[]): StatusStyle {
  if (status.includes(pending)) return 'pending';
  return done.includes(status) ? 'executed' : 'reject';
}

/** Whether the client may use this kind of device in a segment, given by its mapped id. */
export const isDeviceAllowed = (mappedSegmentId: number | string): boolean =>
  IsAllowedClientFacility(Global.DeviceType, mappedSegmentId);

/** How much of an order has traded; no number where its book does not say what is left. */
export function tradedQuantity(total: number | string, pending: number | string): number {
  const left = amountOf(pending);
  // The book may keep the first quantity of an order that was raised since.
  return Math.max(amountOf(total), left) - left;
}

const openStatuses: string[] = [
  statuses.C_S_ORDERSTATUS_PENDING_TEXT,
  statuses.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT,
];

/** The order stands at the exchange, or waits for the market to open. */
export const isOpenStatus = (status: string): boolean => openStatuses.includes(status);

/** The same, or the broker has just passed it on. */
export const isCancellableStatus = (status: string): boolean =>
  isOpenStatus(status) || status === statuses.C_S_ORDERSTATUS_OMSXMITTED_TEXT;
