/*
 * Turns the text of a reply into the texts of the model's fields. The text is cut into records
 * with numeric amounts, fn_ReportManager makes rows of them whose cells are found by id, and
 * statementLines then tells, for the layout of the current manager, which row fills which fields.
 * A row is known by its position alone, so the order of the records must be kept throughout.
 */
import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { Global } from '@/core/Global';
import { amountOf, fixedDecimals } from '@/core/numbers';
import { none } from '@/core/texts';
import { FormatNegativeValues } from '@/trading/methods/numbers';
import { fn_ReportManager, type Rows } from './fn_ReportManager';
import { type DetailLine, type ProductLine, statementLines, type StatementTexts } from './statementLines';
import { fn_GetTradingReserveBalaceAmount } from './tradingReserve';

/** One row of the reply; an amount that is missing or damaged is no number. */
interface FundsViewRow {
  sSign: string;
  sDescription: string;
  nTrading: number;
  nIPO: number;
  nMF: number;
  nTotal: number;
}

const columns = ['nTrading', 'nIPO', 'nMF', 'nTotal'] as const;
const notApplicable = 'NA';

/**
 * These names are also the position fields of a line, which is why `line[layout]` works.
 */
export type Layout = 'standard' | 'extended';

/** Newer managers have more to tell. */
export const layoutNow = (): Layout =>
  Global.MANAGER_VERSION_10XPLUSCRP_LIST.hasItem(Global.User.ManagerVersion) ? 'extended' : 'standard';

function rowsOf(text: string): Rows[] {
  const records = text.split(C_S_RECORD_DELIMITER).map((record): FundsViewRow => {
    const [sSign = '', sDescription = '', ...amounts] = record.split(C_S_FIELD_DELIMITER);
    // Mapping over the column names gives four numbers even if the record is shorter.
    const [nTrading, nIPO, nMF, nTotal] = columns.map((_name, index) => amountOf(amounts[index])) as [
      number,
      number,
      number,
      number,
    ];
    return { sSign, sDescription, nTrading, nIPO, nMF, nTotal };
  });
  const rows: Rows[] = [];
  new fn_ReportManager().CreateDataTable(records, rows);
  return rows;
}

const cellOf = (row: Rows, id: keyof FundsViewRow) => row.dtCells[row.hCellsIndex.getItem(id)!]?.CellValue;

const written = (amount: number) => (Number.isNaN(amount) ? none : fixedDecimals(amount, 2));

/** The texts of the whole statement; those of rows that the reply doesn't have are not among them. */
export function readStatement(text: string): Partial<StatementTexts> {
  const rows = rowsOf(text);
  const layout = layoutNow();
  const texts: Record<string, string> = {};
  const labelled = (line: ProductLine | DetailLine): Rows | undefined => {
    // Compared with undefined because 0 is a valid position, that of the deposits.
    const row = line[layout] === undefined ? undefined : rows[line[layout]];
    if (row) texts[line.label] = labelOf(line, row);
    return row;
  };
  for (const line of statementLines as readonly ProductLine[]) {
    const row = labelled(line);
    if (row) line.amounts.forEach((field, column) => (texts[field] = amountText(line, row, column)));
    for (const detail of line.details ?? []) {
      const part = labelled(detail);
      if (part) texts[detail.amount] = written(Number(cellOf(part, 'nTrading')));
    }
  }
  return texts;
}

function labelOf({ message }: ProductLine | DetailLine, row: Rows): string {
  return message ? (Global.dMsgMaster[message] ?? '') : String(cellOf(row, 'sDescription') ?? '');
}

function amountText(line: ProductLine, row: Rows, column: number): string {
  const isOfTrading = column === 0 || column === 3;
  if (line.tradingOnly && !isOfTrading) return notApplicable;
  // The total is also worked out from the trading amount. An amount that is no number stays so
  // through the reserve and is written as `none`.
  if (line.reserved) return written(fn_GetTradingReserveBalaceAmount(Number(cellOf(row, 'nTrading'))));
  const text = written(Number(cellOf(row, columns[column]!)));
  // Column 3 is the total: -1500 gives "(1500.00)" before it and "-1500.00" in it.
  return line.bracketed && column < 3 ? FormatNegativeValues(text) : text;
}
