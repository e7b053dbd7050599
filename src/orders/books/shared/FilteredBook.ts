import type { fn_Scrip } from '@/core/fn_Scrip';
import { PagedBook } from './PagedBook';
import { all, filterEntries, passes } from './values';

interface FilteredRow {
  ScriptName: fn_Scrip;
  Status: string;
  Buy_Sell: 'BUY' | 'SELL';
}

/** A book of orders that can be narrowed down by symbol, status and side, among the rows loaded so far. */
export abstract class FilteredBook<Row extends FilteredRow> extends PagedBook<Row> {
  SelSymbol = '';
  SelStatus = '';
  Search_BUY_SELL = '';
  DropDownStatus: string[] = [];
  Dropdown_BUY_SELL: string[] = [];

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
