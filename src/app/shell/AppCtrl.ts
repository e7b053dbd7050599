/*
 * Holds what surrounds the screens: side menu, shortcut bar, the favourites of its base class and
 * the popups for contacts and the profile picture. The work starts in loaded, which publishes this
 * object as ViewGlobal.Shell and sets up the subscriptions. From then on a change of screen, of
 * the client's facilities or of the tab menu rebuilds what depends on it, out of state kept in
 * Global and the root scope. The end of a session closes the open menu group and drops the
 * favourites.
 */
import { watch } from 'vue';
import { C_S_FACILITY_EQSIP, C_S_STATE_NAME_LOGIN } from '@/core/constants';
import { IsAllowedClientFacility } from '@/core/permissions';
import { Global } from '@/core/Global';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { showUser, whenSessionEnds } from '@/core/session';
import { type ShortcutEntry, ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { menus } from '@/core/services/menuItemService';
import { onScreenChange } from '@/core/navigation';
import { watchConnection } from './connection';
import { type Contact, contacts, SendFeedBack, ShareWithFriends } from './contacts';
import { FavouritesShell } from './FavouritesShell';
import { buildFooter } from './footer';
import { Logout } from './logout';
import { CheckAndShowPopup, NavigateToMenu, openTopEntry, ShowPopUp } from './menuRouting';
import { hasOwnPicture, removePicture, takePicture } from './profilePicture';
import { watchSession } from './sessionWatch';
import { menuFor, type MenuGroup, menuGroups } from './sideMenu';
import { openOwnStorePage } from './stores';
import { VersionNoCheck } from './versionCheck';

const pictureMenuCloses = 10_000;

/** Texts of the log-in-first window and of a new account that the broker may word otherwise. */
const configurableTexts = {
  KOVA_SORRYWINDOW_HEADER: 'C_S_SORRYWINDOW_HEADER',
  KOVA_SORRYWINDOW_MSG: 'C_S_SORRYWINDOW_MSG',
  KOVA_SORRYWINDOW_SKIP_BUTTON: 'C_S_SORRYWINDOW_SKIP_BUTTON',
  KOVA_SORRYWINDOW_LOGIN_BUTTON: 'C_S_SORRYWINDOW_LOGIN_BUTTON',
  KOVA_SORRYWINDOW_REGISTER_BUTTON: 'C_S_SORRYWINDOW_REGISTER_BUTTON',
  KOVA_CREATEACC_SUCCESSMSG: 'C_S_CREATEACC_SUCCESS_MSG',
} as const;

/** The shell around every screen: side menu, shortcut footer and session. It lives as long as the app. */
export class AppCtrl extends FavouritesShell {
  AggregateMenuList: MenuGroup[] = [];
  /**
   * Menu id of the one open group, or empty when all are closed; opening a group therefore closes
   * the one before.
   */
  private shownGroup = '';
  /**
   * The whole bar in its configured order, while the root scope holds a copy that may lack
   * entries.
   */
  ArrFixedMenuList: ShortcutEntry[] = [];
  /** The shortcut that leads to the screen on show; `FixedMenuList` of the root scope leaves it out. */
  currentShortcut: string | undefined;
  UserName = '';
  private contactMenu: OpenPopup | undefined;
  private pictureMenu: OpenPopup | undefined;

  loaded(): void {
    ViewGlobal.Shell = this;
    const { User } = Global;
    const guest = ViewGlobal.GuestUserLoginStatus;
    // A guest's id counts only while the guest is logged in; with neither id the name is 'Guest'.
    const id = User.UserId || (guest && ViewGlobal.GuestUserId) || 'Guest';
    showUser({ loggedIn: User.QCToken !== '', guest, id });
    this.applyTexts();
    watchSession();
    watchConnection();
    whenSessionEnds(() => this.forgetClient());
    Global.pubsub.subscribe('CLIFACILITY', () => this.buildMenu());
    // Compares the list itself, so putting a new list in its place rebuilds the menu, while a
    // change inside the same list does not.
    watch(
      () => Global.TabMenuList,
      () => this.buildMenu(),
    );
    onScreenChange(() => this.screenEntered());
    // The first fill does not wait for a change of screen.
    this.screenEntered();
    VersionNoCheck();
  }

  /** Runs at every change of screen, since who uses the app may have changed with it. */
  private screenEntered(): void {
    this.UserName = Global.User.UserName;
    // Not awaited, so menu and footer do not wait for the favourites' code to load. Repeated calls
    // are harmless, since setUpFavourites returns early once its model exists.
    void this.setUpFavourites();
    this.buildMenu();
    this.publishFooter();
  }

  private applyTexts(): void {
    for (const [key, field] of Object.entries(configurableTexts)) {
      // An empty configured text counts as none and leaves the built-in one standing.
      Global.Constants[field] = Global.dConfigMaster[key] || Global.Constants[field];
    }
  }

  private buildMenu(): void {
    const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
    const known = IsLoggedIn || IsGuestLoggedIn;
    const viewer = {
      kind: IsLoggedIn ? 'client' : IsGuestLoggedIn ? 'guest' : 'free',
      depositoryMapped: !known || Global.User.isDPMapped !== 'false',
      plansAllowed: IsAllowedClientFacility(C_S_FACILITY_EQSIP),
      vendorMode: Global.CMOTAllowed === '1',
    } as const;
    this.AggregateMenuList = menuFor(viewer, menuGroups(menus.getMenus()), Global.TabMenuList);
  }

  private publishFooter(): void {
    const ids = Global.dConfigMaster.KOVA_SHORTCUT_MENUS;
    // The ids are compared as exact texts, so a blank after a comma would keep an entry out of the
    // bar.
    this.ArrFixedMenuList = ids ? buildFooter(menuGroups(menus.getMenus()), ids.split(',')) : [];
    const scope = ViewGlobal.RootScope;
    // Can hide the bar but never bring it up: a false stays false, and a true lasts only if
    // shortcuts are configured.
    scope.isShortcutFooterVisible &&= !!ids;
    // A copy, so that taking an entry out of it leaves the whole bar as it was.
    scope.FixedMenuList = [...this.ArrFixedMenuList];
    this.currentShortcut = menus.getFooterMenus();
  }

  get isFooterVisible(): boolean {
    return ViewGlobal.RootScope.isShortcutFooterVisible;
  }

  /** The bar keeps its places: it also shows the way to the screen that is on show. */
  get shortcuts(): ShortcutEntry[] {
    // With a bar of A, B, C, a root scope list of A, C and B on show, the result is A, B, C again,
    // because the order comes from the whole bar.
    const others = new Set(ViewGlobal.RootScope.FixedMenuList.map((entry) => entry.sMenuName));
    return this.ArrFixedMenuList.filter(
      ({ sMenuName }) => others.has(sMenuName) || sMenuName === this.currentShortcut,
    );
  }

  private forgetClient(): void {
    this.shownGroup = '';
    // Also sets the model to null, without which setUpFavourites would not build a new one for the
    // next client.
    this.dropFavourites();
  }

  isGroupShown(group: MenuGroup): boolean {
    return this.shownGroup === group.menuId;
  }

  toggleGroup(group: MenuGroup): void {
    // A group without items leaves the open group open. The next check stands apart from this one:
    // it goes by the menu record's own mark and not by the items.
    if (group.items.length > 0) this.shownGroup = this.isGroupShown(group) ? '' : group.menuId;
    if (Number(group.menu.bHasChild) === 0) openTopEntry(group.menu);
  }

  CheckAndShowPopup = CheckAndShowPopup;
  NavigateToMenu = NavigateToMenu;
  ShowPopUp = ShowPopUp;
  Logout = Logout;
  ShareWithFriends = ShareWithFriends;
  SendFeedBack = SendFeedBack;
  RateThisApp = openOwnStorePage;

  login(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_LOGIN);
  }

  /** The client's own arrive a while after the login. */
  get contacts(): Contact[] {
    return contacts();
  }

  showPopupTalkToUs(): void {
    this.contactMenu = ViewGlobal.Popup.show({ title: 'Talk to us', template: 'TalkToUs', scope: this });
    ViewClosePopupService.register(this.contactMenu);
  }

  ShowPhoneDialer(code: Contact['code']): void {
    // Looked up at the tap, so a number that arrived after the popup opened is used. The popup
    // closes even if the code is not found.
    const contact = this.contacts.find((entry) => entry.code === code);
    if (contact) Device.openAddress(`tel:${contact.number}`);
    this.contactMenu?.close();
  }

  /** Offers where a new profile picture may come from; left alone, it closes by itself. */
  cameraSource(): void {
    const popup = ViewGlobal.Popup.show({
      title: 'Profile Picture',
      template: 'ProfilePicture',
      scope: this,
    });
    ViewClosePopupService.register(popup);
    this.pictureMenu = popup;
    // The timer holds its own popup and not the field, so a picture menu opened again within the
    // ten seconds is not closed by the timer of the first.
    ViewGlobal.Timeout(() => popup.close(), pictureMenuCloses);
  }

  hideActionSheet(): void {
    // The field keeps its popup after closing, so close may reach the same popup twice, from here
    // and from the timer.
    this.pictureMenu?.close();
  }

  get hasOwnPicture(): boolean {
    return hasOwnPicture();
  }

  OpenGallery(): void {
    this.hideActionSheet();
    void takePicture('gallery');
  }

  OpenCamera(): void {
    this.hideActionSheet();
    void takePicture('camera');
  }

  showConfirm(): void {
    // The source menu goes first, so that the question does not stand on top of it. Nothing is
    // removed unless OK is tapped.
    this.hideActionSheet();
    const question = 'Are you sure you want to remove profile picture?';
    ViewGlobal.Popup.show({
      title: 'Profile Picture',
      text: question,
      buttons: [{ text: 'Cancel' }, { text: 'OK', kind: 'main', onTap: removePicture }],
    });
  }
}
