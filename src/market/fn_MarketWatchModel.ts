import type { ScripId } from '@/channel/ScripMap';
import { C_S_MYSTOCK_PROFILEID } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList } from './deviceLists/DeviceList';
import { canChange, canDelete, EditSession } from './marketWatch/EditSession';
import { deleteScrip } from './marketWatch/deleteScrip';
import { findProfile, firstProfiles } from './marketWatch/firstProfiles';
import { ProfileEditor } from './marketWatch/ProfileEditor';
import { isRearranged, setRearranged } from './marketWatch/rearranged';
import { fn_ShowScripNews, forgetNews } from './news';
import { PriceList } from './priceList/PriceList';
import type { SortOrder } from './priceList/sorting';
import { sortOfWatchLists } from './priceList/storedSort';
import { forgetContent, isOutdated, knownContent, loadContent } from './watchLists/contents';
import { readLists } from './watchLists/lists';
import type { ProfileContent } from './watchLists/profileReply';

/** Sets of columns that the server loads a list for. */
const firstColumns = '1';
const usualColumns = '3';

/** The preferences name this list to a client who has not chosen the one to begin with. */
function proposeAsDefault({ ProfileId }: ProfileEntry): void {
  Global.Constants.C_S_PREFERENCE_PROFILEID = ProfileId;
}

declare module '@/core/TopicBus' {
  interface Topics {
    WTLSTADD: { ProfileId: string; Scrip: fn_Scrip };
  }
}

/** The watch list on show: one of a client's lists on the server, or the one that a guest keeps on the device. */
export class fn_MarketWatchModel extends PriceList {
  /** A client has named lists; a guest has one without a name. */
  showRegisterUserProfile = false;
  /** The lists on offer: the same as those of the session user. */
  ProfileList: ProfileEntry[] = [];
  /** The chosen list; its scrips may still be on their way. */
  SelectedProfile: ProfileEntry | null = null;
  /** The list whose scrips the rows are; none before a list has been loaded. */
  private loaded: { id: string; hidden: readonly ScripId[] } | null = null;
  /** The client is changing the list. */
  edit: EditSession | null = null;
  /** The list to show once the changes of this one are saved or dropped. */
  private CurrSelectedProfile: ProfileEntry | null = null;
  private editor: ProfileEditor | null = null;
  private chooser: OpenPopup | undefined;
  /** What it listens to for as long as it exists, on show or not. */
  private lastingTokens: string[] = [];

  constructor() {
    super('MTLREQ');
  }

  private listen(): void {
    this.lastingTokens = [
      Global.pubsub.subscribe('WTLSTADD', (_topic, { ProfileId, Scrip }) => {
        if (Number(ProfileId) === Number(this.loaded?.id)) this.AddScripToMarketWatchList(Scrip);
      }),
      Global.pubsub.subscribe('NEWSRES', (_topic, news) => fn_ShowScripNews(news)),
    ];
  }

  /** Other screens may have added scrips in the meantime, and prices have moved. */
  Activate(): void {
    this.showRegisterUserProfile = Global.User.QCToken !== '';
    if (this.lastingTokens.length === 0) this.listen();
    this.Subscribe();
    if (this.sorted) this.sortRowsBy(this.sorted);
    this.reload();
  }

  override DestroyView(): void {
    super.DestroyView();
    this.lastingTokens.forEach((token) => Global.pubsub.unsubscribe(token));
    this.lastingTokens = [];
    forgetNews();
    this.closeProfile();
    this.edit = this.loaded = this.SelectedProfile = this.CurrSelectedProfile = null;
    this.ProfileList = [];
  }

  /** Takes up what other screens have added to the list, and tries again what could not be loaded. */
  reload(): void {
    if (!this.showRegisterUserProfile) return void this.showDeviceList(DeviceWatchList);
    this.updateProfileList();
    const profile = findProfile((Global.LastSelMWProfile ?? this.SelectedProfile)?.ProfileId);
    if (profile) void this.LoadProfileScrips(profile);
    else void this.LoadProfileList();
  }

  /** Screens change the lists of the session user in place, so a copy is taken each time. */
  updateProfileList(): void {
    this.ProfileList = [...Global.User.ProfileList];
    this.SelectedProfile = findProfile(this.SelectedProfile?.ProfileId) ?? this.SelectedProfile;
  }

  private async LoadProfileList(): Promise<void> {
    const signal = this.questions.newest();
    this.state = 'loading';
    const areKnown = Global.User.ProfileList.length > 0 || (await readLists());
    if (signal.aborted) return;
    this.updateProfileList();
    const [first, whenEmpty] = areKnown ? firstProfiles() : [];
    if (!first) {
      this.state = 'failed';
      return;
    }
    proposeAsDefault(first);
    await this.LoadProfileScrips(first, firstColumns);
    if (whenEmpty && this.SelectedProfile?.ProfileId === first.ProfileId && this.shownState === 'empty') {
      proposeAsDefault(whenEmpty);
      await this.LoadProfileScrips(whenEmpty, firstColumns);
    }
  }

