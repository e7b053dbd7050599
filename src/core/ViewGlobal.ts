import { reactive, shallowReactive } from 'vue';
import type { AppCtrl } from '@/app/shell/AppCtrl';
import { fn_HashTable } from './fn_HashTable';
import type { fn_Scrip } from './fn_Scrip';
import type { IndexRow } from './IndexRow';
import type { ConnectivityMonitor } from './services/ConnectivityMonitor';
import type { ModalDialogService, PopupLayer } from './services/dialogs';
import type { localStorageService } from './services/localStorageService';
import type { marketItemservice } from './services/marketItemservice';
import type { ProgressService } from './services/ProgressService';

export interface NavigationState {
  /** Opens a screen by its route's name; a name that no screen has changes nothing. */
  go(name: string): void;
  /** Leaves the screen on show and enters it again, so that it takes up what was handed over to it. */
  reenter(): void;
  readonly current: { readonly name: string };
}

export interface ViewHistory {
  /** Name of the screen that the back action returns to. */
  previous(): string | undefined;
  back(steps?: number): void;
  clearHistory(): void;
  /** Drops the screens that are kept alive; the one on show stays. */
  clearCache(): void;
}

export interface ShortcutEntry {
  nMenuId: string;
  sDisplayName: string;
  sMenuName: string;
  nAppMode: string;
  icon: string;
  sequence: string;
  parent?: string;
}

/** Flags and values that every template may read. */
export interface RootScope {
  IsLoggedIn: boolean;
  IsGuestLoggedIn: boolean;
  UserId: string;
  isShortcutFooterVisible: boolean;
  FixedMenuList: ShortcutEntry[];
  prevState: string;
  currState: string;
  dev_width: string;
  dev_height_actual: string;
  dev_height: string;
  IsKeyboardVisible: boolean;
  /** What runs across the top of the market; empty until it has been read for the chosen index. */
  TickerScrip: fn_Scrip[];
  /** The indices over the lists, for those who choose among them. */
  DefaultIndices: IndexRow[];
  [further: string]: unknown;
}

/** What the screens share: the services of the user interface, device facts, and hand-overs between screens. */
interface ViewGlobalState {
  State: NavigationState;
  viewHistory: ViewHistory;
  /** Screens that the menu catalogue names and this version of the app lacks: nothing should lead there. */
  readonly missingScreens: Set<string>;
  Timeout: (call: () => void, milliseconds?: number) => ReturnType<typeof setTimeout>;
  Progress: ProgressService;
  MarketDataService: marketItemservice;
  /** Popups built from templates; plain questions go through `Popup` of `Global`. */
  Popup: PopupLayer;
  ModalDialog: ModalDialogService;
  LocalStorage: localStorageService;
  NetWorkCheck: ConnectivityMonitor;
  RootScope: RootScope;
  /** The frame around every screen; it is there from the first screen on. */
  Shell: AppCtrl | null;

  /** Facts about the device and the installed app: `null` while unknown. */
  DevicePlatform: string | null;
  DevicePlatformVersion: string | null;
  DeviceManufacturer: string | null;
  DeviceModel: string | null;
  DeviceUDID: string | null;
  ApplicationName: string | null;
  ApplicationVersion: string | null;
  ApplicationPackageName: string | null;
  UserGeoLocLatitude: string | null;
  UserGeoLocLongitude: string | null;
  UserPushNotificationRegId: string | null;

  GuestUserLoginStatus: boolean;
  GuestUserId: string;
  /** The opening screen puts here what the next one works on, just before it navigates. */
  SharedObject: unknown;
  /** Back stack of screen names, the current one last. */
  LastVisitedMenu: string[];
  /** What each screen of the back stack was opened with. */
  LastVisitedMenuData: fn_HashTable;
  /** By product, the segments in which it allows good-till-date orders. */
  ProductWiseGTDAllowed: fn_HashTable<string>;
  isNotificationPopupAllowed: boolean;
  isNetworkAvailable: boolean;
  AddendumPopup: { remove(): void } | null;
  AvatarSrc: string;
}

const filledAtStart = undefined as never;

export const ViewGlobal: ViewGlobalState = shallowReactive<ViewGlobalState>({
  State: filledAtStart,
  viewHistory: filledAtStart,
  missingScreens: new Set(),
  Timeout: (call, milliseconds = 0) => setTimeout(call, milliseconds),
  Progress: filledAtStart,
  MarketDataService: filledAtStart,
  Popup: filledAtStart,
  ModalDialog: filledAtStart,
  LocalStorage: filledAtStart,
  NetWorkCheck: filledAtStart,
  Shell: null,
  RootScope: reactive<RootScope>({
    IsLoggedIn: false,
    IsGuestLoggedIn: false,
    UserId: 'Guest',
    isShortcutFooterVisible: false,
    FixedMenuList: [],
    prevState: '',
    currState: '',
    dev_width: '',
    dev_height_actual: '',
    dev_height: '',
    IsKeyboardVisible: false,
    TickerScrip: [],
    DefaultIndices: [],
  }),

  DevicePlatform: null,
  DevicePlatformVersion: null,
  DeviceManufacturer: null,
  DeviceModel: null,
  DeviceUDID: null,
  ApplicationName: null,
  ApplicationVersion: null,
  ApplicationPackageName: null,
  UserGeoLocLatitude: null,
  UserGeoLocLongitude: null,
  UserPushNotificationRegId: null,

  GuestUserLoginStatus: false,
  GuestUserId: '',
  SharedObject: null,
  LastVisitedMenu: [],
  LastVisitedMenuData: new fn_HashTable(),
  ProductWiseGTDAllowed: new fn_HashTable<string>(),
  isNotificationPopupAllowed: true,
  isNetworkAvailable: true,
  AddendumPopup: null,
  AvatarSrc: '',
});
