/*
 * Holds the rows that one scan returns, asks the server for them and keeps them priced and sorted.
 * The base list calls load for the rows and arrange for their order; arrange also hands them to
 * the live prices, which write into the rows through takeLivePrice. The filters are fixed at
 * construction, so a change of filter needs a new object. Whoever drops the list must call
 * release, which ends the prices too.
 */
import { LivePrices } from '@/channel/LivePrices';
import { inKeptPlaces } from '@/core/lists/inKeptPlaces';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { ascending, descending, sortedBy } from '@/core/lists/sortedBy';
import { numberOf } from '@/core/numbers';
import { endOfFieldOnly, positional } from '@/core/records';
import type { Answer, WebServiceResponse } from '@/core/request';
import {
  rowOf,
  type ScanElement,
  type ScannedSegment,
  type ScannerResultRow,
  takeLivePrice,
} from './scanRow';
import { askScanners, type ScannerRecord } from './scannerService';

/**
 * Prices are compared as numbers, since as text '10' would come before '9'.
 */
const valuesOf: Record<ScanColumn, (row: ScannerResultRow) => string | number> = {
  Symbol: (row) => row.Symbol,
  LTP: (row) => numberOf(row.LTP),
  Change: (row) => numberOf(row.PercNetChange),
};

export type ScanColumn = 'Symbol' | 'LTP' | 'Change';

/** What one scan finds with the filters of the moment. Other filters are another question, with results of its own. */
export class ScanResults extends LoadedList<ScannerResultRow> {
  override readonly isOpenToAll = true;
  sorted: { caption: ScanColumn; order: 'ASC' | 'DESC' } | undefined;
  /** A scan says too little of a scrip for the vendor to tell it. */
  private prices = new LivePrices(
    (price, row) => takeLivePrice(row as ScannerResultRow, price),
    'MTLREQ',
    false,
  );

  constructor(
    readonly scanner: ScannerRecord,
    private segment: ScannedSegment,
    private filters: readonly string[],
  ) {
    // Fields and parameter properties are set only when this returns, so load and arrange cannot
    // be used from the base constructor.
    super();
  }

  protected load(_page: number, signal: AbortSignal): Promise<Answer<Page<ScannerResultRow>> | undefined> {
    const [index, ...contracts] = this.filters;
    const { MappedMarketSegmentId } = this.segment;
    const { scannerRedisKry } = this.scanner;
    // The fields go by position, so their order matters: the scan's key stands between the index
    // and the contract filters. Without contract filters the record simply ends after the key.
    const text = positional(
      ['KovaScreener', MappedMarketSegmentId, index, scannerRedisKry, ...contracts],
      endOfFieldOnly,
    );
    const read = (reply: WebServiceResponse) =>
      reply.ResponseStatus ? { rows: this.read(reply) } : this.refused(reply.ResponseString);
    return askScanners('GetAnalyticsData', text, undefined, { signal, read });
  }

  private read({ ResponseObject }: WebServiceResponse): ScannerResultRow[] {
    // A successful reply without content, or with a null list below, means that nothing was found.
    if (!ResponseObject) return [];
    const { KovaScreener } = JSON.parse(ResponseObject) as { KovaScreener?: ScanElement[] | null };
    return (KovaScreener ?? []).map((element) => rowOf(element, this.scanner.scannerId, this.segment));
  }

  identityOf({ MktSegId, Token }: ScannerResultRow): string {
    // The blank keeps the parts apart: segment 1 with token 23 gives '1 23', segment 12 with token
    // 3 gives '12 3'.
    return `${MktSegId} ${Token}`;
  }

  /** Prices keep moving, and rows stay where they are until somebody sorts them again. */
  protected override arrange(rows: ScannerResultRow[]): ScannerResultRow[] {
    this.prices.follow(rows);
    // Until a column is chosen, the rows keep the order in which they came.
    if (!this.sorted) return rows;
    const { caption, order } = this.sorted;
    const sorted = sortedBy(rows, valuesOf[caption], order === 'ASC' ? ascending : descending);
    return inKeptPlaces(sorted, this.shown, (row) => this.identityOf(row));
  }

  sortBy(caption: ScanColumn, order: 'ASC' | 'DESC'): void {
    this.sorted = { caption, order };
    // No row keeps its place.
    this.shown = [];
    // This runs arrange on the rows already loaded; with shown emptied first, the new order
    // applies in full.
    this.rearrange();
  }

  override release(): void {
    super.release();
    this.prices.release();
  }
}
