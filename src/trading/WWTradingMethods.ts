import {
  C_S_FIELD_DELIMITER,
  C_S_NAMEVALUE_DELIMITER,
  C_S_RECORD_DELIMITER,
} from '@/core/constants/delimiters';
import * as dates from './methods/dates';
import * as fields from './methods/fields';
import { GetOrderStatus, orderTypeOnWire } from './methods/orderCaptions';
import * as messages from './methods/orderMessages';
import * as decimals from './methods/priceDecimals';
import * as prices from './methods/prices';
import { productInMessages } from './methods/productCaptions';
import { GetInstrumentName, GetScripDesc } from './methods/scripInMessages';
import { exchangeNameOnWire, mappedSegmentIdOnWire, ParseTER } from './methods/segments';
import { validityInMessages } from './methods/validityCaptions';

/** The conversions of the streaming channel. They take ids and codes as they stand in a message, as texts too. */
export const WWTradingMethods = {
  C_S_NAMEVALUE_DELIMITER,
  C_S_FIELD_DELIMITER,
  C_S_RECORD_DELIMITER,

  FindValue: (message: string | undefined, tag: number | string) =>
    fields.findValue(message, fields.Trim(tag)),
  LookUp: fields.LookUp,
  RecordDelimitLookUp: fields.RecordDelimitLookUp,
  RemoveFieldDelimiter: fields.RemoveFieldDelimiter,
  GetErrorMessage: fields.GetErrorMessage,
  Trim: fields.Trim,

  GetMappedMarketSegmentId: mappedSegmentIdOnWire,
  GetExchangeName: exchangeNameOnWire,
  ParseTER,

  GetPriceFormatter: decimals.wireDecimals,
  GetPriceFormatterFromDecimalLocator: decimals.GetPriceFormatterFromDecimalLocator,
  GetNoOfZeros: decimals.GetNoOfZeros,
  GetPreciseValue: prices.GetPreciseValue,
  ConvertToRsDL: prices.ConvertToRsDL,
  CalculateFinalPrice: prices.CalculateFinalPrice,
  CalculateFinalProtPerc: prices.CalculateFinalProtPerc,
  /** A scrip's locator is only known once its depth has arrived. */
  GetScripDecimalLocator: (_segmentId?: number | string, _token?: number | string) => '0',

  GetCurrentTime: dates.GetCurrentTime,
  AddQCDiffToQCTime: dates.AddQCDiffToQCTime,
  GetDateTimePart: dates.GetDateTimePart,

  GetOrderStatus,
  GetOrderType: orderTypeOnWire,
  GetValdDesc: validityInMessages,
  GetProductType: productInMessages,
  GetInstrumentName,
  GetScripDesc,
  GetRequestType: messages.GetRequestType,
  FormReqType: messages.FormReqType,
  GetLegIndicatorText: messages.GetLegIndicatorText,
  GetFillDesc: messages.GetFillDesc,
  SetBuySell: messages.SetBuySell,
  SetBuySellForML: messages.SetBuySellForML,
  GetErrorMsg: messages.GetErrorMsg,
};
