import type { Entry } from './entries';
import { ContractOnForm } from './OrderContract';
import type { OERequestJSON } from './PopulateSelectedOE';
import type { OwnTerms } from './products';

/** What follows from the contract and its market: another contract starts with that of a new one. */
export class MarketOnForm extends ContractOnForm {
  /** Empty or 0 is an order at market. */
  SelPrice: Entry = '';
  SelTriggerPrice: Entry = '';
  /** What the client has named, while the product has a second leg. */
  ownTerms: OwnTerms | undefined;
  hasCutOff = false;
  /** Decimals of the price fields, once the contract is known. */
  Precision: number | undefined;
  SPOS: Entry = '';
  POSType: Entry = '';

  // Margin plus and bracket orders
  SelMPPrice: Entry = 0;
  SelMPTriggerPrice: Entry = '';
  SelProfitOrderPrice: Entry = '';
  SelSLJumpPrice: Entry = '';
  SelLTPJumpPrice: Entry = '';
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

  // What is missing of the shares at the depository
  PG_QuantityToHold: Entry = 0;
  HoldQty: Entry = 0;
  PG_Scrip_SecurityDesc = '';
  ISIN = '';

  // Live prices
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
}

/** What belongs to one order beside that. */
export class OrderOnForm extends MarketOnForm {
  ModifyFlag = false;
  /** The order as it was handed over. */
  OEJSONData: OERequestJSON = {};
  SelQty: Entry = '';
  /** What the form has filled in; the client's own entry stays when the contract changes. */
  offeredQuantity: Entry = '';
  /** The client has chosen to trade at the market's price: live prices leave the price alone. */
  IsAtMarket = false;
  SelDiscQty: Entry = '';
  SelDay: Entry = '';
  SelDate: Date | '' = '';
  /** The last day of the order that was handed over, where its book says it. */
  bookedTill: Date | undefined;
  SelCOL = false;
  /** A bid at the cut-off price of an offer for sale. */
  SelCutOff = false;
  SelMPMFFlag = '0';

  // The order that is modified or placed again
  ExchangeOrderNo: Entry = '';
  GatewayOrderNo: Entry = '';
  ClientOrderNumber: Entry = '';
  OrderTime: Entry = '';
  AMOID = '';
  ParticipantID = '';
  sOriginalQty: Entry = '';
  TempQty: Entry = '';
  TempPrice: Entry = '';

  // What its product asks for
  isMPVisible = false;
  showMPDisclaimer = false;
  MPDisclaimer = '';
  showProtPercDisclaimer = false;
  ProtPercDisclaimer = '';
  SelTrailingSL = false;
  TrailingSLAllowed = false;
}
