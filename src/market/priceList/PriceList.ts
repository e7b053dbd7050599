import { markRaw } from 'vue';
import type { AlertResponse } from '@/alerts/Alerts';
import { LivePrices } from '@/channel/LivePrices';
import type { PriceTopic } from '@/channel/priceRequests';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { type ScripId, ScripMap } from '@/channel/ScripMap';
import { inKeptPlaces } from '@/core/lists/inKeptPlaces';
import { ascending, descending } from '@/core/lists/sortedBy';
import { configuredMilliseconds } from '@/core/configuredTimes';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { dayMark } from '@/core/newDay';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { whenBack } from '@/core/whenBack';
import { hasExpired } from '@/trading/hasExpired';
import type { DeviceList, Learnt } from '../deviceLists/DeviceList';
import { loadScrips, shownScrips } from '../deviceLists/loadScrips';
import { colourByAlerts } from './alertColour';
import { drawNextFrame } from './drawing';
import { fn_MWData } from './fn_MWData';
import { listOrder, type SortOrder, sortRows } from './sorting';
import { takePrice } from './takePrice';

/** First prices come in crowds, and the rows need not move for each of them. */
const firstPricesCome = 100;

/** A token may have gone from a contract that has expired to another one. */
const isSameContract = (one: fn_Scrip, other: fn_Scrip): boolean => one.ExpiryDate === other.ExpiryDate;

/**
 * What all lists of scrips with live prices do: while a list is on show it follows the prices of its rows, and
 * only of them, shows each change, the colours of price alerts, and sorts.
 */
export abstract class PriceList<Row extends fn_MWData = fn_MWData> extends ScreenModel {
  /** The list is on show. */
  IsActivated = false;
  /** Of the scrips: whether they are on their way, there, or could not be had. */
  state: 'loading' | 'ready' | 'failed' = 'loading';
  /** The rows, from top to bottom. */
  MWScripList: readonly Row[] = markRaw([]);
  /** By which column the rows were put in order, and which way; nothing while they stand in the list's own. */
  sorted: SortOrder | undefined;
  /** Rows come, go and change places without the client's doing. */
  readonly movesItself: boolean = false;
  private rowsByScrip = markRaw(new ScripMap<Row>());
  private prices: LivePrices;
  private ArrSubTokens: string[] = [];
  private stopWaiting?: () => void;
  private bandTimer: ReturnType<typeof setTimeout> | undefined;
  private sortTimer: ReturnType<typeof setTimeout> | undefined;
  protected questions = new Questions();
  /** The `dayMark` of when the scrips were asked for. */
  private day = dayMark();

  constructor(topic: PriceTopic, knownToVendor = true) {
    super();
    const take = (price: fn_MultiTouchLineResponse, scrip: ScripId) => this.ReceiveMWResponse(price, scrip);
    this.prices = new LivePrices(take, topic, knownToVendor);
  }

  /** What there is to see. Rows stay on show while they are loaded again. */
  get shownState(): 'loading' | 'failed' | 'empty' | 'filled' {
    if (this.MWScripList.length > 0) return 'filled';
    return this.state === 'ready' ? 'empty' : this.state;
  }

  /** The keys of the rows, from top to bottom. */
  get ScripKey(): fn_ScripKey[] {
    return this.MWScripList.map((row) => row.ScripDetail.ScripDet);
  }

  /** The same in the list's own order: a sort is only another way to look at them. */
  protected get ownKeys(): fn_ScripKey[] {
    const rows = this.sorted ? sortRows(this.MWScripList, listOrder.column, ascending) : this.MWScripList;
    return rows.map((row) => row.ScripDetail.ScripDet);
  }

  /** Makes these the rows. A list shows a scrip once. */
  protected show(rows: readonly Row[]): void {
    const byScrip = new ScripMap<Row>();
    for (const row of rows) {
      const { ScripDet } = row.ScripDetail;
      if (!byScrip.has(ScripDet)) byScrip.set(ScripDet, row);
    }
    this.MWScripList = markRaw(byScrip.values());
    this.rowsByScrip = markRaw(byScrip);
    this.followPrices();
  }

  /** Of a contract that has expired there are none: they would be those of whatever has its token now. */
  private followPrices(): void {
    if (!this.IsActivated) return;
    const traded = this.MWScripList.filter(({ ScripDetail }) => !hasExpired(ScripDetail));
    this.prices.follow(traded.map(({ ScripDetail }) => ScripDetail.ScripDet));
  }

  /** These are the list's scrips now, in its own order. */
  protected showLoaded(scrips: readonly fn_Scrip[]): void {
    this.state = 'ready';
    const rows = new Set(this.rowsFor(scrips));
    // What is new is asked for only after what is gone was released: it may bear the same token.
    this.show(this.MWScripList.filter((row) => rows.has(row)));
    this.show([...rows]);
    this.keepOrder();
  }

  /** The same for a list that is on show already. Where the client has given its rows an order, they stand in it. */
  protected showAgain(scrips: readonly fn_Scrip[], hasOrder = this.sorted !== undefined): void {
    const { MWScripList: before, sorted } = this;
    this.showLoaded(scrips);
    if (!hasOrder) return;
    if (sorted) this.sortRowsBy(sorted);
    this.show(inKeptPlaces(this.MWScripList, before));
  }

