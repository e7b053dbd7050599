import { LivePrices } from '@/channel/LivePrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { isSameScrip, keyOf, type ScripId, ScripMap } from '@/channel/ScripMap';
import { logFailures } from '@/core/logFailures';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { ScreenModel } from '@/core/ScreenModel';
import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import { OpenRow } from '@/core/lists/OpenRow';
import { applyPrice, bookedGains, sumOfGains } from './gains';
import type { NetPositionRow } from './NetPositionRow';
import { GetGroupedSegement } from './segmentGroups';

/** Positions that can be filtered, and whose gains follow the market. */
export class PositionList extends ScreenModel {
  /** All positions by symbol, and those that pass the filters. */
  NetPositionData: NetPositionRow[] = [];
  NpsList: NetPositionRow[] = [];
  arrSegment: string[] = [all];
  arrProductType: string[] = [all];
  SelSegment = '';
  SelProductType = '';
  SelSymbol = '';
  protected readonly prices = new LivePrices(
    (line, scrip) => this.HandleMultiTouchResp(line, scrip),
    'LTLREQ',
  );
  readonly details = new OpenRow<NetPositionRow>('NetPosDetailsVisible');
  GetGroupedSegement = GetGroupedSegement;

  get rowsOnShow(): NetPositionRow[] {
    return this.NpsList;
  }

  get isFiltered(): boolean {
    return this.NpsList.length < this.NetPositionData.length;
  }

  /** A scrip may be held under several products. */
  identityOf({ ScriptName, Product_Type }: NetPositionRow): string {
    return `${keyOf(ScriptName.ScripDet)}:${Product_Type}`;
  }

  /** The gain of all positions on show, in rupees. */
  get dblSumMTM(): string {
    return sumOfGains(this.NpsList);
  }

  get dblSumMTMColor(): string {
    const gain = numberOf(this.dblSumMTM);
    if (gain === 0) return 'flt-rgt';
    return gain < 0 ? 'flt-rgt red-txt' : 'flt-rgt green-txt';
  }

  /** The part of the gain that no price can change any more. */
  get bookedGain(): string {
    return bookedGains(this.NpsList);
  }

  /** The part that still moves. */
  get openGain(): string {
    return fixedDecimals(numberOf(this.dblSumMTM) - numberOf(this.bookedGain), 2);
  }

  /** Puts new positions on show. One that was there keeps its price until the next one comes. */
  protected show(rows: NetPositionRow[]): void {
    const prices = new ScripMap<string>();
    for (const { ScriptName, LTP } of this.NetPositionData) prices.set(ScriptName.ScripDet, LTP);
    for (const row of rows) {
      const price = prices.get(row.ScriptName.ScripDet);
      if (numberOf(price)) applyPrice(row, price!);
    }
    const grouped = rows.filter((row) => row.GroupedSegment !== '');
    this.arrSegment = filterEntries(grouped, (row) => row.GroupedSegment);
    this.SortArray(rows);
    this.NetPositionData = rows;
    this.arrProductType = [all];
    this.SelSegment = this.SelProductType = all;
    this.SelSymbol = '';
    this.OnNetPositionFilterChange();
    this.details.reopenIn(this.NpsList, this.identityOf);
  }

  SortArray(rows: NetPositionRow[]): void {
    const symbolOf = ({ ScriptName }: NetPositionRow) => ScriptName.Symbol;
    rows.sort(
      (one, other) => Number(symbolOf(one) > symbolOf(other)) - Number(symbolOf(one) < symbolOf(other)),
    );
  }

  get filters(): Filter[] {
    return [
      {
        label: 'SEGMENT',
        entries: this.arrSegment,
        chosen: this.SelSegment,
        choose: (entry) => this.OnSegmentChange(entry, 'segment'),
      },
      {
        label: 'PRODUCT',
        entries: this.arrProductType,
        chosen: this.SelProductType,
        choose: (entry) => this.OnNetPositionFilterChange(entry, 'producttype'),
      },
    ];
  }

  OnSegmentChange(group: string, criteria: string): void {
    const ofGroup = group === all ? [] : this.NetPositionData.filter((row) => row.GroupedSegment === group);
    this.arrProductType = filterEntries(ofGroup, (row) => row.Product_Type);
    this.SelProductType = all;
    this.OnNetPositionFilterChange(group, criteria);
  }

  search(symbol: string): void {
    this.SelSymbol = symbol;
    this.OnNetPositionFilterChange();
  }

  /** `criteria` says which filter takes the value; without one the filters are applied as they stand. */
  OnNetPositionFilterChange(value = '', criteria = ''): void {
    if (criteria === 'segment') this.SelSegment = value;
    if (criteria === 'producttype') this.SelProductType = value;
    this.NpsList = this.NetPositionData.filter(
      ({ ScriptName, GroupedSegment, Product_Type }) =>
        ScriptName.Symbol.includes(this.SelSymbol) &&
        passes(this.SelSegment, GroupedSegment) &&
        passes(this.SelProductType, Product_Type),
    );
    this.prices.follow(this.NpsList.map(({ ScriptName }) => ScriptName.ScripDet));
  }

  HandleMultiTouchResp({ LTP }: fn_MultiTouchLineResponse, scrip: ScripId): void {
    for (const row of this.NpsList) if (isSameScrip(row.ScriptName.ScripDet, scrip)) applyPrice(row, LTP);
  }
}

logFailures(PositionList, 'tr_rpt_NetPosition');
