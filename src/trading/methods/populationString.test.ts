import { expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '../fn_InitializeExchManager';
import { CreateBuyOrderString, CreateSellOrderString } from './quickOrders';
import { FormOEPopulationString, FormOEPopulationStringBLK } from './populationString';

const write = FormOEPopulationString;

it('writes all fields in their order, each from its argument', () => {
  const order = Array.from({ length: 56 }, (_, index) => `a${index + 1}`);
  order[14] = '3';
  const text = write(...(order as Parameters<typeof write>));
  expect(text).toBe(
    '11=a1|200=a2|43=a3|31=a4|32=a5|33=a6|34=a7|35=a8|47=a9|12=a10|48=a11|6=a12|3=a13|399=a14|1=3|5026=8|7=a16|' +
      '462=a17|416=a18|468=a19|469=a20|470=a21|13=a22|15=a23|72=a24|368=a25|16=a26|21=a27|18=a31|10=a30|28=a29|' +
      '254=a32|9999=a28|2=a33|5=a34|8=a35|76=a36|57=a37|489=a38|490=a39|491=a40|492=a41|493=a42|494=a43|513=a44|' +
      '110018=a45|496=a46|498=a47|486=a48|5049=a56|503=a49',
  );
});

it('reads back as given, whatever a value holds', () => {
  const order = readTagValues(write('BUY', 'NSE', 'EQUITIES', 'M&M|11=SELL', undefined, '05/12/2018'));
  expect(order).toMatchObject({ '11': 'BUY', '31': 'M&M11SELL', '32': '', '33': '05/12/2018', '503': '' });
  expect(Object.keys(order)).toHaveLength(51);
});

it('writes the older form with the page source last', () => {
  const order = Array.from({ length: 35 }, (_, index) => `a${index + 1}`);
  const text = FormOEPopulationStringBLK(...order);
  expect(text).toMatch(/^11=a1\|200=a2\|.*\|28=a29\|254=a32\|503=a33\|9999=a28$/);
  expect(text.split('|')).toHaveLength(34);
});

it('starts an empty order on the first exchange that the client may trade on', () => {
  const side = (text: string) => readTagValues(text)['11'];
  startWithFakeServices();
  expect(side(CreateBuyOrderString())).toBe('BUY');
  Global.User.ExchangeAllowedVal = Global.User.LoginAllowedVal = '3$5';
  fn_InitializeExchManager();
  const order = readTagValues(CreateSellOrderString());
  const filled = Object.entries(order).filter(([, value]) => value !== '');
  expect(Object.keys(order)).toHaveLength(51);
  expect(Object.fromEntries(filled)).toEqual({
    11: 'SELL',
    200: 'BSE',
    43: 'EQUITIES',
    1: '3',
    5026: '8',
    9999: 'MANUAL',
  });
});
