/*
 * Publishes market status texts on `MKTSTATUSRES` and checks the rows that a fresh model shows,
 * the requests on `GETMKTSTATUS` and the calls of `marketOpens`. The model takes the texts from
 * the topic by itself; the cases only read its list once pending work has settled.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { marketStatus } from '../../practice/streaming/marketMessages';
import { C_S_REFRESH_MODE, C_S_STREAMING_MODE } from '@/core/constants';
import { Global } from '@/core/Global';
import * as newDay from '@/core/newDay';
import { eventually, settled, startWithFakeServices } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { fn_MarketStatusModel } from './fn_MarketStatusModel';

let holder: fn_MarketStatusModel;
let refreshed: unknown[];
beforeEach(() => {
  startWithFakeServices();
  Object.assign(Global.User, { ExchangeAllowedVal: '5$1$2', LoginAllowedVal: '5$1$2' });
  fn_InitializeExchManager();
  holder = new fn_MarketStatusModel();
  refreshed = collect('GETMKTSTATUS');
});

async function shownAfter(ResponseString: string, ResponseFlag: 1 | 2): Promise<string[]> {
  Global.pubsub.publish('MKTSTATUSRES', { ResponseString, ResponseFlag });
  await settled();
  return holder.MktStatusList.map(({ Exchange, Status }) => `${Exchange}: ${Status}`);
}

it('shows the markets by name, as the socket and as the web service tell of them', async () => {
  const told = marketStatus([1, 2], true, new Date());
  expect(await shownAfter(told, C_S_STREAMING_MODE)).toEqual([
    'MCX DERIVATIVES: Unavailable',
    'NSE CASH: Open',
    'NSE DERIVATIVES: Open',
  ]);
  // A streamed status asks for no refresh; the answer to a refresh leads to one, which may come
  // after the rows have changed.
  expect(refreshed).toHaveLength(0);
  expect(await shownAfter('|64=110|1=Close|2=Pre Open|5=Open', C_S_REFRESH_MODE)).toEqual([
    'MCX DERIVATIVES: Open',
    'NSE CASH: Close',
    'NSE DERIVATIVES: Pre Open',
  ]);
  await eventually(() => expect(refreshed).toHaveLength(1));
});

it('keeps what it shows when the session has ended', async () => {
  const shown = await shownAfter(marketStatus([1, 2, 5], true, new Date()), C_S_STREAMING_MODE);
  // The second message differs from the first in its flag alone, so equal rows mean that it was
  // passed over.
  Global.ExchManager = null;
  expect(await shownAfter(marketStatus([1, 2, 5], false, new Date()), C_S_STREAMING_MODE)).toEqual(shown);
});

it('says when a market opens, and takes its first status for no opening', async () => {
  const opening = vi.spyOn(newDay, 'marketOpens');
  // Segment 5 goes from "-" to "Open" in the next message, which counts as its first status and
  // not as an opening. Segment 1 is open throughout. Only segment 2, from "Pre Open" to "Open" in
  // the third message, makes the one call.
  await shownAfter('|64=110|1=Open|2=Close|5=-', C_S_REFRESH_MODE);
  await shownAfter('|64=110|1=Open|2=Pre Open|5=Open', C_S_REFRESH_MODE);
  expect(opening).not.toHaveBeenCalled();
  await shownAfter('|64=110|1=Open|2=Open|5=Open', C_S_REFRESH_MODE);
  expect(opening).toHaveBeenCalledOnce();
});
