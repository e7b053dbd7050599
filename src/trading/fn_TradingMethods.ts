/*
 * Gathers the conversions of the `./methods` modules, and a few from elsewhere, behind one
 * namespace and keeps no state of its own. Plain re-exports pass straight through, some under
 * another name, such as `bookDecimals` as `GetPriceFormatterWithDLAndMksSegID`. Others go through
 * `logged`, which gets the function together with the name and file tag for the log. The module
 * also exports itself as `fn_TradingMethods`, so whatever is exported here becomes a member of
 * that namespace.
 */
import { Global } from '@/core/Global';
import { logChannelFailure, logged } from '@/core/logFailures';
import * as charts from './methods/chartData';
import * as dates from './methods/dates';
import * as instruments from './methods/exchangeInstruments';
import { findValue } from './methods/fields';
import * as rows from './methods/orderFromRow';
import * as descriptions from './methods/scripDescriptions';
import * as details from './methods/scripDetails';
import * as inquiries from './methods/scripInquiry';

/**
 * The conversions that all screens and exchange rules share; reach them through `TradingGlobal`. They are a module
 * and no class, so that the build leaves out what nothing calls.
 */
export * as fn_TradingMethods from './fn_TradingMethods';

/**
 * The log line expected in `chartData.test.ts` shows this tag without its underscore, as
 * `trTradingMethods`, so search a log for that spelling.
 */
const fileTag = 'tr_TradingMethods';

/**
 * Trims only the tag, so a tag padded with spaces finds the same value as a bare one. The text is
 * handed on as it came, undefined included.
 */
export const FindValue = (text: string | undefined, tag: string) => findValue(text, tag.trim());

