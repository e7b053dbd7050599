/*
 * Turns an update of a spread, two-leg or three-leg order into the record that tells the user of
 * it. The message is split into tagged values, each leg is read by its position within them, and
 * the legs are then joined into one sentence with validity, status and any error. A leg that lacks
 * a required value makes the whole read throw, so no half-worded record comes out.
 */
import * as constants from '@/core/constants';
import { type Dictionary, Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { GetProductType } from '@/trading/methods/productCaptions';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fn_OnlineResponse } from '../records/fn_OnlineResponse';
import { errorText, orderCategory, refusalIn, sideName, timeOfDay } from './orderTexts';

/**
 * One leg in words: the side is already a name and the price already in rupees.
 */
interface Leg {
  description: string;
  side: string;
  quantity: string;
  price: string;
  orderNumber: string;
  product: string;
}

/** Words the new state of a spread, two-leg or three-leg order. */
export function readMultiLegUpdate(message: string): fn_OnlineResponse {
  const reply = readTagValues(message);
  const kind = reply[constants.C_V_TAG_ISSPREADSCRIP];
  // The third position is read only for a three-leg order, because readLeg throws when a required
  // value is absent there.
  const legs = [0, 1, ...(kind === constants.C_V_3L ? [2] : [])].map((index) => readLeg(reply, index));
  const validity = WWTradingMethods.GetValdDesc(
    reply[constants.C_V_TAG_MKTSEGID] ?? '',
    reply[constants.C_V_TAG_VALIDITY] ?? '',
  );
  const status = reply[constants.C_V_TAG_ORDSTATUS] ?? '';
  const record = new fn_OnlineResponse();
  record.MsgCode = reply[constants.C_V_TAG_MSGCODE] ?? '';
  record.MsgData =
    `${legTexts(legs, kind === constants.C_V_SPREAD)} Validity :${validity}` +
    ` ${WWTradingMethods.GetOrderStatus(status)}${errorText(reply)}`;
  record.MsgTime = timeOfDay(reply[constants.C_V_TAG_TIME]);
  // Repeated for each leg.
  [record.ClientOrderNumber = ''] = (reply[constants.C_V_TAG_CLIENTORDERNO] ?? '').split(
    constants.C_S_RECORD_DELIMITER,
  );
  // The second leg's side stands for the whole order and goes into the category, so a buy leg
  // followed by a sell leg is filed under the sell side. The code and side must be set before the
  // category is worked out.
  record.OrderSide = legs[1]!.side;
  record.MsgCategory = orderCategory(record.MsgCode, record.OrderSide);
  record.SubMsgCategory = status;
  record.RequestType = reply[constants.C_V_TAG_ORDRESPONSE_TYPE] ?? '';
  record.Refusal = refusalIn(reply);
  return record;
}

/** Each field holds a value for every leg. */
function readLeg(reply: Dictionary, index: number): Leg {
  // A missing field and a missing position both give an empty text.
  const optional = (tag: number) =>
    (reply[tag] ?? '').split(constants.C_S_RECORD_DELIMITER)[index]?.trim() ?? '';
  // Throws only when the position does not exist. With "35$36", index 1 gives 36 and index 2
  // throws, while an empty value between separators is accepted.
  const required = (tag: number) => {
    const value = reply[tag]?.split(constants.C_S_RECORD_DELIMITER)[index];
    if (value === undefined) throw new Error(`A leg has no field ${tag}`);
    return value.trim();
  };
  // One segment serves all legs, so it is not split by position; the locator below is given per
  // leg.
  const segment = Number(reply[constants.C_V_TAG_MKTSEGID]);
  const locator = optional(constants.C_V_TAG_DECIMALLOCATOR);
  const rupees = (tag: number) => WWTradingMethods.ConvertToRsDL(optional(tag), locator, segment);
  // Its first letters decide whether a strike is worded: only an instrument that starts with OPT
  // has its strike turned into rupees.
  const instrument = required(constants.C_V_TAG_INSTRUMENTID);
  return {
    description: WWTradingMethods.GetScripDesc(
      segment,
      WWTradingMethods.GetExchangeName(segment),
      instrument,
      required(constants.C_V_TAG_SYMBOL),
      required(constants.C_V_TAG_SERIES),
      required(constants.C_V_TAG_EXPIRYDATE).toUpperCase(),
      instrument.startsWith('OPT') ? rupees(constants.C_V_TAG_STRIKEPRICE) : '',
      required(constants.C_V_TAG_OPTIONTYPE),
      required(constants.C_V_TAG_SCRIPTOKEN),
    ),
    side: sideName(required(constants.C_V_TAG_BUYORSELL)),
    quantity: optional(constants.C_V_TAG_ORIGQTY),
    price: rupees(constants.C_V_TAG_ORDPRICE),
    orderNumber: optional(constants.C_V_TAG_ORDEXCHORDERNO),
    product: GetProductType(optional(constants.C_V_TAG_PRODUCTTYPE), segment, Global.User.ManagerVersion, ''),
  };
}

/** A spread trades at the difference of its legs' prices, which stands in the place of the first one's. */
function legTexts([first, second, third]: Leg[], isSpread: boolean): string {
  // For a spread the first leg is worded without a price, and its price appears after the second
  // leg as the difference.
  const texts = [
    ` ${legText(first!, isSpread ? '' : ` at Rs. ${first!.price}`)} AND `,
    ` ${legText(second!, isSpread ? ` at price difference Rs. ${first!.price}` : ` at Rs. ${second!.price}`)} `,
  ];
  if (third) texts.push(` AND ${legText(third, ` at Rs. ${third.price}`)} ; `);
  return texts.join('');
}

/**
 * The price brings its own leading space, so a leg without one leaves no gap before the order
 * number.
 */
const legText = (leg: Leg, price: string): string =>
  `${leg.description} ${leg.side}  ${leg.quantity}${price} Order no ${leg.orderNumber} ${leg.product}`;
