import { markRaw } from 'vue';
import type { fn_NewsResponse } from '@/channel/records/fn_NewsResponse';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList } from './deviceLists/DeviceList';
import { loadScrips, shownScrips } from './deviceLists/loadScrips';
import { EditedScrips } from './marketWatch/EditedScrips';
import { ProfileEditor } from './marketWatch/ProfileEditor';
import { fn_ShowScripNews, forgetNews } from './news';

interface AddedScrip {
  ProfileId: string;
  Scrip: fn_Scrip;
}

/** The watch list: a client's lists on the server, or the one that a guest keeps on the device. */
export class fn_MarketWatchModel extends EditedScrips {
  /** A client has named lists; a guest has one without a name. */
  showRegisterUserProfile = false;
  private editor: ProfileEditor | null = null;
  private chooser: OpenPopup | undefined;
  /** What it listens to for as long as it exists, on show or not. */
  private lastingTokens: string[] = [];

  constructor() {
    super('MTLREQ');
  }

  Init(): void {
    this.showRegisterUserProfile = Global.User.QCToken !== '';
    if (this.lastingTokens.length === 0) this.listen();
    this.Subscribe();
    this.LoadMWData();
  }

  private listen(): void {
    this.lastingTokens = [
      Global.pubsub.subscribe<AddedScrip>('WTLSTADD', (_topic, added) => {
        if (Number(added.ProfileId) === Number(this.SelectedProfile?.ProfileId)) {
          this.AddScripToMarketWatchList(added.Scrip);
        }
      }),
      Global.pubsub.subscribe<fn_NewsResponse>('NEWSRES', (_topic, news) => fn_ShowScripNews(news)),
    ];
  }

  LoadMWData(): void {
    if (this.showRegisterUserProfile) this.LoadProfileList();
    else this.LoadDeviceList();
  }

  /** Other screens may have added scrips in the meantime. */
  Activate(): void {
    this.Subscribe();
    this.ReloadProfile();
  }

  /** `isStateChange`: the whole screen is left, not only the tab. */
  Deactivate(isStateChange = false): void {
    if (this.IsActivated) this.Unsubscribe();
    this.hideShowButton();
    if (isStateChange) this.closeProfile();
  }

  DestroyView(): void {
    this.Unsubscribe();
    this.lastingTokens.forEach((token) => Global.pubsub.unsubscribe(token));
    this.lastingTokens = [];
    forgetNews();
    this.closeProfile();
    this.endEditing();
    this.forgetProfiles();
  }

  /** The guest's list. What is on show already is not asked for again. */
  LoadDeviceList(): void {
    if (this.isBeingEdited) return;
    if (this.state === 'ready' && this.shows(shownScrips(DeviceWatchList))) return;
    this.state = 'loading';
    loadScrips(
      DeviceWatchList,
      (scrips) => {
        if (!this.isBeingEdited) this.showLoaded(scrips);
      },
      () => (this.state = 'failed'),
    );
  }

  /** Shows a scrip that has just been added elsewhere. */
  AddScripToMarketWatchList(scrip: fn_Scrip): void {
    if (scrip.ScripDet.Token === '') {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Scrip does not exist');
    }
    this.listChanged();
    const added = this.rowsFor([scrip]);
    this.show([...added, ...this.MWScripList]);
    // Whoever drops the changes of a list that is being edited keeps what was added elsewhere.
    this.backup = markRaw([...added, ...this.backup]);
  }

  reload(): void {
    this.ReloadProfile();
  }

  override ReloadProfile(): void {
    if (this.showRegisterUserProfile) super.ReloadProfile();
    else this.LoadDeviceList();
  }

  /** Lets the client choose among the lists. */
  openPopoverWatchList(): void {
    this.updateProfileList();
    this.chooser = ViewGlobal.Popup.show({ template: 'WatchListPopover', scope: this, ofSession: true });
    ViewClosePopupService.register(this.chooser);
  }

  override LoadSelectedProfile(profile: ProfileEntry): void {
    this.chooser?.close();
    super.LoadSelectedProfile(profile);
  }

  /** Opens the editor of the client's lists. */
  showProfile(): void {
    this.chooser?.close();
    if (this.isBeingEdited) return;
    this.editor?.CloseProfileModalWindow();
    this.editor = new ProfileEditor(this);
    this.editor.showModal();
  }

  closeProfile(): void {
    this.editor?.closeProfile();
  }
}

logFailures(fn_MarketWatchModel, 'tr_MarketWatch');
