/*
 * Builds the text fields that a contract's detail view needs and writes them onto the service's
 * own record. GetContractInfo wraps the record in the readers of detailsOf and derives the
 * contract's kind once. It then hands both to small helpers that each return a few fields. Most
 * helpers branch on the segment id passed in, while the strike goes by the segment id inside the
 * record. Missing figures mostly end as "NA", but some fields use an empty text or a single space
 * instead, so the three are not interchangeable.
 */
import {
  C_S_CASH_SETTLEMENT,
  C_S_CASH_SETTLEMENT_UNIT,
  C_S_PHYSICAL_DELIVERY,
  C_S_PHYSICAL_DELIVERY_UNIT,
  C_S_SETTLEMENT_TYPE_DELIMITER,
} from '@/core/constants';
import * as names from '@/core/constants/instruments';
import * as ids from '@/core/constants/segments';
import { fixedDecimals } from '@/core/numbers';
import { segmentIds } from '@/core/segmentTable';
import { extraMargins, mainMargins } from './contractMargins';
import { type DetailRecord, type Details, detailsOf, fn_CheckForNonMinusOne, notGiven } from './detailRecord';
import { GetPriceFormatterWithDLAndMksSegID } from './priceDecimals';

/**
 * Case matters in these masks: "mmm" is the month and "MM" the minutes. The date reader puts the
 * result in capitals, so the count 1253178900 becomes "17SEP2019" here and "17SEP2019 09:15:00"
 * with the longer mask.
 */
const dayMask = 'ddmmmyyyy';
const timeMask = 'ddmmmyyyy HH:MM:ss';

/** What a contract is, as far as the rules below ask. */
function kindOf(instrument: string, segmentId: number) {
  // ICEX follows the MCX rules throughout the kinds below.
  const isMcx = segmentId === ids.C_V_MCX_DERIVATIVES || segmentId === ids.C_V_ICEX_DERIVATIVES;
  const isFuture = instrument === names.C_S_INSTRUMENT_FUTCOM_TEXT;
  // The kinds can overlap: "AUCBI" on MCX is both an auction and a non-future. On the NSEL
  // derivatives segment whatever is not a commodity future counts as spot.
  return {
    isSpotCommodity: instrument === names.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT,
    isAuction: isMcx && instrument.startsWith('AUC'),
    isNselSpot: segmentId === ids.C_V_NSEL_SPOT || (segmentId === ids.C_V_NSEL_DERIVATIVES && !isFuture),
    isMcxNonFuture: isMcx && !isFuture && instrument !== names.C_S_INSTRUMENT_OPTFUT_TEXT,
  };
}
type ContractKind = ReturnType<typeof kindOf>;

/** Adds what the contract section shows to the record that the trading service sent. */
export function GetContractInfo<Contract extends DetailRecord>(record: Contract, segmentId: number) {
  const details = detailsOf(record);
  const { text, orNotGiven } = details;
  const instrument = text('sInstrumentName');
  const kind = kindOf(instrument, segmentId);
  // All helpers run before Object.assign writes anything, so they read the figures as sent.
  // Afterwards nStrikePrice holds the converted text, so pass a record through only once: 150000
  // becomes "1500", and a second pass would make it "15".
  return Object.assign(record, {
    ContractName: text('sSecurityDesc'),
    Token: text('nToken'),
    ULAsset: text('sAssetName'),
    MarketLot: orNotGiven('nRegularLot'),
    InstrumentName: instrument,
    nStrikePrice: strike(details, instrument),
    PriceTick: priceTick(details, segmentId),
    PriceQuote: priceQuote(details),
    Margin: margin(details, kind),
    ExMultiplier: exerciseMultiplier(details, segmentId),
    ...dates(details, segmentId, kind),
    ...settlement(details, segmentId),
    ...extraMargins(details, segmentId),
    ...mainMargins(details, segmentId, kind),
    ...neighbouringMonths(details),
    ...orderLimits(details, segmentId),
  });
}

/**
 * Ids of the mapped kind, because strike compares them with the record's nMarketSegmentId and not
 * with the segmentId argument.
 */
const currencyDerivatives = segmentIds('derivatives', 'currency', 'mapped');

