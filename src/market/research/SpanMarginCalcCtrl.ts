/*
 * Lets the user search for a future or an option and shows the margin for the contract chosen.
 * Typed text goes to the search, and `found` narrows its results to the current market and
 * arranges them for the segment. Picking a contract opens a popup, and confirming there builds an
 * fn_SpanMarginModel that fetches the figures. That model is destroyed whenever it is replaced,
 * the search goes on or the screen is left.
 */
import { markRaw } from 'vue';
import { C_V_SPANMARGINCAL_PAGENO } from '@/core/constants';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { TitledScreen } from '@/core/TitledScreen';
import { findRecords } from '@/trading/contracts/findRecords';
import type { FoundScrip } from '@/trading/contracts/FoundScrip';
import {
  groupFirst,
  type Market,
  offeredMarkets,
  offeredSegments,
  type SegmentGroup,
} from '../lookUp/searchFilters';
import { fn_SpanMarginModel } from './fn_SpanMarginModel';

/**
 * A market without an entry here is not offered at all, because marketsOf filters by this table.
 */
const kinds: Partial<Record<Market, FoundScrip['kind']>> = { FUTURE: 'future', OPTION: 'option' };

/** What the broker wants as margin for one contract, which is searched first. */
export class SpanMarginCalcCtrl extends TitledScreen {
  protected readonly menuId = '1093';
  protected readonly ownTitle = 'Span Margin';
  SegmentList = offeredSegments();
  segment: SegmentGroup | undefined;
  market: Market = 'FUTURE';
  search = new SearchAsTyped(findRecords(C_V_SPANMARGINCAL_PAGENO));
  /** The contract that the popup asks about. */
  chosen: FoundScrip | undefined;
  SpanMarginData: fn_SpanMarginModel | undefined;
  private popup = new ScreenPopup('SpanMarginSymbolLookUpPopup');

  override entering(): void {
    super.entering();
    this.SegmentList = offeredSegments();
    // Segments with neither futures nor options are passed over; if there are no others, none is
    // chosen.
    this.segment = this.SegmentList.find((group) => marketsOf(group).length > 0);
    this.market = 'FUTURE';
    this.search.clear();
  }

  leaving(): void {
    this.closeModal();
    this.search.clear();
    this.ResetView();
  }

  get MarketList(): Market[] {
    return marketsOf(this.segment);
  }

  SelectionChangeSpan(segment: SegmentGroup): void {
    this.segment = segment;
    this.market = 'FUTURE';
    // The empty text clears what was typed for the old segment and puts its figures away.
    this.SymbolSearch('');
  }

  /** Searching on puts the figures away. */
  SymbolSearch(text: string): void {
    this.ResetView();
    this.search.type(text);
  }

  get found(): readonly FoundScrip[] {
    const ofMarket = this.search.found.filter(({ kind }) => kind === kinds[this.market]);
    // markRaw keeps Vue from wrapping the list and its contracts in reactive proxies.
    return markRaw(groupFirst(ofMarket, this.segment));
  }

  ShowFutOptionDetails(contract: FoundScrip): void {
    this.chosen = markRaw(contract);
    this.popup.open(this);
  }

  closeModal(): void {
    this.popup.close();
  }

  CalculateSpanMargin(): void {
    this.closeModal();
    // The popup closes in either case, but without a contract the figures on show stay.
    if (!this.chosen) return;
    // The old model must be ended here, since the next line drops the last reference this screen
    // has to it.
    this.SpanMarginData?.DestroyView();
    this.SpanMarginData = new fn_SpanMarginModel(this.chosen.scrip);
    void this.SpanMarginData.GetSpanMargin();
  }

  /** Back to the search, which still shows what it has found. */
  ResetView(): void {
    this.SpanMarginData?.DestroyView();
    this.SpanMarginData = undefined;
  }
}

const marketsOf = (group: SegmentGroup | undefined) =>
  offeredMarkets(group).filter((market) => kinds[market]);
