import { markRaw } from 'vue';
import { GatheredPrices } from '@/channel/GatheredPrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { keyOf, type ScripId, ScripMap } from '@/channel/ScripMap';
import { logFailures } from '@/core/logFailures';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import { LoadedList } from '@/core/lists/LoadedList';
import { OpenRow } from '@/core/lists/OpenRow';
import { ascending, sortedBy } from '@/core/lists/sortedBy';
import { hasExpired } from '@/trading/hasExpired';
import { applyPrice, bookedGains, sumOfGains } from './gains';
import type { NetPositionRow } from './NetPositionRow';
import { GetGroupedSegement } from './segmentGroups';

/** Positions that can be filtered, and whose gains follow the market. */
export abstract class PositionList extends LoadedList<NetPositionRow> {
  SelSegment = all;
  SelProductType = all;
  SelSymbol = '';
  override readonly details = new OpenRow<NetPositionRow>('NetPosDetailsVisible');
  protected readonly prices = new GatheredPrices(
    (lines) => lines.forEach((line, scrip) => this.HandleMultiTouchResp(line, scrip)),
    'LTLREQ',
  );
  /** The rows that follow the market. */
  private byScrip = markRaw(new ScripMap<NetPositionRow[]>());
  GetGroupedSegement = GetGroupedSegement;

  /** All positions as they came, and those that pass the filters by symbol. */
  get NetPositionData(): NetPositionRow[] {
    return this.rows;
  }

  get NpsList(): NetPositionRow[] {
    return this.shown;
  }

  /** A scrip may be held under several products. */
  override identityOf({ ScriptName, Product_Type }: NetPositionRow): string {
    return `${keyOf(ScriptName.ScripDet)}:${Product_Type}`;
  }

  /** The gain of all positions on show, in rupees. */
  get dblSumMTM(): string {
    return sumOfGains(this.rowsOnShow);
  }

  get dblSumMTMColor(): string {
    const gain = numberOf(this.dblSumMTM);
    if (gain === 0) return 'flt-rgt';
    return gain < 0 ? 'flt-rgt red-txt' : 'flt-rgt green-txt';
  }

  /** The part of the gain that no price can change any more. */
  get bookedGain(): string {
    return bookedGains(this.rowsOnShow);
  }

  /** The part that still moves. */
  get openGain(): string {
    return fixedDecimals(numberOf(this.dblSumMTM) - numberOf(this.bookedGain), 2);
  }

  get arrSegment(): string[] {
    return filterEntries(
      this.rows.filter((row) => row.GroupedSegment !== ''),
      (row) => row.GroupedSegment,
    );
  }

  get arrProductType(): string[] {
    const ofGroup = this.rows.filter((row) => row.GroupedSegment === this.SelSegment);
    return filterEntries(ofGroup, (row) => row.Product_Type);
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
    this.rearrange();
  }

  protected override arrange(rows: NetPositionRow[]): NetPositionRow[] {
    // What a filter was chosen for may be gone after a trade.
    if (!this.arrSegment.includes(this.SelSegment)) this.SelSegment = this.SelProductType = all;
    if (!this.arrProductType.includes(this.SelProductType)) this.SelProductType = all;
    const bySymbol = sortedBy(rows, ({ ScriptName }) => ScriptName.Symbol, ascending);
    const passing = bySymbol.filter(
      ({ ScriptName, GroupedSegment, Product_Type }) =>
        ScriptName.Symbol.includes(this.SelSymbol) &&
        passes(this.SelSegment, GroupedSegment) &&
        passes(this.SelProductType, Product_Type),
    );
    this.byScrip.clear();
    for (const row of passing) {
      const { ScripDet } = row.ScriptName;
      (this.byScrip.get(ScripDet) ?? this.byScrip.set(ScripDet, [])).push(row);
    }
    // The token of a contract that has expired may be another's now.
    const traded = passing.filter(({ ScriptName }) => !hasExpired(ScriptName));
    this.prices.follow(traded.map(({ ScriptName }) => ScriptName.ScripDet));
    return passing;
  }

  /** A closed position has its gain at once, whatever the price. */
  protected withFirstPrices(rows: NetPositionRow[]): NetPositionRow[] {
    for (const row of rows) {
      if (numberOf(row.LTP) || row.Net_Qty === 0) applyPrice(row, row.LTP);
    }
    return rows;
  }

  HandleMultiTouchResp({ LTP }: fn_MultiTouchLineResponse, scrip: ScripId): void {
    this.byScrip.get(scrip)?.forEach((row) => applyPrice(row, LTP));
  }

  override release(): void {
    super.release();
    this.prices.release();
  }
}

logFailures(PositionList, 'tr_rpt_NetPosition');
