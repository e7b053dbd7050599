import { markRaw } from 'vue';
import type { ScripId } from '@/channel/ScripMap';
import * as tags from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { FieldFlag, FieldFlags, OrderValue } from '@/trading/exchanges/ExchangeRules';
import * as contract from './orderEntry/contract';
import type { Entry } from './orderEntry/entries';
import { fileTag } from './orderEntry/form';
import * as changes from './orderEntry/fieldChanges';
import * as goodTillDate from './orderEntry/goodTillDate';
import * as hold from './orderEntry/hold';
import * as instrument from './orderEntry/instrument';
import { LatestReplies } from './orderEntry/LatestReplies';
import * as live from './orderEntry/livePrices';
import * as locks from './orderEntry/locks';
import * as marginPlus from './orderEntry/marginPlus';
import { GetBOModifyTerms } from './orderEntry/modifyTerms';
import * as offer from './orderEntry/offerForSale';
import * as options from './orderEntry/options';
import { GetOrderValuePref } from './orderEntry/orderValue';
import { PopulateOE } from './orderEntry/population';
import * as ranges from './orderEntry/priceRanges';
import * as prices from './orderEntry/prices';
import * as protection from './orderEntry/protection';
import * as quantities from './orderEntry/quantities';
import { initialValues, openManualForm } from './orderEntry/reset';
import * as submission from './orderEntry/submission';
import * as symbolSearch from './orderEntry/symbolSearch';
import { ValidateOrder } from './orderEntry/validation';
import * as warnings from './orderEntry/warnings';
import type { OERequestJSON } from './orderEntry/PopulateSelectedOE';

/** What the form asks of the screen that it stands on. */
export interface OrderScreen {
  openModal(): void;
  closeModal(): void;
  openDPModal(): void;
  closeDPModal(): void;
  /** Leaves the form, after the client has declined a banned scrip. */
  noCallBackBannedScript(): void;
}

export interface Choice {
  Name: string;
  Value: string;
}

/**
 * The form of one order: everything that it shows, knows or sends, and what can be done with it. The doing
 * stands in `orderEntry/`, a module a concern; each function there gets the form as its first argument.
 */
export class fn_OrderEntryViewModel extends ScreenModel {
  // Where the order comes from
  /** "MANUAL", or the number of the screen that handed the order over. */
  PageSource: string | number = '';
  ModifyFlag = false;
  RecommendationId: Entry = '';
  /** The order as it was handed over. */
  OEJSONData: OERequestJSON = {};
  IsBulkOrderEntry = false;
  RowSequence = '';

  // The order's terms
  SelOperation = sideOf(ViewGlobal.SharedObject);
  ToggleBuySellButton = this.SelOperation !== tags.C_S_ORDER_BUY_TEXT;
  ArrBuySell = [tags.C_S_ORDER_BUY_TEXT, tags.C_S_ORDER_SELL_TEXT];
  /** The side by which the ranges of margin-plus and bracket orders go. */
  SelBuySell: string = tags.C_S_ORDER_BUY_TEXT;
  SelExchange = '';
  SelInstrument = '';
  SelSymbol = '';
  SelSeries = '';
  SelExpire = '';
  SelStrikePrice = '';
  SelOptionType = '';
  SelOrderTypes = '';
  SelProduct = '';
  SelValidity = '';
  SelMargin = '';
  SelQty: Entry = '';
  /** Empty or 0 is an order at market. */
  SelPrice: Entry = '';
  /** The client has chosen to trade at the market's price: live prices leave the price alone. */
  IsAtMarket = false;
  SelDiscQty: Entry = '';
  SelTriggerPrice: Entry = '';
  SelDay: Entry = '';
  SelDate: Date | '' = '';
  SelProdPer: Entry;
  SelCOL = false;
  /** A bid at the cut-off price of an offer for sale. */
  SelCutOff = false;
  SelMPMFFlag = '0';