/** The strike in rupees; nothing for a contract without one. */
function strike({ figure }: Details, instrument: string): string {
  // A missing strike and one of -1 both arrive as undefined and join zero in the blank result.
  const price = figure('nStrikePrice') ?? 0;
  if (price <= 0) return '';
  const mapped = figure('nMarketSegmentId') ?? 0;
  const isCurrencyOption =
    instrument === names.C_S_INSTRUMENT_OPTCUR_TEXT && currencyDerivatives.includes(mapped);
  // Has to come before the next test, which accepts every currency option and would divide by the
  // locator. Here 725000 gives "72.5", without padding.
  if (isCurrencyOption && mapped === ids.C_V_MAPPED_MSX_DERIVATIVES) return String(price / 10000);
  // The record's own locator sets the scale, with 100 standing in for a missing or zero one. A
  // strike of 727500 with locator 10000 gives "72.7500".
  if (isCurrencyOption || mapped === ids.C_V_MAPPED_MSX_FAO) {
    return fixedDecimals(price / (figure('nDecimalLocator') || 100), 4);
  }
  return String(price / 100);
}

function priceTick({ figure }: Details, segmentId: number): string {
  const tick = figure('nPriceTick');
  // The fallback also keeps a locator of 0 from dividing the tick. The same value then chooses the
  // number of decimals, so both must come from one variable. A tick of 5 with locator 100 is 0.05.
  const locator = figure('nDecimalLocator') || 100;
  return tick === undefined
    ? notGiven
    : fixedDecimals(tick / locator, GetPriceFormatterWithDLAndMksSegID(locator, segmentId));
}

function priceQuote({ text, orNotGiven }: Details): string {
  // This is a text, hence the comparison with '0' below. A factor "10" and unit "KGS" give "10
  // KGS", a factor "0" leaves "KGS", and a record with neither gives "NA".
  const factor = orNotGiven('nPriceQuotFactor');
  const unit = text('sPriceQuotUnit');
  return (['0', notGiven].includes(factor) ? unit : `${factor} ${unit}`.trim()) || notGiven;
}

function margin({ figure }: Details, { isSpotCommodity }: ContractKind): string {
  const multiplier = figure('nMarginMultiplier');
  // Indicator 1 reads the multiplier as a percentage, so 5 gives "5.00%". Indicator 2 reads it as
  // hundredths of an amount, so 500 gives "5.00". Spot commodities take the second way whatever
  // the record says.
  const indicator = isSpotCommodity ? 2 : figure('nMarginTypeIndicator');
  if (multiplier === undefined) return notGiven;
  if (indicator === 1) return `${fixedDecimals(multiplier, 2)}%`;
  return indicator === 2 ? fixedDecimals(multiplier / 100, 2) : notGiven;
}

function exerciseMultiplier({ figure, orNotGiven }: Details, segmentId: number): string {
  // Only these two segments have their value scaled, 10000 becoming "1.00"; elsewhere the text is
  // shown as it was sent.
  if (segmentId !== ids.C_V_NSE_DERIVATIVES && segmentId !== ids.C_V_BSE_DERIVATIVES) {
    return orNotGiven('nIntrinsicValue');
  }
  const value = figure('nIntrinsicValue');
  return value === undefined ? notGiven : fixedDecimals(value / 10000, 2);
}

/** No contract of the first segments has an IP date; on the others a spot commodity leaves it blank. */
const withoutIPDate = [ids.C_V_MSX_DERIVATIVES, ids.C_V_BSECOMM_DERIVATIVES];
const contractsWithoutIPDate = [
  ids.C_V_NSECOMM_DERIVATIVES,
  ids.C_V_DGCX_DERIVATIVES,
  ids.C_V_DGCX_SPOT,
  ids.C_V_BFX_DERIVATIVES,
  ids.C_V_BFX_SPOT,
];

