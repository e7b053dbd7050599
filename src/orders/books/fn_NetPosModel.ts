import * as tags from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { tagValues } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { bookRequest, fieldOf, withToken } from './common/bookRequest';
import { fn_PosConvModel, type PosConvObj } from './fn_PosConvModel';
import { LatestRequest } from './common/LatestRequest';
import type { ListState, ListOnScreen } from '@/core/lists/ListOnScreen';
import { fieldsOfPosition, type NetPositionRow, netPositionRow } from './positions/NetPositionRow';
import { PositionList } from './positions/PositionList';
import { conversionRecord, refuseConversion, squareOff } from './positions/rowActions';
import { readRows } from '@/core/lists/readRows';

const fileTag = 'tr_rpt_NetPosition';
const longestPull = 2_000;

/** "0" what was traded today, "1" what has been carried forward until its expiry too. */
type PositionType = '0' | '1';

const conversions: string[] = [tags.C_S_TAG_BUYQTY, tags.C_S_TAG_SELLQTY, String(tags.C_V_TAG_NETQTY)];

/** What the client holds, with what can be done to it. */
export class fn_NetPosModel extends PositionList implements ListOnScreen<NetPositionRow> {
  readonly MsgBoxTitle = 'NetPosition';
  selectedPostype: PositionType = '0';
  ArrSubTokens: string[] = [];
  hasFailed = false;
  /** Positions come all at once. */
  readonly noMoreItemsAvailable = true;
  PosConvObj: PosConvObj | undefined;
  PosiConversion: fn_PosConvModel;
  /** The conversion of a position is open. */
  NetPositionWindowFlag = false;
  Message = '';
  private positions = new LatestRequest();
  private settlement = new LatestRequest();

  constructor() {
    super();
    this.PosiConversion = new fn_PosConvModel(this);
  }

  get isWCFReqInProgress(): boolean {
    return this.positions.isInProgress;
  }

  get state(): ListState {
    if (this.NetPositionData.length > 0) return 'filled';
    if (this.isWCFReqInProgress) return 'loading';
    return this.hasFailed ? 'failed' : 'empty';
  }

  get NoDataFound(): boolean {
    return this.state === 'empty';
  }

  Load(): Promise<void> {
    return this.GetNetPositionData();
  }

  retry(): Promise<void> {
    return this.Load();
  }

  ResfreshNetPosition(): Promise<void> {
    return this.GetNetPositionData();
  }

  /** A pull lets go after a while: what is there stays in sight until the new positions come. */
  doRefresh(): Promise<void> {
    const longEnough = new Promise<void>((resolve) => ViewGlobal.Timeout(resolve, longestPull));
    return Promise.race([this.ResfreshNetPosition(), longEnough]);
  }

  LoadMore(): Promise<void> {
    return Promise.resolve();
  }

  OnDailySelect(): Promise<void> {
    this.selectedPostype = '0';
    return this.OnPositionChange();
  }

  OnExpirySelect(): Promise<void> {
    this.selectedPostype = '1';
    return this.OnPositionChange();
  }

  OnPositionChange(): Promise<void> {
    this.details.close();
    this.show([]);
    return this.GetNetPositionData();
  }

  GetNetPositionData(): Promise<void> {
    this.hasFailed = false;
    return this.positions.ask(
      'GetNetPositionEmberonApp',
      withToken(this.fn_CreateNetPosRequest()),
      (reply) => this.GetNetPositionCompleted(reply),
      () => {
        this.hasFailed = true;
      },
    );
  }

  fn_CreateNetPosRequest(): string {
    const { User } = Global;
    return tagValues([
      [tags.C_V_TAG_MSGCODE, 'NetPosition'],
      [tags.C_V_TAG_POSITIONTYPE, this.selectedPostype],
      [tags.C_V_TAG_PRODUCTTYPE, 'A'],
      [tags.C_V_TAG_USERID, User.UserId],
      [tags.C_V_TAG_GROUPID, User.GroupId],
      fieldOf.userCode(),
      [tags.C_V_TAG_GROUPCODE, User.GroupCode],
      fieldOf.segment(),
      fieldOf.token(),
      fieldOf.manager(),
      fieldOf.device(),
      fieldOf.template(),
    ]);
  }

  GetNetPositionCompleted(reply: WebServiceResponse): void {
    // Until its rows have been read, a reply is as good as none.
    this.hasFailed = true;
    this.fn_createTable(reply);
  }

  fn_createTable({ ResponseString }: WebServiceResponse): void {
    this.show(readRows(ResponseString, { fewest: fieldsOfPosition, fileTag }, netPositionRow));
    this.hasFailed = false;
  }

  SubScribeMessages(): void {
    if (this.ArrSubTokens.length > 0) return;
    this.ArrSubTokens = [
      Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, { MsgCode, MsgData }) => {
        if (MsgCode !== codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE) return;
        Global.Popup.showAlert(this.MsgBoxTitle, MsgData, () => this.readConverted());
      }),
    ];
  }

  /** Nobody shall square off what has just been converted. */
  private readConverted(): void {
    const isOnShow = this.ArrSubTokens.length > 0;
    if (isOnShow) void this.Load();
  }

  /** `action` is "900900" to square off, and "2", "5" or "999" to convert. */
  PositionConversion(action: string, row: NetPositionRow): void {
    const { C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT } = Global.Constants;
    if ([C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT].includes(row.Product_Type)) {
      const text = 'You are currently not allowed to convert the position/square off for this Product Type';
      return Global.Popup.showAlert(this.MsgBoxTitle, text);
    }
    if (action === tags.C_S_TAG_SQUAREOFF) return squareOff(row, this.MsgBoxTitle);
    if (!conversions.includes(action)) return;
    const refusal = refuseConversion(row);
    if (refusal) return Global.Popup.showAlert(this.MsgBoxTitle, refusal);
    this.PosConvObj = conversionRecord(row);
    this.NetPositionWindowFlag = true;
    this.PosiConversion.OnInit(this.PosConvObj);
  }

  /** Asks how a contract is settled. The answer is good for this contract only. */
  PhysicalSettlementRequest(segmentId: number | string, token: number | string): void {
    if (!Global.User.QCToken) {
      this.Message = 'QC Token Empty';
      return;
    }
    const request = bookRequest([
      [tags.C_V_TAG_MKTSEGID, segmentId],
      [tags.C_V_TAG_SCRIPTOKEN, token],
      fieldOf.template(),
    ]);
    this.fn_SettelmentTypeResp({});
    let isKnown = false;
    const answered = (reply: WebServiceResponse) => {
      this.fn_SettelmentTypeResp(reply);
      isKnown = true;
    };
    this.PosiConversion.settlementKnown = this.settlement
      .ask('GetSettlementTypeStatus', request, answered, () => undefined)
      .then(() => isKnown);
  }

  /** "C" for cash; "D" for delivery, then "_" and two numbers of days. */
  fn_SettelmentTypeResp({ ResponseString }: WebServiceResponse): void {
    const [type, carryForward, intraday] = (ResponseString ?? '').split('_');
    if (!type) this.PosiConversion.showSettlementPopup = false;
    this.PosiConversion.SettlementType = type;
    this.PosiConversion.NoofdaysCarryFwd = carryForward;
    this.PosiConversion.NoofdaysIntraday = intraday;
  }

  DestroyView(): void {
    this.positions.drop();
    this.settlement.drop();
    for (const token of this.ArrSubTokens) Global.pubsub.unsubscribe(token);
    this.ArrSubTokens = [];
    this.prices.release();
  }
}

logFailures(fn_NetPosModel, fileTag);
