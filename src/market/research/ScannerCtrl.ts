/*
 * Runs the scanner screen: the user picks a tab, an exchange and filters, and opens one scan from
 * the list that fits them. Entering refreshes the exchanges, then loads the scans and the indices
 * side by side. The lists on show are getters over that data and the current choices, so they
 * follow a login or a change of filter by themselves. Each change of filter goes through
 * scanAgain, which replaces the open ScanResults by a new one. Leaving releases the results but
 * keeps them, and the next visit refreshes them.
 */
import { Questions } from '@/core/Questions';
import type { ModalDialog } from '@/core/services/dialogs';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type ListedSegment, listedSegments } from '../movers/listedSegments';
import {
  all,
  contractKinds,
  exchangeEntries,
  isListed,
  months,
  type ScannerExchangeEntry,
  scansKind,
  type ScanTab,
  scanTabs,
} from './scanChoices';
import { type IndexSectorRecord, loadIndices, loadScanners, type ScannerRecord } from './scannerService';
import { type ScanColumn, ScanResults } from './ScanResults';

/** The broker's scans of the market. One is open at a time, with live prices and what can be done with its scrips. */
export class ScannerCtrl extends TitledScreen {
  protected readonly menuId = '1009';
  protected readonly ownTitle = 'Scanners';
  state: 'loading' | 'ready' | 'failed' = 'loading';
  tab: ScanTab | undefined;
  SelectedExchange: ScannerExchangeEntry | undefined;
  SelectedIndex = all;
  contractKind = all;
  month = months[0]!.id;
  /** Of the open scan. */
  results: ScanResults | undefined;
  private exchanges: ListedSegment[] = [];
  private scanners: ScannerRecord[] = [];
  private indices: IndexSectorRecord[] = [];
  /** The way of each column's last sorting, which its next tap turns. */
  private orders: Record<ScanColumn, 'ASC' | 'DESC'> = { Symbol: 'ASC', LTP: 'ASC', Change: 'ASC' };
  private expanded: ModalDialog | undefined;
  private questions = new Questions();

  override entering(): void {
    super.entering();
    this.exchanges = listedSegments();
    // Who has logged in since, or out, may see other exchanges.
    const chosen = this.SelectedExchange?.Name;
    // ExchangeList is worked out from the exchanges just read, so they must be set first. On a
    // first visit nothing is chosen, no name matches, and the first tab opens.
    if (!this.ExchangeList.some(({ Name }) => Name === chosen)) this.openFirstTab();
    // The login decides which scans are listed, so an open one may have dropped out since the last
    // visit.
    if (this.results && !this.ScannerList.includes(this.results.scanner)) this.closeScan();
    void this.results?.doRefresh();
    void this.load();
  }

  leaving(): void {
    this.questions.drop();
    this.results?.release();
    this.HideModelExpandView();
  }

  async load(): Promise<void> {
    const signal = this.questions.newest('scanners');
    if (this.scanners.length === 0) this.state = 'loading';
    void this.loadIndices();
    const scanners = await loadScanners(signal);
    // An aborted question must not touch the state, which by now may belong to a newer one or to a
    // screen that was left.
    if (signal.aborted) return;
    // A failure empties the list, so the next load shows 'loading' again; a reload over a filled
    // list leaves it on show.
    this.scanners = scanners ?? [];
    this.state = scanners ? 'ready' : 'failed';
  }

  private async loadIndices(): Promise<void> {
    const signal = this.questions.newest('indices');
    const indices = await loadIndices(this.SelectedExchange?.segment.MappedMarketSegmentId ?? 0, signal);
    // An empty answer keeps the indices already held.
    if (signal.aborted || indices.length === 0) return;
    const hadNone = this.indices.length === 0;
    this.indices = indices;
    const { Name, flagIndexSector = '0' } = this.SelectedExchange ?? {};
    // The exchange was chosen while its indices were unknown, so SelectedIndex fell back to `all`.
    // Choosing it again takes the first real index and repeats an open scan. The indices must be
    // stored before this, or OnExchangeChangeData would ask for them once more.
    if (hadNone && Name && flagIndexSector !== '0') this.OnExchangeChangeData(Name);
  }

  get tabs(): typeof scanTabs {
    return scanTabs.filter(({ id }) => exchangeEntries(id, this.exchanges).length > 0);
  }

  get ExchangeList(): ScannerExchangeEntry[] {
    return this.tab ? exchangeEntries(this.tab, this.exchanges) : [];
  }

