import type { DPHoldingRow } from './holdingRow';

export const shareId = ({ ISIN, ScripName }: DPHoldingRow): string => `${ISIN}:${ScripName}`;

/** What the client has ticked and entered stays with its shares when these are read again. */
export function keepEntries(rows: DPHoldingRow[], before: readonly DPHoldingRow[]): DPHoldingRow[] {
  // The same shares may stand in two rows.
  const left = new Map<string, DPHoldingRow[]>();
  for (const row of before) left.set(shareId(row), [...(left.get(shareId(row)) ?? []), row]);
  for (const row of rows) {
    const entered = left.get(shareId(row))?.shift();
    if (!entered) continue;
    row.chkBoxHold = entered.chkBoxHold;
    row.Quantity = entered.Quantity;
  }
  return rows;
}

/** What was ticked and entered for a hold is done with, unless the client has changed it since. */
export function forgetEntries(rows: readonly DPHoldingRow[], sent: readonly DPHoldingRow[]): void {
  const quantities = new Map(sent.map((row) => [shareId(row), row.Quantity]));
  for (const row of rows) {
    if (!row.chkBoxHold || quantities.get(shareId(row)) !== row.Quantity) continue;
    row.chkBoxHold = false;
    row.Quantity = '';
  }
}
