import * as tags from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import type { WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { fixedDecimals } from '@/core/numbers';
import { tagValues } from '@/core/records';
import { ScreenModel } from '@/core/ScreenModel';
import { bookRequest, fieldOf, withToken } from './bookRequest';
import { fn_PosConvModel, type PosConvObj } from './fn_PosConvModel';
import { LatestRequest } from './LatestRequest';
import { changePriceSubscription, keyOf } from './livePrices';
import { OpenRow } from './OpenRow';
import type { BookState } from './PagedBook';
import { applyPrice, bookedGains, sumOfGains } from './positions/gains';
import { fieldsOfPosition, type NetPositionRow, netPositionRow } from './positions/NetPositionRow';
import { conversionRecord, refuseConversion, squareOff } from './positions/rowActions';
import { GetGroupedSegement } from './positions/segmentGroups';
import { readRows } from './readRows';
import { all, filterEntries, numberOf, passes } from './values';

const fileTag = 'tr_rpt_NetPosition';

/** "0" what was traded today, "1" what has been carried forward until its expiry too. */
export type PositionType = '0' | '1';

/** What the client holds, with its gain at the last price. */
export class fn_NetPosModel extends ScreenModel {
  readonly MsgBoxTitle = 'NetPosition';
  selectedPostype: PositionType = '0';
  /** All positions by symbol, and those that pass the filters. */
  NetPositionData: NetPositionRow[] = [];
  NpsList: NetPositionRow[] = [];
  arrSegment: string[] = [all];
  arrProductType: string[] = [all];
  SelSegment = '';
  SelProductType = '';
  SelSymbol = '';
  /** The scrips whose last prices are subscribed. */
  scripList: NetPositionRow['ScriptName']['ScripDet'][] = [];
  ArrSubTokens: string[] = [];
  hasFailed = false;
  PosConvObj: PosConvObj | undefined;
  PosiConversion: fn_PosConvModel;
  /** The conversion of a position is open. */
  NetPositionWindowFlag = false;
  Message = '';
  readonly details = new OpenRow<NetPositionRow>('NetPosDetailsVisible');
  private positions = new LatestRequest();
  private settlement = new LatestRequest();

  constructor() {
    super();
    this.PosiConversion = new fn_PosConvModel(this);
  }

  get isWCFReqInProgress(): boolean {
    return this.positions.isInProgress;
  }

  get state(): BookState {
    if (this.NetPositionData.length > 0) return 'filled';
    if (this.isWCFReqInProgress) return 'loading';
    return this.hasFailed ? 'failed' : 'empty';
  }

  get NoDataFound(): boolean {
    return this.state === 'empty';
  }

  /** The gain of all positions on show, in rupees. */
  get dblSumMTM(): string {
    return sumOfGains(this.NpsList);
  }

  get dblSumMTMColor(): string {
    const gain = numberOf(this.dblSumMTM);
    if (gain === 0) return 'flt-rgt';
    return gain < 0 ? 'flt-rgt red-txt' : 'flt-rgt green-txt';
  }

  /** The part of the gain that no price can change any more. */
  get bookedGain(): string {
    return bookedGains(this.NpsList);
  }

  /** The part that still moves. */
  get openGain(): string {
    return fixedDecimals(numberOf(this.dblSumMTM) - numberOf(this.bookedGain), 2);
  }

  Load(): Promise<void> {
    return this.GetNetPositionData();
  }

  ResfreshNetPosition(): Promise<void> {
    return this.GetNetPositionData();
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
    const rows = readRows(ResponseString, { fewest: fieldsOfPosition, fileTag }, netPositionRow);
    // A position keeps its price over a refresh, until the next one comes.
    const prices = new Map(this.NetPositionData.map((row) => [keyOf(row.ScriptName.ScripDet), row.LTP]));
    for (const row of rows) {
      const price = prices.get(keyOf(row.ScriptName.ScripDet));
      if (numberOf(price)) applyPrice(row, price!);
    }
    this.hasFailed = false;
    this.show(rows);
  }

  private show(rows: NetPositionRow[]): void {
    this.SortArray(rows);
    this.NetPositionData = rows;
    this.arrSegment = filterEntries(
      rows.filter((row) => row.GroupedSegment !== ''),
      (row) => row.GroupedSegment,
    );
    this.arrProductType = [all];
    this.SelSegment = this.SelProductType = all;
    this.SelSymbol = '';
    this.OnNetPositionFilterChange();
  }

  SortArray(rows: NetPositionRow[]): void {
    const symbolOf = ({ ScriptName }: NetPositionRow) => ScriptName.Symbol;
    rows.sort(
      (one, other) => Number(symbolOf(one) > symbolOf(other)) - Number(symbolOf(one) < symbolOf(other)),
    );
  }

  GetGroupedSegement = GetGroupedSegement;

  OnSegmentChange(group: string, criteria: string): void {
    const ofGroup = group === all ? [] : this.NetPositionData.filter((row) => row.GroupedSegment === group);
    this.arrProductType = filterEntries(ofGroup, (row) => row.Product_Type);
    this.SelProductType = all;
    this.OnNetPositionFilterChange(group, criteria);
  }

  /** `criteria` says which filter takes the value; without one the filters are applied as they stand. */
  OnNetPositionFilterChange(value = '', criteria = ''): void {
    if (criteria === 'segment') this.SelSegment = value;
    if (criteria === 'producttype') this.SelProductType = value;
    this.NpsList = this.NetPositionData.filter(
      ({ ScriptName, GroupedSegment, Product_Type }) =>
        ScriptName.Symbol.includes(this.SelSymbol) &&
        passes(this.SelSegment, GroupedSegment) &&
        passes(this.SelProductType, Product_Type),
    );
    this.followPrices(this.NpsList.map(({ ScriptName }) => ScriptName.ScripDet));
  }

  get isFiltered(): boolean {
    return this.NpsList.length < this.NetPositionData.length;
  }

  /** Prices that go on are subscribed anew before they are released, so that none of them stops. */
  private followPrices(scrips: NetPositionRow['ScriptName']['ScripDet'][]): void {
    changePriceSubscription('LTLREQ', 'subscribe', scrips);
    changePriceSubscription('LTLREQ', 'release', this.scripList);
    this.scripList = scrips;
  }

  SubScribeMessages(): void {
    if (this.ArrSubTokens.length > 0) return;
    this.ArrSubTokens = [
      Global.pubsub.subscribe<fn_MultiTouchLineResponse>('MTLRES', (topic, line) =>
        this.HandleMultiTouchResp(topic, line),
      ),
      Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, { MsgCode, MsgData }) => {
        if (MsgCode !== codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE) return;
        Global.Popup.showAlert(this.MsgBoxTitle, MsgData);
      }),
    ];
  }

  HandleMultiTouchResp(_topic: string, { Scrip, LTP }: fn_MultiTouchLineResponse): void {
    if (!Scrip) return;
    const key = keyOf(Scrip);
    for (const row of this.NpsList) if (keyOf(row.ScriptName.ScripDet) === key) applyPrice(row, LTP);
  }

  /** `action` is "900900" to square off, and "2", "5" or "999" to convert. */
  PositionConversion(action: string, row: NetPositionRow): void {
    const { C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT } = Global.Constants;
    if ([C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT].includes(row.Product_Type)) {
      const text = 'You are currently not allowed to convert the position/square off for this Product Type';
      return Global.Popup.showAlert(this.MsgBoxTitle, text);
    }
    if (action === tags.C_S_TAG_SQUAREOFF) return squareOff(row, this.MsgBoxTitle);
    const conversions = [tags.C_S_TAG_BUYQTY, tags.C_S_TAG_SELLQTY, String(tags.C_V_TAG_NETQTY)];
    if (!conversions.includes(action)) return;
    const refusal = refuseConversion(row);
    if (refusal) return Global.Popup.showAlert(this.MsgBoxTitle, refusal);
    this.PosConvObj = conversionRecord(row);
    this.NetPositionWindowFlag = true;
    this.PosiConversion.OnInit(this.PosConvObj);
  }

  /** Asks how a contract is settled. The answer is good for this contract only. */
  PhysicalSettlementRequest(segmentId: number | string, token: string): void {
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
    this.PosiConversion.settlementKnown = this.settlement
      .ask(
        'GetSettlementTypeStatus',
        request,
        (reply) => {
          this.fn_SettelmentTypeResp(reply);
          isKnown = true;
        },
        () => undefined,
      )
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
    this.followPrices([]);
  }
}

logFailures(fn_NetPosModel, fileTag);
