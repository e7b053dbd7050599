import * as constants from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { FieldFlag, FieldFlags, OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { ContractChoice } from '@/trading/contracts/ContractChoice';
import type { ClientBeneficiaryRecord, DPBankRecord } from '@/trading/depositoryAccount';
import type { Entry } from './entries';
import type { DepositoryAnswer } from './hold';
import { OrderOnForm } from './OrderOnForm';

export interface Choice {
  Name: string;
  Value: string;
}

/** Everything that the form of an order shows, knows or sends. */
export class OrderFields extends OrderOnForm {
  // Where the order comes from
  /** "MANUAL", or the number of the screen that handed the order over. */
  PageSource: string | number = '';
  RecommendationId: Entry = '';
  IsBulkOrderEntry = false;
  RowSequence = '';

  // The order's terms
  SelOperation = sideOf(ViewGlobal.SharedObject);
  ToggleBuySellButton = this.SelOperation !== constants.C_S_ORDER_BUY_TEXT;
  ArrBuySell = [constants.C_S_ORDER_BUY_TEXT, constants.C_S_ORDER_SELL_TEXT];
  /** The side by which the ranges of margin-plus and bracket orders go. */
  SelBuySell: string = constants.C_S_ORDER_BUY_TEXT;
  SelExchange = '';
  SelInstrument = '';
  SelOrderTypes = '';
  SelProduct = '';
  SelValidity = '';
  SelMargin = '';
  SelProdPer: Entry;

  // What can be picked
  ArrOrderTypes: string[] = [];
  OrderTypesData: Choice[] = [];
  ArrProductTypes: string[] = [];
  ArrProductTypesData: Choice[] = [];
  ArrValidity: string[] = [];
  ArrValidityData: Choice[] = [];
  ArrMargin: string[] = [];

  // Which fields the form offers
  hasBuySell = true;
  hasExchange = true;
  hasInstrument = true;
  hasSymbol = true;
  hasSeries = false;
  hasExpire = false;
  hasStrikePrice = false;
  hasOptionType = false;
  hasOrderType = true;
  hasQty = true;
  hasPrice = true;
  hasDiscQty = true;
  hasTriggerPrice = true;
  hasProductType = true;
  hasValidity = true;
  hasDay = true;
  hasProdPer = false;
  hasCOL = false;
  hasCOLEnabled = false;
  hasMargin = false;
  hasMPOrderType = false;
  hasMPTriggerPrice = true;
  hasMPPrice = true;
  hasProfitOrderPrice = true;
  hasTrailingSL = true;
  /** The exchange's own table: it changes in place. */
  dcEnableDisableFields: FieldFlags = new fn_HashTable<boolean>();
  /** Fields that stay closed whatever the exchange's flags say. */
  lockedFields: FieldFlag[] = [];
  /** Element ids of the side buttons that can't be pressed. */
  disabledSides: string[] = [];
  readonly C_S_BUYID = 'BuySide';
  readonly C_S_SELLID = 'SellSide';
  isBracketDetailsVisible = false;
  showTriggerMP = true;
  isMinQtyToShow = false;
  /** Why the order can't be sent as it is; empty when it can. */
  refusal = '';
  ShowMoreLessFlag = true;

  // The contract
  /** Where the client picks it. Another screen's order brings its own. */
  choice: ContractChoice | undefined;
  MarketSegmentId: number | string = '';
  MapMarketSegmentId: number | string = '';
  QtyCaption = 'Qty';

  // The order that is modified or placed again
  BracketOrderId: Entry = '';
  BOGatewayOrderNo: Entry = '';
  LegIndicator: Entry = '';
  PrevSelQty = 0;

  // Margin plus and bracket orders
  SelMPOrderType = '';
  /** The order's own price, as its covering leg took it over. */
  TakenPrice: Entry = '';
  MPTableText = 'Cover/Second Leg Order Detail';
  TrailingSLDisclaimer = Global.dMsgMaster.ZQML368 ?? '';
  COLDisclaimer = Global.dMsgMaster.OE106 ?? '';

  /** The next live price tells whether protection is offered. */
  isfirstTime = true;

  // Good till date
  SelMinDate = '';
  SelMaxDate = '';
  IsGTD = false;

  // Offer for sale
  CapPrice = 0;
  FloorPrice = 0;
  SetPrice = 0;
  IsLastClosingPrice = 0;
  IsCutOffAllowed = 0;
  IsSetPrice = 0;

  // From the form to the broker
  /** The order as it was checked last: what the client confirms, and what is sent. */
  dcOrderDetails = new fn_HashTable<OrderValue>();
  bConfReq = true;
  strMessage = 'Do you want to place the order?';
  PriceFormatted = '';
  TriggerPriceFormatted = '';
  MPPriceFormatted = '0.00';
  MPTriggerPriceFormatted = '';
  ProductTypeText = '';
  /** Each opening of the confirmation allows one order. */
  canConfirm = false;
  /** The last one that a tap has begun. Its signal is aborted once it has ended, or the client has changed the order. */
  underReview: { signal: AbortSignal; end: Promise<void> } | undefined;
  /** When the broker was last asked for the position that the order closes, and said what is left of it. */
  positionReadAt = -Infinity;
  /** When the client was asked about what is not known of that position, and went on. */
  goesOnSince = -Infinity;
  /** What the depository said of such an order, for which it is asked ahead. */
  askedAhead: { answer: DepositoryAnswer } | undefined;

  // Warnings
  settlementType = '';
  noOfDaysCarryFwd: string | undefined = '';
  noOfDaysIntraday: string | undefined = '';
  showPhysicalSettlementPopup = false;
  GSMCategoryMsg = '';
  /** Ends once the grade is there, or can't be had. */
  gradeAsked: Promise<void> = Promise.resolve();
  isT2TSeriesScrip = false;
  T2TScripErrorMsg = '';

  // Quantity buttons
  OldQty: Entry = 0;
  /** The client is being told that an impossible quantity was replaced. */
  isQuantityCorrected = false;
  readonly C_S_LOT = 'Lot';
  readonly C_S_ORDER_ERR_MSG = 'Mimum Lot/Qty Should Be ';
  readonly C_S_DISCQTYORDER_ERR_MSG = 'Disclosed Quantity cannot be less than ';

  // Hold of shares at the depository
  readonly IS_DP_AUTO_HOLD =
    Global.dConfigMaster.DP_AUTO_HOLD_STOCK === constants.C_S_ON && Global.User.isDPMapped === 'true';
  IsAutoHoldPopupEnable = false;
  DPBankList: DPBankRecord[] = [];
  DPBankSel: DPBankRecord | undefined;
  allAccounts: ClientBeneficiaryRecord[] = [];
  /** The accounts that can be chosen now. */
  ClientBenifList: ClientBeneficiaryRecord[] = [];
  ClientBenifSel: ClientBeneficiaryRecord | undefined;
  /** So the shortfall may be less by now. */
  askedWhileHolding = false;
  /** What is wrong with the quantity to hold. */
  holdFault = '';
  readonly C_S_AUTOHOLD_ERR_MSG =
    Global.dMsgMaster.PG44 ?? 'Hold request quantity should not be less than the shortfall quantity ';
  readonly C_S_AUTOHOLD_SUCCESS_MSG =
    Global.dMsgMaster.PG45?.replace('</br>', ' ') ??
    'Hold Done Successfully. Do you want to place the Order? ';

  // How the sides look
  OEOperation = 'selectOEB';
  OEOperationDiv = 'buy-bg';
  MPOEOperation = 'selectOES';
  MPOEOperationDiv = 'bg8';
  MPTextColor = '';
  BOProfitText = '';
  readonly C_S_ORDER_STOPLOSS_TEXT = constants.C_S_ORDER_STOPLOSS_TEXT;

  /** The client's preferred product in this segment. */
  defaultProduct = '';

  get EnbDisSubmit(): boolean {
    return this.refusal === '';
  }
}

/** The side stands first in a hand-over. */
const sideOf = (handOver: unknown): string => /^[^=|]*=([^|]*)/.exec(String(handOver))?.[1] ?? '';
