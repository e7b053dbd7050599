/*
 * Translates the codes of an alert's parameters and operators to texts and back, lists which
 * comparisons are allowed, and words a finished condition. A code is the position in `parameters`
 * or `operators`, so their order must agree with the `C_V_SETALERTS_` numbers used further down.
 * `FormAlertCondition` looks up both captions and leaves a typed number to `typedValue`, which
 * picks a format by parameter and segment; `ReturnFromattedUseValue` does the same for the number
 * alone, after translating a mapped segment id. The tables are built once and only read.
 */
import * as alerts from '@/core/constants/alerts';
import { C_S_ALERT_DELIMITER, C_S_FIELD_DELIMITER, C_S_INST_DELIMITER } from '@/core/constants/delimiters';
import { fixedDecimals } from '@/core/numbers';
import { segmentOf } from '@/core/segmentTable';
import { C_V_MAPPED_MSX_FAO, C_V_MSX_FAO } from '@/core/constants/segments';
import { GetPriceFormatterFromDecimalLocator } from './priceDecimals';
import { FormatPrice } from './prices';
import { segmentOfEither } from './segments';

/** Captions of the parameters by code, from 0. */
const parameters: readonly string[] = [
  alerts.C_S_SETALERTS_LTP,
  alerts.C_S_SETALERTS_BID,
  alerts.C_S_SETALERTS_OFFER,
  alerts.C_S_SETALERTS_LTQ,
  alerts.C_S_SETALERTS_BIDQTY,
  alerts.C_S_SETALERTS_OFFERQTY,
  alerts.C_S_SETALERTS_VOLUME,
  alerts.C_S_SETALERTS_VALUE,
  alerts.C_S_SETALERTS_PERCENTCHANGE,
  alerts.C_S_SETALERTS_ATP,
  alerts.C_S_SETALERTS_OPENINTEREST,
  alerts.C_S_SETALERTS_OICHANGE,
  alerts.C_S_SETALERTS_PREVCLOSE,
  alerts.C_S_SETALERTS_HIGH,
  alerts.C_S_SETALERTS_PREVHIGH,
  alerts.C_S_SETALERTS_LOW,
  alerts.C_S_SETALERTS_PREVLOW,
  alerts.C_S_SETALERTS_OPENPRICE,
  alerts.C_S_SETALERTS_PREVOPEN,
  alerts.C_S_SETALERTS_PREVVOLUME,
  alerts.C_S_SETALERTS_PREVVALUE,
  alerts.C_S_SETALERTS_52WEEKLOW,
  alerts.C_S_SETALERTS_52WEEKHIGH,
  alerts.C_S_SETALERTS_PREVOI,
  alerts.C_S_SETALERTS_USEVALUE,
];

/** Texts of the operators by code, from 0. */
const operators: readonly string[] = [
  alerts.C_S_GREATER_THAN_EQUAL_TO_STR,
  alerts.C_S_LESS_THAN_EQUAL_TO_STR,
  alerts.C_S_GREATER_THAN_STR,
  alerts.C_S_LESS_THAN_STR,
  alerts.C_S_EQUAL_TO_STR,
];

/**
 * A code outside the table gives "0", which doesn't lead back: 25 becomes "0", and
 * `GetAlertParamValue` turns that into 0, the last traded price.
 */
export const GetAlertParamString = (strParameter: number): string => parameters[strParameter] ?? '0';

/** The code of a caption; 0, the last traded price, for any other text. */
export const GetAlertParamValue = (strParameter: string): number =>
  Math.max(0, parameters.indexOf(strParameter));

/**
 * An unknown code gives an empty text, which leaves two spaces in a row in the worded condition.
 */
export const GetOperatorString = (intOperatorVal: number): string => operators[intOperatorVal] ?? '';

/** The code of an operator; 0, which is ">=", for any other text. */
export const GetOperatorValue = (strOperatorVal: string): number =>
  Math.max(0, operators.indexOf(strOperatorVal));

