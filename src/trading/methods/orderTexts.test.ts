/*
 * Checks the texts that order screens and order messages show for codes, and the way back from
 * caption to code. Several cases ask two functions for the same code: the one imported from its
 * module gives the screen wording, the one on WWTradingMethods the message wording, and the
 * expected values record where they part. Product names and the manager version are read from
 * Global, so tests that depend on them write there before they call.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { GetValidityValue } from '../exchManager/orderCodes';
import { WWTradingMethods } from '../WWTradingMethods';
import { GetAMOProductTypeValue, GetProductType, GetProductTypeValue } from './productCaptions';
import { GetBUYSELLColor } from './orderMessages';
import { GetOrderStatus, GetOrderStatusValue, GetOrderType, GetOrderTypeValue } from './orderCaptions';
import { GetValdDesc } from './validityCaptions';

beforeEach(() => void startWithFakeServices());

it('captions statuses and order types', () => {
  expect([9, '5', 0, 20].map(GetOrderStatus)).toEqual(['GATEWAY REJECT ', 'PENDING ', ' ', ' ']);
  expect([1, '4', 11, 12].map(GetOrderType)).toEqual(['RL', 'SL MKT', 'CA', '']);
  // In messages the exchange can change the caption: 11 is CA, but RL on MCX; 12 has none, but is
  // RL on MSE. Without an exchange 11 stays CA.
  const inMessages: [number, string | undefined, string][] = [
    [2, 'NSE', 'RL MKT'],
    [11, 'MCX', 'RL'],
    [11, 'NSE', 'CA'],
    [11, undefined, 'CA'],
    [12, 'MSE', 'RL'],
    [12, 'MCX', ''],
  ];
  for (const [type, exchange, caption] of inMessages) {
    expect(WWTradingMethods.GetOrderType(type, exchange)).toBe(caption);
  }
});

it('finds the codes of captions', () => {
  // Blanks around a caption are ignored but case counts, so ' PENDING ' finds 5 and 'Pending'
  // nothing.
  expect([' PENDING ', 'Pending', 'AMO CANCELLED'].map(GetOrderStatusValue)).toEqual(['5', '', '19']);
  // An empty order type counts as RL and gives 1, while an unknown or undefined one gives 0.
  expect(['', 'RL', 'SL MKT', 'CA', 'x', undefined].map(GetOrderTypeValue)).toEqual([
    '1',
    '1',
    '4',
    '11',
    '0',
    '0',
  ]);
  // 0 stands for no match; 'day' fails on its case.
  expect(['DAY', 'EOSTLM', 'FILLORKILL', 'AON', 'day'].map(GetValidityValue)).toEqual([1, 3, 6, 11, 0]);
});

/** Captions of the validity codes 1 to 6 and 11, those that differ on screens and in messages apart. */
it.each([
  { ids: [1, 33], screen: 'DAY GTD GTC IOC - - GTD1', message: 'DAY GTD GTC IOC EOS - -' },
  { ids: [3], screen: 'EOSESS EOTODY EOSTLM IOC - - GTD1', message: 'EOSESS EOTODY EOSTLM IOC - - -' },
  { ids: [4], screen: 'DAY GTD GTC IOC - - -', message: 'DAY GTD GTC IOC - - -' },
  {
    ids: [5, 9, 11, 13, 16, 17, 18, 19, 34, 38],
    screen: 'DAY GTD GTC IOC EOS FillOrKill -',
    message: 'DAY GTD GTC IOC EOS FillOrKill -',
  },
  { ids: [15], screen: 'DAY GTD GTC IOC EOS FillOrKill -', message: 'DAY GTD GTC IOC EOS - -' },
  { ids: [21, 25], screen: 'DAY GTD GTC IOC EOS FillOrKill -', message: 'DAY GTD GTC IOC - - -' },
  { ids: [2, 7, 6], screen: 'DAY GTD GTC IOC EOS - -', message: 'DAY GTD GTC IOC - - -' },
  { ids: [31, 32], screen: 'DAY GTD GTC IOC EOS - -', message: 'DAY GTD GTC IOC EOS - -' },
])('captions the validities of the segments $ids', ({ ids, screen, message }) => {
  // A code without a caption becomes '-', so the words keep their places. In segment 1 code 5 has
  // a caption only in messages and code 11 only on screens, hence '- - GTD1' against 'EOS - -'.
  const captions = (describe: (id: number, code: number) => string, id: number) =>
    [1, 2, 3, 4, 5, 6, 11].map((code) => describe(id, code) || '-').join(' ');
  for (const id of ids) {
    expect(captions(GetValdDesc, id)).toBe(screen);
    expect(captions(WWTradingMethods.GetValdDesc, id)).toBe(message);
  }
});