  // What can be picked
  ArrExchange: string[] = Global.ExchManager?.PopulateExchanges(tags.C_V_ORDERENTRY_PAGE) ?? [];
  ArrInstruments: string[] = [];
  ArrSeries: string[] = [];
  ArrExpire: string[] = [];
  ArrStrikePrice: string[] = [];
  ArrOptionType: string[] = [];
  ArrOrderTypes: string[] = [];
  OrderTypesData: Choice[] = [];
  ArrProductTypes: string[] = [];
  ArrProductTypesData: Choice[] = [];
  ArrValidity: string[] = [];
  ArrValidityData: Choice[] = [];
  ArrMargin: string[] = [];
  ArrScripMaster: string[] = [];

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
  hasCutOff = false;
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
  isMPVisible = false;
  showMPDisclaimer = false;
  isBracketDetailsVisible = false;
  showTriggerMP = true;
  showProtPercDisclaimer = false;
  isMinQtyToShow = false;
  EnbDisSubmit = true;
  ShowMoreLessFlag = true;

  // The scrip
  Scrip = new fn_Scrip();
  MarketSegmentId: number | string = '';
  MapMarketSegmentId: number | string = '';
  SelToken = '';
  /** The symbol that was typed names nothing on this exchange. */
  isSymbolUnknown = false;
  SelMarketLot: Entry = '';
  /** How many price units make a rupee. */
  SelDecimalloc: string | number = 100;
  /** In price units. */
  SelPriceTick: Entry = '';
  /** Decimals of the price fields, once the contract is known. */
  Precision: number | undefined;
  IsSpread: OrderValue = false;
  FIILimit: Entry = '';
  NRILimit: Entry = '';
  SPOS: Entry = '';
  POSType: Entry = '';
  PriceNumerator: Entry = 1;
  PriceDenominator: Entry = 1;
  IntrinsicValue: Entry = 1;
  GenNumerator: Entry = 1;
  GenDenominator: Entry = 1;
  QtyCaption = 'Qty';
  DiscQtyCaption = 'Disclosed Qty';
  ValueAlertFlag = false;

  // The order that is modified or placed again
  ExchangeOrderNo: Entry = '';
  GatewayOrderNo: Entry = '';
  ClientOrderNumber: Entry = '';
  OrderTime: Entry = '';
  BracketOrderId: Entry = '';
  BOGatewayOrderNo: Entry = '';
  LegIndicator: Entry = '';
  AMOID = '';
  ParticipantID = '';
  sOriginalQty: Entry = '';
  TempQty: Entry = '';
  TempPrice: Entry = '';
  PrevSelQty = 0;

  // Margin plus and bracket orders
  SelMPOrderType = '';
  SelMPPrice: Entry = 0;
  /** The order's own price, as its covering leg took it over. */
  TakenPrice: Entry = '';
  SelMPTriggerPrice: Entry = '';
  SelProfitOrderPrice: Entry = '';
  SelTrailingSL = false;
  SelSLJumpPrice: Entry = '';
  SelLTPJumpPrice: Entry = '';
  TrailingSLAllowed = false;
  MPCount: Entry = 0;
  MPHighPr = 0;
  MPLowPr = 0;
  MPDecLoc = 100;
  MPDecPrecision = 2;
  MPLimitTrigPerc = 0;
  MPTrigLimitPerc = 0;
  MPLimitTrigPercMin: Entry = 0;
  MPDPRFlag: Entry = '';
  MPDPRRangePerc = 0;
  MPLTP = 0;
  MPClosePrice = 0;
  MPPriceTick = 0;
  MPBasePrice = 0;
  MPExpiryValue = '';
  MPStrikePriceValue = '';
  MPTradingAllowed = 0;
  MPProdTypeIndicator = '0';
  ProfitPricePerc: Entry = 0;
  MPSetPrice = 0;
  MPVirtualHighPr = 0;
  MPVirtualLowPr = 0;
  MPActualHighPr = 0;
  MPActualLowPr = 0;
  MPTriggerPriceLowRange: Entry = 0;
  MPTriggerPriceHighRange: Entry = 0;
  MPLimitPriceLowRange: Entry = 0;
  MPLimitPriceHighRange: Entry = 0;
  ProfitPriceLowRange: Entry = 0;
  ProfitPriceHighRange: Entry = 0;
  TPRVal = '';
  LPRVal = '';
  PPRVal = '';
  MPSuccessFailure = false;
  BOSuccessFailure = false;
  MPIsLimitPrEnteredFirst = false;
  IsComputeMPRange = false;
  IsComputeMPOptionParams = false;
  MPArrStrikePrice: string[] = [];
  UnderlyingMktSegId: Entry = '';
  UnderlyingToken: Entry = '';
  UnderlyingLTP = 0;
  MPDisclaimer = '';
  MPTableText = 'Cover/Second Leg Order Detail';
  TrailingSLDisclaimer = Global.dMsgMaster.ZQML368 ?? '';
  ProtPercDisclaimer = '';
  COLDisclaimer = Global.dMsgMaster.OE106 ?? '';

