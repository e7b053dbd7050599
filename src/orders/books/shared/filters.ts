/*
 * Gives the filters of three kinds of lists one common shape, so that a view can show them without
 * knowing the list behind them. Values flow out through entries and chosen, and a choice flows
 * back through choose into the list's own method.
 */
import type { FilteredBook } from './FilteredBook';
import type { fn_MultiLegOrderBookViewModel } from '../fn_MultiLegOrderBookViewModel';
import type { PositionList } from '../positions/PositionList';

/** A choice that narrows a list down. */
export interface Filter {
  label: string;
  entries: string[];
  /**
   * Copied when the filters are built; after a choice they have to be built again to show the new
   * one.
   */
  chosen: string;
  choose: (entry: string) => void;
}

/**
 * Naming just these five members keeps the row type out of it, so books with different rows fit.
 */
type OrderFilters = Pick<
  FilteredBook<never>,
  'DropDownStatus' | 'SelStatus' | 'Dropdown_BUY_SELL' | 'Search_BUY_SELL' | 'OnSearchtypeChange'
>;

export const orderFilters = (book: OrderFilters): Filter[] => [
  {
    label: 'STATUS',
    entries: book.DropDownStatus,
    chosen: book.SelStatus,
    // The second argument has to be the very word that OnSearchtypeChange tests for; with another
    // one the filters would be applied without taking the entry.
    choose: (entry) => book.OnSearchtypeChange(entry, 'status'),
  },
  {
    label: 'ORDER',
    entries: book.Dropdown_BUY_SELL,
    chosen: book.Search_BUY_SELL,
    choose: (entry) => book.OnSearchtypeChange(entry, 'buysell'),
  },
];

export const multiLegFilters = (book: fn_MultiLegOrderBookViewModel): Filter[] => [
  {
    label: 'EXCHANGE',
    entries: book.DropdownMLExchange,
    chosen: book.MLExchange,
    choose: (entry) => book.OnMLSearchtypeExchangeChange(entry),
  },
  {
    label: 'STATUS',
    entries: book.DropDownMLStatus,
    chosen: book.MLStatus,
    choose: (entry) => book.OnMLSearchtypeStatusChange(entry),
  },
];

export const positionFilters = (positions: PositionList): Filter[] => [
  {
    label: 'SEGMENT',
    entries: positions.arrSegment,
    chosen: positions.SelSegment,
    choose: (entry) => positions.OnSegmentChange(entry, 'segment'),
  },
  {
    label: 'PRODUCT',
    entries: positions.arrProductType,
    chosen: positions.SelProductType,
    choose: (entry) => positions.OnNetPositionFilterChange(entry, 'producttype'),
  },
];
