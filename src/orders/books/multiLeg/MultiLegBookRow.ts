/*
 * Turns one record of the multi-leg book into the flat row that the screens and the cancellations
 * read. `multiLegBookRow` works out the segment ids and the status once, then passes the ids with
 * the record to `legOf` for each of the three legs and spreads the results into the row. Prices
 * leave here converted by the locator of their leg, and missing columns become empty texts or
 * zeros, so readers need not check for null. The third leg's fields exist even on an order of two
 * legs.
 */
import * as statuses from '@/core/constants/orderStatuses';
import { C_V_MAPPED_NCDEX_DERIVATIVES } from '@/core/constants';
import { Global } from '@/core/Global';
import { none } from '@/core/texts';
import { GetOrderStatus, orderTypeOnWire } from '@/trading/methods/orderCaptions';
import { GetBUYSELLColor, SetBuySellForML } from '@/trading/methods/orderMessages';
import { ConvertToRe, locatorOf } from '@/trading/methods/prices';
import { GetProductType } from '@/trading/methods/productCaptions';
import { FormatScripDisplayNameForMultiLeg } from '@/trading/methods/scripDisplay';
import { GetStrikePrice } from '@/trading/methods/scripFields';
import {
  GetExchangeColor,
  GetExchangeName,
  GetMarketSegmentID,
  mappedSegmentIdOnWire,
} from '@/trading/methods/segments';
import { GetValdDesc } from '@/trading/methods/validityCaptions';
import { isCancellableStatus, isDeviceAllowed, isOpenStatus, type StatusStyle } from '../common/rowFacts';

type Value = number | string | null | undefined;

/** An order as the service writes it: columns by name. Prices are whole numbers in the unit of their leg. */
export type MultiLegRecord = Record<string, Value>;

export type LegNumber = 1 | 2 | 3;

/** What is told of each leg, under names that hold the leg's number. */
type LegFields<Leg extends LegNumber> = {
  /**
   * The keys are built from the leg number, so `L2Price` exists only on `LegFields<2>`. `legOf`
   * depends on each name holding that number exactly once.
   */
  [
    Name in
      | `L${Leg}Price`
      | `L${Leg}DecimalLoc`
      | `Leg${Leg}Symbol`
      | `L${Leg}ExchangeOrdNo`
      | `L${Leg}TotalQuantity`
      | `L${Leg}PendingQuantity`
      | `L${Leg}BUY_SELL`
      | `L${Leg}BUYSELLColor`
      | `L${Leg}ExpiryDate`
      | `L${Leg}StrikePrice`
      | `L${Leg}OptionType`
      | `L${Leg}PriceTick`
      | `L${Leg}MarketLot`
      | `L${Leg}Token`
      | `L${Leg}InstrumentName`
      | `L${Leg}ProductType`
  ]: number | string;
};

/** One spread, two-leg or three-leg order. */
export interface MultiLegBookRow extends LegFields<1>, LegFields<2>, LegFields<3> {
  /**
   * The trimmed caption, not the status as the service writes it. The two flags below are judged
   * by this caption, but the colour by the raw status.
   */
  MLOrderStatus: string;
  StatusColor: StatusStyle;
  /**
   * Both this and `isOMXXmitted` also need a segment that the device is allowed to trade. They
   * differ in the statuses they accept, open ones here and cancellable ones there.
   */
  isPending: boolean;
  isOMXXmitted: boolean;
  MLOrdDetailsVisible: boolean;
  /** The spread contract, where there is one. */
  SpreadSymbol: string;
  /**
   * Kept as the service sent it, unlike the strikes of the legs, which are already converted.
   * Whoever needs it in rupees has to convert it.
   */
  StrikePrice: number | string;
  OptionType: string;
  ExpiryDate: string;
  InstrumentName: string;
  TokenNumber: number | string;
  RowSeq: number;
  /** Normal and mapped segment id. */
  MarketSegmentID: number;
  MappedMarketId: number;
  Segment: string;
  Exchange: string;
  ExchangeColor: string;
  /**
   * Converted with the locator of the first leg; 0 when the service gives no difference.
   */
  SpreadPrice: number | string;
  /**
   * Follows the side of the second leg, which is the side of the spread as a whole.
   */
  SpreadBUYSELLColor: 'buy' | 'sell';
  /** 4 spread, 5 two legs, 6 three legs. */
  LegIndicator: number;
  Validity: string;
  MLGatewayOrderNo: string;
  ClientId: number | string;
  Reason: string;
  MLOrderType: string;
  OrderTime: string;
  LastUpdatedTime: string;
  MOrderEntryTime: string;
  MOrderLastTime: string;
  MLPriceTick: number | string;
}

