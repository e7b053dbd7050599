import { markRaw } from 'vue';
import type { ScripId } from '@/channel/ScripMap';
import { C_S_MYSTOCK_PROFILEID, C_S_SYSTEM_PROFILEID } from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { PriceList } from '../priceList/PriceList';
import type { SortOrder } from '../priceList/sorting';
import { isFixedProfile, takeProfileList } from '../watchLists/profiles';
import { loadHoldings, loadProfiles, loadProfileScrips } from '../watchLists/requests';
import { cacheProfile } from '../watchLists/scripCache';
import { hasHoldings, type ProfileContent, readProfileScrips } from '../watchLists/profileReply';
import { isRearranged, readStoredSort, storeSort } from './storedSort';

/** Sets of columns that the server loads a list for. */
const firstColumns = '1';
const usualColumns = '3';

/** Rows need a moment to get the prices by which they are sorted. */
const pricesArrive = 800;

/** The watch lists that a client keeps with the broker, and the one on show. */
export abstract class ProfileScrips extends PriceList {
  /** The lists on offer: the same as those of the session user. */
  ProfileList: ProfileEntry[] = [];
  SelectedProfile: ProfileEntry | null = null;
  /** The list whose scrips the rows are; another may be on its way. */
  protected shownProfileId = '';
  /** Scrips that the client may not see at present; they are saved with the list. */
  protected hidden: ScripId[] = [];
  /** What was asked for last. Its reply is out of date when the list has changed since. */
  private request: { changed: boolean } | undefined;
  private sortTimer: ReturnType<typeof setTimeout> | undefined;

  /** Screens change the lists of the session user in place, so a copy is taken each time. */
  updateProfileList(): void {
    this.ProfileList = [...Global.User.ProfileList];
    const selected = this.SelectedProfile && this.findProfile(this.SelectedProfile.ProfileId);
    if (selected) this.SelectedProfile = selected;
  }

  /** The client may change the list on show. A guest's own list has no profile. */
  get IsShuffle(): boolean {
    return !this.SelectedProfile || !isFixedProfile(this.SelectedProfile);
  }

  /** Rows of another list than the chosen one count as none. */
  override get shownState(): 'loading' | 'failed' | 'empty' | 'filled' {
    const isChosen = this.shownProfileId === (this.SelectedProfile?.ProfileId ?? '');
    return isChosen || this.state === 'ready' ? super.shownState : this.state;
  }

  LoadProfileList(): void {
    if (Global.User.ProfileList.length > 0) return this.openFirstProfile();
    this.state = 'loading';
    loadProfiles(
      (reply) => this.fn_GetProfileListCompleted(reply),
      () => (this.state = 'failed'),
    );
  }

