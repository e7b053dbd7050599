import { shallowReactive } from 'vue';
import type { fn_BackOffice } from '@/backoffice/configuration/fn_BackOffice';
import type { fn_JXWebWorker } from '@/channel/fn_JXWebWorker';
import type { fn_MarketStatusModel } from '@/channel/fn_MarketStatusModel';
import type { MPINLoginDetails } from '@/login/fn_FillMPINDetails';
import type { Membership } from '@/login/fn_MembershipDetailsModel';
import type { BranchRecord } from '@/market/research/branches';
import type { IndexSectorRecord, ScannerRecord } from '@/market/research/scannerService';
import type { CMOTSService } from '@/market/vendor/CMOTSService';
import type { ExchangeTiming } from '@/trading/fn_ExchangeTimeModel';
import type { fn_ExchManager } from '@/trading/fn_ExchManager';
import type { fn_Constants } from './constants/fn_Constants';
import { fn_HashTable } from './fn_HashTable';
import type { fn_LogManager } from './fn_LogManager';
import { fn_TPSSOLogin } from './fn_TPSSOLogin';
import type { fn_User } from './fn_User';
import type { fn_Validations } from './fn_Validations';
import type { IndexRow } from './IndexRow';
import type { TabMenuRecord } from './menuFilters';
import type { MenuTitleFields } from './menuTitles';
import type { CachedProfile, ProfileEntry } from './Profile';
import type { AdvertiseService } from './services/AdvertiseService';
import type { AppMenuRecord } from './services/menuItemService';
import type { PopupService } from './services/PopupService';
import type { ToastMessageService } from './services/ToastMessageService';
import type { TopicBus } from './TopicBus';

/** A dictionary that is read by key only; a key that was never stored gives nothing. */
export type Dictionary<Value = string> = Record<string, Value>;

export const dictionary = <Value = string>(): Dictionary<Value> => Object.create(null);

export const servicePaths = {
  URL_ZENTRAWCF: 'ZentraJSONWCF.svc/',
  URL_TRADINGWCF: 'TradingJSONWCF.svc/',
  URL_PGDPWCF: 'PGDPJSONWCF.svc/',
  URL_EQSIPWCF: 'EQSIPJSONWCF.svc/',
} as const;

/**
 * What the whole app shares while it runs. Start-up puts the shared objects in; `User`, `Constants` and
 * `ExchManager` are replaced during a run, so read them here at each use and keep no reference.
 */
interface GlobalState extends MenuTitleFields {
  DESKTOP: 'D';
  TABLET: 'T';
  MOBILE: 'M';
  applicationType: 'D' | 'T' | 'M';
  DeviceType: 'TABLET' | 'MOBILE';

  /** The server's base address, ending with "/". */
  VirtualDirectory: string;
  /** JSON services: session and content, trading, payments and depository, systematic plans. */
  URL_ZENTRAWCF: string;
  URL_TRADINGWCF: string;
  URL_PGDPWCF: string;
  URL_EQSIPWCF: string;
  SecurePort: { Protocol: '' | 'ws' | 'wss' };
  URL_TPSSOAPI: string;
  CMOTApiBaseURL?: string;
  CMOTApiURLSuffix?: string;
  /** Milliseconds. */
  CMOTBcastInterval?: number;
  CMOTLogWritting?: boolean;
  GoogleAPIKey?: string;
  IframeUrl?: string;
  IframeTitle?: string;

  Popup: PopupService;
  ToastMessage: ToastMessageService;
  AdvertiseService: AdvertiseService;
  LogManager: fn_LogManager;
  Constants: fn_Constants;
  Validations: fn_Validations;
  pubsub: TopicBus;
  User: fn_User;
  /** From login to logout only. */
  ExchManager: fn_ExchManager | null;
  /** The bridge between topics and the streaming channel, made at the first login. */
  Worker: fn_JXWebWorker | null;
  MarketStatus: fn_MarketStatusModel | null;
  /** The market-data vendor's prices; there only where it gives them before login. */
  CMOTSService?: CMOTSService;
  /** Lists of the vendor that stay the same for the run. */
  CMOTSectorList?: Dictionary[];
  CMOTMFHouseList?: Dictionary[];
  CMOTMFCategoryList?: Dictionary[];
  TPSSOLogin: fn_TPSSOLogin;
  /** What the back office offers in its reports; nothing until that is known. */
  BackOffice?: fn_BackOffice;
  /** The open market-depth popup, which order entry closes. */
  MarketDepthHandler: { close(): void } | null;

  dConfigMaster: Dictionary;
  dMsgMaster: Dictionary;
  dMsgMasterDisplay: Dictionary;
  /** The version that the server announces for each of its modules. */
  ModuleVersion: Dictionary;
  /** Manager versions whose limits statement has the long layout. */
  MANAGER_VERSION_10XPLUSCRP_LIST: fn_HashTable<string>;

  IsGuestUser: boolean;
  IsWebSocketSupported: boolean;
  isSocketInitialized: boolean;