/**
 * Zero becomes '0' and so does not count as missing; only null, undefined and the empty text do.
 */
const text = (value: Value): string => String(value ?? '');
const isMissing = (value: Value): value is null | undefined | '' => text(value) === '';

/**
 * Keyed by the raw status. Any status not listed here is coloured as a rejection.
 */
const styles: Record<string, StatusStyle | undefined> = {
  [statuses.C_S_ORDERSTATUS_PENDING]: 'pending',
  [statuses.C_S_ORDERSTATUS_EXECUTED]: 'executed',
};

export function multiLegBookRow(record: MultiLegRecord, RowSeq: number): MultiLegBookRow {
  // Three ids are in play and can't be swapped. Price conversion and the device check take the id
  // as given, names and captions take the normal one, and strikes and the NCDEX rule take the
  // mapped one.
  const given = Number(record.nMarketSegmentId);
  const segmentId = GetMarketSegmentID(given);
  const mapped = mappedSegmentIdOnWire(segmentId);
  const status = text(record.OrderStatus);
  const caption = GetOrderStatus(status).trim();
  const isAllowed = isDeviceAllowed(given);
  const facts = { record, given, segmentId, mapped };
  return {
    MLOrderStatus: caption,
    StatusColor: styles[status] ?? 'reject',
    isPending: isOpenStatus(caption) && isAllowed,
    isOMXXmitted: isCancellableStatus(caption) && isAllowed,
    MLOrdDetailsVisible: false,
    SpreadSymbol: text(record.SpreadSymbol).trim(),
    StrikePrice: record.nStrikePrice ?? '',
    OptionType: text(record.sOptionType),
    ExpiryDate: text(record.nExpiryDate),
    InstrumentName: text(record.sInstrumentName),
    TokenNumber: record.nToken ?? '',
    RowSeq,
    MarketSegmentID: segmentId,
    MappedMarketId: mapped,
    Segment: FormatScripDisplayNameForMultiLeg(segmentId),
    Exchange: GetExchangeName(segmentId),
    ExchangeColor: GetExchangeColor(segmentId),
    SpreadPrice: rupees(record.nPriceDiff, given, record.L1DecLoc),
    SpreadBUYSELLColor: GetBUYSELLColor(text(record.nL2BuyOrSell)),
    LegIndicator: Number(record.nLegIndicator),
    Validity: GetValdDesc(segmentId, text(record.Validity)),
    MLGatewayOrderNo: text(record.GatewayOrdNo),
    ClientId: record.ClientOrdNo ?? '',
    Reason: text(record.ErrorString),
    MLOrderType: orderTypeOnWire(text(record.nBookType)),
    OrderTime: text(record.nOrderEntryDate),
    LastUpdatedTime: text(record.nOrderModifiedDate),
    MOrderEntryTime: text(record.OrderEntryTime),
    MOrderLastTime: text(record.OrderModifiedTime),
    MLPriceTick: record.PriceTick ?? '',
    ...legOf(facts, 1),
    ...legOf(facts, 2),
    ...legOf(facts, 3),
  };
}

interface Facts {
  record: MultiLegRecord;
  given: number;
  segmentId: number;
  mapped: number;
}

