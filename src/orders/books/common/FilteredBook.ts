import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import type { BookedOrder } from './BookedOrder';
import { CancellableBook } from './CancellableBook';

/** What was chosen stays on offer when the last row that has it is gone. */
export const withChosen = (entries: string[], chosen: string): string[] => [...new Set([...entries, chosen])];

/**
 * A book of single orders. It can be narrowed down by symbol, status and side, among the rows loaded so far, and
 * one of them is chosen for an action.
 */
export abstract class FilteredBook<Row extends BookedOrder> extends CancellableBook<Row> {
  Selectedrow: Row | undefined;
  SelSymbol = '';
  SelStatus = all;
  Search_BUY_SELL = all;

  protected override liftFilters(): void {
    this.SelStatus = this.Search_BUY_SELL = all;
  }

  get DropDownStatus(): string[] {
    return filterEntries(this.rows, (row) => row.Status);
  }

  get Dropdown_BUY_SELL(): string[] {
    return filterEntries(this.rows, (row) => row.Buy_Sell);
  }

  get filters(): Filter[] {
    return [
      {
        label: 'STATUS',
        entries: withChosen(this.DropDownStatus, this.SelStatus),
        chosen: this.SelStatus,
        choose: (entry) => this.OnSearchtypeChange(entry, 'status'),
      },
      {
        label: 'ORDER',
        entries: withChosen(this.Dropdown_BUY_SELL, this.Search_BUY_SELL),
        chosen: this.Search_BUY_SELL,
        choose: (entry) => this.OnSearchtypeChange(entry, 'buysell'),
      },
    ];
  }

  search(symbol: string): void {
    this.SelSymbol = symbol;
    this.OnSearchtypeChange();
  }

  /** `kind` says which filter takes the value; without one the filters are applied as they stand. */
  OnSearchtypeChange(value = '', kind = ''): void {
    if (kind === 'status') this.SelStatus = value;
    if (kind === 'buysell') this.Search_BUY_SELL = value;
    this.rearrange();
  }

  protected override arrange(rows: Row[]): Row[] {
    return rows.filter(
      ({ ScriptName, Status, Buy_Sell }) =>
        ScriptName.Symbol.includes(this.SelSymbol) &&
        passes(this.SelStatus, Status) &&
        passes(this.Search_BUY_SELL, Buy_Sell),
    );
  }

  /** The chosen row keeps its number while its book is read anew. */
  protected rowAt(sequence: number): Row | undefined {
    return this.Selectedrow?.iRowSeq === sequence ? this.Selectedrow : this.rows[sequence];
  }

  GetCellValue(cell: string, row: Row): string {
    return cell === 'Modify' ? row.ModifyFlag : '';
  }
}
