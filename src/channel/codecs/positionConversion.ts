/*
 * Writes the request that moves a position from one product type to another, and words the
 * server's reply to it. Going out, the request's values and the user's session become an ordered
 * list of tagged fields. Coming back, the status decides the wording: sent on, converted, rejected
 * or, for other statuses, an empty text in an otherwise filled record. The converted and rejected
 * wordings describe the scrip through the same helper.
 */
import * as constants from '@/core/constants';
import { type Dictionary, Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import type { PosConvRequest } from '../records/PosConvRequest';
import { fields } from './messageForm';
import { countedInLots, errorText, timeOfDay } from './orderTexts';
import { numberOf, priceText } from './priceText';

/** Fields of a request to convert; `orderNumber` serves as the client's number and as the gateway's. */
export function positionConversionFields(request: PosConvRequest, orderNumber: number): string {
  // Symbol and series are trimmed here, so both have to be strings. The two bracket fields go in
  // just before the template id, and only if the position comes from a bracket order.
  return fields([
    [constants.C_V_TAG_SESSIONID, Global.User.QCToken],
    [constants.C_V_TAG_MKTSEGID, request.MktSegID],
    [constants.C_V_TAG_SCRIPTOKEN, request.Token],
    [constants.C_V_TAG_SYMBOL, request.Symbol.trim()],
    [constants.C_V_TAG_SERIES, request.Series.trim()],
    [constants.C_V_TAG_CLIENTORDERNO, orderNumber],
    [constants.C_V_TAG_GATEWAYORDERNO, orderNumber],
    [constants.C_V_TAG_BUYORSELL, request.BuySell],
    [constants.C_V_TAG_ORIGQTY, request.Quantity],
    [constants.C_V_TAG_CLIENTID, Global.User.UserId],
    [constants.C_V_TAG_USERMARKS, ''],
    [constants.C_V_TAG_ORDREQUEST_TYPE, constants.C_V_MSGCODES_POSITION_CONVERSION_ENTRY],
    [constants.C_V_TAG_PRODUCTTYPE, request.ProductType],
    [constants.C_V_TAG_SOURCEPRODTYPE, request.SourceProductType],
    ...(request.SourceProductType === constants.C_S_PRODUCTTYPE_BRACKET_VALUE
      ? ([
          [constants.C_S_TAG_ISSPREADSCRIP, request.LegIndicator],
          [constants.C_V_TAG_BO_GATEWAYORDERNO, request.BOGatewayOrderNo],
        ] as const)
      : []),
    [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
  ]);
}

/**
 * This list only picks the word "Lot" or "Quantity". orderUpdates.ts keeps a different one for its
 * order texts, so a new segment may need adding in both.
 */
const lotSegments: number[] = [...countedInLots, constants.C_V_MCX_SPOT];

const currencyDerivatives: number[] = [
  constants.C_V_MSX_DERIVATIVES,
  constants.C_V_NSX_DERIVATIVES,
  constants.C_V_BSECDX_DERIVATIVES,
];

/** Words what became of a conversion. */
export function readPositionConversion(message: string): fn_OnlineResponse {
  const reply = readTagValues(message);
  const record = new fn_OnlineResponse();
  record.MsgCode = reply[constants.C_V_TAG_MSGCODE] ?? '';
  record.MsgData = outcomeText(reply);
  record.MsgTime = timeOfDay(reply[constants.C_V_TAG_MSGTIME]);
  record.MsgCategory = constants.C_S_MSGCAT_ACK;
  const token = reply[constants.C_V_TAG_SCRIPTOKEN]?.trim();
  if (token) record.Scrip = { MktSegId: Number(reply[constants.C_V_TAG_MKTSEGID]), Token: token };
  return record;
}

function outcomeText(reply: Dictionary): string {
  // An empty id would turn into 0 by itself; NaN keeps it apart from a real number, and scripText
  // then leaves the exchange name out.
  const segment = Number(reply[constants.C_V_TAG_MKTSEGID] || NaN);
  switch (reply[constants.C_V_TAG_ORDSTATUS]) {
    case constants.C_S_ORDERSTATUS_OMSXMITTED:
      return ` Position Conversion: ${constants.C_S_ORDERSTATUS_OMSXMITTED_TEXT}`;
    case constants.C_S_ORDERSTATUS_PENDING:
    case constants.C_V_ORDERSTATUS_BOCONVERTED: {
      const unit = lotSegments.includes(segment) ? 'Lot' : 'Quantity';
      const quantity = reply[constants.C_V_TAG_ORIGQTY] ?? '';
      // Only the conversion response names the new product; with another message code the product
      // stays empty.
      const isFinal =
        reply[constants.C_V_TAG_MSGCODE] === constants.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE;
      const product = isFinal
        ? WWTradingMethods.GetProductType(reply[constants.C_V_TAG_PRODUCTTYPE] ?? '', segment)
        : '';
      return ` Position Converted: ${scripText(reply, segment)} ${unit} = ${quantity} converted to ${product}`;
    }
    case constants.C_S_ORDERSTATUS_GATEWAYREJECT:
    case constants.C_S_ORDERSTATUS_OMSREJECT:
      return rejectionText(reply, segment);
    default:
      return '';
  }
}

function rejectionText(reply: Dictionary, segment: number): string {
  // errorText has already turned "@^" back into "=", so the text handed on in this "tag=text" form
  // can contain further equals signs.
  const error = WWTradingMethods.GetErrorMsg(`${constants.C_V_TAG_ORDERRORSTRING}=${errorText(reply)}`);
  const token = (reply[constants.C_V_TAG_SCRIPTOKEN] ?? '').trim();
  if (!error) return '';
  return token
    ? ` Position Conversion Rejected for ${scripText(reply, segment)} ${token} ${error}`
    : ` Position Conversion Rejected: ${error}`;
}

function scripText(reply: Dictionary, segment: number): string {
  const instrument = reply[constants.C_V_TAG_INSTRUMENTID];
  const hasExpiry =
    segment !== constants.C_V_MSX_CASH && instrument !== constants.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT;
  // join writes undefined as an empty string, so absent parts leave only their blanks. An empty
  // instrument is shown as equities, while a missing one stays blank.
  return [
    Number.isNaN(segment) ? '' : WWTradingMethods.GetExchangeName(segment),
    instrument === '' ? constants.C_S_INSTRUMENT_EQUITIES_TEXT : instrument,
    reply[constants.C_V_TAG_SYMBOL],
    unlessNone(reply[constants.C_V_TAG_SERIES]),
    hasExpiry ? reply[constants.C_V_TAG_EXPIRYDATE]?.toUpperCase() : '',
    strikeText(reply, segment),
    unlessNone(reply[constants.C_V_TAG_OPTIONTYPE]),
  ].join(' ');
}

/**
 * A series or option type of "XX" is dropped from the description; undefined passes through and
 * ends up blank.
 */
const unlessNone = (text: string | undefined): string | undefined => (text === 'XX' ? '' : text);

/**
 * No strike is shown at zero or below. For the listed currency segments the message's decimal
 * locator sets the scale; elsewhere it is fixed at 100, so a raw 180000 stands for 1800.
 */
function strikeText(reply: Dictionary, segment: number): string {
  const scaled = reply[constants.C_V_TAG_STRIKEPRICE];
  const strike = numberOf(scaled);
  if (strike <= 0) return '';
  return currencyDerivatives.includes(segment)
    ? WWTradingMethods.ConvertToRsDL(scaled, reply[constants.C_V_TAG_DECIMALLOCATOR], segment)
    : priceText(strike, 100, 2);
}
