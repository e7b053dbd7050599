/*
 * Checks how a grid row becomes an order to modify or cancel, with the real segment lookups set up
 * over fake services. One sample row of a currency option is varied from test to test, and one
 * order is followed on into the message that is sent.
 */
import { beforeEach, expect, it } from 'vitest';
import { orderMessage } from '@/channel/codecs/orderRequest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '../fn_InitializeExchManager';
import { CreateOrderEntryRequest } from './orderFromRow';

beforeEach(() => {
  startWithFakeServices();
  Global.User.ExchangeAllowedVal = Global.User.LoginAllowedVal = '1$2$13';
  fn_InitializeExchManager();
});

/**
 * The cells carry screen formatting on purpose: the comma in "1,200" and the blank after "PENDING"
 * have to be removed before they are read.
 */
const option = {
  31: 'USDINR',
  43: 'OPTCUR',
  33: '19OCT2018',
  34: '73.2500',
  35: 'PE',
  399: '10000000',
  SegmentId: '2048',
  Token: '2885',
  12: '1,200',
  250: '700',
  14: '0.5025',
  20: 'PENDING ',
  11: 'S',
  16: 'DAY',
  72: 'RL',
  368: 'MARGIN',
  901: '05-03-2020',
  254: '10:15:00',
  28: 'G7',
  486: '2.5',
};

/**
 * Builds the cells from a plain object, whose keys are texts even for numeric tags. An order that
 * is not modified is a cancelled one here.
 */
const orderOf = (cells: Record<string, string>, isModified = true) => {
  const dtCells = Object.entries(cells).map(([CellId, CellValue]) => ({ CellId, CellValue }));
  return CreateOrderEntryRequest({ dtCells }, isModified, !isModified, 3)!;
};

it('makes of a grid row the order that the exchange knows', () => {
  // The date is day first, so 05-03-2020 is 5 March, counted in seconds from the start of 1980.
  // The protection percentage stays empty because the order has a price.
  const order = orderOf(option);
  expect(order).toMatchObject({
    MarketSegID: 13,
    MapMktSegID: 2048,
    OrderSide: 'SELL',
    OrderStatus: '5',
    Quantity: 700,
    OldOrderType: 1,
    OrderTime: String((Date.UTC(2020, 2, 5, 10, 15) - Date.UTC(1980, 0, 1)) / 1000),
    ProtPerc: '',
    ModifyFlag: true,
    CancelFlag: false,
  });
  // On the wire prices are whole numbers, and the strike is scaled there like the others.
  expect(readTagValues(orderMessage(order).body)).toMatchObject({
    1: '13',
    7: '2885',
    12: '1200',
    14: '5025000',
    34: '732500000',
    368: 'M',
    28: 'G7',
  });
});

it('finds the segment by exchange and instrument where the row has none', () => {
  const { SegmentId: _none, ...row } = { ...option, 1: 'NSECDS' };
  expect(orderOf(row)).toMatchObject({ Exchange: 'NSECDS', MarketSegID: 13, MapMktSegID: 2048 });
  // Equities leave the instrument of the order empty, yet the segment is still searched under
  // their name.
  expect(orderOf({ 1: 'NSE', 43: 'EQUITIES' })).toMatchObject({ Instrument: '', MarketSegID: 1 });
});

it('follows the product, the price and the exchange', () => {
  const marginPlus = { ...option, 368: 'MARGINPLUS', 14: '0' };
  // The row says "S", but modifying a margin-plus order turns the side round; cancelling keeps it.
  // The price of zero lets the protection percentage through.
  expect(orderOf(marginPlus)).toMatchObject({ OrderSide: 'BUY', ProtPerc: '2.5' });
  expect(orderOf(marginPlus, false)).toMatchObject({ OrderSide: 'SELL', CancelFlag: true });
  const onDfm = { ...option, SegmentId: '524288', 16: 'FillOrKill' };
  // In this segment fill or kill moves to FillType and the validity becomes 1, that of a day
  // order. Segment 16 below keeps its 6.
  expect(orderOf(onDfm)).toMatchObject({ Validity: 1, OldValidity: 1, FillType: 'FillOrKill' });
  expect(orderOf({ ...onDfm, SegmentId: '16' })).toMatchObject({ Validity: 6, FillType: '' });
  // "NA" counts as no value, and a locator of zero falls back to 100.
  expect(orderOf({ 33: 'NA', 34: 'NA', 35: 'NA', 399: '0' })).toMatchObject({
    ExpDate: '',
    StrikePrice: '',
    OptionType: '',
    DecimalLocator: 100,
  });
});