describe('products', () => {
  it.each([
    ['M', 2, '10.0.0.5', 'INTRADAY', 'INTRADAY'],
    ['M', 2, '9.1.0.5', 'MARGIN', 'MARGIN'],
    ['M', 1, '10.0.0.5', 'MARGIN', 'MARGIN'],
    ['D', 9, '10.0.0.5', 'DELIVERY', 'DELIVERY'],
    ['D', 33, '10.0.0.2', 'CARRYFORWARD', 'OFS'],
    ['M', 33, '', 'MARGIN', 'MARGIN'],
    ['AM', 5, '10.0.0.3', 'AMO INTRADAY', 'AMO MARGIN'],
    ['AM', 33, '10.0.0.2', 'AMO INTRADAY', 'AMO INTRADAY'],
    ['AD', 2, '9.1.0.5+', 'AMO CARRYFORWARD', 'AMO CARRYFORWARD'],
    ['AD', 31, '9.1.0.5+', 'AMO DELIVERY', 'AMO CARRYFORWARD'],
    ['AD', 9, '9.1.0.5+', 'AMO DELIVERY', 'AMO DELIVERY'],
    ['B', 33, '10.0.0.5', 'BRACKET ORDER', 'BRACKET ORDER'],
  ])('%s in segment %s of manager %s is %s, in messages %s', (code, segment, manager, screen, message) => {
    Global.User.ManagerVersion = manager;
    expect(GetProductType(code, segment, manager, '')).toBe(screen);
    expect(WWTradingMethods.GetProductType(code, segment)).toBe(` ${message} ProductType`);
  });

  it('follows the names that the broker gives them', () => {
    expect([' INTRADAY ', 'OFS', 'intraday'].map(GetProductTypeValue)).toEqual(['M', '', '']);
    // The name is looked up at the time of the call: from here on MIS finds M, and MARGIN finds
    // nothing.
    Global.Constants.C_S_PRODUCTTYPE_MARGIN_TEXT = 'MIS';
    expect(['MIS', 'MARGIN'].map(GetProductTypeValue)).toEqual(['M', '']);
    expect(GetProductType('M', 1)).toBe('MIS');
    // This one answers with the broker's product name, not with a code, and hands MTF back as it
    // came.
    expect(['AMO MARGIN', 'MTF', ''].map(GetAMOProductTypeValue)).toEqual(['MIS', 'MTF', '']);
    // An unknown code gives an empty text in messages too, without the ' ProductType' ending.
    expect([GetProductType('X', 1), WWTradingMethods.GetProductType('X', 1)]).toEqual(['', '']);
  });
});

it('words the beginning and the end of order messages', () => {
  expect(WWTradingMethods.GetRequestType('2', '122')).toBe('Modify Order Resp. ');
  // Request type 7 has no word of its own, so the text starts at 'Order'; message code 123 is the
  // acknowledgement.
  expect(WWTradingMethods.GetRequestType(7, 123)).toBe('Order Ack. ');
  expect(WWTradingMethods.FormReqType('123', 5, 'X')).toBe('X');
  expect(WWTradingMethods.FormReqType(422, 9, 'X')).toBe(' GATEWAY REJECT X');
  // Two blanks: one that FormReqType puts first, and the one that status 0 has for a caption.
  expect(WWTradingMethods.FormReqType(122, 0, '')).toBe('  ');
  expect(WWTradingMethods.GetLegIndicatorText('B', '12')).toBe('  Square Off LEG');
  // Leg texts belong to bracket orders, so product M gets none whatever the leg.
  expect(WWTradingMethods.GetLegIndicatorText('M', '9')).toBe('');
  expect([11, 6, 1].map((code) => WWTradingMethods.GetFillDesc(32, code))).toEqual(['AON', 'FillOrKill', '']);
  expect(WWTradingMethods.GetFillDesc(1, 6)).toBe('');
});

it('converts sides', () => {
  expect(['BUY', 'SELL', 'buy'].map(WWTradingMethods.SetBuySell)).toEqual([1, 2, undefined]);
  // Codes match as numbers, so '2' is SELL; '3' and the empty text match no side and come back
  // unchanged.
  expect([1, '2', '3', ''].map(WWTradingMethods.SetBuySellForML)).toEqual(['BUY', 'SELL', '3', '']);
  expect(['1', 2, ''].map(GetBUYSELLColor)).toEqual(['buy', 'sell', 'sell']);
});

it('drops the made-up expiry of commodity contracts from errors', () => {
  const clean = WWTradingMethods.GetErrorMsg;
  expect(clean('19=Price=0 is wrong')).toBe('Price=0 is wrong');
  // Each replacement hits the first match only: the first FUT and the date go, the second FUT
  // stays.
  expect(clean('GOLD COMDTY FUT 01JAN2025 FUT x')).toBe('GOLD COMDTY FUT x');
  expect(clean('GOLD FUT 01JAN2025')).toBe('GOLD FUT 01JAN2025');
});