  // Live prices
  scripList: ScripId[] = [];
  /** What an option's money mode needs, watched until its price has come. */
  underlyingList: ScripId[] = [];
  ArrSubTokens: string[] = [];
  BuyPrice = 0;
  SellPrice = 0;
  BuyPriceDisplay = '0.00 (0)';
  SellPriceDisplay = '0.00 (0)';
  LTPVal = '';
  NetChangeInRs = '';
  PercNetChange = '';
  LTPTrend = 'mwgridnochg';
  /** The next live price becomes the order's price. */
  IsPopulatePrice = false;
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

  // Warnings
  settlementType = '';
  noOfDaysCarryFwd: string | undefined = '';
  noOfDaysIntraday: string | undefined = '';
  showPhysicalSettlementPopup = false;
  GSMCategoryMsg = '';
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
    Global.dConfigMaster.DP_AUTO_HOLD_STOCK === tags.C_S_ON && Global.User.isDPMapped === 'true';
  IsAutoHoldPopupEnable = false;
  DPBankList: hold.DepositoryBank[] = [];
  DPBankSel: hold.DepositoryBank | undefined;
  allAccounts: hold.BeneficiaryAccount[] = [];
  /** The accounts that can be chosen now. */
  ClientBenifList: hold.BeneficiaryAccount[] = [];
  ClientBenifSel = '';
  BeneficiaryId = '';
  PG_QuantityToHold: Entry = 0;
  HoldQty: Entry = 0;
  PG_Scrip_SecurityDesc = '';
  ISIN = '';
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
  readonly C_S_ORDER_STOPLOSS_TEXT = tags.C_S_ORDER_STOPLOSS_TEXT;

  /** The client's preferred product in this segment. */
  defaultProduct = '';
  readonly replies = markRaw(new LatestReplies());
  /** What a change of contract puts the form back to. */
  readonly fresh = initialValues(this);

  constructor(readonly ContextCtrl: OrderScreen) {
    super();
  }

  // What can be done with the form
  /** Throws when the order can't be shown. */
  PopulateOE = (populationString: string): void => PopulateOE(this, populationString);
  Reset = operation(this, 'Reset', openManualForm);
  DestroyView = operation(this, 'DestroyView', live.DestroyView);

  OnOperationChange = operation(this, 'OnOperationChange', changes.OnOperationChange);
  OnQtyChange = operation(this, 'OnQtyChange', changes.OnQtyChange);
  OnExchangeChange = operation(this, 'OnExchangeChange', changes.OnExchangeChange);
  OnSelInstrumentChange = operation(this, 'OnSelInstrumentChange', changes.OnSelInstrumentChange);
  OnInstrumentChange = operation(this, 'OnInstrumentChange', changes.OnInstrumentChange);
  OnOrderTypesChange = operation(this, 'OnOrderTypesChange', changes.OnOrderTypesChange);
  OnValidityChange = operation(this, 'OnValidityChange', changes.OnValidityChange);
  OnExpireChange = operation(this, 'OnExpireChange', changes.OnExpireChange);
  OnStrikePriceChange = operation(this, 'OnStrikePriceChange', changes.OnStrikePriceChange);
  OnOptionTypeChange = operation(this, 'OnOptionTypeChange', changes.OnOptionTypeChange);
  OnProductTypeChange = operation(this, 'OnProductTypeChange', changes.OnProductTypeChange);
  AllowedGTDProducts = operation(this, 'AllowedGTDProducts', changes.AllowedGTDProducts);

