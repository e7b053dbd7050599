import { logged } from '@/core/logFailures';
import * as charts from './methods/chartData';
import * as dates from './methods/dates';
import { findValue } from './methods/fields';
import * as descriptions from './methods/scripDescriptions';
import * as details from './methods/scripDetails';

/**
 * The conversions that all screens and exchange rules share; reach them through `TradingGlobal`. They are a module
 * and no class, so that the build leaves out what nothing calls.
 */
export * as fn_TradingMethods from './fn_TradingMethods';

const fileTag = 'tr_TradingMethods';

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
export { GetExchangeswithMappedSegmentId, GetMktSegmentsHavingLots } from './methods/segmentLists';
export { GetMktType } from './methods/marketTypes';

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
  getNumericMonth,
  sBaselineDate,
} from './methods/dates';
export const ConvertToDate = logged(dates.ConvertToDate, 'ConvertToDate', fileTag, '');
export const ConvertToTime = logged(dates.ConvertToTime, 'ConvertToTime', fileTag, '');
export const FormatDisplayDate = logged(dates.FormatDisplayDate, 'FormatDisplayDate', fileTag, '');

export { GetExpiryDate, GetInstrName, GetOptionType, GetSeries, GetStrikePrice } from './methods/scripFields';
export { FormatScripDisplayName, FormatScripDisplayNameForMultiLeg } from './methods/scripDisplay';
export const FormatScripDescForMW = logged(
  descriptions.FormatScripDescForMW,
  'FormatScripDescForMW',
  fileTag,
  '',
);
export const GetScripDescForMW = logged(descriptions.GetScripDescForMW, 'GetScripDescForMW', fileTag, '');
export const ConvertScripDetailStringToObj = logged(
  details.ConvertScripDetailStringToObj,
  'ConvertScripDetailStringToObj',
  fileTag,
);

export { GetOrderStatus, GetOrderType } from './methods/orderCaptions';
export { GetValdDesc } from './methods/validityCaptions';
export { GetAMOProductTypeValue, GetProductType, GetProductTypeValue } from './methods/productCaptions';
export { GetBUYSELLColor } from './methods/orderMessages';
export { FormOEPopulationString } from './methods/populationString';

export { GetChangeInRs } from './methods/changes';
export { CalculateMTM } from './methods/marketToMarket';
export {
  CheckNonBlankNonZero,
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
  SetAlertString,
} from './methods/alertConditions';

export { GetContractInfo } from './methods/contractInfo';
export { GetLifeTimeHighCaption, GetLifeTimeLowCaption, GetSecurityInfo } from './methods/securityInfo';

export { DecryptChartData, IsAdvancedChartAllowed } from './methods/chartData';
export const UnCompressData: (bytes: ArrayLike<number> | undefined) => string | undefined = logged(
  charts.inflated,
  'DeCompressData',
  fileTag,
);
