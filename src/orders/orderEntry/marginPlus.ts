/*
 * Prepares the form for products with a second leg and asks the server which prices that leg may
 * have. An option takes two questions: the first names the underlying and its strikes, the live
 * price of that underlying then gives the money mode, and the second question carries the mode
 * along. Other instruments put the second question at once. IsComputeMPOptionParams says that an
 * option still waits for its underlying, IsComputeMPRange that the reply let the product through.
 * Replies go back through methods of the form, and refusals are collected in Global.Validations
 * before fn_ShowMPError runs.
 */
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { decimal } from '@/trading/exchManager/orderValues';
import { FormatPrice } from '@/trading/methods/prices';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { MPNotAllowedForUnderlyingLTPMsg, MPNotAllowedMsg } from '@/trading/methods/priceMessages';
import { GetProductTypeValue } from '@/trading/methods/productCaptions';
import { wholeNumber } from './entries';
import { hasSecondLeg, isBracket, isIn, isMarginPlus, type OrderForm } from './form';
import { isAuction, keepLocked } from './locks';
import { isPricedByMarket, takeMissingPrice } from './livePrices';
import { CalculateMoneyMode } from './moneyMode';
import { fn_ShowMPError } from './priceRanges';

/** How long an option's order waits for the price of its underlying. */
const longestWaitForUnderlying = 300;

/** Product changes: which fields the product closes, and what its legs start with. */
export function fn_OnProductTypeChange(form: OrderForm): void {
  form.isBracketDetailsVisible = isBracket(form);
  // Read afresh from the stored flags, because the product before may have closed these fields.
  // Anything but true, a missing key included, closes them.
  form.hasDiscQty = form.dcEnableDisableFields.getItem('hasDiscQty') === true;
  form.hasCOL = form.dcEnableDisableFields.getItem('hasCOL') === true;
  form.hasValidity = true;
  // A second leg sets isfirstTime and nothing here clears it, so SetProtPerc runs just for a
  // product without a second leg while the flag is still unset.
  if (hasSecondLeg(form) || form.isfirstTime) form.isfirstTime = true;
  else form.SetProtPerc();

  if (hasSecondLeg(form)) {
    fn_SetDefaultMPFields(form);
    if (isBracket(form)) startBracket(form);
    else startMarginPlus(form);
  } else {
    form.hasOrderType = form.SelInstrument !== constants.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT;
    form.hasPrice = true;
    form.refusal = '';
  }
  // Has to follow every flag set above: keepLocked closes fields but opens none. It takes back,
  // for example, the validity that was opened above when the product is a bracket.
  keepLocked(form);
  if (isPricedByMarket(form)) takeMissingPrice(form);
}

/**
 * The second leg starts as a stop loss whose type can't be changed, and triggers left from an
 * earlier product are emptied.
 */
function fn_SetDefaultMPFields(form: OrderForm): void {
  form.SelOrderTypes = constants.C_S_ORDER_REGULARLOT_TEXT;
  form.SelMPOrderType = constants.C_S_ORDER_STOPLOSS_TEXT;
  form.SelTriggerPrice = '';
  form.hasMPOrderType = false;
  form.SelMPTriggerPrice = undefined;
  form.SelDiscQty = 0;
}

/** The order itself goes at market: its price becomes that of the covering leg. */
function startMarginPlus(form: OrderForm): void {
  // The price must be copied before it is cleared: 250 on the form becomes 250 in SelMPPrice and
  // TakenPrice, and SelPrice ends at 0.
  form.SelMPPrice = form.TakenPrice = form.SelPrice;
  form.SelPrice = 0;
  form.SelProdPer = '';
  form.MPTableText = 'Cover/Second Leg Order Detail';
}

