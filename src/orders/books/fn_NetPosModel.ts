/*
 * Loads the client's positions of one type at a time and passes a chosen row on to be squared off
 * or converted. Opening, refreshing and switching the type all end in GetNetPositionData, so they
 * share one way of resetting the filters and reloading. The conversion is a child model that is
 * built once and reused for each position; it gets this model as its owner and lowers
 * NetPositionWindowFlag once its request is sent. What the broker says about settlement is written
 * straight into that child, which waits for settlementKnown before it decides whether to ask about
 * delivery.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { all } from '@/core/lists/filters';
import { logFailures } from '@/core/logFailures';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { tellFailedTap } from '../failedTap';
import { fieldOf, requestPage } from './common/bookRequest';
import { fn_PosConvModel, type PosConvObj } from './fn_PosConvModel';
import type { NetPositionRow } from './positions/NetPositionRow';
import {
  fileTag,
  positionsMethod,
  positionsRequest,
  type PositionType,
  readPositions,
} from './positions/positionBook';
import { PositionList } from './positions/PositionList';
import { conversionRecord, refuseConversion, squareOff } from './positions/rowActions';

const longestPull = 2_000;

/**
 * The lookup compares strictly, so the net quantity tag is turned into a string; as a number it
 * would match no action.
 */
const conversions: string[] = [
  constants.C_S_TAG_BUYQTY,
  constants.C_S_TAG_SELLQTY,
  String(constants.C_V_TAG_NETQTY),
];

/** What the client holds, with what can be done to it. */
export class fn_NetPosModel extends PositionList {
  readonly MsgBoxTitle = 'NetPosition';
  selectedPostype: PositionType = '0';
  /** Nobody shall square off what has been closed or converted since. */
  protected override readonly rereadOn = 'AccountChanged';
  PosConvObj: PosConvObj | undefined;
  PosiConversion: fn_PosConvModel;
  /** The conversion of a position is open. */
  NetPositionWindowFlag = false;
  Message = '';

  constructor() {
    super();
    this.PosiConversion = new fn_PosConvModel(this);
  }

  Load(): Promise<void> {
    return this.GetNetPositionData();
  }

  ResfreshNetPosition(): Promise<void> {
    return this.GetNetPositionData();
  }

  /** A pull lets go after a while: what is there stays in sight until the new positions come. */
  override doRefresh(): Promise<void> {
    const longEnough = new Promise<void>((resolve) => ViewGlobal.Timeout(resolve, longestPull));
    // The race cancels nothing: when the time is up, the reload runs on. A reload that ends or
    // fails first settles the pull.
    return Promise.race([this.ResfreshNetPosition(), longEnough]);
  }

  OnDailySelect(): Promise<void> {
    this.selectedPostype = '0';
    return this.OnPositionChange();
  }

  OnExpirySelect(): Promise<void> {
    this.selectedPostype = '1';
    return this.OnPositionChange();
  }

  /**
   * The type has to be set before this call, because the request is built from selectedPostype.
   */
  OnPositionChange(): Promise<void> {
    this.details.close();
    this.clear();
    return this.GetNetPositionData();
  }

  GetNetPositionData(): Promise<void> {
    this.SelSegment = this.SelProductType = all;
    this.SelSymbol = '';
    // This must be super: the override here leads back into this method, so calling this.doRefresh
    // would recurse without end.
    return super.doRefresh();
  }

  /**
   * The page number plays no part; the request depends on the chosen type only.
   */
  protected override load(_page: number, signal: AbortSignal) {
    const fields = this.fn_CreateNetPosRequest();
    return requestPage(positionsMethod, fields, signal, (reply) => this.fn_createTable(reply));
  }

  fn_CreateNetPosRequest(): Field[] {
    return positionsRequest(this.selectedPostype);
  }

  fn_createTable(reply: WebServiceResponse): NetPositionRow[] {
    return this.withFirstPrices(readPositions(reply));
  }

  /** `action` is "900900" to square off, and "2", "5" or "999" to convert. */
  PositionConversion(action: string, row: NetPositionRow): void {
    const { C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT } = Global.Constants;
    // Stands before both branches, so these products can be neither squared off nor converted.
    if ([C_S_PRODUCTTYPE_MP_TEXT, C_S_PRODUCTTYPE_BRACKET_ORDER_TXT].includes(row.Product_Type)) {
      const text = 'You are currently not allowed to convert the position/square off for this Product Type';
      return Global.Popup.showAlert(this.MsgBoxTitle, text);
    }
    if (action === constants.C_S_TAG_SQUAREOFF) return squareOff(row, this.MsgBoxTitle);
    if (!conversions.includes(action)) return;
    const refusal = refuseConversion(row);
    if (refusal) return Global.Popup.showAlert(this.MsgBoxTitle, refusal);
    this.PosConvObj = conversionRecord(row);
    // The conversion drops any answer that arrives while this flag is down, so it has to be up
    // before the client can submit.
    this.NetPositionWindowFlag = true;
    // OnInit overwrites Value in this same record, turning the product's caption into its code.
    this.PosiConversion.OnInit(this.PosConvObj);
  }

  /** Asks how a contract is settled. The answer is good for this contract only. */
  PhysicalSettlementRequest(segmentId: number | string, token: number | string): void {
    if (!Global.User.QCToken) {
      this.Message = 'QC Token Empty';
      return;
    }
    // An empty reply wipes the type and days of the previous contract, so they cannot be applied
    // to this one while the answer is pending.
    this.fn_SettelmentTypeResp({});
    // The promise itself is stored, not its result. If it yields false, a conversion to delivery
    // asks the client to be on the safe side.
    this.PosiConversion.settlementKnown = this.askSettlement([
      [constants.C_V_TAG_MKTSEGID, segmentId],
      [constants.C_V_TAG_SCRIPTOKEN, token],
      fieldOf.template(),
    ]);
  }

  private async askSettlement(scrip: readonly Field[]): Promise<boolean> {
    const signal = this.questions.newest('settlement');
    const answer = await request('trading', 'GetSettlementTypeStatus', scrip, { signal });
    if (answer?.reply) this.fn_SettelmentTypeResp(answer.reply);
    return !!answer?.reply;
  }

  /** "C" for cash; "D" for delivery, then "_" and two numbers of days. */
  fn_SettelmentTypeResp({ ResponseString }: WebServiceResponse): void {
    // "D_3_1" gives type "D", carryForward "3" and intraday "1"; the conversion then asks about
    // delivery from three days before expiry. "C" leaves both numbers undefined, and so does an
    // empty reply, whose type is "".
    const [type, carryForward, intraday] = (ResponseString ?? '').split('_');
    if (!type) this.PosiConversion.showSettlementPopup = false;
    this.PosiConversion.SettlementType = type;
    this.PosiConversion.NoofdaysCarryFwd = carryForward;
    this.PosiConversion.NoofdaysIntraday = intraday;
  }

  DestroyView(): void {
    this.release();
  }
}

logFailures(fn_NetPosModel, fileTag, { fn_createTable: { throws: true } }, tellFailedTap);