/**
 * Ends with the typed value, so that choice also closes each list that spreads this one last.
 */
const dayAndYear = [
  alerts.C_S_SETALERTS_OPENPRICE,
  alerts.C_S_SETALERTS_HIGH,
  alerts.C_S_SETALERTS_LOW,
  alerts.C_S_SETALERTS_52WEEKHIGH,
  alerts.C_S_SETALERTS_52WEEKLOW,
  alerts.C_S_SETALERTS_USEVALUE,
];
/**
 * Spread first in the lists for prices, which makes the previous close their default.
 */
const previousDay = [
  alerts.C_S_SETALERTS_PREVCLOSE,
  alerts.C_S_SETALERTS_PREVHIGH,
  alerts.C_S_SETALERTS_PREVLOW,
  alerts.C_S_SETALERTS_PREVOPEN,
];
const ofPrice = [...previousDay, alerts.C_S_SETALERTS_ATP, ...dayAndYear];
const ofVolume = [alerts.C_S_SETALERTS_PREVVOLUME, alerts.C_S_SETALERTS_USEVALUE];

/** What each parameter may be compared with. The first of a list is the form's default. */
const comparisons: [first: string, second: string[]][] = [
  [alerts.C_S_SETALERTS_LTP, ofPrice],
  [alerts.C_S_SETALERTS_BID, ofPrice],
  [alerts.C_S_SETALERTS_OFFER, ofPrice],
  [alerts.C_S_SETALERTS_LTQ, ofVolume],
  [alerts.C_S_SETALERTS_BIDQTY, ofVolume],
  [alerts.C_S_SETALERTS_OFFERQTY, ofVolume],
  [alerts.C_S_SETALERTS_VOLUME, ofVolume],
  [alerts.C_S_SETALERTS_VALUE, [alerts.C_S_SETALERTS_PREVVALUE, alerts.C_S_SETALERTS_USEVALUE]],
  [alerts.C_S_SETALERTS_PERCENTCHANGE, [alerts.C_S_SETALERTS_USEVALUE]],
  [
    alerts.C_S_SETALERTS_ATP,
    [
      ...previousDay,
      alerts.C_S_SETALERTS_LTP,
      alerts.C_S_SETALERTS_BID,
      alerts.C_S_SETALERTS_OFFER,
      ...dayAndYear,
    ],
  ],
  [alerts.C_S_SETALERTS_OPENINTEREST, [alerts.C_S_SETALERTS_PREVOI, alerts.C_S_SETALERTS_USEVALUE]],
  [alerts.C_S_SETALERTS_OICHANGE, [alerts.C_S_SETALERTS_USEVALUE]],
];

/**
 * Three separators nest: one between records, one after the first parameter, one between the
 * choices. A caption that contained any of them would break the split on the reader's side.
 */
const allowedComparisons = comparisons
  .map(([first, second]) => first + C_S_ALERT_DELIMITER + second.join(C_S_INST_DELIMITER))
  .join(C_S_FIELD_DELIMITER);

/** "Last Traded Price:Previous Close$...|Bid Price:..." */
export const SetAlertString = (): string => allowedComparisons;

/** The delivery modes that a client can choose. */
export const GetMessageModes = (): string[] => ['MessageBox', 'MessageBar', 'SMS', 'Email'];

/**
 * The modes are added, not combined bit by bit, so a mode must appear once in the choice: the same
 * name twice counts twice and gives the number of another selection.
 */
const modeBits: Record<string, number> = {
  Balloon: alerts.C_V_TAG_SCA_BALLOON,
  MessageBar: alerts.C_V_TAG_SCA_MSGBAR,
  MessageBox: alerts.C_V_TAG_SCA_MSGBOX,
  SMS: alerts.C_V_TAG_SCA_SMS,
  Email: alerts.C_V_TAG_SCA_EMAIL,
};

/** The chosen modes as the one number that an alert carries. */
export const GetSelectedMsgMode = (SelMsgModes: readonly string[] = []): number =>
  SelMsgModes.reduce((sum, mode) => sum + (modeBits[mode] ?? 0), 0);

