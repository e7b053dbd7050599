/** Asks to move a quantity of an open position from one product to another. */
export class PosConvRequest {
  MktSegID: string | number = '';
  Token: string | number = '';
  Symbol = '';
  Series = '';
  Quantity: string | number = '';
  /** "1" buy, "2" sell. */
  BuySell = '';
  /** The product to convert to, and the one that the position is in. */
  ProductType = '';
  SourceProductType = '';
  /** Of a bracket order's position. */
  LegIndicator: string | number = '';
  BOGatewayOrderNo: string | number = '';
}