function startBracket(form: OrderForm): void {
  form.LegIndicator = constants.C_V_BRACKET_MAIN_LEG_INDICATOR;
  form.SelProfitOrderPrice = form.SelSLJumpPrice = form.SelLTPJumpPrice = undefined;
  form.hasProdPer = true;
  form.hasPrice = true;
  form.SelMPPrice = 0;
  form.MPTableText = 'Stop Loss Order Detail';
  const validity = isIn(form, constants.C_V_BSE_CASH) ? constants.C_S_VALUE_EOTODY : constants.C_S_VALUE_DAY;
  // An auction keeps the one that it takes: the client could not choose it again.
  if (!isAuction(form)) form.SelValidity = validity;
  // Each bit of the segment must be set in TSLAllowed: segment 4 passes with 6 (4 & 6 is 4) but
  // not with 3 (4 & 3 is 0). The test for more than 0 is needed because 0 & anything equals 0 and
  // would pass.
  const segment = Number(form.MapMarketSegmentId);
  form.TrailingSLAllowed = segment > 0 && (segment & wholeNumber(Global.User.TSLAllowed)) === segment;
}

/** Shows the second leg and asks for the prices that it may have. */
export function fn_CheckForMarginPlus(form: OrderForm): void {
  form.isMPVisible = form.showMPDisclaimer = hasSecondLeg(form);
  if (!hasSecondLeg(form)) return stopComputing(form);
  const isBuy = form.SelBuySell === constants.C_S_ORDER_BUY_TEXT;
  form.MPDisclaimer = disclaimerOf(form, isBuy);
  form.MPOEOperationDiv = `${isBuy ? 'bg8' : 'bg7'} ${isBracket(form) ? 'bracket' : 'margin-plus'}`;
  // Without a token there is no contract to ask about, yet the leg and its disclaimer are already
  // shown.
  if (!form.SelToken) return;
  if (form.SelInstrument.startsWith('OPT')) void form.GetMarginPlusParamForOptions();
  else void form.FetchMarginPlusparams();
}

/** What was asked for one product must not refuse another. */
function stopComputing(form: OrderForm): void {
  // A late price or the running timer would still act on the form. Both look at
  // IsComputeMPOptionParams first, so clearing it stops them.
  form.questions.drop('marginPlus', 'underlying');
  form.IsComputeMPRange = form.IsComputeMPOptionParams = false;
  form.underlyingPrices.release();
}

function disclaimerOf(form: OrderForm, isBuy: boolean): string {
  const { dMsgMaster, Constants } = Global;
  if (isBracket(form)) return dMsgMaster.ZQML367 ?? '';
  const text = dMsgMaster[isBuy ? 'OE103' : 'OE104'] ?? '';
  // The replacement is a function so that a "$" in the product's name is taken literally and not
  // as a replacement pattern.
  return text.replace('Margin Plus', () => Constants.C_S_PRODUCTTYPE_MP_TEXT);
}

/** The session's token travels as a field here. */
const session = (): Field => [constants.C_V_TAG_SESSIONID, Global.User.QCToken];

