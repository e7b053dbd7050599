type Text = string | number;

/**
 * One single order, or the modification or cancellation of one, as it goes from a screen to the channel.
 * Prices are in rupees; a field that nothing filled is the empty text.
 */
export class fn_OrderEntryRequest {
  /** "BUY" or "SELL". */
  OrderSide = '';
  Exchange = '';
  Instrument = '';
  Symbol = '';
  Series = '';
  ExpDate = '';
  StrikePrice: Text = '';
  OptionType = '';
  /** Code of the order type (1 limit, 2 market, 3 stop loss, 4 stop loss at market ...). */
  OrderType: number | '' = '';
  /** In lots where the segment counts in lots. */
  Qty: Text = '';
  Price: Text = '';
  DiscQty: Text = '';
  TriggerPrice: Text = '';
  ProductType = '';
  Validity: number | '' = '';
  /** Number of days, or the date, that a good-till-date order stands. */
  Days: Text = '';
  ProtPerc: Text = '';
  /** Scale of every price of the request on the wire. */
  DecimalLocator: Text = 100;
  InstrumentID = '';
  MapMktSegID: Text = '';
  MarketSegID: Text = '';
  ClientOrderNumber: Text = '';
  MarketLot: Text = '';
  PriceTick: Text = '';
  TokenNo: Text = '';

  AMOID = '';
  /** Empty for a new order, as is the exchange's number. */
  GatewayOrderNo = '';
  ExchangeOrderNo = '';
  OrderTime = '';
  ParticipantID = '';
  /** The tag under which the participant id travels. */
  ParticipantIDTag = '';
  MarketStatus = '';
  PageSource: Text = '';
  ModifyFlag: boolean | '' = '';
  CancelFlag: boolean | '' = '';
  OrderStatus = '';
  OrigQty = '';

  /** Margin plus; for a cancelled bracket order the price at which the position is squared off. */
  MPBasePrice: Text = '';
  MPExpiryValue: Text = '';
  MPStrikePriceValue: Text = '';
  /** "1": the stop-loss price was left open and became the limit of its band. */
  MPMFFlag = '';
  SPOSType = '';
  POSType = '';
  MPFirstLegPrice: Text = '';
  TimeField = '';
  IsSpread = false;
  /** Limits of the scrip; for a spread that goes as a single order, the tokens of its two legs. */
  FIILimit: Text = '';
  NRILimit: Text = '';
  isSOR = false;
  /** Cancel on logout: 2 on, 1 off. */
  COL = 1;

  ProfitOrderPrice: Text = '';
  TrailingSL = false;
  SLJumpPrice: Text = '';
  LTPJumpPrice: Text = '';
  SLOrderPrice: Text = '';
  SLTriggerPrice: Text = '';
  BracketOrderId = '';
  LegIndicator: Text = '';
  BOGatewayOrderNo = '';
  BOModifyTerms: Text = '';
  SLOrderType: number | '' = '';
  /** Offer for sale, institutional clients: "0" for the full margin, else "1". */
  SelMargin = '';
  RecoId: Text = '';
  IsGTD = false;
}
