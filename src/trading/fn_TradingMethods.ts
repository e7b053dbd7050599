import { logged } from '@/core/logFailures';
import { normalSegmentId } from '@/core/segmentTable';
import * as alerts from './methods/alertConditions';
import { GetChangeInRs } from './methods/changes';
import * as charts from './methods/chartData';
import { GetContractInfo } from './methods/contractInfo';
import * as dates from './methods/dates';
import { findValue } from './methods/fields';
import { CalculateMTM } from './methods/marketToMarket';
import { GetMktType } from './methods/marketTypes';
import * as numbers from './methods/numbers';
import * as orders from './methods/orderCaptions';
import { GetBUYSELLColor } from './methods/orderMessages';
import { FormOEPopulationString } from './methods/populationString';
import * as decimals from './methods/priceDecimals';
import * as messages from './methods/priceMessages';
import * as prices from './methods/prices';
import * as products from './methods/productCaptions';
import * as descriptions from './methods/scripDescriptions';
import { ConvertScripDetailStringToObj } from './methods/scripDetails';
import * as display from './methods/scripDisplay';
import * as fields from './methods/scripFields';
import * as securities from './methods/securityInfo';
import * as lists from './methods/segmentLists';
import * as segments from './methods/segments';
import { GetValdDesc } from './methods/validityCaptions';

const fileTag = 'tr_TradingMethods';

/** The conversions that all screens and exchange rules share. Reach them through `TradingGlobal`. */
export class fn_TradingMethods {
  readonly sBaselineDate = dates.sBaselineDate;

  FindValue = (text: string | undefined, tag: string) => findValue(text, tag.trim());

  GetMappedMarketSegmentId = segments.GetMappedMarketSegmentId;
  GetMarketSegmentID = segments.GetMarketSegmentID;
  ConvertFromMappedSegmentIdToNormal = normalSegmentId;
  GetSpotMarketSegmentId = segments.GetSpotMarketSegmentId;
  GetSpotFutureSegmentId = segments.GetSpotFutureSegmentId;
  GetExchangeName = segments.GetExchangeName;
  GetExchangeNameDesc = segments.GetExchangeNameDesc;
  GetExchangeColor = segments.GetExchangeColor;
  GetExchangeswithMappedSegmentId = lists.GetExchangeswithMappedSegmentId;
  GetMktSegmentsHavingLots = lists.GetMktSegmentsHavingLots;
  GetMktType = GetMktType;

  GetPriceFormatter = decimals.screenDecimals;
  GetPriceFormatterWithDLAndMksSegID = decimals.bookDecimals;
  GetPriceFormatterFromDecimalLocator = decimals.GetPriceFormatterFromDecimalLocator;
  ConvertToRe = prices.ConvertToRe;
  ConvertToReWithPrice = prices.ConvertToReWithPrice;
  FormatPrice = prices.FormatPrice;

  ConvertToDate = logged(dates.ConvertToDate, 'ConvertToDate', fileTag, '');
  ConvertToTime = logged(dates.ConvertToTime, 'ConvertToTime', fileTag, '');
  ConvertToDateObj = dates.ConvertToDateObj;
  ConvertToSeconds = dates.ConvertToSeconds;
  FormatDisplayDate = logged(dates.FormatDisplayDate, 'FormatDisplayDate', fileTag, '');
  getNumericMonth = dates.getNumericMonth;
  getAlphaMonth = dates.getAlphaMonth;

  GetInstrName = fields.GetInstrName;
  GetSeries = fields.GetSeries;
  GetExpiryDate = fields.GetExpiryDate;
  GetStrikePrice = fields.GetStrikePrice;
  GetOptionType = fields.GetOptionType;
  FormatScripDisplayName = display.FormatScripDisplayName;
  FormatScripDisplayNameForMultiLeg = display.FormatScripDisplayNameForMultiLeg;
  FormatScripDescForMW = logged(descriptions.FormatScripDescForMW, 'FormatScripDescForMW', fileTag, '');
  GetScripDescForMW = logged(descriptions.GetScripDescForMW, 'GetScripDescForMW', fileTag, '');
  ConvertScripDetailStringToObj = logged(
    ConvertScripDetailStringToObj,
    'ConvertScripDetailStringToObj',
    fileTag,
  );

  GetOrderStatus = orders.GetOrderStatus;
  GetOrderType = orders.GetOrderType;
  GetValdDesc = GetValdDesc;
  GetProductType = products.GetProductType;
  GetProductTypeValue = products.GetProductTypeValue;
  GetAMOProductTypeValue = products.GetAMOProductTypeValue;
  GetBUYSELLColor = GetBUYSELLColor;
  FormOEPopulationString = FormOEPopulationString;

  GetChangeInRs = GetChangeInRs;
  CalculateMTM = CalculateMTM;
  FormatNumber = numbers.FormatNumber;
  FormatToPercentage = numbers.FormatToPercentage;
  CheckNonBlankNonZero = numbers.CheckNonBlankNonZero;
  RoundDown = numbers.RoundDown;
  RoundUp = numbers.RoundUp;
  RoundNearestPriceTick = numbers.RoundNearestPriceTick;

  PriceCanNotBeZeroMsg = messages.PriceCanNotBeZeroMsg;
  PriceCanNotBeNegativeMsg = messages.PriceCanNotBeNegativeMsg;
  PriceNotInDecDigitsMsg = messages.PriceNotInDecDigitsMsg;
  PriceNotInPriceTickMsg = messages.PriceNotInPriceTickMsg;
  PriceOutOfRangeMsg = messages.PriceOutOfRangeMsg;
  PriceGreaterInt32MaxMsg = messages.PriceGreaterInt32MaxMsg;
  MPNotAllowedMsg = messages.MPNotAllowedMsg;
  MPNotAllowedForLTPMsg = messages.MPNotAllowedForLTPMsg;
  MPNotAllowedForValidityMsg = messages.MPNotAllowedForValidityMsg;
  MPNotAllowedForUnderlyingLTPMsg = messages.MPNotAllowedForUnderlyingLTPMsg;

  GetAlertParamString = alerts.GetAlertParamString;
  GetAlertParamValue = alerts.GetAlertParamValue;
  GetOperatorString = alerts.GetOperatorString;
  GetOperatorValue = alerts.GetOperatorValue;
  SetAlertString = alerts.SetAlertString;
  FormAlertCondition = alerts.FormAlertCondition;
  GetMessageModes = alerts.GetMessageModes;

  GetContractInfo = GetContractInfo;
  GetSecurityInfo = securities.GetSecurityInfo;
  GetLifeTimeHighCaption = securities.GetLifeTimeHighCaption;
  GetLifeTimeLowCaption = securities.GetLifeTimeLowCaption;

  DecryptChartData = charts.DecryptChartData;
  UnCompressData: (bytes: ArrayLike<number> | undefined) => string | undefined = logged(
    charts.inflated,
    'DeCompressData',
    fileTag,
  );
  IsAdvancedChartAllowed = charts.IsAdvancedChartAllowed;
}
