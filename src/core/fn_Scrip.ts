import { fn_ScripKey } from './fn_ScripKey';

/** One tradable contract or an index. */
export class fn_Scrip {
  ScripDet = new fn_ScripKey();
  Symbol = '';
  Series = '';
  InstrumentName = '';
  ExchangeName = '';
  ExpiryDate = '';
  OptionType = '';
  MarketLot: number | string = '';
  PriceTick: number | string = '';
  SecurityDesc = '';
  MWSecurityDesc = '';
  MWSecurityDescShort = '';
  StrikePrice: number | string = '';
  DecimalLocator: number | string = '';
  ISIN = '';
  /** "1": takes part in the special pre-open session. */
  SPOS = '';
  /** "1": takes part in the pre-open session. */
  POS = '';
  /** "1": a global scrip, which cannot be traded. */
  IsGlobal = '';
  ControlType = '';
  OrderType = '';
  Quantity: number | string = 0;
  Price: number | string = 0;
  ProductType = '';
  AssetToken: number | string = '';
  /** "1" or "2": a spread contract, which opens the multi-leg order entry. */
  Spread = '';
  FIILimit = '';
  NRILimit = '';
  Token: number | string = 0;
  DisplaySymbol = '';
  DisplaySeries = '';
  DisplayExchange = '';
  DisplayInstrument = '';
  DisplayExpiryDate = '';
  DisplayStrikePrice = '';
  DisplayOptionType = '';
  ExchangeColorCss = '';
  isIndex = false;
  AlertColor = 'AlertClass-gray';
  /** The market-data vendor's company code. */
  CMOTCode?: string;
  UpDownIndicator?: string;
  MarketSegmentId?: number | string;
}
