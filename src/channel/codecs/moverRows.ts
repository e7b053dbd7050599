/*
 * Turns records of a market movers reply into the rows and scrips that screens use. A Prices
 * object is made for a record first: it settles the segment, the decimal locator and the number of
 * decimals, and the row and scrip functions then take their prices and segment ids from it. The
 * two ways to build a scrip share newScrip and differ in whether the other fields stay as received
 * or are worded for display.
 */
import * as constants from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import type { Dictionary } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { GetExchangeName } from '@/trading/methods/segments';
import {
  GetExpiryDate,
  GetInstrName,
  GetOptionType,
  GetSeries,
  GetStrikePrice,
} from '@/trading/methods/scripFields';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_TopGainerScrip } from '../records/fn_TopGainerScrip';
import { numberOf, priceText } from './priceText';

/**
 * For these segments the constructor of Prices sets the locator itself and ignores the one
 * received.
 */
const currencies: number[] = [
  constants.C_V_NSX_DERIVATIVES,
  constants.C_V_NSX_SPOT,
  constants.C_V_BSECDX_DERIVATIVES,
  constants.C_V_BSECDX_SPOT,
];

/** Turns the prices of one row into rupees. */
export class Prices {
  readonly segment: number;
  readonly mappedSegment: number;
  readonly locator: string;
  readonly decimals: number;

  constructor(
    private record: Dictionary,
    segmentId: string | undefined,
    locator: string | undefined,
  ) {
    this.segment = numberOf(segmentId);
    this.mappedSegment = WWTradingMethods.GetMappedMarketSegmentId(this.segment);
    // A currency segment takes the fixed locator; elsewhere a locator that reads as zero gives way
    // to the normal one, and any other is kept as its own text. The assertion relies on numberOf
    // reading a missing locator as 0.
    this.locator = currencies.includes(this.segment)
      ? constants.C_V_NSECDS_DECLOC
      : numberOf(locator) === 0
        ? String(constants.C_V_NORMAL_DECIMALLOCATOR)
        : locator!;
    // Needs the locator and the mapped segment, so it has to come after both.
    this.decimals = WWTradingMethods.GetPriceFormatter(this.locator, this.mappedSegment);
  }

  of(tag: string): string {
    return priceText(numberOf(this.record[tag]), numberOf(this.locator), this.decimals);
  }
}

export function moverRow(record: Dictionary, prices: Prices): fn_TopGainerScrip {
  const row = new fn_TopGainerScrip();
  const indicator = record[constants.C_S_TAG_CHANGEINDICATOR] ?? '';
  row.ChangeMarketIndicator = indicator;
  row.TradedPrice = prices.of(constants.C_S_TAG_LTP);
  row.PrevClosePrice = prices.of(constants.C_S_TAG_PREVCLOSEPRICE);
  row.PercentChanged = `${indicator} ${twoDecimals(record[constants.C_S_TAG_PERCENTAGECHANGE])}`;
  // Taken from the two finished texts, so the difference agrees with the prices shown. The sign is
  // dropped because the indicator supplies it: 98.50 against 100.00 with the indicator "-" gives
  // 1.5 here and a minus in front of it below.
  const change = Math.abs(Number(row.TradedPrice) - Number(row.PrevClosePrice));
  row.NetChangeInRs = `(${indicator}${fixedDecimals(change, 2)})`;
  return row;
}

export function asReceived(record: Dictionary, prices: Prices): fn_Scrip {
  const scrip = newScrip(record, prices);
  // A number here, while normalised() stores the same id as text; a strict comparison between
  // scrips of the two kinds would fail.
  scrip.ScripDet.MktSegId = prices.segment;
  scrip.Series = record[constants.C_S_TAG_SERIES] ?? '';
  scrip.InstrumentName = record[constants.C_S_TAG_INSTRUMENTID] ?? '';
  scrip.ExpiryDate = record[constants.C_S_TAG_EXPIRYDATE] ?? '';
  scrip.OptionType = record[constants.C_S_TAG_OPTIONTYPE] ?? '';
  scrip.StrikePrice = prices.of(constants.C_S_TAG_STRIKEPRICE);
  return scrip;
}

/** With the texts that screens show. */
export function normalised(record: Dictionary, prices: Prices): fn_Scrip {
  const scrip = newScrip(record, prices);
  // Worked out before the rest because the expiry date below is read with the worded instrument,
  // not the received one.
  const instrument = GetInstrName(record[constants.C_S_TAG_INSTRUMENTID] ?? '', prices.mappedSegment);
  // The raw text is kept beside the worded strike, since the test for a point must see what was
  // received.
  const received = record[constants.C_S_TAG_STRIKEPRICE] ?? '';
  const strike = GetStrikePrice(received);
  scrip.ScripDet.MktSegId = String(prices.segment);
  scrip.ExchangeName = GetExchangeName(prices.segment);
  scrip.Series = GetSeries(record[constants.C_S_TAG_SERIES], prices.mappedSegment);
  scrip.InstrumentName = instrument;
  scrip.ExpiryDate = GetExpiryDate(record[constants.C_S_TAG_EXPIRYDATE], prices.mappedSegment, instrument);
  scrip.OptionType = GetOptionType(record[constants.C_S_TAG_OPTIONTYPE]);
  // One with a point is in rupees already.
  scrip.StrikePrice =
    strike === 'NA' || received.includes('.') ? strike : prices.of(constants.C_S_TAG_STRIKEPRICE);
  scrip.MarketLot = record[constants.C_S_TAG_MARKETLOT] ?? '';
  scrip.PriceTick = record[constants.C_S_TAG_PRICETICK] ?? '';
  return scrip;
}

function newScrip(record: Dictionary, prices: Prices): fn_Scrip {
  const scrip = new fn_Scrip();
  scrip.ScripDet.MapMktSegId = prices.mappedSegment;
  // The one field here without a fallback: the assertion only quiets the type check, so a record
  // without a token leaves it undefined.
  scrip.ScripDet.Token = record[constants.C_S_TAG_SCRIPTOKEN]!;
  scrip.Symbol = record[constants.C_S_TAG_SYMBOL] ?? '';
  scrip.DecimalLocator = prices.locator;
  return scrip;
}

/**
 * For percentages: passes 1 where a price passes its locator, and two decimals whatever the
 * segment.
 */
export const twoDecimals = (text: string | undefined): string => priceText(numberOf(text), 1, 2);
