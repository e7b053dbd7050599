import { fn_LegInfo } from './fn_LegInfo';

type Text = string | number;

/** One spread, two-leg or three-leg order, or the modification or cancellation of one. */
export class fn_MultiLegOrderRequest {
  MarketSegmentId: Text = '';
  MapMarketSegmentId: Text = '';
  Exchange = '';
  Validity: number | '' = '';
  ModifyFlag: boolean | '' = '';
  CancelFlag: boolean | '' = '';
  /** Empty for a new order. */
  GatewayOrderNo = '';
  OrderTime = '';
  ClientOrderNumber: Text = '';
  ParticipantID = '';
  /** The tag under which the participant id travels. */
  ParticipantIDTag = '';
  ProductType = '';
  SelProtPer: Text = '';
  MarketStatus = '';
  IsSpread = false;
  IsTwoLeg = false;
  IsThreeLeg = false;
  /** Cancel on logout: 2 on, 1 off. */
  COL = 1;
  FIILimit?: Text = '';
  NRILimit?: Text = '';
  /** The spread contract, which the order form shows when the order is opened for modification. */
  SpreadSymbol = '';
  StrikePrice: Text = '';
  OptionType = '';
  ExpiryDate = '';
  InstrumentName = '';
  Token: Text = '';
  Leg1 = new fn_LegInfo();
  Leg2 = new fn_LegInfo();
  /** Filled for three-leg orders only. */
  Leg3 = new fn_LegInfo();
}
