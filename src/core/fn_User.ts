import { C_V_KOVA_MOBILE, C_V_KOVA_TABLET } from './constants/login';
import { fn_HashTable } from './fn_HashTable';
import { Global } from './Global';
import type { ProfileEntry } from './Profile';

/** A right of the client: whether it is on ("1"), and in which segments (a mask of mapped ids). */
export interface ClientFacilityRecord {
  Type: string;
  nBitValue: number | string;
  nAllowedSegment: number | string;
}

/** What the client prefers in orders of one segment; the server sends more fields, which stay in the row. */
export interface UserPreferenceRow {
  /** Normal segment id. */
  sExchangeName: string;
  sDefaultWatchList?: string;
  sProductType?: string;
  /** "USER": the client has set a market-protection percentage of his own. */
  sPrefType?: string;
  nProtPerc?: number | string;
  nDefaultProtPerc?: number;
}

/** The session user: empty for a guest, filled from the login reply, replaced at every end of a session. */
export class fn_User {
  UserId = '';
  UserName = '';
  GroupId = '';
  ClientIPAddress = '127.0.0.1';
  UserCode = '';
  /** The session token; empty while nobody is logged in. */
  QCToken = '';
  AppSessionId = '';
  AuthCode = '';
  AuthMsg = '';
  GroupCode = '';
  /** Segments that the client may see, trade in, and use margin plus in: ids joined by "$". */
  ExchangeAllowedVal = '';
  LoginAllowedVal = '';
  MarginPlusAllowedVal = '';
  QC_INTERACTIVE_IP_ADDRESS = '';
  QC_INTERACTIVE_PORT: number | string = 0;
  QC_BROADCAST_IP_ADDRESS = '';
  QC_BROADCAST_PORT: number | string = 0;
  TPXBINARY_IP_ADDRESS = '';
  TPXBINARY_PORT: number | string = 0;
  /** 1 refresh, 2 streaming. */
  LoginMode: number | '' = '';
  SITemplateId = 'HTML5';
  HarnUser = false;
  LoginThruHarn = false;
  LastLoginTime = '';
  LastLoginIP = '';
  LastLoginMAC = '';
  ManagerVersion = '';
  NSEEQParticipantID = '';
  NSEDERVParticipantID = '';
  BSEPartType = '';
  NSXParticipantID = '';
  /** The last one given out. */
  ClientOrderNumber = 0;
  ManagerIP = '';
  IsLoginLevel = false;
  IsTransLevel = false;
  AuthVendorId = '';
  ECipherTransLevel = {
    FundTransfer: false,
    DPGateway: false,
    FundWithdrawal: false,
    FundWithdrawalNCancel: false,
    PositionConv: false,
  };
  IsCipherEnabled = false;
  CipherValidity: number | string = '';
  /** The server's date and time at login. */
  HarnMgrDate = new Date();
  /** The device's clock at that moment. */
  loggedInAt = Date.now();
  /** Difference between the server's and the device's time. */
  ServerDiff = '';
  /** "ON": market data comes from a broadcast server of its own. */
  MULTIQC = '';
  /** How much of a quantity must be disclosed on MSE, in percent: of shares, and of contracts on them. */
  MCXSXEQDQPerc: number | string = '';
  MCXSXFAODQPerc: number | string = '';
  OEProductString = '';
  ProfileList: ProfileEntry[] = [];
  DefaultProfileId = '';
  DefaultProfileName = '';
  StreamingAllowed = false;
  AllowedProductsList: Record<string, string> = Object.create(null);
  NewsVendorId = '';
  NewsCategories = '';
  /** Highest market-protection percentage, in hundredths, by mapped segment id. */
  MarketProtPercList = new fn_HashTable<string>();
  IsNSEFAOCOLAllowed = false;
  IsJumpBothLTPAndTrigPrice = false;
  PTNType = '';
  SSOEnabled = false;
  /** 5: an institutional client. */
  HarnCategory = -1;
  /** Sum of the mapped ids of the segments that the client may see. */
  ExchangeAllowedValDict: number | '' = '';
  mobile = '';
  email = '';
  intProductCode = Global.applicationType === Global.TABLET ? C_V_KOVA_TABLET : C_V_KOVA_MOBILE;

  isDPMapped?: string;
  BannedScriptStatus?: string;
  GSM_GRADE_CATEGORY?: string;
  TSLAllowed?: number | string;
  MYSTOCK_EXISTS?: string;
  MPINEXPIRYDAYS?: string;
  MPINSKIPPED?: string;
  MPININVALIDATTEMPT?: string;
  ClientfacilityDic?: fn_HashTable<ClientFacilityRecord>;
  /** By normal segment id; absent until the preferences arrive. */
  OrderPrefDic?: fn_HashTable<UserPreferenceRow>;
  /** One record: the watch list to begin with. */
  MarketWatchPerfDetails?: { nDefaultProfileId: string }[];

  IsProductAllowed(code: string): boolean {
    return code.trim() in this.AllowedProductsList;
  }
}
