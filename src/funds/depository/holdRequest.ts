import type { DPHoldingRow } from './holdingRow';

export type HoldKind = 'hold' | 'release';

interface Kind {
  method: string;
  /** In whole shares or units, as depositories hold them. */
  balance: (row: DPHoldingRow) => number;
  tooMuch: string;
  notAvailable: string;
  notTicked: string;
  nothing: string;
  /** What the broker says once it is done, by message key. */
  done: string;
}

export const kinds: Record<HoldKind, Kind> = {
  hold: {
    method: 'ProcessDPHoldRequest',
    balance: (row) => Math.trunc(row.nAvailDPBalanceQty),
    tooMuch: 'Quantity to Hold should not be greater than Available DP Balance Quantity',
    notAvailable: 'Quantity to Hold not available.',
    notTicked: 'Please check for hold request.',
    nothing: 'Please enter atleast one quantity for hold request',
    done: 'PG32',
  },
  release: {
    method: 'ProcessDPReleaseRequest',
    balance: (row) => Math.trunc(row.nBlockQty),
    tooMuch: 'Quantity to Release should not be greater than Blocked Quantity',
    notAvailable: 'Quantity to Release not available.',
    notTicked: 'Please check for Release request.',
    nothing: 'Please enter atleast one quantity for release request',
    done: 'PG33',
  },
};

/** What is wrong with a row; `all` takes the whole balance, whatever was entered. */
export function errorOf(row: DPHoldingRow, kind: HoldKind, all: boolean): string {
  const { balance, tooMuch, notAvailable, notTicked } = kinds[kind];
  const text = row.Quantity.trim();
  const entered = text !== '';
  const checks: [fails: boolean, message: string][] = [
    [entered && !/^\d+$/.test(text), 'Please enter valid quantity'],
    [entered && !all && Number(text) > balance(row), tooMuch],
    [!entered && !all && row.chkBoxHold, 'Please enter quantity'],
    [entered && !all && row.chkBoxHold && Number(text) === 0, 'Please enter valid quantity.'],
    [row.chkBoxHold && balance(row) === 0, notAvailable],
    [entered && !row.chkBoxHold, notTicked],
  ];
  return checks.find(([fails]) => fails)?.[1] ?? '';
}

/** A name with such a sign would end the item, or the request. */
const safe = (text: string) => text.replace(/[|^$]/g, ' ');

/** The ticked rows with their quantities, as the depository reads them. */
export function itemsOf(rows: readonly DPHoldingRow[], kind: HoldKind, all: boolean): string {
  return rows
    .filter(({ chkBoxHold }) => chkBoxHold)
    .map((row) => [safe(row.ScripName), safe(row.ISIN), all ? kinds[kind].balance(row) : row.Quantity.trim()])
    .map((item) => item.join('$'))
    .join('^');
}

/** What such items are, in words: "50 ASTERA", or "shares of 3 companies". */
export function sharesIn(items: string): string {
  const all = items.split('^');
  const [name, , quantity] = all[0]!.split('$');
  return all.length === 1 ? `${quantity} ${name}` : `shares of ${all.length} companies`;
}
