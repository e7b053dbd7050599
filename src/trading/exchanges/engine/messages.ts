import { Global } from '@/core/Global';

/** A text of the server's message master; one that it lacks reads as nothing. */
export function message(key: string): string {
  return Global.dMsgMaster[key] ?? '';
}

/** The same with the first occurrence of `placeholder` replaced. */
export function filledMessage(key: string, replacement: string, placeholder = '{0}'): string {
  return message(key).replace(placeholder, () => replacement);
}

export const notANumber = (caption: string): string => `${caption} is not a number`;

// TEMPORARY until the trading branch has them
const bracket = () => Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;
export const PriceCanNotBeZeroMsg = (c: string) => filledMessage('ZQML357', c);
export const PriceCanNotBeNegativeMsg = (c: string) => filledMessage('ZQML362', c);
export const PriceNotInDecDigitsMsg = (c: string, d: number) =>
  filledMessage('ZQML358', c).replace('{1}', String(d));
export const PriceNotInPriceTickMsg = (c: string, t: string, paisa: boolean) =>
  filledMessage('ZQML359', c) + t + (paisa ? message('ZQML63') : '');
export const PriceOutOfRangeMsg = (c: string) => filledMessage('ZQML360', c);
export const PriceGreaterInt32MaxMsg = (c: string, l: number, d: number) =>
  `${c} should be less than ${(2147483647 / l).toFixed(d)}`;
export const MPNotAllowedForLTPMsg = (p: string, price: number) =>
  p === bracket() ? filledMessage(price === 0 ? 'ZQML370' : 'ZQML374', bracket()) : message('ZQML215');
export const MPNotAllowedForUnderlyingLTPMsg = (p: string) =>
  p === bracket() ? filledMessage('ZQML373', bracket()) : message('ZQML219');
export const MPNotAllowedForValidityMsg = (p: string) =>
  p === bracket() ? filledMessage('ZQML371', bracket()) : message('ZQML218');
export const GetPriceFormatter = (l: string, _s: number, _i: string) =>
  l === '10000' || l === '10000000' ? 4 : 2;
