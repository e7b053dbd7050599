import { markRaw } from 'vue';
import { configuredMilliseconds } from '@/core/configuredTimes';
import { OpenRow } from '@/core/lists/OpenRow';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { findRecords } from '@/trading/contracts/findRecords';
import type { FoundScrip } from '@/trading/contracts/FoundScrip';
import { ContractDetails } from './ContractDetails';
import { groupFirst, type Market, offeredMarkets, offeredSegments, type SegmentGroup } from './searchFilters';

const lookUpScreen = 2;

/** The contracts of one symbol in one segment, in the order in which they were found. */
export interface ScripResultGroup {
  scripObj: FoundScrip;
  Items: FoundScrip[];
}

/** Finds scrips as their names are typed, and shows them as a list or by symbol. */
export class fn_LookupViewModel extends ScreenModel {
  readonly SegmentList = offeredSegments();
  _Selected_Segment: SegmentGroup | undefined = this.SegmentList[0];
  _Selected_Market: Market = offeredMarkets(this._Selected_Segment)[0] ?? 'CASH';
  symbol = '';
  /** The result whose actions are open, or the symbol whose contracts are. */
  shownResult = new OpenRow<FoundScrip>();
  private search = new SearchAsTyped(findRecords(lookUpScreen));
  private details: ContractDetails | undefined;
  private bandTimer: ReturnType<typeof setTimeout> | undefined;

  get MarketList(): Market[] {
    return offeredMarkets(this._Selected_Segment);
  }

  /** Another segment may not have the market on show. */
  SelectionChange(segment: SegmentGroup): void {
    this._Selected_Segment = segment;
    if (!this.MarketList.includes(this._Selected_Market)) {
      this._Selected_Market = this.MarketList[0] ?? 'CASH';
    }
  }

  get scripObjectList(): readonly FoundScrip[] {
    return markRaw(groupFirst(this.search.found, this._Selected_Segment));
  }

  /** The contracts of one symbol and segment stand together, wherever they were found. */
  get scripObjectAggregateList(): readonly ScripResultGroup[] {
    const groups = new Map<string, ScripResultGroup>();
    for (const found of this.scripObjectList) {
      const group = groups.get(found.family);
      if (group) group.Items.push(found);
      else groups.set(found.family, markRaw({ scripObj: found, Items: [found] }));
    }
    return markRaw([...groups.values()]);
  }

  get state(): SearchAsTyped<FoundScrip>['state'] {
    return this.search.state;
  }

  GetSymbolForSearchText(): void {
    this.shownResult.close();
    this.search.type(this.symbol);
  }

  /** Actions close by themselves after the time that the broker sets; the contracts of a symbol stay open. */
  hideShowButton(found: FoundScrip): void {
    clearTimeout(this.bandTimer);
    this.shownResult.toggle(found);
    const hasActions = this._Selected_Market === 'CASH' || found.kind === 'share';
    const closesAfter = configuredMilliseconds('EMBR_ACTION_BAND_TIMER', 0);
    if (hasActions && closesAfter > 0) {
      this.bandTimer = setTimeout(() => this.shownResult.close(), closesAfter);
    }
  }

  /** Opens a contract, from which the others of its symbol can be reached. */
  ShowFutOptionDetails(contract: FoundScrip, family: readonly FoundScrip[]): void {
    this.details = new ContractDetails(contract, family);
    this.details.open();
  }

  DestroyView(): void {
    clearTimeout(this.bandTimer);
    this.details?.closeModal();
    this.search.clear();
  }
}

logFailures(fn_LookupViewModel, 'tr_SymbolLookup');