  PopulateInstrument = operation(this, 'PopulateInstrument', instrument.PopulateInstrument);
  GetDetailsForInst = operation(this, 'GetDetailsForInst', instrument.GetDetailsForInst);
  EnableDisable = operation(this, 'EnableDisable', instrument.EnableDisable);
  EnableDisableForModify = operation(this, 'EnableDisableForModify', instrument.EnableDisableForModify);
  GetDetailsForOrderType = operation(this, 'GetDetailsForOrderType', instrument.GetDetailsForOrderType);
  GetDetailsForValidity = operation(this, 'GetDetailsForValidity', instrument.GetDetailsForValidity);

  OnSelSymbolChange = operation(this, 'OnSelSymbolChange', contract.OnSelSymbolChange);
  OnSymbolChange = operation(this, 'OnSymbolChange', contract.OnSymbolChange);
  OnSelSeriesChanges = operation(this, 'OnSelSeriesChanges', contract.OnSelSeriesChanges);
  PopulateStrikePrice = operation(this, 'PopulateStrikePrice', contract.PopulateStrikePrice);
  GetScripInfoForEQ = operation(this, 'GetScripInfoForEQ', contract.GetScripInfoForEQ);
  GetScripInfoForFutures = operation(this, 'GetScripInfoForFutures', contract.GetScripInfoForFutures);
  GetScripInfoForOptions = operation(this, 'GetScripInfoForOptions', contract.GetScripInfoForOptions);
  GetScripInfoForSPOT = operation(this, 'GetScripInfoForSPOT', contract.GetScripInfoForSPOT);
  _SetSeries = operation(this, '_SetSeries', contract._SetSeries);
  _SetExpDateOptionType = operation(this, '_SetExpDateOptionType', contract._SetExpDateOptionType);
  _SetStrikePrice = operation(this, '_SetStrikePrice', contract._SetStrikePrice);
  fn_FillScripDetails = operation(this, 'fn_FillScripDetails', contract.fn_FillScripDetails);

  GetScrips = operation(this, 'GetScrips', symbolSearch.GetScrips);
  CreateScripSymbolsRequest = operation(
    this,
    'CreateScripSymbolsRequest',
    symbolSearch.CreateScripSymbolsRequest,
  );

  GetOTSCutOffParams = operation(this, 'GetOTSCutOffParams', offer.GetOTSCutOffParams);
  fn_GetOTSCutOffParams = operation(this, 'fn_GetOTSCutOffParams', offer.fn_GetOTSCutOffParams);
  OnSelCutOffChanges = operation(this, 'OnSelCutOffChanges', offer.OnSelCutOffChanges);

  AddSubQty = operation(this, 'AddSubQty', quantities.AddSubQty);
  AddQuantityOnClick = operation(this, 'AddQuantityOnClick', quantities.AddQuantityOnClick);
  AddDisclosedQuantityOnClick = operation(
    this,
    'AddDisclosedQuantityOnClick',
    quantities.AddDisclosedQuantityOnClick,
  );
  PreserveOldQty = operation(this, 'PreserveOldQty', quantities.PreserveOldQty);
  checkTypedQuantity = operation(this, 'checkTypedQuantity', quantities.checkTypedQuantity);