  private fn_GetProfileListCompleted(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus) {
      this.state = 'failed';
      return;
    }
    takeProfileList(reply.ResponseString ?? '');
    this.openFirstProfile();
  }

  /** The client's preferred list; without one the holdings, if there are any, else the default list. */
  private openFirstProfile(): void {
    this.updateProfileList();
    const preferred = Global.User.MarketWatchPerfDetails?.[0]?.nDefaultProfileId;
    const profile = preferred === undefined ? undefined : this.findProfile(preferred);
    if (profile) return this.LoadProfileScrips(profile, firstColumns);
    const holdings = this.findProfile(C_S_MYSTOCK_PROFILEID);
    if (holdings && Global.User.MYSTOCK_EXISTS === '1') {
      Global.Constants.C_S_PREFERENCE_PROFILEID = C_S_MYSTOCK_PROFILEID;
      return this.LoadProfileScrips(holdings, firstColumns, () => this.openDefaultProfile());
    }
    this.openDefaultProfile();
  }

  private openDefaultProfile(): void {
    Global.Constants.C_S_PREFERENCE_PROFILEID = C_S_SYSTEM_PROFILEID;
    const profile =
      this.findProfile(C_S_SYSTEM_PROFILEID) ??
      this.ProfileList.find((profile) => !isFixedProfile(profile)) ??
      this.ProfileList[0];
    if (profile) this.LoadProfileScrips(profile, firstColumns);
  }

  protected findProfile(id: string): ProfileEntry | undefined {
    return this.ProfileList.find(({ ProfileId }) => Number(ProfileId) === Number(id));
  }

  /** Shows a list: from the device when it was loaded in this session, except for the holdings. */
  LoadProfileScrips(profile: ProfileEntry, columns = usualColumns, whenEmpty?: () => void): void {
    const request = markRaw({ changed: false });
    const isOnShow = () => this.request === request;
    this.request = request;
    this.SelectedProfile = Global.LastSelMWProfile = profile;
    const isHoldings = profile.ProfileId === C_S_MYSTOCK_PROFILEID;
    if (isHoldings) Global.MWScripList.removeItem(profile.ProfileId);
    const cached = Global.MWScripList.getItem(profile.ProfileId);
    if (cached) return this.fillProfileScrip(profile, readProfileScrips(cached.ProfileData));

    this.state = 'loading';
    const onReply = ({ ResponseStatus, ResponseString: text = '' }: WebServiceResponse) => {
      if (!ResponseStatus) return onFailure();
      if (request.changed) {
        if (isOnShow()) this.LoadProfileScrips(profile, columns, whenEmpty);
        return;
      }
      if (isOnShow() && isHoldings && !hasHoldings(text) && whenEmpty) return whenEmpty();
      const content = readProfileScrips(text);
      if (text) cacheProfile(profile.ProfileId, text, content.scrips.length);
      if (isOnShow()) this.fillProfileScrip(profile, content);
    };
    const onFailure = () => {
      if (isOnShow()) this.loadingFailed(profile);
    };
    if (isHoldings) loadHoldings(profile, onReply, onFailure);
    else loadProfileScrips(profile, columns, onReply, onFailure);
  }

  private fillProfileScrip({ ProfileId }: ProfileEntry, { scrips, hidden }: ProfileContent): void {
    this.shownProfileId = ProfileId;
    this.hidden = hidden;
    this.showLoaded(scrips);
    this.sortAsStored();
  }

  /** The rows of another list go; those of this one are still good. */
  private loadingFailed({ ProfileId }: ProfileEntry): void {
    const isShown = this.shownProfileId === ProfileId;
    this.state = isShown ? 'ready' : 'failed';
    if (!isShown) this.show([]);
  }

  /** Takes up what other screens have added to the list, and tries again what could not be loaded. */
  ReloadProfile(): void {
    if (this.isBeingEdited) return;
    this.updateProfileList();
    const last = Global.LastSelMWProfile ?? this.SelectedProfile;
    const profile = last && this.findProfile(last.ProfileId);
    if (profile) this.LoadProfileScrips(profile);
    else this.LoadProfileList();
  }

  /** Whatever is on its way no longer tells how the list is. */
  protected listChanged(): void {
    if (this.request) this.request.changed = true;
  }

  /** The order that the client chooses holds for each list that is opened from now on. */
  override sortBy(chosen: SortOrder): void {
    super.sortBy(chosen);
    storeSort(chosen);
  }

  /** Puts the rows in the order that the client chose, unless the list was put in order by hand. */
  sortAsStored(): void {
    clearTimeout(this.sortTimer);
    this.GetSortedMarketWatchData();
    const waitsForPrices = this.MWScripList.some((row) => row.PercNetChangeRaw === '');
    if (waitsForPrices) {
      this.sortTimer = setTimeout(() => this.GetSortedMarketWatchData(), pricesArrive);
    }
  }

  private GetSortedMarketWatchData(): void {
    const sort = readStoredSort();
    if (sort && !isRearranged() && !this.isBeingEdited) super.sortBy(sort);
  }

  protected abstract readonly isBeingEdited: boolean;

  protected forgetProfiles(): void {
    clearTimeout(this.sortTimer);
    this.request = undefined;
    this.ProfileList = [];
    this.SelectedProfile = null;
    this.shownProfileId = '';
    this.hidden = [];
    this.state = 'loading';
    this.show([]);
  }
}

logFailures(ProfileScrips, 'tr_MarketWatch');