function dates({ date }: Details, segmentId: number, kind: ContractKind) {
  const { isSpotCommodity, isNselSpot, isMcxNonFuture, isAuction } = kind;
  const isNsel = segmentId === ids.C_V_NSEL_DERIVATIVES || segmentId === ids.C_V_NSEL_SPOT;
  const isBse = segmentId === ids.C_V_BSE_DERIVATIVES;
  const isNotDated = isNselSpot || isMcxNonFuture;
  // Narrower than isNotDated: an MCX option that is not dated for the end fields can still show
  // its expiry.
  const hasExpiry = !(isNselSpot || isAuction || isSpotCommodity || segmentId === ids.C_V_MSX_FAO);
  const expiry = date('nExpiryDate', dayMask);
  // Spot commodities get one space, which takes precedence over "NA" wherever this wraps a value.
  const spotOr = (value: string) => (isSpotCommodity ? ' ' : value);
  // Shared by the two end dates, which BSE derivatives and undated contracts lack. The delivery
  // start below has no such test, so it can be filled while its end reads "NA".
  const endOf = (name: string) => spotOr(isBse || isNotDated ? notGiven : date(name, dayMask));
  return {
    Maturity: isNsel ? '' : date('nIssueMaturityDate', dayMask),
    ExDate: hasExpiry && expiry !== notGiven ? expiry : '',
    IPDate:
      isNotDated || withoutIPDate.includes(segmentId)
        ? notGiven
        : spotOr(contractsWithoutIPDate.includes(segmentId) ? notGiven : date('nIssuePDate', dayMask)),
    ContractStartDate: isBse ? notGiven : date('nIssueStartDate', timeMask),
    ContractEndDate: isNotDated || isSpotCommodity ? '' : date('nIssueMaturityDate', timeMask),
    TenderStartDate: spotOr(isBse ? notGiven : date('nExerciseStartDate', dayMask)),
    TenderEndDate: endOf('nExerciseEndDate'),
    DelStartDate: spotOr(date('nNoDeliveryStartDate', dayMask)),
    DelEndDate: endOf('nNoDeliveryEndDate'),
  };
}

const settlements = new Map<string | undefined, string>([
  [C_S_PHYSICAL_DELIVERY_UNIT, C_S_PHYSICAL_DELIVERY],
  [C_S_CASH_SETTLEMENT_UNIT, C_S_CASH_SETTLEMENT],
]);

/** Only equity derivatives settle in either way. The unit reads "C", or such as "D_-1_1". */
function settlement({ text }: Details, segmentId: number) {
  // Only the part before the first delimiter decides: "D_-1_1" is looked up as "D". An unlisted
  // unit gives "NA", and the type is filled in even where showSettlementType is false.
  const [unit] = text('sDeliveryUnit').split(C_S_SETTLEMENT_TYPE_DELIMITER);
  return {
    showSettlementType: segmentIds('derivatives', 'equity').includes(segmentId),
    SettlementType: settlements.get(unit) ?? notGiven,
  };
}

function neighbouringMonths({ text, date }: Details) {
  // Both halves are required, so a symbol without a usable expiry gives "NA". With no mask the day
  // has no leading zero: "GOLD" and 1252161005 give "GOLD 5SEP2019".
  const contract = (symbol: string, expiry: string) =>
    text(symbol) && date(expiry) !== notGiven ? `${text(symbol)} ${date(expiry)}` : notGiven;
  return {
    NearMonthId: contract('NearMonthSymbol', 'NearMonthExpiry'),
    FarMonthId: contract('FarMonthSymbol', 'FarMonthExpiry'),
  };
}

const withOrderLimits = [
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
  ids.C_V_NCDEX_DERIVATIVES,
  ids.C_V_BSECOMM_DERIVATIVES,
  ids.C_V_NSX_DERIVATIVES,
  ids.C_V_NSE_DERIVATIVES,
];

function orderLimits({ text, orNotGiven }: Details, segmentId: number) {
  if (!withOrderLimits.includes(segmentId)) {
    return { LotUnit: notGiven, MaxOrderQty: notGiven, MaxOrderValue: notGiven };
  }
  // The raw text is tested first because orNotGiven turns -1 and a missing value alike into "NA".
  // Thus -1 reads "Unlimited" and a missing value "NA", whereas a quantity of -1 stays "NA".
  const highestValue = 'nMaxSingleTransactionValue';
  return {
    LotUnit: orNotGiven('sQtyUnit'),
    MaxOrderQty: orNotGiven('nMaxSingleTransactionQty'),
    // Here alone -1 says something.
    MaxOrderValue: fn_CheckForNonMinusOne(text(highestValue)) ? orNotGiven(highestValue) : 'Unlimited',
  };
}
