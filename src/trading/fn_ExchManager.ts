import * as names from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { OnFailure, OnReply, WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { segmentOf } from '@/core/segmentTable';
import * as allowed from './exchManager/allowedExchanges';
import * as fields from './exchManager/fieldRules';
import { seenInstruments, tradedInstruments } from './exchManager/instrumentMasters';
import { isSpotContract, priceDecimals, segmentsInLots } from './exchManager/lots';
import * as prices from './exchManager/marketPrices';
import * as status from './exchManager/marketStatus';
import { fillMultiLegOrder } from './exchManager/multiLegOrder';
import * as codes from './exchManager/orderCodes';
import { orderTypeMaster, productMaster, validityMaster } from './exchManager/orderMasters';
import { exchangeInstruments, indexInstruments } from './exchManager/pickLists';
import { makeRules, type RulesByExchange } from './exchManager/rulesByExchange';
import * as lookups from './exchManager/scripLookups';
import { fillSingleOrder } from './exchManager/singleOrder';
import type {
  AuctionSession,
  ExchangeRules,
  FieldFlags,
  OrderDetails,
  OrderValue,
  ProtectionDetails,
} from './exchanges/ExchangeRules';
import { refuseUncheckedOrder } from './exchanges/refuseUncheckedOrder';
import type { fn_Exchange } from './fn_Exchange';
import { GetMktStatusDesc } from './GetMktStatusDesc';
import { GetContractInfo } from './methods/contractInfo';
import { GetLifeTimeHighCaption, GetLifeTimeLowCaption, GetSecurityInfo } from './methods/securityInfo';

type SegmentId = number | string;

const fileTag = 'tr_ExchManager';

/**
 * What the client may see and order on each exchange, and what orders need to know of it. Made at each login
 * from its reply, dropped when the session ends. A method returns nothing for an exchange without rules.
 */
export class fn_ExchManager {
  /** "ON" or "OFF" by normal segment id: orders, market data, margin plus. Empty when the login named none. */
  LoginAllowed = new fn_HashTable<string>();
  ExchangeAllowed = new fn_HashTable<string>();
  MarginPlusAllowed = new fn_HashTable<string>();

  /** Exchange names: "Exchange" and "DERIVATIVES" to order on, "LOOKUP" and "LOOKUPDERV" to see. */
  ExchangeMaster = new fn_HashTable<string[]>();
  AllowedExchangeList: string[] = [];
  ArrExch: string[] = [];
  /** By mapped segment id: "ON" for what may be seen, underlying markets included; captions without those. */
  AllowedSegments = new fn_HashTable<string>();
  ExchangeAllowedWithNames = new fn_HashTable<string>();

  /** Names joined by "$": instruments to see and to order by exchange, the others by segment. */
  InstrumentTypes = new fn_HashTable<string>();
  InstrumentMaster = new fn_HashTable<string>();
  OrderTypeMaster = new fn_HashTable<string>();
  ProductTypeMaster = new fn_HashTable<string | undefined>();
  ValidityMaster = new fn_HashTable<string>();
  /** Segments whose quantities are counted in lots. */
  ExchInLOT: number[] = [];

  /** The last status of each segment, "-" before the first. */
  sNSEStatus = '-';
  sNSEDervStatus = '-';
  sBSEStatus = '-';
  sBSESPOSStatus = '-';
  sBSEDervStatus = '-';
  sMCXStatus = '-';
  sICEXStatus = '-';
  sNCDEXStatus = '-';
  sNSELStatus = '-';
  sMSXStatus = '-';
  sNSXStatus = '-';
  sBSECDXStatus = '-';
  sMCXSXEQStatus = '-';
  sMCXSXEQSPOSStatus = '-';
  sMCXSXFAOStatus = '-';
  sDSEEQStatus = '-';
  sBSECOMMFUTStatus = '-';
  sDGCXStatus = '-';
  sBFXStatus = '-';
  sNSECOMMStatus = '-';
  sNSEOTSStatus = '-';

  /** Rules by exchange name, and those last asked for by name. DGCX has none. */
  private rules: RulesByExchange = new Map();
  private current: ExchangeRules | undefined;

  /** The exchange of the last series or expiry request: the lists that arrive are filed with its rules. */
  ExchName = '';
  /** Of the scrip whose parameters came last. */
  Token = '';
  PriceNumerator = 1;
  PriceDenominator = 1;
  GenNumerator = 1;
  GenDenominator = 1;

  // Rules that need nothing but their arguments.
  GetDiscQtyFillValue = fields.disclosedFollowsQuantity;
  GetDetailsForDiscQty = fields.disclosedQuantityOffer;
  OrderTypeEnableDisable = fields.canChangeOrderType;
  IsPrimaryValidation = fields.offersDisclosedQuantity;
  IsSecondaryValidation = fields.disclosureRule;
  GetSpreadMultiLegValidity = fields.multiLegValidities;
  PopulateValidityForSpread = fields.multiLegValidities;
  DisplayMarginDD = fields.offersMargins;
  GetOrderType = codes.orderTypeCode;
  GetValidityValue = codes.GetValidityValue;
  GetProductTypeValue = codes.productCode;
  CalculateDiscQty = codes.disclosedQuantity;
  FillParticipantId = codes.participantField;
  GetCOLValue = codes.cancelOnLogoutCode;
  DerivePriceforMarketOrder = prices.marketOrderPrice;
  DerivePriceforBracketMarketOrder = prices.bracketEntryPrice;
  DeriveSLOrdPriceforBracketMarketOrder = prices.bracketStopLossPrice;
  SetMPFirstLegPrice = prices.lastOrClosePrice;
  IsSpotSegment = isSpotContract;
  ReturnPrecisionForPrice = priceDecimals;
  GetMktStatusDesc = GetMktStatusDesc;
  GetMktStatusColor = status.statusColour;
  GetLifeTimeHighCaption = GetLifeTimeHighCaption;
  GetLifeTimeLowCaption = GetLifeTimeLowCaption;
  GetSecurityInfo = GetSecurityInfo;
  GetContractInfo = GetContractInfo;

  GetSeries = lookups.listOf(this, 'LoadScripSeries');
  GetExpiryDatesAndoptionType = lookups.listOf(this, 'LoadScripExpDateNOptionType');
  GetScripParametersForEquities = lookups.parametersInto(this, 'LoadScripDetailsForEQ', ['series']);
  GetScripParametersForFutures = lookups.parametersInto(this, 'LoadScripDetailsForFutures', ['expiry']);
  GetScripParametersForOptions = lookups.parametersInto(this, 'LoadScripDetailsForOptions', [
    'expiry',
    'strikePrice',
    'optionType',
  ]);

  /** Keeps a list of segment ids as permissions; `list` is the login's name for it. */
  FillLoginExchangeAllowedDictionary(segmentIds: readonly string[], list: string): void {
    const permissions = allowed.permissions(segmentIds);
    if (list === names.C_S_TAG_LOGINALLOWED) this.LoginAllowed = permissions;
    if (list === names.C_S_TAG_EXCHANGEALLOWED) this.ExchangeAllowed = permissions;
    if (list === String(names.C_V_TAG_MARGINPLUSALLOWED)) this.MarginPlusAllowed = permissions;
  }

  FillExchangeMaster(): void {
    this.AllowedExchangeList = allowed.exchangesIn(this.ExchangeAllowed);
    this.ExchangeMaster = new fn_HashTable({
      Exchange: allowed.exchangesIn(this.LoginAllowed),
      [names.OE_PANELTYPE_DERV]: allowed.exchangesIn(this.LoginAllowed, true),
      LOOKUP: this.AllowedExchangeList,
      [names.LOOKUP_DERV]: allowed.exchangesIn(this.ExchangeAllowed, true),
    });
    this.AllowedSegments = allowed.withUnderlyings(this.ExchangeAllowed);
    this.ExchangeAllowedWithNames = allowed.segmentCaptions(this.ExchangeAllowed);
    this.InstrumentTypes = seenInstruments(this.ExchangeAllowed);
  }

  FillOEDictionaries(): void {
    this.InstrumentMaster = tradedInstruments(this.LoginAllowed);
    this.OrderTypeMaster = orderTypeMaster();
    this.ProductTypeMaster = productMaster(Global.User.OEProductString);
    this.ValidityMaster = validityMaster();
  }

  /** Puts the masters to work; they are filled before. */
  Init(): void {
    this.ExchInLOT = [...segmentsInLots];
    this.ArrExch = this.AllowedExchangeList;
    this.rules = makeRules(this.ArrExch, this.InstrumentTypes);
  }

  GetCurrentExchange(exchange: string): ExchangeRules | undefined {
    const isOldName = exchange === names.C_S_MSX_EXCHANGE_TEXT_OLD;
    this.current = this.rules.get(isOldName ? names.C_S_MSX_EXCHANGE_TEXT : exchange);
    return this.current;
  }

  GetMarketSegmentId(exchange: string, instrument: string): number | undefined {
    return rulesOf(this, exchange).dcMarketSegementId.getItem(instrument);
  }

  GetMapMarketSegmentId(exchange: string, segmentId: SegmentId): number | undefined {
    return rulesOf(this, exchange).dcMapMarketSegementId.getItem(segmentId);
  }

  GetDecimalLocator(exchange: string, segmentId: SegmentId): number | undefined {
    return rulesOf(this, exchange).dcDecimalLoc.getItem(segmentId);
  }

  GetMarketSegmentIdForIndex(exchange: string): number | undefined {
    return allowed.indexSegments.get(exchange);
  }

  PopulateExchanges(pageId: number | string): string[] {
    if (Number(pageId) === names.C_V_ORDERENTRY_PAGE) return this.ExchangeMaster.getItem('Exchange') ?? [];
    const shown = allowed.exchangesOfPage.get(Number(pageId)) ?? [];
    return this.AllowedExchangeList.filter((name) => shown.includes(name));
  }

  /** For order entry, only the instruments that can be ordered. */
  PopulateInstrument(exchange: string, pageId: number | string): string[] | undefined {
    const { ArrInst } = rulesOf(this, exchange);
    if (Number(pageId) !== names.C_V_ORDERENTRY_PAGE) return ArrInst;
    const traded = this.InstrumentMaster.getItem(exchange)?.split('$') ?? [];
    return ArrInst.filter((name) => traded.includes(name));
  }

  PopulateValidity(exchange: string, segmentId: SegmentId): string[] | undefined {
    const rules = rulesOf(this, exchange);
    rules.PopulateValidity(this.ValidityMaster.getItem(segmentId));
    return rules.ArrValidity;
  }

  PopulateOrderTypes(exchange: string, segmentId: SegmentId): string[] | undefined {
    const rules = rulesOf(this, exchange);
    rules.PopulateOrderTypes(this.OrderTypeMaster.getItem(segmentId));
    return rules.ArrOrderType;
  }

  /** An order for many scrips can't be a bracket order. */
  PopulateProductTypes(exchange: string, segmentId: SegmentId, isBulk = false): string[] | undefined {
    const rules = rulesOf(this, exchange);
    rules.PopulateProductTypes(this.ProductTypeMaster.getItem(segmentId));
    const bracket = Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;
    return isBulk ? rules.ArrProductType.filter((name) => name !== bracket) : rules.ArrProductType;
  }

  PopulateMarginDD(): string[] {
    return [names.C_S_FULL_MARGIN, names.C_S_FIXED_MARGIN];
  }

  EnableDisable(exchange: string, instrument: string): FieldFlags | undefined {
    return rulesOf(this, exchange).EnableDisable(instrument);
  }

  GetDetailsForOrderType(
    exchange: string,
    ...question: Parameters<ExchangeRules['GetDetailsForOrderType']>
  ): FieldFlags | undefined {
    return rulesOf(this, exchange).GetDetailsForOrderType(...question);
  }

  GetDetailsForValidity(
    exchange: string,
    ...question: Parameters<ExchangeRules['GetDetailsForValidity']>
  ): FieldFlags | undefined {
    return rulesOf(this, exchange).GetDetailsForValidity(...question);
  }

  GetDetailsForMktProtPerc(
    exchange: string,
    ...question: Parameters<ExchangeRules['GetDetailsForMktProtPerc']>
  ): ProtectionDetails | undefined {
    return rulesOf(this, exchange).GetDetailsForMktProtPerc(...question);
  }

  /** Whether anything is wrong with the order; an order that nobody can check is refused. */
  ValidateOrder(exchange: string, details: OrderDetails): boolean {
    const rules = this.GetCurrentExchange(exchange);
    if (rules) return rules.ValidateOrder(details);
    logFailure(`${exchange} has no rules`, 'ValidateOrder', fileTag);
    Global.Validations.RemoveAllErrors();
    return refuseUncheckedOrder();
  }

  ValidateScripDetails(exchange: string, details: OrderDetails): boolean | undefined {
    return rulesOf(this, exchange).ValidateScripDetails(details);
  }

  FillOrderRequest(details: OrderDetails): fn_OrderEntryRequest | undefined {
    return fillSingleOrder(details, this.GetMktStatus(details.getItem('MarketSegmentId')));
  }

  FillMultiLegOrderRequest(details: OrderDetails): fn_MultiLegOrderRequest | undefined {
    return fillMultiLegOrder(details, this.GetMktStatus(details.getItem('MarketSegID')));
  }

  isInLots(segmentId: SegmentId | undefined): boolean {
    return this.ExchInLOT.includes(Number(segmentId));
  }

  GetQtyLotCaption(segmentId?: SegmentId): 'Lot' | 'Qty' {
    return this.isInLots(segmentId) ? 'Lot' : 'Qty';
  }

  /** By how much the quantity buttons step. */
  GetQtyIncVal<Lot>(segmentId: SegmentId, marketLot: Lot): Lot | 1 {
    return this.isInLots(segmentId) ? 1 : marketLot;
  }

  /** The quantity that a new order starts with. */
  FillQuantity(segmentId: SegmentId, marketLot: string | number | undefined): string {
    return this.isInLots(segmentId) ? '1' : String(marketLot ?? '');
  }

  FillSeries(reply: WebServiceResponse): string[] | undefined {
    const entries = lookups.entriesOf(reply);
    if (entries) rulesOf(this, this.ExchName).ArrSeries = entries;
    return entries;
  }

  /** Both lists as JSON texts: `ED` the expiries, `OT` the option types. */
  FillExpDateNOptionType(reply: WebServiceResponse): { ED: string; OT: string } | undefined {
    const entries = lookups.entriesOf(reply)?.map((entry) => entry.split('|'));
    if (!entries) return undefined;
    const rules = rulesOf(this, this.ExchName);
    rules.ArrExpiryDate = lookups.distinct(entries.map(([expiry = '']) => expiry));
    rules.ArrOptionType = lookups.distinct(entries.map(([, optionType]) => optionType));
    return { ED: JSON.stringify(rules.ArrExpiryDate), OT: JSON.stringify(rules.ArrOptionType) };
  }

  GetStrikePrice(
    _exchange: string,
    segmentId: SegmentId,
    instrument: string,
    symbol: string,
    expiry: string,
    onReply: OnReply,
  ): void {
    lookups.askForContracts('LoadScripStrikePrice', { segmentId, instrument, symbol, expiry }, onReply);
  }

  FillStrikePrice(reply: WebServiceResponse): string[] | undefined {
    const entries = lookups.entriesOf(reply);
    if (!entries) return undefined;
    const strikes = lookups.distinct(entries);
    rulesOf(this, this.ExchName).ArrStrikePrice = strikes;
    return strikes;
  }

  /** Keeps scrips, joined by "#", with the rules last asked for. */
  FillScripMaster(scrips: string): string[] {
    const list = scrips === '' ? [] : scrips.split('#');
    if (this.current) this.current.ArrScripMaster = list;
    return list;
  }

  /** Adds the option types of a symbol's scrips to those that the last expiry reply brought. */
  GetOptionType(
    exchange: string,
    _segmentId: SegmentId,
    instrument: string,
    symbol: string,
  ): (string | undefined)[] | undefined {
    const rules = rulesOf(this, exchange);
    const found = lookups.optionTypesOf(rules.ArrScripMaster, instrument, symbol);
    rules.ArrOptionType = lookups.distinct([...rules.ArrOptionType, ...found]);
    return rules.ArrOptionType;
  }

  GetLoginAllowedExchangeName(): { Name: string; ID: string }[] {
    return allowed.namedSegments(Global.User.LoginAllowedVal, 'description');
  }

  GetExchangeAllowedExchangeName(): { Name: string; ID: string }[] {
    return allowed.namedSegments(Global.User.ExchangeAllowedVal, 'exchange');
  }

  GetExcInstWithMappedSegmentId(): fn_Exchange[] {
    return exchangeInstruments(this.ExchangeAllowed);
  }

  GetExcInstListforIndexDetails(): fn_Exchange[] {
    return indexInstruments(this.ExchangeAllowed);
  }

  /** Hands one status record of a market-status message to the rules of its exchange. */
  FillMarketStatus(
    segmentId: string,
    marketType: string,
    statusFlag: string,
    auctionSessionNumber?: string,
  ): void {
    const exchange = segmentOf(Number.parseInt(segmentId, 10))?.exchange ?? '';
    this.rules.get(exchange)?.PopulateMarketStatus(segmentId, marketType, statusFlag, auctionSessionNumber);
  }

  PopulateMarketStatusDictionary(
    loginMode: number | '',
    refreshed: fn_HashTable<string> | '',
  ): status.fn_MktStatus[] {
    return status.takeStatuses(this, this.rules, loginMode, refreshed);
  }

  GetAuctionData(
    exchange: string,
    loginMode: number | '',
    refreshed: readonly Partial<AuctionSession>[] = [],
  ): AuctionSession[] {
    const rules = this.rules.get(exchange);
    return status.auctionSessions(rules, this.ExchangeAllowed, exchange, loginMode, refreshed);
  }

  GetMktStatus(segmentId: OrderValue): string {
    return status.statusOf(this, segmentId);
  }

  /**
   * Asks for the special pre-open session of an MSE cash scrip. An order waits for the answer, so `onFailure`
   * tells that none will come.
   */
  FetchSPOSStatusForMCXSXEQ(
    mappedSegmentId: SegmentId,
    token: string | number,
    onReply: OnReply,
    onFailure?: OnFailure,
  ): void {
    lookups.askForPreOpenSession(mappedSegmentId, token, onReply, onFailure);
  }
}

logFailures(fn_ExchManager, fileTag, { GetQtyIncVal: { returns: 0 } });

/** The rules of an exchange that must have some; the method that asks logs their lack. */
function rulesOf(manager: fn_ExchManager, exchange: string): ExchangeRules {
  const rules = manager.GetCurrentExchange(exchange);
  if (!rules) throw new Error(`${exchange} has no rules`);
  return rules;
}