const scripFields = (form: OrderForm): Field[] => [
  [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
  [constants.C_V_TAG_MKTSEGID, form.MarketSegmentId],
  [constants.C_V_TAG_INSTRUMENTNAME, form.SelInstrument],
  [constants.C_V_TAG_SYMBOL, form.SelSymbol],
];

/** The answer to the last question counts, whichever of the two it was. */
async function ask(
  form: OrderForm,
  method: string,
  fields: Field[],
): Promise<WebServiceResponse | undefined> {
  const terms = { signal: form.questions.newest('marginPlus'), withoutToken: true };
  // Without an answer this gives undefined, and both callers then leave the form as it is.
  const answer = await request('trading', method, fields, terms);
  return answer?.reply;
}

export async function GetMarginPlusParamForOptions(form: OrderForm): Promise<void> {
  const reply = await ask(form, 'GetMarginPlusParamForOptions', [
    ...scripFields(form),
    [constants.C_V_TAG_EXPIRYDATE, form.SelExpire],
    [constants.C_V_TAG_SCRIPTOKEN, form.SelToken],
    session(),
  ]);
  if (reply) form.fn_SetMarginPlusParamForOptions(reply);
}

/** The server wants to know how the strike stands to the underlying's price, which comes with the live prices. */
export function fn_SetMarginPlusParamForOptions(form: OrderForm, reply: WebServiceResponse): void {
  Global.Validations.RemoveAllErrors();
  if (!reply.ResponseStatus || !reply.ResponseString) return;
  // The reply is read by position, and the names before "=" are ignored: "a=4|b=1234|c=100#105"
  // gives segment 4, token 1234 and the strikes 100 and 105. A missing part becomes an empty text.
  const values = reply.ResponseString.split('|').map((field) => field.split('=')[1] ?? '');
  const [segment = '', token = '', strikes = ''] = values;
  form.UnderlyingMktSegId = wholeNumber(segment);
  form.UnderlyingToken = token;
  // Duplicates must go: CalculateMoneyMode takes the step from the first two strikes, and two
  // equal ones would make it 0, so that no strike counts as near.
  form.MPArrStrikePrice = [...new Set(strikes.split('#'))];
  // Set before the prices are followed, since takeUnderlyingPrice drops whatever comes while it is
  // false.
  form.IsComputeMPOptionParams = true;
  form.underlyingPrices.follow([{ MktSegId: form.UnderlyingMktSegId, Token: token }]);
  const signal = form.questions.newest('underlying');
  // Whichever comes first, price or timer, clears the flag, so one question is computed once. The
  // timer goes on with the UnderlyingLTP that the form holds by then, and does nothing if a newer
  // question has aborted this one.
  ViewGlobal.Timeout(() => {
    if (!signal.aborted && form.IsComputeMPOptionParams) form.fn_ComputeMPOptionParams();
  }, longestWaitForUnderlying);
}

/** The price that the money mode needs has come. */
export function takeUnderlyingPrice(form: OrderForm, { LTP }: fn_MultiTouchLineResponse): void {
  if (!form.IsComputeMPOptionParams) return;
  form.UnderlyingLTP = numberOf(LTP);
  form.fn_ComputeMPOptionParams();
}

export function fn_ComputeMPOptionParams(form: OrderForm): void {
  form.IsComputeMPOptionParams = false;
  form.underlyingPrices.release();
  // With the underlying at 103, a CE strike of 105 and the series 100, 105, the distance is 2 and
  // the step 5. That is within 7.5 and out of the money, so mode 2 is sent. A price of 0 is
  // refused without a question.
  if (form.UnderlyingLTP > 0) {
    void form.FetchMarginPlusparams(
      CalculateMoneyMode(form.UnderlyingLTP, form.SelStrikePrice, form.SelOptionType, form.MPArrStrikePrice),
    );
  } else {
    refuse(form, MPNotAllowedForUnderlyingLTPMsg);
  }
  // Runs while the question just sent is still open; fn_SetMarginPlusparams calls it again for the
  // reply.
  fn_ShowMPError(form);
}

/**
 * MPSuccessFailure also travels with the order's details, so the exchanges' rules can read the
 * refusal there.
 */
function refuse(form: OrderForm, message: (product: string) => string): void {
  Global.Validations.AddError('OrderEntry', message(form.SelProduct));
  form.MPSuccessFailure = false;
}

export async function FetchMarginPlusparams(form: OrderForm, mode?: number): Promise<void> {
  const reply = await ask(form, 'FetchMarginPlusParams', [
    ...scripFields(form),
    [constants.C_V_TAG_SERIES, form.SelSeries],
    [constants.C_V_TAG_EXPIRYDATE, form.SelExpire],
    [constants.C_V_TAG_STRIKEPRICE, form.SelStrikePrice],
    [constants.C_V_TAG_OPTIONTYPE, form.SelOptionType],
    [constants.C_V_TAG_DECIMALLOCATOR, form.SelDecimalloc],
    [constants.C_V_TAG_SCRIPTOKEN, form.SelToken],
    [constants.C_V_TAG_PRODUCTTYPE, GetProductTypeValue(form.SelProduct)],
    [constants.C_V_TAG_STRIKEPRICE_MONEYMODE, mode],
    [constants.C_V_TAG_FETCHLTPFROMFEED, '0'],
    session(),
  ]);
  if (reply) form.fn_SetMarginPlusparams(reply);
}

/**
 * Compared with whole fields of the reply, so it must match the server's wording exactly;
 * otherwise the general message is shown.
 */
const noUnderlyingPrice = 'Order Not allowed as underlying LTP not available';

export function fn_SetMarginPlusparams(form: OrderForm, reply: WebServiceResponse): void {
  Global.Validations.RemoveAllErrors();
  if (!reply.ResponseStatus || !reply.ResponseString) return;
  const fields = reply.ResponseString.split('|');
  // An empty count keeps the earlier one, while "0" is a text that isn't empty and replaces it.
  // The parameters have to be taken before the checks below, which read the MPProdTypeIndicator
  // that they bring.
  form.MPCount = fields[0] || form.MPCount;
  if (decimal(fields[0]) === 1) takeParameters(form, fields);
  if (numberOf(form.MPCount) === 0) {
    const isUnderlying = fields.includes(noUnderlyingPrice);
    refuse(form, isUnderlying ? MPNotAllowedForUnderlyingLTPMsg : MPNotAllowedMsg);
  } else if (numberOf(form.MPProdTypeIndicator) !== permissionFor(form)) {
    refuse(form, MPNotAllowedMsg);
  } else {
    form.IsComputeMPRange = true;
    form.CreateAndSendMultiTouchLineRequest();
  }
  fn_ShowMPError(form);
}

const permissionFor = (form: OrderForm): number =>
  isMarginPlus(form)
    ? constants.C_V_CRP_PRODTYPE_MASKMARGINPLUS
    : constants.C_V_CRP_PRODTYPE_MASKBRACKETORDER;

/** Numbers of the reply by their position, and the texts between them. An empty one leaves the form as it was. */
const numbers = {
  MPHighPr: 1,
  MPLowPr: 2,
  MPDecLoc: 3,
  MPLimitTrigPerc: 4,
  MPTrigLimitPerc: 5,
  MPDPRFlag: 6,
  MPDPRRangePerc: 7,
  MPLTP: 8,
  MPClosePrice: 9,
  MPPriceTick: 10,
  MPBasePrice: 11,
  MPTradingAllowed: 14,
} as const;

/**
 * These stay texts, so a "0" is stored here and just an empty field is skipped.
 * MPProdTypeIndicator becomes a number when it is compared.
 */
const texts = {
  MPExpiryValue: 12,
  MPStrikePriceValue: 13,
  MPLimitTrigPercMin: 15,
  MPProdTypeIndicator: 16,
  ProfitPricePerc: 17,
} as const;

/**
 * Position 0 holds the count, so "1|250|200|100" sets MPHighPr to 250, MPLowPr to 200 and MPDecLoc
 * to 100.
 */
function takeParameters(form: OrderForm, fields: readonly string[]): void {
  for (const [name, position] of Object.entries(numbers)) {
    const value = decimal(fields[position]);
    if (!Number.isNaN(value)) form[name as keyof typeof numbers] = value;
  }
  for (const [name, position] of Object.entries(texts)) {
    const value = fields[position];
    if (value) form[name as keyof typeof texts] = value;
  }
  form.MPDecPrecision = GetPriceFormatter(fields[numbers.MPDecLoc], form.MarketSegmentId, form.SelInstrument);
  // A locator of 0, or none so far, becomes 100.
  form.MPDecLoc ||= 100;
  // Needs the MPDecPrecision set above. A reply without this price leaves the shown one alone.
  if (fields[numbers.MPLTP]) form.LTPVal = FormatPrice(form.MPLTP, form.MPDecPrecision);
}