  AddSubPrice = operation(this, 'AddSubPrice', prices.AddSubPrice);
  SelPriceOnLostFocus = operation(this, 'SelPriceOnLostFocus', prices.SelPriceOnLostFocus);
  FormatPriceFields = operation(this, 'FormatPriceFields', prices.FormatPriceFields);
  SelProfitOrderPriceOnLostFocus = operation(
    this,
    'SelProfitOrderPriceOnLostFocus',
    prices.SelProfitOrderPriceOnLostFocus,
  );
  SLJumpPriceOnFocus = operation(this, 'SLJumpPriceOnFocus', prices.SLJumpPriceOnFocus);
  LTPJumpPriceOnFocus = operation(this, 'LTPJumpPriceOnFocus', prices.LTPJumpPriceOnFocus);
  SelMPTriggerPriceOnLostFocus = operation(
    this,
    'SelMPTriggerPriceOnLostFocus',
    prices.SelMPTriggerPriceOnLostFocus,
  );
  OnMPOrderType = operation(this, 'OnMPOrderType', prices.OnMPOrderType);

  SetProtPerc = operation(this, 'SetProtPerc', protection.SetProtPerc);

  FillGTDDaysforEquitities = operation(
    this,
    'FillGTDDaysforEquitities',
    goodTillDate.FillGTDDaysforEquitities,
  );
  FillGTDDaysforMCX = operation(this, 'FillGTDDaysforMCX', goodTillDate.FillGTDDaysforMCX);
  OpenDatePicker = operation(this, 'OpenDatePicker', goodTillDate.OpenDatePicker);

  fn_CheckForMarginPlus = operation(this, 'fn_CheckForMarginPlus', marginPlus.fn_CheckForMarginPlus);
  GetMarginPlusParamForOptions = operation(
    this,
    'GetMarginPlusParamForOptions',
    marginPlus.GetMarginPlusParamForOptions,
  );
  fn_SetMarginPlusParamForOptions = operation(
    this,
    'fn_SetMarginPlusParamForOptions',
    marginPlus.fn_SetMarginPlusParamForOptions,
  );
  fn_ComputeMPOptionParams = operation(this, 'fn_ComputeMPOptionParams', marginPlus.fn_ComputeMPOptionParams);
  FetchMarginPlusparams = operation(this, 'FetchMarginPlusparams', marginPlus.FetchMarginPlusparams);
  fn_SetMarginPlusparams = operation(this, 'fn_SetMarginPlusparams', marginPlus.fn_SetMarginPlusparams);

  fn_ComputeMPRange = operation(this, 'fn_ComputeMPRange', ranges.fn_ComputeMPRange);

  CreateAndSendMultiTouchLineRequest = operation(
    this,
    'CreateAndSendMultiTouchLineRequest',
    live.CreateAndSendMultiTouchLineRequest,
  );
  SendMultiTouchLineRequest = operation(this, 'SendMultiTouchLineRequest', live.SendMultiTouchLineRequest);
  RegisterMWResponse = operation(this, 'RegisterMWResponse', live.RegisterMWResponse);
  UnRegisterMWResponse = operation(this, 'UnRegisterMWResponse', live.UnRegisterMWResponse);
  HandleMultiTouchResp = operation(this, 'HandleMultiTouchResp', live.HandleMultiTouchResp);

  ShowMoreOEOptions = operation(this, 'ShowMoreOEOptions', options.ShowMoreOEOptions);
  ShowCOLDisclaimer = operation(this, 'ShowCOLDisclaimer', options.ShowCOLDisclaimer);
  ShowMPDisclaimerMsg = operation(this, 'ShowMPDisclaimerMsg', options.ShowMPDisclaimerMsg);
  ShowTrailingSLDisclaimerMsg = operation(
    this,
    'ShowTrailingSLDisclaimerMsg',
    options.ShowTrailingSLDisclaimerMsg,
  );
  ShowProtPercDisclaimerMsg = operation(this, 'ShowProtPercDisclaimerMsg', options.ShowProtPercDisclaimerMsg);

  SetAuctionFields = operation(this, 'SetAuctionFields', locks.SetAuctionFields);

