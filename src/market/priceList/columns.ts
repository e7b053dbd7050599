interface Column {
  title: string;
  /** Of the list's width, where that has room for columns. */
  width: string;
}

/** A column by which the client can sort the list. */
interface SortedColumn extends Column {
  property: number;
}

/** One of the day's prices. */
interface DayColumn extends Column {
  field: 'OpenPrice' | 'HighPrice' | 'LowPrice' | 'ClosePrice';
}

/** The columns of a price list. A narrow one shows the day's prices below its open row, and the others as two lines. */
export const priceColumns: readonly (SortedColumn | DayColumn)[] = [
  { title: 'Symbol', property: 1, width: 'minmax(0, 1fr)' },
  { title: 'Open', field: 'OpenPrice', width: '12.5%' },
  { title: 'High', field: 'HighPrice', width: '12.5%' },
  { title: 'Low', field: 'LowPrice', width: '12.5%' },
  { title: 'Close', field: 'ClosePrice', width: '12.5%' },
  { title: 'LTP', property: 2, width: '8ch' },
  { title: 'Change', property: 3, width: '8ch' },
];

export const sortedColumns = priceColumns.filter((column) => 'property' in column);
export const dayColumns = priceColumns.filter((column) => 'field' in column);