  /** Shows a list that this device keeps. What is on show already is not asked for again. */
  protected async showDeviceList<Entry extends Learnt>(
    list: DeviceList<Entry>,
    inOrder = (scrips: fn_Scrip[]) => scrips,
  ): Promise<void> {
    if (this.state === 'ready' && this.shows(shownScrips(list))) return;
    const signal = this.questions.newest();
    this.state = 'loading';
    const scrips = await loadScrips(list, signal);
    if (signal.aborted) return;
    if (scrips) this.showAgain(inOrder(scrips));
    else this.state = 'failed';
  }

  /** The order on show becomes the list's own. */
  protected keepOrder(): void {
    this.MWScripList.forEach((row, index) => (row.place = index));
    this.sorted = undefined;
  }

  /** Rows for scrips; one that is on show already keeps its row, and with it its prices. */
  protected rowsFor(scrips: readonly fn_Scrip[]): Row[] {
    return scrips.map((scrip) => {
      const row = this.knownRow(scrip) ?? this.newRow(scrip);
      colourByAlerts(row);
      return row;
    });
  }

  protected knownRow(scrip: fn_Scrip): Row | undefined {
    const row = this.rowOf(scrip.ScripDet);
    return row && isSameContract(row.ScripDetail, scrip) ? row : undefined;
  }

  protected newRow(scrip: fn_Scrip): Row {
    return new fn_MWData(scrip) as Row;
  }

  protected rowOf(scrip: ScripId): Row | undefined {
    return this.rowsByScrip.get(scrip);
  }

  /** The rows are these scrips, in whatever order. */
  protected shows(scrips: readonly ScripId[]): boolean {
    return scrips.length === this.MWScripList.length && scrips.every((scrip) => this.rowOf(scrip));
  }

  /** Loads the scrips, or what has changed of them. */
  abstract reload(): void;

  /** Scrips of an earlier day count as not loaded, and stay on show until those of today are there. */
  private beginDay(): void {
    if (this.day !== dayMark()) this.state = 'loading';
    this.day = dayMark();
  }

  Subscribe(): void {
    this.IsActivated = true;
    this.beginDay();
    if (this.ArrSubTokens.length === 0) {
      this.ArrSubTokens = [
        Global.pubsub.subscribe('ALERTRES', (_topic, alert) => this.fn_ShowAlerts(alert)),
        Global.pubsub.subscribe('NewDay', () => {
          this.beginDay();
          this.followPrices();
          this.reload();
        }),
      ];
      this.stopWaiting = whenBack(() => {
        if (this.state === 'failed') this.reload();
      });
    }
    // Alerts may have been set or have triggered meanwhile.
    this.MWScripList.forEach(colourByAlerts);
    this.followPrices();
  }

  Unsubscribe(): void {
    this.IsActivated = false;
    this.ArrSubTokens.forEach((token) => Global.pubsub.unsubscribe(token));
    this.ArrSubTokens = [];
    this.stopWaiting?.();
    this.prices.release();
  }

  Deactivate(): void {
    this.Unsubscribe();
  }

  /** Nothing stays of what was on show. */
  DestroyView(): void {
    this.Deactivate();
    this.questions.drop();
    this.state = 'loading';
    this.sorted = undefined;
    this.show([]);
  }

  ReceiveMWResponse(price: fn_MultiTouchLineResponse, scrip: ScripId): void {
    const row = this.rowOf(scrip);
    if (!row) return;
    const isFirst = row.PercNetChangeRaw === '';
    this.take(row, price);
    drawNextFrame(row);
    if (isFirst && this.sorted) this.sortTimer ??= setTimeout(() => this.sortAgain(), firstPricesCome);
  }

  protected take(row: Row, price: fn_MultiTouchLineResponse): void {
    takePrice(row, price);
  }

  /** A row finds its place in a list that is sorted by price once its price has come, however late. */
  private sortAgain(): void {
    this.sortTimer = undefined;
    if (this.sorted) this.sortRowsBy(this.sorted);
  }

  fn_ShowAlerts({ ScripDet, AlertColor }: AlertResponse): void {
    const row = ScripDet && this.rowOf(ScripDet);
    if (row && AlertColor) row.AlertColor = AlertColor;
  }

  /** Columns: 1 symbol, 2 last price, 3 percentage change; 0 stands for the list's own order. */
  SortColumnAsc(column: number): void {
    this.show(sortRows(this.MWScripList, column, ascending));
  }

  SortColumnDesc(column: number): void {
    this.show(sortRows(this.MWScripList, column, descending));
  }

  sortBy(chosen: SortOrder): void {
    this.sortRowsBy(chosen);
  }

  protected sortRowsBy(chosen: SortOrder): void {
    if (chosen.order === 'ASC') this.SortColumnAsc(chosen.column);
    else this.SortColumnDesc(chosen.column);
    this.sorted = chosen.column === listOrder.column ? undefined : chosen;
  }

  /** Ascending at first, then descending, then as the list has its scrips. */
  ClickOnHeader(column: number): void {
    const order = this.sorted?.column === column ? this.sorted.order : undefined;
    this.sortBy(order === 'DESC' ? listOrder : { column, order: order ? 'DESC' : 'ASC' });
  }

  /** Opens the band of a row and closes any other; a second tap closes it. Without a row, all are closed. */
  hideShowButton(row?: fn_MWData): void {
    clearTimeout(this.bandTimer);
    const opens = row?.Visible === false;
    for (const other of this.MWScripList) other.Visible = false;
    if (!opens) return;
    row.Visible = true;
    const closesAfter = configuredMilliseconds('EMBR_ACTION_BAND_TIMER', 0);
    if (closesAfter > 0) this.bandTimer = setTimeout(() => (row.Visible = false), closesAfter);
  }
}