  /** Shows a list, at once when it was loaded in this session. If that was on an earlier day, it is read again. */
  private async LoadProfileScrips(profile: ProfileEntry, columns = usualColumns): Promise<void> {
    const signal = this.questions.newest();
    this.SelectedProfile = Global.LastSelMWProfile = profile;
    const known = knownContent(profile.ProfileId);
    if (known) this.fillProfileScrip(profile, known);
    if (!isOutdated(profile.ProfileId)) return;
    this.state = 'loading';
    const answer = await loadContent(profile, columns);
    if (signal.aborted || !answer) return;
    if (answer.content) this.fillProfileScrip(profile, answer.content);
    else this.state = 'failed';
  }

  private fillProfileScrip({ ProfileId }: ProfileEntry, { scrips, hidden }: ProfileContent): void {
    const isAgain = this.loaded?.id === ProfileId && this.MWScripList.length > 0;
    this.loaded = { id: ProfileId, hidden };
    if (isAgain) return this.showAgain(scrips);
    this.showLoaded(scrips);
    const sort = sortOfWatchLists.read();
    if (sort && !isRearranged()) this.sortRowsBy(sort);
  }

  /** Rows of another list than the chosen one count as none. */
  override get shownState(): 'loading' | 'failed' | 'empty' | 'filled' {
    if (!this.showRegisterUserProfile || this.loaded?.id === this.SelectedProfile?.ProfileId)
      return super.shownState;
    return this.state === 'failed' ? 'failed' : 'loading';
  }

  /** The client may change the list on show. */
  get IsShuffle(): boolean {
    return canChange(this.SelectedProfile);
  }

  /** All that the list holds, also what the client may not see at present. */
  get scrips(): ScripId[] {
    return [...this.ScripKey, ...(this.loaded?.hidden ?? [])];
  }

  /** The order that the client chooses holds for each list that is opened from now on. */
  override sortBy(chosen: SortOrder): void {
    super.sortBy(chosen);
    sortOfWatchLists.store(chosen);
    // It replaces an order made by hand.
    setRearranged(false);
  }

  /** Shows a scrip that has just been added elsewhere. */
  AddScripToMarketWatchList(scrip: fn_Scrip): void {
    if (scrip.ScripDet.Token === '') {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Scrip does not exist');
    }
    this.show([...this.rowsFor([scrip]), ...this.MWScripList]);
  }

  /** Takes one scrip out of the list, on the server or on the device. */
  async deleteItem(index: number): Promise<void> {
    const scrip = this.MWScripList[index]?.ScripDetail.ScripDet;
    const { SelectedProfile: profile } = this;
    if (!scrip || !canDelete(this.MWScripList, profile)) return;
    this.takeOut(scrip);
    if (!profile) return DeviceWatchList.remove(scrip);
    const isDeleted = await deleteScrip(profile, scrip);
    if (this.loaded?.id !== profile.ProfileId) return;
    if (isDeleted) this.takeOut(scrip);
    else if (isDeleted === false) this.reload();
  }

  private takeOut(scrip: ScripId): void {
    const row = this.rowOf(scrip);
    if (row) this.show(this.MWScripList.filter((other) => other !== row));
  }

  /** Begins to edit the list on show, or ends it. */
  showReorder(): void {
    if (this.edit) return void this.checkChanges();
    if (this.shownState !== 'filled') return;
    this.hideShowButton();
    this.edit = new EditSession(this);
  }

  /** Ends the edit. Changes are saved or dropped, as the client answers. */
  async checkChanges(): Promise<void> {
    const { edit } = this;
    if (!edit || edit.isClosing) return;
    const end = await edit.finish();
    if (this.edit !== edit) return;
    this.edit = null;
    if (end === 'saved') this.takeEdit(edit);
    const next = this.CurrSelectedProfile;
    this.CurrSelectedProfile = null;
    if (next) this.LoadSelectedProfile(next);
    else if (end === 'failed') this.reload();
  }

  private takeEdit(edit: EditSession): void {
    const { sorted } = this;
    const { keepsSort } = edit;
    this.show(edit.applyTo(this.MWScripList, (row) => row.ScripDetail.ScripDet));
    this.keepOrder();
    if (keepsSort && sorted) this.sortRowsBy(sorted);
  }

  /** Lets the client choose among the lists. */
  openPopoverWatchList(): void {
    this.updateProfileList();
    this.chooser = ViewGlobal.Popup.show({ template: 'WatchListPopover', scope: this, ofSession: true });
    ViewClosePopupService.register(this.chooser);
  }

  /** Shows another list, after a question when changes of this one are not saved. */
  LoadSelectedProfile(profile: ProfileEntry): void {
    this.chooser?.close();
    if (this.edit) {
      this.CurrSelectedProfile = profile;
      return void this.checkChanges();
    }
    // A trade changes them, so they are asked for each time.
    if (profile.ProfileId === C_S_MYSTOCK_PROFILEID) forgetContent(profile.ProfileId);
    void this.LoadProfileScrips(profile);
  }

  /** Opens the editor of the client's lists. */
  showProfile(): void {
    this.chooser?.close();
    if (this.edit) return;
    this.editor?.CloseProfileModalWindow();
    this.editor = new ProfileEditor(this);
    this.editor.showModal();
  }

  closeProfile(): void {
    void this.editor?.closeProfile();
  }
}

logFailures(fn_MarketWatchModel, 'tr_MarketWatch');
