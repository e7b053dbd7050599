/*
 * Follows notifications from the registration of the device, through the choice of topics, to the
 * order that a recommendation opens. Fake services record what is sent and give prepared replies,
 * and the tests compare exact request texts, published topics and opened screens. The calls under
 * test start work that goes on after they return, so each test awaits `settled` before it looks at
 * the outcome.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { openRecommendedOrder } from '@/alerts/openRecommendedOrder';
import { SaveUserUDIDKey } from './SaveUserUDIDKey';
import { GetSubscribeTopicListCallBack } from './topicList';

let services: FakeServices;

beforeEach(() => {
  services = startWithFakeServices();
  // The slash in the model is there on purpose: it would end the request, so it has to arrive as
  // "One-2".
  Object.assign(ViewGlobal, { DeviceUDID: 'd1', DeviceModel: 'One/2', GuestUserId: 'meera' });
  // An empty fact and an absent one differ in the request: '' stays empty, while null is sent as
  // the text "null".
  Object.assign(ViewGlobal, { UserGeoLocLatitude: '', UserGeoLocLongitude: null });
  Object.assign(Global.User, { UserId: 'AB1234', GroupId: 'HO', QCToken: 'token' });
});

describe('the server hears whom a device belongs to', () => {
  // Each row gives the kind of user, the registration id, the expected registrations and the
  // number of login reports. An id that is empty or the text "null" registers nothing, yet a
  // client's login is still reported.
  it.each([
    ['A', 'key', ['397=|5004=|5006=A|31=d1|32=key|33=0'], 0],
    ['G', 'key', ['397=meera|5004=|5006=G|31=d1|32=key|33=0'], 0],
    ['R', 'key', ['397=AB1234|5004=HO|5006=R|31=d1|32=key|33=0'], 1],
    ['R', 'null', [], 1],
    ['A', '', [], 0],
  ] as const)('of kind %s with the registration id "%s"', async (kind, id, registrations, logins) => {
    ViewGlobal.UserPushNotificationRegId = id;
    SaveUserUDIDKey(kind);
    await settled();
    expect(services.sent('SetMobileRegKeyForApp')).toEqual(registrations);
    expect(services.sent('SetRegisteredUserLoginInfo')).toHaveLength(logins);
  });

  it('with where a client logged in, whatever the phone calls itself', async () => {
    // The reply is split at "|" and only its first two parts are kept, so the "x" must not show up
    // in either value.
    services.answer('SetRegisteredUserLoginInfo', {
      ResponseStatus: true,
      ResponseString: 'a@b.example|98|x',
    });
    SaveUserUDIDKey('R');
    await settled();
    const [request = ''] = services.sent('SetRegisteredUserLoginInfo');
    expect(readTagValues(request)).toMatchObject({
      672: 'null',
      673: '',
      674: 'd1',
      678: 'One-2',
      680: 'null',
    });
    expect([Global.guestemail, Global.guestmobile]).toEqual(['a@b.example', '98']);
  });
});

it('joins the topics that are compulsory or chosen, and meant for this phone', async () => {
  const joined: string[] = [];
  Global.pubsub.subscribe('TopicSubscription', (_topic, { strTopic }) => joined.push(strTopic));
  // Registered is left out although it is compulsory, because that topic needs to be selected.
  // News is joined as compulsory and research as selected, offers is neither, and market-ios names
  // the other platform. The cut-off last row must not stop the rest.
  const rows = [
    '1|Registered|Clients|1|1|0',
    '2|news|News|1|1|0',
    '3|research|Research|0|1|1',
    '4|offers|Offers|0|1|0',
    '5|market-ios|Market|1|1|1',
    '6|broken',
  ];
  GetSubscribeTopicListCallBack({ ResponseStatus: true, ResponseString: `${rows.join('\r\n')}\r\n` });
  await settled();
  expect(joined).toEqual(['news', 'research']);
});

describe('a recommendation', () => {
  const opened: string[] = [];

  beforeEach(() => {
    // Emptied in place, because the navigation functions below write to this same array.
    opened.length = 0;
    const go = (name: string) => void opened.push(name);
    // Opening a screen records its name, while showing the current one again records "again", so
    // one list tells the two apart.
    ViewGlobal.State = { go, reenter: () => void opened.push('again'), current: { name: '' } };
    ViewGlobal.SharedObject = null;
  });

  const handedOver = () => readTagValues(String(ViewGlobal.SharedObject ?? ''));
  const scrip = '1=1$7=2201$31=ASTERA$43=$34=0$399=100';

  // A price is handed over as it was written, comma included. A price of 0 counts as none, and a
  // price without a recommendation id is dropped.
  it.each([
    [
      { recoId: 7, price: 250 },
      { 11: 'SELL', 31: 'ASTERA', 7004: '7', 7001: '250' },
    ],
    [
      { recoId: 7, price: '1,800.50' },
      { 7004: '7', 7001: '1,800.50' },
    ],
    [
      { recoId: 7, price: 0 },
      { 7004: '7', 7001: undefined },
    ],
    [{ price: 250 }, { 7004: undefined, 7001: undefined }],
  ])('with %j opens the order with it', async (recommended, expected) => {
    services.answer('LoadScripDetailsForApp', { ResponseStatus: true, ResponseString: `${scrip}|` });
    openRecommendedOrder({ action: 'SELL', scrip: '1$2201', ...recommended });
    await settled();
    expect(services.sent('LoadScripDetailsForApp')).toEqual(['5015=HTML5|1=1$7=2201|']);
    expect(opened).toEqual(['Main.OrderEntry']);
    const order = handedOver();
    // Only the listed tags are compared; an expected undefined means that the order must not carry
    // the tag.
    for (const [tag, value] of Object.entries(expected)) expect(order[tag]).toBe(value);
  });

  it('opens though another record of the reply is damaged', async () => {
    const damaged = '1=1$7=2201$31=ASTERA';
    services.answer('LoadScripDetailsForApp', {
      ResponseStatus: true,
      ResponseString: `${scrip}|${damaged}`,
    });
    openRecommendedOrder({ action: 'BUY', scrip: '1$2201' });
    await settled();
    expect(opened).toEqual(['Main.OrderEntry']);
  });

  it('takes the place of an order form that is on show', async () => {
    // The copy keeps the recording functions and changes only which screen counts as being on
    // show.
    ViewGlobal.State = { ...ViewGlobal.State, current: { name: 'Main.OrderEntry' } };
    services.answer('LoadScripDetailsForApp', { ResponseStatus: true, ResponseString: scrip });
    openRecommendedOrder({ action: 'BUY', scrip: '1$2201' });
    await settled();
    expect(opened).toEqual(['again']);
  });

  it('gives way to another that is pressed before its scrip is known', async () => {
    // A promise runs its executor at once, so the real resolver has replaced this empty function
    // before the first request is made.
    let answerFirst = () => {};
    const later = new Promise<void>((resolve) => (answerFirst = resolve));
    services.answer('LoadScripDetailsForApp', async (text) => {
      // Holds back only the first scrip's reply, so the second press is answered first and the
      // late reply must not overwrite its order.
      if (text.includes('7=2201')) await later;
      return { ResponseStatus: true, ResponseString: scrip };
    });
    openRecommendedOrder({ action: 'BUY', scrip: '1$2201', recoId: 7, price: 250 });
    openRecommendedOrder({ action: 'SELL', scrip: '1$99' });
    await settled();
    answerFirst();
    await settled();
    expect(handedOver()[11]).toBe('SELL');
    expect(handedOver()[7004]).toBeUndefined();
  });

  it('that can not be traded any more opens nothing, and one for a guest the login first', async () => {
    services.answer('LoadScripDetailsForApp', { ResponseStatus: true, ResponseString: `${scrip}$701=1` });
    openRecommendedOrder({ action: 'BUY', scrip: '1$2201' });
    await settled();
    expect(opened).toEqual([]);
    Global.User.QCToken = '';
    services.answer('LoadScripDetailsForApp', { ResponseStatus: true, ResponseString: scrip });
    openRecommendedOrder({ action: 'BUY', scrip: '1$2201' });
    await settled();
    expect(opened).toEqual(['Main.Login']);

    // With the login already on show no screen is opened again, but the newer order still replaces
    // the one waiting: SELL instead of BUY.
    ViewGlobal.State = { ...ViewGlobal.State, current: { name: 'Main.Login' } };
    openRecommendedOrder({ action: 'SELL', scrip: '1$2201' });
    await settled();
    expect(opened).toEqual(['Main.Login']);
    expect(handedOver()[11]).toBe('SELL');
  });
});
