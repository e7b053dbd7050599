import type { fn_HashTable } from '@/core/fn_HashTable';

/** Fields of the order form that an exchange shows or hides. */
export type FieldFlag =
  | 'hasBuySell'
  | 'hasExchange'
  | 'hasInstrument'
  | 'hasSymbol'
  | 'hasOrderType'
  | 'hasQty'
  | 'hasPrice'
  | 'hasDiscQty'
  | 'hasTriggerPrice'
  | 'hasProductType'
  | 'hasValidity'
  | 'hasDay'
  | 'hasSeries'
  | 'hasOptionType'
  | 'hasExpire'
  | 'hasProdPer'
  | 'hasStrikePrice'
  | 'hasCOL'
  /** Some exchanges have no such flag; a missing flag counts as off. */
  | 'hasCOLEnabled'
  | 'hasCutOff';

/** One table an exchange for the whole session: it changes in place, so its holders see every change. */
export type FieldFlags = fn_HashTable<boolean>;

/** What the order form knows of an order, under the keys that validation reads. A key may be missing. */
export type OrderField =
  | 'SelExchange'
  | 'SelInstrument'
  | 'MarketSegmentId'
  | 'MapMarketSegmentId'
  | 'SelOperation'
  | 'SelOrderTypes'
  | 'SelValidity'
  | 'SelProduct'
  | 'SelSymbol'
  | 'SelSeries'
  | 'SelExpire'
  | 'SelStrikePrice'
  | 'SelOptionType'
  | 'SelProdPer'
  | 'SelQty'
  | 'SelDiscQty'
  | 'SelPrice'
  | 'SelTriggerPrice'
  | 'SelDay'
  | 'SelMarketLot'
  | 'SelDecimalloc'
  | 'SelPriceTick'
  | 'SelToken'
  | 'SPOS'
  | 'POS'
  | 'MarketStatus'
  | 'ModifyFlag'
  | 'IsGTD'
  | 'MPSuccessFailure'
  | 'MPTradingAllowed'
  | 'MPOrderType'
  | 'MPPrice'
  | 'MPTriggerPrice'
  | 'MPLimitPriceLowRange'
  | 'MPLimitPriceHighRange'
  | 'MPTriggerPriceLowRange'
  | 'MPTriggerPriceHighRange'
  | 'MPLTP'
  | 'UnderlyingLTP'
  | 'ProfitOrderPrice'
  | 'ProfitPriceLowRange'
  | 'ProfitPriceHighRange'
  | 'TrailingSL'
  | 'SLJumpPrice'
  | 'LTPJumpPrice'
  | 'BOModifyTerms'
  | 'ChkCutOff'
  | 'hasCutOff'
  | 'IsCutOffAllowed'
  | 'CapPrice'
  | 'FloorPrice';

export type OrderValue = string | number | boolean | undefined;

/** `dcOrderDetails`: `OrderField` to what was entered. */
export type OrderDetails = fn_HashTable<OrderValue>;

/** The flags, the highest protection percentage ("" for none) and the one to offer in an empty field. */
export type ProtectionDetails = [
  flags: FieldFlags,
  ProtPerc: number | '',
  ProtPercOrderPref: number | string,
];

export interface AuctionSession {
  SessionType: string;
  SessionNumber: string | undefined;
  SessionStatus: string;
}

/** The rules of one exchange, as the exchange manager asks for them. */
export interface ExchangeRules {
  /** Names of the instruments that the client may see here. */
  ArrInst: string[];
  /** What the segment that was asked for last offers. Each `Populate...` puts a new list here. */
  ArrOrderType: string[];
  ArrProductType: string[];
  ArrValidity: string[];

  /** Segment id by instrument name. */
  dcMarketSegementId: fn_HashTable<number>;
  /** Decimal locator and mapped segment id by segment id; spot segments have no locator. */
  dcDecimalLoc: fn_HashTable<number>;
  dcMapMarketSegementId: fn_HashTable<number>;
  dcEnableDisableFields: FieldFlags;

  /** Lists that the manager's scrip look-ups keep here. */
  ArrScripMaster: string[];
  ArrSeries: string[];
  ArrExpiryDate: string[];
  ArrStrikePrice: string[];
  ArrOptionType: (string | undefined)[];

  /** Market status by segment: `sNSEStatus`, `sBSESPOSStatus` ... Each exchange has its own. */
  [status: `s${string}`]: string | undefined;

  /** What an instrument shows and hides on a form; the order form's own table stays as it is. */
  fieldsOf(instrument: string): Partial<Record<FieldFlag, boolean>>;
  EnableDisable(instrument: string): FieldFlags;
  /** The names are joined by "$"; without any, the list becomes empty. */
  PopulateValidity(names: string | undefined): void;
  PopulateProductTypes(names: string | undefined): void;
  PopulateOrderTypes(names: string | undefined): void;
  GetDetailsForOrderType(orderType: string, instrument: string, isValueOrder?: boolean): FieldFlags;
  GetDetailsForValidity(validity: string, instrument: string, orderType: string): FieldFlags;
  /** `stopLossPrice` is the price of the second leg of a margin-plus or bracket order. */
  GetDetailsForMktProtPerc(
    mappedSegmentId: number | string,
    price: OrderValue,
    segmentId: number | string,
    stopLossPrice: OrderValue,
    product: string,
  ): ProtectionDetails;
  /** Both say whether anything is wrong; `Global.Validations` then holds what. */
  ValidateScripDetails(details: OrderDetails): boolean;
  ValidateOrder(dcOrderDetails: OrderDetails): boolean;
  PopulateMarketStatus(
    segmentId: string | number,
    marketType: string | number,
    statusFlag: string,
    auctionSessionNumber?: string,
  ): void;
  /** "" for a segment that has no status here. */
  GetStatus(segmentId: number | string): string;
  /** Of the special pre-open session; "" where there is none. */
  GetSPOSStatus(): string;
  /** Empty where there are no auctions. */
  GetAuctionStatusData(): AuctionSession[];
}

/** Takes the exchange's instrument names, joined by "$". */
export type ExchangeRulesClass = new (instrumentNames: string) => ExchangeRules;
