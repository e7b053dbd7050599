type Text = string | number;

/** One leg of a multi-leg order. */
export class fn_LegInfo {
  /** "BUY" or "SELL". */
  OrderSide = '';
  Instrument = '';
  Symbol = '';
  Series = '';
  ExpDate = '';
  StrikePrice: Text = '';
  OptionType = '';
  OrderType: number | '' = '';
  Qty: Text = '';
  Price: Text = '';
  DecimalLocator = 100;
  MarketLot: Text = '';
  PriceTick: Text = '';
  TokenNo: Text = '';
  /** The locator by which the leg's prices are scaled on the wire. */
  Decimalloc?: Text;
  ExchangeOrderNo?: string;
}