/** An order without the leg has its fields too, empty. */
function legOf<Leg extends LegNumber>({ record, given, segmentId, mapped }: Facts, leg: Leg): LegFields<Leg> {
  // The first leg's contract terms stand under names without a number.
  const contract = leg === 1 ? '' : `L${leg}`;
  // Columns are looked up by names built from the leg number, so a column that the service leaves
  // out reads as undefined and takes the default below.
  const locator = record[`L${leg}DecLoc`];
  const side = record[`nL${leg}BuyOrSell`];
  const instrument = text(record[`sL${leg}InstrumentName`]);
  const strike = record[`nL${leg}Strikeprice`];
  // The service marks a missing strike by -1 or by nothing, and either leaves the strike empty. A
  // strike of 0 is still converted.
  const hasStrike = !isMissing(strike) && Number(strike) !== -1;
  // Only a third leg can be absent, and its colour is then the text 'null'. An empty side on the
  // first two legs still goes through the usual colour rule.
  const colour = leg === 3 && isMissing(side) ? 'null' : GetBUYSELLColor(text(side));
  // Every leg is first built under the names of leg 1, so that the compiler can check the fields
  // once; the renaming below gives them their own number.
  const fields: LegFields<1> = {
    L1Price: rupees(record[`nL${leg}Price`], given, locator),
    L1DecimalLoc: isMissing(locator) ? '' : locatorOf(text(locator), given),
    Leg1Symbol: text(record[`sL${leg}Symbol`]),
    L1ExchangeOrdNo: exchangeNumber(record, leg, mapped),
    L1TotalQuantity: record[`L${leg}Quantity`] ?? '0',
    L1PendingQuantity: record[`L${leg}RemainingQty`] ?? '0',
    L1BUY_SELL: SetBuySellForML(side ?? ''),
    L1BUYSELLColor: colour,
    L1ExpiryDate: text(record[`nL${leg}ExpiryDate`]),
    L1StrikePrice: hasStrike ? GetStrikePrice(text(strike), mapped, instrument, text(locator)) : '',
    L1OptionType: text(record[`sL${leg}OptionType`]),
    L1PriceTick: record[`${contract}PriceTick`] ?? '',
    L1MarketLot: record[`${contract}RegularLot`] ?? '',
    L1Token: record[`nL${leg}TokenNumber`] ?? '',
    L1InstrumentName: instrument.slice(0, 3),
    L1ProductType: GetProductType(
      text(record[`L${leg}sOrderProductType`]),
      segmentId,
      Global.User.ManagerVersion,
      '',
    ),
  };
  // `replace` with a text changes only the first '1' it finds: for leg 3, `L1Price` becomes
  // `L3Price` and `Leg1Symbol` becomes `Leg3Symbol`. A field name with another 1 ahead of the leg
  // number would come out wrong, and the cast below would hide it.
  const named = Object.entries(fields).map(([name, value]) => [name.replace('1', String(leg)), value]);
  return Object.fromEntries(named) as LegFields<Leg>;
}

function rupees(price: Value, segmentId: number, locator: Value): number | string {
  // A missing price becomes the number 0 without being converted.
  return isMissing(price) ? 0 : ConvertToRe(price, segmentId, text(locator));
}

/** NCDEX gives two numbers for an order that went wrong; the first is the order's. */
function exchangeNumber(record: MultiLegRecord, leg: LegNumber, mapped: number): string {
  // A leg without a number gets the usual placeholder text. Where two numbers are held, 'A|B'
  // gives 'A', and a text without the separator stays whole.
  const number = text(record[`L${leg}ExOrdNo`]) || none;
  const holdsTwo =
    leg === 1 &&
    mapped === C_V_MAPPED_NCDEX_DERIVATIVES &&
    text(record.OrderStatus) === statuses.C_S_ORDERSTATUS_ORDERERROR;
  return holdsTwo ? number.split('|')[0]! : number;
}
