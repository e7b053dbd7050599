/*
 * Describes contracts to readers: their previous day's prices, and their security or contract
 * details. The about wrapper finds the contract, refuses if there is none, and joins yesterday's
 * prices with whatever fields the given function returns. The pivot handler uses the same prices
 * for many contracts at once, but needs a client. Answers are JSON text, in which most numbers of
 * the two detail reports are written as strings.
 */
import { C_S_TAG_ASSETTOKEN, C_S_TAG_MKTSEGID } from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { ConvertFromMappedSegmentIdToNormal, segmentOf } from '@/core/segmentTable';
import type { Market, Quote } from '../../market/Market';
import { namedByMappedId } from '../../market/namedQuote';
import { secondsSince1980 } from '../../market/scripRecords';
import { companyCode } from '../../market/vendorCodes';
import { surveillanceGrade } from '../../market/surveillance';
import { answered, forClient, type Handler, refused } from '../handlers';

/** Anybody may read about a contract, logged in or not. */
const about =
  (describe: (quote: Quote) => Record<string, string | number>): Handler =>
  ({ broker, fields }) => {
    // The mapped id is tried first; the search by company code is the fallback for requests that
    // it does not resolve.
    const quote = namedByMappedId(broker.market, fields) ?? shareOf(broker.market, fields);
    if (!quote) return refused;
    // The described fields are spread last, so they would win over a price of the same name.
    return answered(JSON.stringify({ ...yesterday(broker.market, quote), ...describe(quote) }));
  };

/** Guests may know a share by the market-data vendor's code of its company alone. */
const shareOf = (
  market: Market,
  { [C_S_TAG_MKTSEGID]: segment, [C_S_TAG_ASSETTOKEN]: code = '0' }: Dictionary,
) =>
  market.quotes.find(
    ({ instrument }) =>
      code !== '0' &&
      companyCode(instrument) === code &&
      instrument.segment === ConvertFromMappedSegmentIdToNormal(Number(segment)),
  );

/**
 * Stored prices are whole multiples of the locator. With 100, 245050 reads 2450.50; a larger
 * locator gets four decimals, so 832550 with 10000 reads 83.2550.
 */
function yesterday(market: Market, quote: Quote) {
  const { open, high, low, close } = market.yesterday(quote);
  const { locator } = quote.instrument;
  const price = (scaled: number) => (scaled / locator).toFixed(locator > 100 ? 4 : 2);
  return { PrevOpen: price(open), PrevHigh: price(high), PrevLow: price(low), PrevClose: price(close) };
}

/** The previous day of many contracts at once; each is asked for as "mapped segment id=token". */
export const GetPivotPointDataForZentra = forClient(({ broker, text }) => {
  // The keys are the last field between bars and are parted by dollar signs, as in "1=22$1=2885".
  const asked = text.split('|').pop()!.split('$');
  const Table = asked.flatMap((key) => {
    const [segment = '', token = ''] = key.split('=');
    const quote = broker.market.quote(ConvertFromMappedSegmentIdToNormal(Number(segment)), token);
    // The segment and token are echoed as asked, so answers can be matched to keys. An unknown
    // contract gives an empty list, which flatMap drops, and the table may then be shorter than
    // the request.
    return quote ? { nToken: token, nMarketSegmentId: segment, ...yesterday(broker.market, quote) } : [];
  });
  return answered(JSON.stringify({ Table }));
});

/**
 * The issued capital is made up from the company's code, so it stays the same for a company: code
 * 12 gives 1481472. The surveillance grade travels in nIssueRate, next to the category GSM.
 */
export const GetSecurityInfoForApps = about(({ instrument }) => ({
  sSecurityDesc: instrument.name,
  nToken: instrument.token,
  nInstrumentType: instrument.kind,
  sISINCode: instrument.isin,
  nRegularLot: String(instrument.lot),
  nPriceTick: String(instrument.tick),
  nIssuedCapital: String(Number(companyCode(instrument)) * 123_456),
  nFaceValue: '1000',
  nFreezePercent: '2000',
  nMarginMultiplier: '2000',
  nIntrinsicValue: '1',
  sData: '1',
  nIssueRate: String(surveillanceGrade(instrument)),
  sMessageCategory: 'GSM',
  nNormal_SecurityStatus: '1',
  SPOS: '0',
  SPOSTYPE: '0',
  nPriceQuotFactor: '0',
  nBookClosureStartDate: '0',
  nBookClosureEndDate: '0',
  nExDate: '0',
  sRemarks: '',
}));

const noMargin = '-1.0000';

export const GetContractInfoForApp = about(({ instrument }) => {
  const expiry = String(secondsSince1980(instrument.expiry));
  // The date is copied because setMonth changes it in place; without the copy the market's own
  // instrument would expire three months early. A contract without an expiry leaves begin
  // undefined, and the next line does nothing.
  const begin = instrument.expiry && new Date(instrument.expiry);
  // A day that the earlier month lacks runs over into the next: 31 May goes to 3 March in a year
  // that is not a leap year.
  begin?.setMonth(begin.getMonth() - 3);
  // A contract without an underlying names itself as the asset but leaves the asset's token empty.
  // The largest quantity in one transaction is fifty lots, 3750 for a lot of 75.
  return {
    sSymbol: instrument.symbol,
    sSeries: instrument.series,
    sSecurityDesc: instrument.name,
    nToken: instrument.token,
    sAssetName: instrument.underlying?.symbol ?? instrument.symbol,
    nAssetToken: instrument.underlying?.token ?? '',
    sInstrumentName: instrument.kind,
    sOptionType: instrument.optionType ?? 'XX',
    nStrikePrice: String(instrument.strike ?? 0),
    sISINCode: instrument.isin,
    nRegularLot: String(instrument.lot),
    nPriceTick: String(instrument.tick),
    nDecimalLocator: String(instrument.locator),
    nMarketSegmentId: String(segmentOf(instrument.segment)!.mapped),
    nIssueMaturityDate: expiry,
    nExpiryDate: expiry,
    nIssuePDate: '0',
    nIssueStartDate: String(secondsSince1980(begin)),
    nExerciseStartDate: '0',
    nExerciseEndDate: '0',
    nNoDeliveryStartDate: '0',
    nNoDeliveryEndDate: '0',
    nPriceQuotFactor: '0',
    sPriceQuotUnit: '',
    sDeliveryUnit: 'C',
    nMarginTypeIndicator: '1',
    nMarginMultiplier: '12.50',
    nIntrinsicValue: '10000',
    nOtherLongMargin: noMargin,
    nOtherShortMargin: noMargin,
    nSpecialCashLongMargin: noMargin,
    nSpecialCashShortMargin: noMargin,
    nExposureMarginAdditional: noMargin,
    nPreExpiryMargin: noMargin,
    nAdditionalLongMargin: noMargin,
    nAdditionalShortMargin: noMargin,
    sQtyUnit: '',
    nMaxSingleTransactionQty: String(instrument.lot * 50),
    nMaxSingleTransactionValue: '-1',
  };
});