  AppMsgBoxTitle: string;
  DefaultSITemplate: string;
  MultiLegOnOFF: boolean;
  TickerDisplay: boolean;
  PreferencesDetails: { Name: string; Value: string }[];
  DefaultTickerId: string;
  /** Who gives the prices before login: "1" the market-data vendor, "0" the broker. */
  CMOTAllowed: '0' | '1';
  QuickTourInfo: string;

  /** Contents that are asked for once a run. */
  ScannerList?: ScannerRecord[];
  IndexListObject?: IndexSectorRecord[];
  MapDetails?: BranchRecord[];
  MembershipDet: Membership[];
  MTimings: ExchangeTiming[];
  ExchLinks: { LinkTitle: string; LinkAddress: string }[];
  Aboutus: string;
  TermsAndConditions: string;
  PrivacyPolicy: string;
  StateList?: unknown[];

  /** The indices that the client can choose, and those chosen for the top of the market. */
  PreferencesAllIndices: IndexRow[];
  PreferencesDefaultIndices: IndexRow[];
  MarketWatchSorting: string;
  IndexSorting: string;
  isMarketWatchReArrange?: boolean;
  /** The watch list that the market watch showed last. */
  LastSelMWProfile: ProfileEntry | null;
  /** Contents of watch lists by profile id. */
  MWScripList: fn_HashTable<CachedProfile>;
  /** Where a scrip was added last: 1 to an existing watch list, 2 to a new one. */
  WatchlistValue?: 1 | 2;
  BannedScriptStatusFlag: boolean;
  LastLoginUserId?: string;

  /** What the broker calls its products, by their original names. */
  dcProductTypeOldNewName: fn_HashTable<string>;
  /** Display titles by menu id. */
  objMenuDisplayNames: Dictionary;
  MarketMenuList: AppMenuRecord[];
  arrMemberContactInfo: string[];
  TabMenuList: TabMenuRecord[];

  AddendumNoticeFlag: boolean;
  LoginMsgDisplayFlag: boolean;
  GSMCategoryGrade?: string;
  bIsBanned: boolean;
  SessionCheckId?: ReturnType<typeof setInterval>;
  IsFingerprintAvalable?: boolean;
  boolIsChangeMPIN?: boolean;
  /** Whose MPIN has to be replaced, or has just been. Once somebody has logged in, it is nobody's. */
  MPINClient?: MPINLoginDetails;
  guestemail?: string;
  guestmobile?: string;
}

/** Filled by start-up before any screen runs; until then a service reads as nothing. */
const filledAtStart = undefined as never;

export const Global: GlobalState = shallowReactive<GlobalState>({
  DESKTOP: 'D',
  TABLET: 'T',
  MOBILE: 'M',
  applicationType: 'M',
  DeviceType: 'MOBILE',

  VirtualDirectory: '',
  ...servicePaths,
  SecurePort: { Protocol: '' },
  URL_TPSSOAPI: '',

  Popup: filledAtStart,
  ToastMessage: filledAtStart,
  AdvertiseService: filledAtStart,
  LogManager: filledAtStart,
  Constants: filledAtStart,
  Validations: filledAtStart,
  pubsub: filledAtStart,
  User: filledAtStart,
  ExchManager: null,
  Worker: null,
  MarketStatus: null,
  TPSSOLogin: new fn_TPSSOLogin(),
  MarketDepthHandler: null,

  dConfigMaster: dictionary(),
  dMsgMaster: dictionary(),
  dMsgMasterDisplay: dictionary(),
  ModuleVersion: dictionary(),
  MANAGER_VERSION_10XPLUSCRP_LIST: new fn_HashTable<string>({
    '10.0.0.4': '10.0.0.4',
    '10.0.0.5': '10.0.0.5',
  }),

  IsGuestUser: true,
  IsWebSocketSupported: false,
  isSocketInitialized: false,

  AppMsgBoxTitle: 'Kova',
  DefaultSITemplate: 'ZENTRAINT',
  MultiLegOnOFF: false,
  TickerDisplay: true,
  PreferencesDetails: [],
  DefaultTickerId: 'Nifty 50',
  CMOTAllowed: '0',
  QuickTourInfo: '0',

  MembershipDet: [],
  MTimings: [],
  ExchLinks: [],
  Aboutus: '',
  TermsAndConditions: '',
  PrivacyPolicy: '',

  PreferencesAllIndices: [],
  PreferencesDefaultIndices: [],
  MarketWatchSorting: '',
  IndexSorting: '',
  LastSelMWProfile: null,
  MWScripList: new fn_HashTable<CachedProfile>(),
  BannedScriptStatusFlag: false,

  dcProductTypeOldNewName: new fn_HashTable<string>(),
  objMenuDisplayNames: dictionary(),
  MarketMenuList: [],
  arrMemberContactInfo: [],
  TabMenuList: [],

  AddendumNoticeFlag: false,
  LoginMsgDisplayFlag: false,
  bIsBanned: false,
});