  /** The indices or sectors of the chosen exchange, where the client wants one of them. */
  get IndexList(): string[] {
    const { flagIndexSector = '0', segment } = this.SelectedExchange ?? {};
    const own = this.indices.filter(
      ({ nExchange, nFlag }) => nFlag === flagIndexSector && nExchange === segment?.ExchName,
    );
    // The list is never empty, and the callers that take its first entry rely on that.
    return own.length > 0 ? own.map(({ nIndex }) => nIndex) : [all];
  }

  get ScannerList(): ScannerRecord[] {
    const { tab } = this;
    if (!tab) return [];
    const isClient = ViewGlobal.RootScope.IsLoggedIn === true;
    return this.scanners.filter(
      (scanner) =>
        isListed(scanner, tab, isClient) && (!this.hasContracts || scansKind(scanner, this.contractKind)),
    );
  }

  get hasContracts(): boolean {
    return this.tab !== 'equity';
  }

  private openFirstTab(): void {
    const segments = this.exchanges.map(({ MarketSegmentId }) => MarketSegmentId);
    // The order of the exchanges decides, not that of the tabs. If the first segment belongs to no
    // tab and the second to equity, equity opens; if none belongs to any, no tab is chosen.
    const first = segments.flatMap((id) => scanTabs.find((tab) => tab.segments.includes(id)) ?? [])[0];
    this.onSlideMove(first?.id);
  }

  /** Another tab begins with its first choices, and with no scan open. */
  onSlideMove(tab: ScanTab | undefined): void {
    this.closeScan();
    this.tab = tab;
    // The order counts: ExchangeList depends on the tab set above, and IndexList on the exchange
    // set here.
    this.SelectedExchange = this.ExchangeList[0];
    this.SelectedIndex = this.IndexList[0]!;
    this.contractKind = contractKinds[0]!.id;
    this.month = months[0]!.id;
  }

  OnExchangeChangeData(name: string): void {
    this.SelectedExchange = this.ExchangeList.find(({ Name }) => Name === name);
    this.SelectedIndex = this.IndexList[0]!;
    if (this.indices.length === 0) void this.loadIndices();
    this.scanAgain();
  }

  OnIndexSectorChangeData(index: string): void {
    this.SelectedIndex = index;
    this.scanAgain();
  }

  OnFutOptChangeData(kind: string): void {
    this.contractKind = kind;
    this.scanAgain();
  }

  OnExpiryChangeData(month: string): void {
    this.month = month;
    this.scanAgain();
  }

  /** Opens a scan and closes any other; a second tap closes it. */
  ToggleAccordian(scanner: ScannerRecord): void {
    // Must be worked out before closeScan clears the results, or a second tap would open the scan
    // again.
    const opens = this.results?.scanner !== scanner;
    this.closeScan();
    if (opens) this.scan(scanner);
  }

  /** The open scan with other filters, if it knows these. */
  private scanAgain(): void {
    // Scan and sorting are taken out before closing, so that the new results keep the order the
    // user chose.
    const { scanner, sorted } = this.results ?? {};
    this.closeScan();
    // Another kind of contract may take the scan off the list; it then stays closed.
    if (scanner && this.ScannerList.includes(scanner)) this.scan(scanner, sorted);
  }

  private closeScan(): void {
    this.results?.release();
    this.results = undefined;
  }

  private scan(scanner: ScannerRecord, sorted?: ScanResults['sorted']): void {
    if (!this.SelectedExchange) return;
    // An equity scan is sent with its index alone, others with index, kind and month in that
    // order.
    const contracts = this.hasContracts ? [this.contractKind, this.month] : [];
    const { segment } = this.SelectedExchange;
    this.results = new ScanResults(scanner, segment, [this.SelectedIndex, ...contracts]);
    // Set before the refresh, so that the first rows already arrive sorted.
    this.results.sorted = sorted;
    void this.results.doRefresh();
  }

  setSortProperty(column: ScanColumn): void {
    // Each column starts at 'ASC' and is turned before use, so its first tap sorts 'DESC' and its
    // second 'ASC'. The way outlives the scan: opening another does not reset it.
    this.orders[column] = this.orders[column] === 'ASC' ? 'DESC' : 'ASC';
    this.results?.sortBy(column, this.orders[column]);
  }

  /** Shows what the open scan has found at full height. */
  openModelExpandView(): void {
    // The dialog is made once and reused until HideModelExpandView removes it; the one after that
    // is made anew.
    this.expanded ??= ViewGlobal.ModalDialog.fromTemplateUrl('ScannerExpandView', { scope: this });
    this.expanded.show();
  }

  HideModelExpandView(): void {
    this.expanded?.remove();
    this.expanded = undefined;
  }
}