/**
 * This list and the two below together hold the twelve parameters that can come first in
 * `comparisons`. One added there needs a place in one of the three as well, or its typed value is
 * worded as an empty text.
 */
const prices: number[] = [
  alerts.C_V_SETALERTS_LTP,
  alerts.C_V_SETALERTS_BID,
  alerts.C_V_SETALERTS_OFFER,
  alerts.C_V_SETALERTS_ATP,
];
const amounts: number[] = [
  alerts.C_V_SETALERTS_VALUE,
  alerts.C_V_SETALERTS_PERCENTCHANGE,
  alerts.C_V_SETALERTS_OIPERCCHANGE,
];
/**
 * Whole numbers: `FormAlertCondition` turns "1500.00" into "1500", while `ReturnFromattedUseValue`
 * gives the text back as typed.
 */
const quantities: number[] = [
  alerts.C_V_SETALERTS_OPENINTEREST,
  alerts.C_V_SETALERTS_VOLUME,
  alerts.C_V_SETALERTS_LTQ,
  alerts.C_V_SETALERTS_BIDQTY,
  alerts.C_V_SETALERTS_OFFERQTY,
];

/** An alert in one line: "Last Traded Price >= 1234.50". Codes arrive as texts. */
export function FormAlertCondition(
  strParam1: string,
  strOperator: string,
  strParam2: string,
  strUseValue: string,
  intMarketSegmentId: number,
): string {
  const first = Number.parseInt(strParam1, 10);
  const second = Number.parseInt(strParam2, 10);
  // The typed value counts only when the second code is that of "Use Value"; with any other code
  // it is ignored. Codes 9, 3 and 12 give "Average Traded Price < Previous Close" whatever was
  // typed.
  const compared =
    second === alerts.C_V_SETALERTS_USEVALUE
      ? typedValue(first, strUseValue, intMarketSegmentId)
      : GetAlertParamString(second);
  return `${GetAlertParamString(first)} ${GetOperatorString(Number.parseInt(strOperator, 10))} ${compared}`;
}

function typedValue(parameter: number, text: string, segmentId: number): string {
  const value = Number.parseFloat(text);
  // Comes before the choice of a format, so a text that doesn't start with a number is shown as
  // typed.
  if (Number.isNaN(value)) return text;
  if (quantities.includes(parameter)) return String(value);
  if (amounts.includes(parameter)) return fixedDecimals(value, 2);
  if (!prices.includes(parameter)) return '';
  // The form has already written such a price as it is to be shown.
  if (isMseContract(segmentId)) return text;
  // Four decimals for currencies, as in 82.5000, and two for the rest, including a segment that
  // the table doesn't know. The lookup is made with the id as given, so callers with a mapped id
  // must translate it first.
  return fixedDecimals(value, segmentOf(segmentId)?.asset === 'currency' ? 4 : 2);
}

/**
 * Tests both ids because `ReturnFromattedUseValue` asks before it has translated the segment.
 */
const isMseContract = (segmentId: number) => segmentId === C_V_MSX_FAO || segmentId === C_V_MAPPED_MSX_FAO;

/** The typed number alone, as it is shown. The segment may be a normal or a mapped id. */
export function ReturnFromattedUseValue(
  iParameter1: number,
  intMarketSegmentId: number,
  strUseValue: string,
  strDecimals?: string,
): string {
  if (quantities.includes(iParameter1)) return strUseValue;
  // Must stay ahead of `typedValue`, which would return such a price unchanged. Here the decimals
  // come from the locator: "82.5" with "10000" becomes "82.5000", and without a locator "82.50".
  if (prices.includes(iParameter1) && isMseContract(intMarketSegmentId)) {
    return FormatPrice(strUseValue, Number(GetPriceFormatterFromDecimalLocator(strDecimals)));
  }
  return typedValue(iParameter1, strUseValue, segmentOfEither(intMarketSegmentId)?.id ?? 0);
}
