import { reactive, shallowReactive } from 'vue';
import { fn_HashTable } from './fn_HashTable';
import type { ConnectivityMonitor } from './services/ConnectivityMonitor';
import type { ModalDialogService, PopupLayer } from './services/dialogs';
import type { localStorageService } from './services/localStorageService';
import type { marketItemservice } from './services/marketItemservice';
import type { ProgressService } from './services/ProgressService';

export interface NavigationState {
  /** Opens a screen by its route's name. */
  go(name: string, parameters?: Record<string, string>): void;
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

export interface FooterEntry {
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
  FixedMenuList: FooterEntry[];
  prevState: string;
  currState: string;
  dev_width: string;
  dev_height_actual: string;
  dev_height: string;
  IsKeyboardVisible: boolean;
  [further: string]: unknown;
}

/** What the screens share: the services of the user interface, device facts, and hand-overs between screens. */
interface ViewGlobalState {
  State: NavigationState;
  viewHistory: ViewHistory;
  Timeout: (call: () => void, milliseconds?: number) => ReturnType<typeof setTimeout>;
  Progress: ProgressService;
  MarketDataService: marketItemservice;
  /** Popups built from templates; plain questions go through `Popup` of `Global`. */
  Popup: PopupLayer;
  ModalDialog: ModalDialogService;
  LocalStorage: localStorageService;
  NetWorkCheck: ConnectivityMonitor;
  RootScope: RootScope;

  DevicePlatform: string;
  DevicePlatformVersion: string;
  DeviceManufacturer: string;
  DeviceModel: string;
  DeviceUDID: string;
  ApplicationName: string;
  ApplicationVersion: string;
  ApplicationPackageName: string;
  UserGeoLocLatitude: string;
  UserGeoLocLongitude: string;
  UserPushNotificationRegId: string;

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
  /** A research call that arrived as a notification and opens order entry. */
  researchcallid: string;
  researchcall_Price: string;
  researchcall_stoploss: string;
}

const filledAtStart = undefined as never;

export const ViewGlobal: ViewGlobalState = shallowReactive<ViewGlobalState>({
  State: filledAtStart,
  viewHistory: filledAtStart,
  Timeout: (call, milliseconds = 0) => setTimeout(call, milliseconds),
  Progress: filledAtStart,
  MarketDataService: filledAtStart,
  Popup: filledAtStart,
  ModalDialog: filledAtStart,
  LocalStorage: filledAtStart,
  NetWorkCheck: filledAtStart,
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
  }),

  DevicePlatform: '',
  DevicePlatformVersion: '',
  DeviceManufacturer: '',
  DeviceModel: '',
  DeviceUDID: '',
  ApplicationName: '',
  ApplicationVersion: '',
  ApplicationPackageName: '',
  UserGeoLocLatitude: '',
  UserGeoLocLongitude: '',
  UserPushNotificationRegId: '',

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
  researchcallid: '',
  researchcall_Price: '',
  researchcall_stoploss: '',
});
