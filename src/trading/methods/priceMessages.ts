import { C_V_Int32_MAXVALUE } from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';

/** Says the same where the broker's message master has no text, so that a bad price is never let through. */
const builtIn = {
  ZQML357: '{0} cannot be zero',
  ZQML358: '{0} can have at most {1} decimals',
  ZQML359: '{0} should be a multiple of ',
  ZQML63: ' paisa',
  ZQML360: '{0} is out of the allowed range',
  ZQML362: '{0} cannot be negative',
  ZQML215: '{0} order is not possible at this price',
  ZQML218: '{0} order is not possible with this validity',
  ZQML219: '{0} order is not possible without a price of the underlying',
  ZQML220: '{0} order is not allowed for this scrip',
  ZQML370: '{0} is not possible at the market price now',
  ZQML371: '{0} is not possible with this validity',
  ZQML372: '{0} is not allowed for this scrip',
  ZQML373: '{0} is not possible without a price of the underlying',
  ZQML374: '{0} is not possible at this price',
};

type Key = keyof typeof builtIn;

/** Fills each placeholder once; a value may hold anything, "$" included. */
function message(key: Key, ...values: (number | string)[]): string {
  return values.reduce<string>(
    (text, value, index) => text.replace(`{${index}}`, () => String(value)),
    Global.dMsgMaster[key] || builtIn[key],
  );
}

export const PriceCanNotBeZeroMsg = (caption: string): string => message('ZQML357', caption);

export const PriceCanNotBeNegativeMsg = (caption: string): string => message('ZQML362', caption);

export const PriceOutOfRangeMsg = (caption: string): string => message('ZQML360', caption);

export const PriceNotInDecDigitsMsg = (caption: string, allowedDecimals: number | string): string =>
  message('ZQML358', caption, allowedDecimals);

/** The tick stands in paise, with their name after it, or in rupees. */
export const PriceNotInPriceTickMsg = (
  caption: string,
  priceTick: number | string,
  bIncludePaisaText: boolean,
): string => `${message('ZQML359', caption)}${priceTick}${bIncludePaisaText ? message('ZQML63') : ''}`;

export function PriceGreaterInt32MaxMsg(
  caption: string,
  decimalLocator: number | string,
  decimals: number,
): string {
  const highest = fixedDecimals(C_V_Int32_MAXVALUE / Number(decimalLocator), decimals);
  return `${caption} should be less than ${highest}`;
}

/** Margin plus and bracket orders are refused for the same reasons in different words. */
const refusal = (product: string, marginPlus: Key, bracket: Key) =>
  message(product === Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT ? bracket : marginPlus, product);

export const MPNotAllowedMsg = (product: string): string => refusal(product, 'ZQML220', 'ZQML372');

export const MPNotAllowedForLTPMsg = (product: string, price: number | string): string =>
  refusal(product, 'ZQML215', Number(price) === 0 ? 'ZQML370' : 'ZQML374');

export const MPNotAllowedForValidityMsg = (product: string): string => refusal(product, 'ZQML218', 'ZQML371');

export const MPNotAllowedForUnderlyingLTPMsg = (product: string): string =>
  refusal(product, 'ZQML219', 'ZQML373');
