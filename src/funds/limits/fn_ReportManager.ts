import { deepCopy } from '@/core/deepCopy';
import { fn_HashTable } from '@/core/fn_HashTable';
import { logged } from '@/core/logFailures';

export type CellValue = string | number | undefined;

/** One cell of a report, with what a grid has to know of it. */
export class fn_Cells {
  isCheckSelected = false;
  isEnabled = true;

  constructor(
    /** The value as it was received. */
    public rawValue: CellValue,
    public CellValue: CellValue,
    public isVisible: boolean,
    public CellId: string,
    /** Where the row's record stood in the reply, from 0. */
    public RowSeq: number,
    public CSS = '',
    public isCheckVisible = false,
    public isLinkVisible = false,
    public isValueVisible = true,
    public LinkValue?: string,
    public ColumnName?: string,
  ) {}
}

export class Rows {
  CSS = '';
  isDisplay = '';

  constructor(
    public dtCells: fn_Cells[],
    /** Where each cell stands, by its id. */
    public hCellsIndex: fn_HashTable<number>,
  ) {}
}

/** A record of a reply: its fields in the order of the columns. */
type ReportRecord = object;

const fileTag = 'tr_ReportManager';

/** Makes the table of a report from the records of its reply. */
export class fn_ReportManager {
  /** Adds a row for each record to `rows`. A record that can't be read is logged and gives none. */
  CreateDataTable = logged(
    (records: readonly ReportRecord[], rows: Rows[]): void => {
      deepCopy(records).forEach((copy, position) => {
        const row = rowOf(records[position]!, copy, position);
        if (row) rows.push(row);
      });
    },
    'CreateDataTable',
    fileTag,
  );
}

const rowOf = logged(
  (record: ReportRecord, copy: ReportRecord, position: number): Rows | undefined => {
    const raw = copy as Record<string, CellValue>;
    const cells = Object.entries(record).map(
      ([name, value]) => new fn_Cells(raw[name], value as CellValue, true, name, position),
    );
    const index = new fn_HashTable<number>();
    cells.forEach(({ CellId }, place) => index.setItem(CellId, place));
    return new Rows(cells, index);
  },
  'fn_ReArrangeColumns',
  fileTag,
);
