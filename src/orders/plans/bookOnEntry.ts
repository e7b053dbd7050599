import { whenSessionEnds } from '@/core/session';
import type { PlanFilter } from './PlanFilter';

/**
 * What the book shows when it is opened next: "requested" the plans of this month's requests, among which a new one
 * stands whatever its first day; a filter what the client saw before he went to change a plan.
 */
let onEntry: PlanFilter | 'requested' | undefined;

export const openBookWith = (filter: typeof onEntry): void => void (onEntry = filter);

export function takeBookOnEntry(): typeof onEntry {
  const wanted = onEntry;
  onEntry = undefined;
  return wanted;
}

whenSessionEnds(() => openBookWith(undefined));
