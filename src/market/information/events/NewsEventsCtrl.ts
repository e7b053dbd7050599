/*
 * Holds one list for each tab and lets the chosen tab decide which of them works. Entering the
 * screen or changing the tab starts that list, and leaving releases it. All calls go through the
 * list getter, so they reach whichever list the tab names at that moment.
 */
import type { Dictionary } from '@/core/Global';
import { TitledScreen } from '@/core/TitledScreen';
import type { InformationList } from '../InformationList';
import { type EventTab, eventTabs } from './eventTabs';
import { fn_BoardMeetingsViewModel } from './fn_BoardMeetingsViewModel';
import { fn_BookCloserViewModel } from './fn_BookCloserViewModel';
import { fn_CACalenderViewModel } from './fn_CACalenderViewModel';
import { fn_ChangeOfNameViewModel } from './fn_ChangeOfNameViewModel';
import { fn_DailyAnnouncementViewModel } from './fn_DailyAnnouncementViewModel';
import { fn_DelistedSharesViewModel } from './fn_DelistedSharesViewModel';
import { fn_ForthcomingResultsViewModel } from './fn_ForthcomingResultsViewModel';
import { fn_MergerDemergerViewModel } from './fn_MergerDemergerViewModel';
import { fn_SectorNewsViewModel } from './fn_SectorNewsViewModel';

/** What companies do and what is said of them, a list a tab. */
export class NewsEventsCtrl extends TitledScreen {
  protected readonly menuId = '1201';
  protected readonly ownTitle = 'News & Events Band';

  readonly tabs = eventTabs();
  /**
   * The check with satisfies demands a list for each tab but keeps the exact types, without which
   * ViewNewsDetails could not be called on sectorNews.
   */
  readonly lists = {
    announcements: new fn_DailyAnnouncementViewModel(),
    sectorNews: new fn_SectorNewsViewModel(),
    results: new fn_ForthcomingResultsViewModel(),
    actions: new fn_CACalenderViewModel(),
    meetings: new fn_BoardMeetingsViewModel(),
    mergers: new fn_MergerDemergerViewModel(),
    closures: new fn_BookCloserViewModel(),
    delisted: new fn_DelistedSharesViewModel(),
    names: new fn_ChangeOfNameViewModel(),
  } satisfies Record<EventTab, InformationList>;
  /**
   * Undefined when eventTabs gives no tabs; entering then loads nothing.
   */
  tab: EventTab | undefined = this.tabs[0]?.id;

  get list(): InformationList {
    // The fallback only spares callers such as leaving a missing list when there is no tab.
    return this.lists[this.tab ?? 'announcements'];
  }

  override entering(): void {
    super.entering();
    if (this.tab) void this.list.enter();
  }

  leaving(): void {
    this.list.release();
  }

  /** A headline's story is asked for when it opens. */
  ViewDetails(row: Dictionary): void {
    if (this.tab === 'sectorNews') this.lists.sectorNews.ViewNewsDetails(row);
    else this.list.details.toggle(row);
  }

  onSlideMove(tab: EventTab): void {
    // Has to come before the tab changes: afterwards the getter gives the new list, and the old
    // one would not be released.
    this.list.release();
    this.tab = tab;
    void this.list.enter();
  }
}
