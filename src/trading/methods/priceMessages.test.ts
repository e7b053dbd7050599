/*
 * Checks how price messages are built from the broker's texts in Global.dMsgMaster, from the
 * built-in ones where the broker has none, and from the product name that picks the bracket or
 * margin plus wording.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import {
  MPNotAllowedForLTPMsg,
  MPNotAllowedMsg,
  PriceCanNotBeZeroMsg,
  PriceGreaterInt32MaxMsg,
  PriceNotInDecDigitsMsg,
  PriceNotInPriceTickMsg,
} from './priceMessages';

beforeEach(() => void startWithFakeServices());

it('fills each placeholder of the broker’s texts once', () => {
  Object.assign(Global.dMsgMaster, {
    ZQML358: '{0} allows {1} decimals ({0})',
    ZQML359: '{0} in steps of ',
    ZQML63: 'p',
    ZQML370: '{0} at market',
    ZQML374: '{0} at this price',
    ZQML215: 'No margin plus',
  });
  // '$&' would insert the matched placeholder if it were a plain replacement string. The second
  // {0} stays, as each value is filled in once.
  expect(PriceNotInDecDigitsMsg('SL $& Price', 2)).toBe('SL $& Price allows 2 decimals ({0})');
  expect(PriceNotInPriceTickMsg('Price', 5, true)).toBe('Price in steps of 5p');
  expect(PriceNotInPriceTickMsg('Price', '0.05', false)).toBe('Price in steps of 0.05');
  Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT = 'BRACKET';
  // An empty price and '0.00' both count as zero, meaning at market. Once the broker's name is
  // BRACKET, 'BRACKET ORDER' falls to the margin plus text.
  const refusals: [string, string, string][] = [
    ['BRACKET', '', 'BRACKET at market'],
    ['BRACKET', '0.00', 'BRACKET at market'],
    ['BRACKET', '5', 'BRACKET at this price'],
    ['BRACKET ORDER', '5', 'No margin plus'],
  ];
  for (const [product, price, text] of refusals) {
    expect(MPNotAllowedForLTPMsg(product, price)).toBe(text);
  }
});

it('still names the field when the broker has no text', () => {
  expect(PriceCanNotBeZeroMsg('Trigger Price')).toContain('Trigger Price');
  expect(MPNotAllowedMsg('MARGINPLUS')).toContain('MARGINPLUS');
});

it('tells the highest price that an order can carry', () => {
  // 2147483647 / 10000 = 214748.3647.
  expect(PriceGreaterInt32MaxMsg('Price', 10000, 4)).toBe('Price should be less than 214748.3647');
  expect(PriceGreaterInt32MaxMsg('Price', '100', 2)).toBe('Price should be less than 21474836.47');
});
