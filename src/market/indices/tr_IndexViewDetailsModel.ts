/*
 * Shows an index with its live value next to the scrips it consists of, and counts these by trend.
 * Opening an index sets its value row, follows its price, empties the list and then loads the
 * constituents. Prices take two ways: the index's own comes through valuePrices, those of the rows
 * through the inherited take. The counts follow both a change of the list, in show, and a change
 * of a row's trend, in take. The choice of indices is loaded apart from the constituents.
 */
import { markRaw } from 'vue';
import { LivePrices } from '@/channel/LivePrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import {
  C_V_TAG_MAPPEDMKTSEGID,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_SYMBOL,
  C_V_TAG_USERPRODUCT,
} from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { ascending, descending, sortedBy } from '@/core/lists/sortedBy';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { drawNextFrame } from '../priceList/drawing';
import type { fn_MWData } from '../priceList/fn_MWData';
import { PriceList } from '../priceList/PriceList';
import type { SortOrder } from '../priceList/sorting';
import { sortOfIndices } from '../priceList/storedSort';
import { isSegmentShown } from '../shownSegments';
import { constituentsOf } from './constituents';
import { fn_IndexDetails, takeIndexValue } from './fn_IndexDetails';
import { type IndexHandOver, handOverOf } from './openIndex';
import { indexScrip, recordsOf } from './readIndices';

/** How many constituents stand above their previous close, below it, and at it. */
const noCounts = () => ({ mwgridbuy: 0, mwgridsell: 0, mwgridnochg: 0 });
type Trend = keyof ReturnType<typeof noCounts>;
/**
 * The cast holds only as long as each row's trend is one of the three keys of noCounts; with
 * another one the counting would give NaN.
 */
const trendOf = (row: fn_MWData) => row.PercChngDataTrend as Trend;

const changeOf = (row: fn_MWData) => numberOf(row.NetChangeInRs);

/** One index with its value, and the scrips that it is made of. */
export class tr_IndexViewDetailsModel extends PriceList {
  /** The index on show. Another one is another record: what was asked for the first is not for it. */
  index: IndexHandOver | null = null;
  value: fn_IndexDetails | null = null;
  /** The indices to choose from. */
  IndicesResults: fn_Scrip[] = [];
  /**
   * Their sum is the number of rows on show: show counts afresh, and take moves one row from one
   * count to another.
   */
  counts = noCounts();
  /**
   * Has a subscription of its own, since the index is not one of the rows in the list.
   */
  private valuePrices = new LivePrices((price) => this.takeValue(price));

  constructor() {
    super('MTLREQ');
  }

  Activate(index: IndexHandOver | undefined): void {
    this.Subscribe();
    // An empty list is also what a failed load leaves, so the next Activate tries again.
    if (this.IndicesResults.length === 0) void this.loadIndices();
    if (index) this.open(index);
  }

  override Deactivate(): void {
    super.Deactivate();
    this.valuePrices.release();
  }

  override DestroyView(): void {
    this.Deactivate();
    this.questions.drop();
  }

  /** Shows another index. Nothing of the one before stays. */
  OnIndexChange(scrip: fn_Scrip): void {
    if (scrip.Symbol !== this.index?.IndexName) this.open(handOverOf(scrip));
  }

  /**
   * The order matters. The index is set first because the reload reads it, and the list is emptied
   * before the reload so that the answer is shown as a new list, not as a refresh of the old one.
   */
  private open(index: IndexHandOver): void {
    this.index = index;
    const { IndexName, Token, SegmentId, CMOTGroup, CMOTIndexCode } = index;
    const scrip = indexScrip([IndexName, String(Token), String(SegmentId), CMOTGroup, CMOTIndexCode]);
    // Vue doesn't track a raw object, so a change of this row has to be drawn by hand, as
    // takeValue does.
    this.value = markRaw(new fn_IndexDetails(scrip));
    this.valuePrices.follow([scrip.ScripDet]);
    this.show([]);
    this.reload();
  }