export { normalSegmentId as ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
export {
  GetExchangeColor,
  GetExchangeName,
  GetExchangeNameDesc,
  GetMappedMarketSegmentId,
  GetMarketSegmentID,
  GetSpotFutureSegmentId,
  GetSpotMarketSegmentId,
} from './methods/segments';
/**
 * Looks the manager up at each call, because every login puts a new one into `Global.ExchManager`;
 * a reference taken when the module loads would stay with an earlier login. The `!` only quiets
 * the compiler, so the call needs `fn_InitializeExchManager` to have run. Mind the last letter:
 * `GetMarketSegmentID` above is another function, from `./methods/segments`.
 */
export const GetMarketSegmentId = logged(
  (exchange: string, instrument: string) => Global.ExchManager!.GetMarketSegmentId(exchange, instrument),
  'GetMarketSegmentId',
  'tr_ExchManager',
);
export {
  GetAllowedSegmentFromClientFacility,
  GetExchangeswithMappedSegmentId,
  GetMktSegmentsHavingLots,
} from './methods/segmentLists';
export { GetMktType } from './methods/marketTypes';
/**
 * This and `AllowedExchForSpanMargin` hand null to `logged`, where the date and description
 * functions below hand over an empty text, so callers can't treat the two groups alike.
 */
export const GetExchangeInstruments = logged(
  instruments.GetExchangeInstruments,
  'GetExchangeInstruments',
  fileTag,
  null,
);
export const AllowedExchForSpanMargin = logged(
  instruments.AllowedExchForSpanMargin,
  'AllowedExchForSpanMargin',
  fileTag,
  null,
);
export { GetColProfIdMktWatch, GetMKTWatchViews } from './methods/marketWatchViews';

export {
  bookDecimals as GetPriceFormatterWithDLAndMksSegID,
  GetPriceFormatterFromDecimalLocator,
  screenDecimals as GetPriceFormatter,
} from './methods/priceDecimals';
export { ConvertToRe, ConvertToReWithPrice, FormatPrice } from './methods/prices';

export {
  ConvertToDateObj,
  ConvertToSeconds,
  getAlphaMonth,
  GetCurrentTime,
  GetFormattedDate,
  getNumericMonth,
  sBaselineDate,
} from './methods/dates';
/**
 * The wrapping happens here, so a module that imports this function straight from
 * `./methods/dates` goes round this wrapper, with its log name and its empty text.
 */
export const ConvertToDate = logged(dates.ConvertToDate, 'ConvertToDate', fileTag, '');
export const ConvertToTime = logged(dates.ConvertToTime, 'ConvertToTime', fileTag, '');
export const FormatDisplayDate = logged(dates.FormatDisplayDate, 'FormatDisplayDate', fileTag, '');

export { GetExpiryDate, GetInstrName, GetOptionType, GetSeries, GetStrikePrice } from './methods/scripFields';
export { GetExpiryDatesAndoptionType, GetStrikePriceForSymbol } from './methods/contractTerms';
export { FormatScripDisplayName, FormatScripDisplayNameForMultiLeg } from './methods/scripDisplay';
export { ConvertToMappedSegmentMobile } from './methods/scripCodes';
export const FormatScripDescForMW = logged(
  descriptions.FormatScripDescForMW,
  'FormatScripDescForMW',
  fileTag,
  '',
);
export const GetScripDescForMW = logged(descriptions.GetScripDescForMW, 'GetScripDescForMW', fileTag, '');
/**
 * Differs from the two descriptions above in two ways: it carries a file tag of its own, and it
 * passes `logChannelFailure` as the way to log.
 */
export const FormatScripDescMktInquiry = logged(
  inquiries.FormatScripDescMktInquiry,
  'FormatScripDescMktInquiry',
  'tr_B_TradingMethods',
  '',
  logChannelFailure,
);
/**
 * No fourth argument here or for `CreateOrderEntryRequest`: both yield objects, not texts to show,
 * so there is no empty text to hand over.
 */
export const ConvertScripDetailStringToObj = logged(
  details.ConvertScripDetailStringToObj,
  'ConvertScripDetailStringToObj',
  fileTag,
);

export {
  GetOrderStatus,
  GetOrderStatusValue,
  GetOrderType,
  GetOrderTypeValue,
} from './methods/orderCaptions';
export { GetValdDesc } from './methods/validityCaptions';
export { validityCode as GetValidityValue } from './exchManager/orderCodes';
export { GetAMOProductTypeValue, GetProductType, GetProductTypeValue } from './methods/productCaptions';
export { GetBUYSELLColor } from './methods/orderMessages';
export { FormOEPopulationString, FormOEPopulationStringBLK } from './methods/populationString';
export { CreateBuyOrderString, CreateSellOrderString, GetSelMWData } from './methods/quickOrders';
/**
 * `rows` is the imported module `./methods/orderFromRow`, not data.
 */
export const CreateOrderEntryRequest = logged(
  rows.CreateOrderEntryRequest,
  'CreateOrderEntryRequest',
  fileTag,
);

export { GetChangeInRs } from './methods/changes';
export { CalculateMTM, CalculateValue } from './methods/marketToMarket';
export {
  CheckNonBlankNonZero,
  FormatNegativeValues,
  FormatNumber,
  FormatToPercentage,
  RoundDown,
  RoundNearestPriceTick,
  RoundUp,
} from './methods/numbers';
export * from './methods/priceMessages';

export {
  FormAlertCondition,
  GetAlertParamString,
  GetAlertParamValue,
  GetMessageModes,
  GetOperatorString,
  GetOperatorValue,
  GetSelectedMsgMode,
  ReturnFromattedUseValue,
  SetAlertString,
} from './methods/alertConditions';

export { GetContractInfo } from './methods/contractInfo';
export { GetLifeTimeHighCaption, GetLifeTimeLowCaption, GetSecurityInfo } from './methods/securityInfo';

export { DecryptChartData, IsAdvancedChartAllowed } from './methods/chartData';
export const UnCompressData: (bytes: ArrayLike<number> | undefined) => string | undefined = logged(
  charts.inflated,
  'DeCompressData',
  fileTag,
  undefined,
  logChannelFailure,
);
