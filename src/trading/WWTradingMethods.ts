/*
 * Gathers conversions from the `./methods` modules under the names that users of the streaming
 * channel call. Several names stand for a wire or message variant, such as `GetPriceFormatter` for
 * `wireDecimals`, so the name alone doesn't tell which function runs. The module also exports
 * itself as a namespace, so the same functions can be imported singly or through
 * `WWTradingMethods`.
 */
import { FindValue as findValue, Trim } from './methods/fields';

/**
 * The conversions of the streaming channel. They take ids and codes as they stand in a message, as texts too.
 */
export * as WWTradingMethods from './WWTradingMethods';

export {
  C_S_FIELD_DELIMITER,
  C_S_NAMEVALUE_DELIMITER,
  C_S_RECORD_DELIMITER,
} from '@/core/constants/delimiters';

/**
 * Passes the tag through `Trim` before the search, which callers of the `FindValue` in
 * `./methods/fields` have to do themselves. The message goes on unchanged, also when it is
 * undefined.
 */
export const FindValue = (message: string | undefined, tag: number | string) => findValue(message, Trim(tag));
export { GetErrorMessage, LookUp, RecordDelimitLookUp, RemoveFieldDelimiter, Trim } from './methods/fields';

export {
  exchangeNameOnWire as GetExchangeName,
  mappedSegmentIdOnWire as GetMappedMarketSegmentId,
  ParseTER,
} from './methods/segments';

export {
  GetNoOfZeros,
  GetPriceFormatterFromDecimalLocator,
  wireDecimals as GetPriceFormatter,
} from './methods/priceDecimals';
export {
  CalculateFinalPrice,
  CalculateFinalProtPerc,
  ConvertToRsDL,
  GetPreciseValue,
} from './methods/prices';
/** A scrip's locator is only known once its depth has arrived. */
export const GetScripDecimalLocator = (_segmentId?: number | string, _token?: number | string) => '0';

export { AddQCDiffToQCTime, GetCurrentTime, GetDateTimePart } from './methods/dates';

export { GetOrderStatus, orderTypeOnWire as GetOrderType } from './methods/orderCaptions';
export { validityInMessages as GetValdDesc } from './methods/validityCaptions';
export { productInMessages as GetProductType } from './methods/productCaptions';
export { GetInstrumentName, GetScripDesc } from './methods/scripInMessages';
export { inquiryInMessages as FormatScripDescMktInquiry } from './methods/scripInquiry';
export {
  FormReqType,
  GetErrorMsg,
  GetFillDesc,
  GetLegIndicatorText,
  GetRequestType,
  SetBuySell,
  SetBuySellForML,
} from './methods/orderMessages';
