/*
 * Checks which requests reach the server when several subscribers share scrips. The real handlers,
 * RequestStore and parser run against a channel that only records the text it is given. Counts
 * live in shared module state, so they are cleared before each test; within a test they build up
 * from call to call, and the order of the calls matters.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { fn_QCParser } from './codecs/fn_QCParser';
import { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import { RequestStore } from './RequestStore';
import * as handlers from './subscriptionHandlers';

const [subscribe, unsubscribe] = [1, 2];
const [refreshMode, streamingMode] = [1, 2];

let sent: string[];
const channel = {
  QCParser: new fn_QCParser(),
  // Keeps what follows the "|4=" field, which drops the varying start of a message. The variable
  // is read at each call, so assigning a new array to "sent" is enough to start afresh.
  SendMessage: (message: string | undefined) => void sent.push(message!.slice(message!.indexOf('|4=') + 4)),
};

beforeEach(() => {
  startWithFakeServices();
  RequestStore.ClearStore();
  // Comes after the fake services have started, because they provide Global.User.
  Global.User.LoginMode = streamingMode;
  sent = [];
});

/**
 * A string token gets a string segment too, so the tests can check that 7 and "7" count as the
 * same scrip.
 */
const keyOf = (token: number | string): fn_ScripKey =>
  Object.assign(new fn_ScripKey(), { MktSegId: typeof token === 'string' ? '1' : 1, Token: token });

type ListHandler = 'HandleTouchLineRequest' | 'HandleLTPTouchLineRequest' | 'HandleMoreIndicesInfoRequest';

/**
 * Empties the record first, so the result covers this call alone: one string per message, with its
 * tokens parted by blanks.
 */
function ask(handler: ListHandler, OperationType: number, ...tokens: (number | string)[]): string[] {
  sent = [];
  const request = Object.assign(new fn_MultiTouchLineRequest(), {
    OperationType,
    ScripList: tokens.map(keyOf),
  });
  handlers[handler](request, channel);
  return sent.map((text) => [...text.matchAll(/\$7=(\d+)/g)].map(([, token]) => token).join(' '));
}

describe('a list of scrips', () => {
  it.each([
    ['2', ['1 2', '3 4', '5']],
    ['5', ['1 2 3 4 5']],
    ['0', ['1 2 3 4 5']],
    ['abc', ['1 2 3 4 5']],
  ])('goes out in batches of "%s"', (size, messages) => {
    Global.dConfigMaster.SCRIPS_BATCH_COUNT = size;
    expect(ask('HandleTouchLineRequest', subscribe, 1, 2, 3, 4, 5)).toEqual(messages);
  });

  it('is asked for with the first subscriber and given up with the last', () => {
    // Scrip 7 is counted twice here and a third time by the string key below. The last-price list
    // counts separately, so it sends its own request.
    expect(ask('HandleTouchLineRequest', subscribe, 7, 7, 8)).toEqual(['7 8']);
    expect(ask('HandleTouchLineRequest', subscribe, '7')).toEqual([]);
    expect(ask('HandleLTPTouchLineRequest', subscribe, 7)).toEqual(['7']);
    // Takes 7 from three subscribers to two; 9 was never subscribed and is ignored.
    expect(ask('HandleTouchLineRequest', unsubscribe, 7, 9)).toEqual([]);
    // The second 7 reaches zero and is sent, the third finds nothing left, and 8 loses its single
    // subscriber.
    expect(ask('HandleTouchLineRequest', unsubscribe, 7, 7, 7, 8)).toEqual(['7 8']);
  });

  it.each<[ListHandler, string[]]>([
    ['HandleTouchLineRequest', ['1 2']],
    ['HandleLTPTouchLineRequest', ['1 2']],
    ['HandleMoreIndicesInfoRequest', []],
  ])('when polled again by %s sends %j', (handler, messages) => {
    Global.User.LoginMode = refreshMode;
    ask(handler, subscribe, 1, 2);
    expect(ask(handler, subscribe, 1, 2)).toEqual(messages);
    // Here the list of new scrips is not empty, so even a polling handler sends only those.
    expect(ask(handler, subscribe, 1, 3)).toEqual(['3']);
  });
});

it('serves a later subscriber of a depth with what is there, and sends each request that is not counted', async () => {
  const ask = (OperationType: number, ByPassRequestStore = false) => {
    const Scrip = Object.assign(new fn_Scrip(), { ScripDet: keyOf(5) });
    const request = Object.assign(new fn_BestFiveRequest(), { Scrip, OperationType, ByPassRequestStore });
    handlers.HandleBestFiveRequest(request, channel);
  };
  const served = collect('B5RES');
  ask(subscribe);
  ask(subscribe);
  ask(unsubscribe);
  ask(unsubscribe);
  ask(subscribe, true);
  await settled();
  // The last character is the operation. The second subscription is answered locally and the first
  // unsubscription leaves one subscriber, so neither is sent; the final request bypasses the
  // count.
  expect(sent.map((text) => text.at(-1))).toEqual(['1', '2', '1']);
  expect(served).toMatchObject([{ BestFiveData: [{ sBid: '' }, {}, {}, {}, {}] }]);
});
