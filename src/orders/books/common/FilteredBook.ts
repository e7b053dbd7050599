import type { BookedOrder } from './BookedOrder';
import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import { PagedBook } from './PagedBook';

/**
 * A book of single orders. It can be narrowed down by symbol, status and side, among the rows loaded so far, and
 * one of them is chosen for an action.
 */
export abstract class FilteredBook<Row extends BookedOrder> extends PagedBook<Row> {
  Selectedrow: Row | undefined;
  SelSymbol = '';
  SelStatus = '';
  Search_BUY_SELL = '';
  DropDownStatus: string[] = [];
  Dropdown_BUY_SELL: string[] = [];

  get filters(): Filter[] {
    return [
      {
        label: 'STATUS',
        entries: this.DropDownStatus,
        chosen: this.SelStatus,
        choose: (entry) => this.OnSearchtypeChange(entry, 'status'),
      },
      {
        label: 'ORDER',
        entries: this.Dropdown_BUY_SELL,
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
    this.FrontData = this.OrdList.filter(
      ({ ScriptName, Status, Buy_Sell }) =>
        ScriptName.Symbol.includes(this.SelSymbol) &&
        passes(this.SelStatus, Status) &&
        passes(this.Search_BUY_SELL, Buy_Sell),
    );
  }

  /** The chosen row keeps its number while its book is read anew. */
  protected rowAt(sequence: number): Row | undefined {
    return this.Selectedrow?.iRowSeq === sequence ? this.Selectedrow : this.OrdList[sequence];
  }

  GetCellValue(cell: string, row: Row): string {
    return cell === 'Modify' ? row.ModifyFlag : '';
  }

  /** New rows lift the filters, which would hide them. */
  protected override addPage(rows: Row[], pages: number | string | undefined): void {
    super.addPage(rows, pages);
    if (rows.length === 0) return;
    this.DropDownStatus = filterEntries(this.OrdList, (row) => row.Status);
    this.Dropdown_BUY_SELL = filterEntries(this.OrdList, (row) => row.Buy_Sell);
    this.SelStatus = all;
    this.Search_BUY_SELL = all;
  }
}