  private takeValue(price: fn_MultiTouchLineResponse): void {
    if (!this.value) return;
    takeIndexValue(this.value, price);
    drawNextFrame(this.value);
  }

  private async loadIndices(): Promise<void> {
    const fields: Field[] = [
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      [C_V_TAG_MAPPEDMKTSEGID, 1],
      [C_V_TAG_SYMBOL, ''],
      [C_V_TAG_USERPRODUCT, 'HTML5'],
    ];
    // The question has a name of its own, 'indices', apart from the 'constituents' that open may
    // ask for right after it.
    const terms = { signal: this.questions.newest('indices'), withoutToken: !Global.User.QCToken };
    const answer = await request('trading', 'GetIndexDetails', fields, terms);
    const records = recordsOf(answer?.reply?.ResponseString ?? '');
    // The fields come in another order than indexScrip takes them: '1$26000$NIFTY' becomes NIFTY,
    // 26000, 1. The fourth field is skipped.
    this.IndicesResults = records
      .map(([mapped, token, name, , group, code]) => indexScrip([name, token, mapped, group, code]))
      .filter(({ ScripDet }) => isSegmentShown(ScripDet.MktSegId));
  }

  reload(): void {
    void this.GetIndexConstituents();
  }

  private async GetIndexConstituents(): Promise<void> {
    if (!this.index) return;
    const signal = this.questions.newest('constituents');
    this.state = 'loading';
    const scrips = await constituentsOf(this.index, signal);
    // Another index may have been opened during the wait; its rows must not be replaced by these,
    // nor its state changed.
    if (signal.aborted) return;
    // An empty array passes this check: an index without constituents is no failure.
    if (!scrips) {
      this.state = 'failed';
      return;
    }
    // Rows are still there only after a reload of the same index, since open empties the list.
    // Their order then stays.
    if (this.MWScripList.length > 0) return this.showAgain(scrips, true);
    this.showLoaded(scrips);
    const sort = sortOfIndices.read();
    // Calls the inherited method, because the override would store again what has just been read.
    if (sort) super.sortBy(sort);
  }

  protected override show(rows: readonly fn_MWData[]): void {
    super.show(rows);
    const counts = noCounts();
    for (const row of rows) counts[trendOf(row)]++;
    this.counts = counts;
  }

  protected override take(row: fn_MWData, price: fn_MultiTouchLineResponse): void {
    // Must be read before super.take, which puts the price into the row and so may change its
    // trend. If the first of three unchanged rows rises, the counts go from 0, 0, 3 to 1, 0, 2.
    const before = trendOf(row);
    super.take(row, price);
    const now = trendOf(row);
    if (now === before) return;
    this.counts[before]--;
    this.counts[now]++;
  }

  /** Brings the scrips that rose, fell or stand still to the top; the others follow. */
  showFirst(trend: Trend): void {
    // With no such scrip there is nothing to bring up, and the list keeps its order and its
    // sorting.
    if (this.counts[trend] === 0) return;
    // Falling scrips are sorted ascending so that the greatest loss leads; for the other trends
    // the greatest gain leads. The split below keeps this order within both parts.
    const rows = sortedBy(this.MWScripList, changeOf, trend === 'mwgridsell' ? ascending : descending);
    const [first, others] = [true, false].map((isFirst) =>
      rows.filter((row) => (trendOf(row) === trend) === isFirst),
    );
    this.show([...first!, ...others!]);
    // The rows no longer stand in the order of a chosen sorting, so none may be given as the
    // current one.
    this.sorted = undefined;
  }

  /**
   * The choice is stored for all indices: the next one that is opened reads it after loading.
   */
  override sortBy(chosen: SortOrder): void {
    super.sortBy(chosen);
    sortOfIndices.store(chosen);
  }
}

logFailures(tr_IndexViewDetailsModel, 'tr_IndexViewDetails');