  BannedScriptRequest = operation(this, 'BannedScriptRequest', warnings.BannedScriptRequest);
  fn_BannedScriptStatusForApp = operation(
    this,
    'fn_BannedScriptStatusForApp',
    warnings.fn_BannedScriptStatusForApp,
  );
  yesCallbackBannedValue = operation(this, 'yesCallbackBannedValue', warnings.yesCallbackBannedValue);
  GSMGradeCategoryMessageRequest = operation(
    this,
    'GSMGradeCategoryMessageRequest',
    warnings.GSMGradeCategoryMessageRequest,
  );
  fn_GSMGradeCategoryForApp = operation(
    this,
    'fn_GSMGradeCategoryForApp',
    warnings.fn_GSMGradeCategoryForApp,
  );
  GSMGradeCategoryMessage = operation(this, 'GSMGradeCategoryMessage', warnings.GSMGradeCategoryMessage);
  yesCallbackGSM = operation(this, 'yesCallbackGSM', warnings.goOnIfYes);
  YesCallback = operation(this, 'YesCallback', warnings.goOnIfYes);

  SubmitOrder = operation(this, 'SubmitOrder', submission.SubmitOrder);
  PlaceOrder = operation(this, 'PlaceOrder', submission.PlaceOrder);
  _FetchSPOSStatusForMCXSXEQ = operation(
    this,
    '_FetchSPOSStatusForMCXSXEQ',
    submission._FetchSPOSStatusForMCXSXEQ,
  );
  yesCallbackOrderEntry = operation(this, 'yesCallbackOrderEntry', submission.yesCallbackOrderEntry);
  OpenOrderConfirmation = operation(this, 'OpenOrderConfirmation', submission.OpenOrderConfirmation);
  ConfirmOrder = operation(this, 'ConfirmOrder', submission.ConfirmOrder);
  GetOrderValuePref = operation(this, 'GetOrderValuePref', GetOrderValuePref);
  ValidateOrder = operation(this, 'ValidateOrder', ValidateOrder);
  GetBOModifyTerms = (): number => GetBOModifyTerms(this);

  GetDPBankClientBeneficiaryList = operation(
    this,
    'GetDPBankClientBeneficiaryList',
    hold.GetDPBankClientBeneficiaryList,
  );
  GetDPBankClientBeneficiaryListSuccess = operation(
    this,
    'GetDPBankClientBeneficiaryListSuccess',
    hold.GetDPBankClientBeneficiaryListSuccess,
  );
  OEOpenModelPopup = operation(this, 'OEOpenModelPopup', hold.OEOpenModelPopup);
  ShortfallQtyOnClick = operation(this, 'ShortfallQtyOnClick', hold.ShortfallQtyOnClick);
  SubmitHoldRequest = operation(this, 'SubmitHoldRequest', hold.SubmitHoldRequest);
  SubmitHoldAjaxCall = operation(this, 'SubmitHoldAjaxCall', hold.SubmitHoldAjaxCall);
  SubmitHoldRequestSuccess = operation(this, 'SubmitHoldRequestSuccess', hold.SubmitHoldRequestSuccess);
  DPAlertCallback = operation(this, 'DPAlertCallback', hold.goOnToConfirmation);
  CloseAutoHoldClick = operation(this, 'CloseAutoHoldClick', hold.goOnToConfirmation);
  offerAccounts = operation(this, 'offerAccounts', hold.offerAccounts);
  chooseAccount = operation(this, 'chooseAccount', hold.chooseAccount);
}

/** Makes a public operation of a function over the form. What fails is logged, and the form goes on. */
function operation<Given extends unknown[], Result>(
  form: fn_OrderEntryViewModel,
  name: string,
  call: (form: fn_OrderEntryViewModel, ...given: Given) => Result,
): (...given: Given) => Result {
  return logged((...given: Given) => call(form, ...given), name, fileTag);
}

/** The side stands first in a hand-over. */
const sideOf = (handOver: unknown): string => /^[^=|]*=([^|]*)/.exec(String(handOver))?.[1] ?? '';
