import { beforeEach, expect, it, vi } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { router, State } from '@/core/navigation';
import { readTagValues } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { openOrder } from '../openOrder';
import { populationString } from './populationString';

it('writes all fields in their order, and lets no value add one', () => {
  // Without its '|' and '=' the symbol becomes M&M11SELL; left in, they would add a second field
  // 11 that turns the side to SELL. Segment 3 also fills its mapped id, 8.
  const text = populationString({ side: 'BUY', symbol: 'M&M|11=SELL', segmentId: 3, from: 27, quantity: 80 });
  expect(text).toBe(
    '11=BUY|200=|43=|31=M&M11SELL|32=|33=|34=|35=|47=|12=80|48=|6=|3=|399=|1=3|5026=8|7=|' +
      '462=|416=|468=|469=|470=|13=|15=|72=|368=|16=|21=|18=|10=|28=|' +
      '254=|9999=27|2=|5=|8=|76=|57=|489=|490=|491=|492=|493=|494=|513=|' +
      '110018=|496=|498=|486=|5049=|503=',
  );
});

let services: FakeServices;
let opened: string[];
beforeEach(() => {
  services = startWithFakeServices();
  opened = [];
  const current = { name: 'Main.MarketMain' };
  ViewGlobal.State = { go: (name) => void opened.push(name), reenter: () => {}, current };
  Global.User.QCToken = 'token';
});

/**
 * Parses the shared text at the time of the call, so it has to run after openOrder has finished.
 */
const order = () => readTagValues(String(ViewGlobal.SharedObject));

it('an order on a known scrip opens with its quantity', async () => {
  const scrip = Object.assign(new fn_Scrip(), { Symbol: 'ASTERA', MarketLot: 1 });
  await openOrder({ side: 'SELL', scrip, quantity: 80, from: 27 });
  expect([opened, order()['12'], order()['31']]).toEqual([['Main.OrderEntry'], '80', 'ASTERA']);
});

it('of two taps the last one opens its order; none does once the client has moved on', async () => {
  // The request for token 1 hangs until answerFirst is called, and each such request puts its own
  // resolver there. Token 2 is answered at once, so the later tap finishes first.
  let answerFirst = () => {};
  services.answer('LoadScripDetailsForApp', async (text) => {
    if (text.includes('7=1')) await new Promise<void>((resolve) => (answerFirst = resolve));
    return { ResponseStatus: true, ResponseString: '1=1$7=2$31=CALDERA$43=$34=0$399=100' };
  });
  const open = (Token: string) => openOrder({ side: 'BUY', scrip: { MktSegId: 1, Token }, from: 1 });
  const first = open('1');
  // The second tap must wait until the first request is out, or the order of the two would not be
  // certain.
  await eventually(() => expect(services.requests).toHaveLength(1));
  await open('2');
  answerFirst();
  await first;
  expect([opened, order()['31']]).toEqual([['Main.OrderEntry'], 'CALDERA']);

  const left = open('1');
  await settled();
  vi.spyOn(Device.backKey, 'screenOpened').mockReturnValue();
  // He is back by then, but doesn't wait for the form any more.
  for (const name of ['Main.OrderBook', 'Main.MarketMain']) {
    router.addRoute({ name, path: `/${name}`, component: {} });
    State.go(name);
  }
  // The client ends on the screen name he started from, so the name alone would not show that he
  // had left.
  answerFirst();
  await left;
  expect(opened).toHaveLength(1);
});
