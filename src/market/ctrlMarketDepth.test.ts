/*
 * Checks that the market depth popup shows prices of its own scrip only and gives back each
 * subscription once. Requests are noted in `requests`, whether they are published as `B5REQ` or
 * sent directly through the market data service, and `reply` plays the server by publishing
 * `B5RES`. Whether `QCToken` is set decides which of the two ways a test takes.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import { emptyLevels, fn_BestFiveResponse } from '@/channel/records/fn_BestFiveResponse';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import type { marketItemservice } from '@/core/services/marketItemservice';
import { ViewGlobal } from '@/core/ViewGlobal';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { ctrlMarketDepth } from './ctrlMarketDepth';

function scripOf(Token: string): fn_Scrip {
  const scrip = new fn_Scrip();
  Object.assign(scrip.ScripDet, { MktSegId: '1', Token });
  return scrip;
}

/**
 * Ids are numbers here but text in `scripOf`, so a reply is matched only if the comparison bridges
 * the two types.
 */
async function reply(token: number, price: string) {
  const levels = emptyLevels().map((level) => ({ ...level, sBid: price }));
  const { ScripDet } = scripOf(String(token));
  const Scrip = { ScripDet: Object.assign(ScripDet, { MktSegId: 1, Token: token }) };
  const depth = Object.assign(new fn_BestFiveResponse(), { Scrip, BestFiveData: levels, TotBuyQty: '90' });
  Global.pubsub.publish('B5RES', depth);
  await settled();
}

let requests: [token: unknown, operation: number, direct: boolean][];
const note = (request: fn_BestFiveRequest) =>
  requests.push([request.Scrip.ScripDet.Token, request.OperationType, request.ByPassRequestStore]);

beforeEach(() => {
  startWithFakeServices();
  // The list is shared by the whole module and is emptied in place, so that `openDialogs[0]` is a
  // popup of the current test.
  openDialogs.length = 0;
  requests = [];
  Global.pubsub.subscribe('B5REQ', (_topic, request) => note(request));
});

it('shows the depth of its scrip only, and never an old price', async () => {
  Global.User.QCToken = 'token';
  const depth = new ctrlMarketDepth();
  depth.ShowPopUpForMarketDepth(scripOf('22'));
  await reply(23, '9.00');
  expect(depth.B5Data[0]!.sBid).toBe('-');
  await reply(22, '412.00');
  expect([depth.B5Data[0]!.sBid, depth.TotalBidQty]).toEqual(['412.00', '90']);

  depth.ShowPopUpForMarketDepth(scripOf('23'));
  // The old price goes at once, before any reply for the new scrip; a late one for 22 must not
  // bring it back.
  expect([depth.B5Data[0]!.sBid, depth.TotalBidQty]).toEqual(['-', 0]);
  await reply(22, '412.05');
  expect(depth.B5Data[0]!.sBid).toBe('-');
});

it('releases what it subscribed to, however the popup is closed', async () => {
  Global.User.QCToken = 'token';
  const depth = new ctrlMarketDepth();
  depth.ShowPopUpForMarketDepth(scripOf('22'));
  // Closes in three ways: through the global handler, through the dialog itself, and by
  // `closeModal` on a popup that is already closed. The last must not release again, so two
  // openings give exactly two pairs of 1 (subscribe) and 2 (release).
  Global.MarketDepthHandler!.close();
  depth.ShowPopUpForMarketDepth(scripOf('22'));
  openDialogs[0]!.close();
  await settled();
  depth.closeModal();
  await settled();
  expect(requests).toEqual([
    ['22', 1, false],
    ['22', 2, false],
    ['22', 1, false],
    ['22', 2, false],
  ]);
  await reply(22, '412.00');
  expect(depth.B5Data[0]!.sBid).toBe('-');
});

it('asks once before login, and tells nobody that it closes', async () => {
  // No `QCToken` is set, so the request goes directly, with the bypass flag on. Both routes write
  // to the same list, so its single entry shows that closing sent nothing by either.
  const sendBestFiveRequest = vi.fn(note);
  ViewGlobal.MarketDataService = { sendBestFiveRequest } as unknown as marketItemservice;
  const depth = new ctrlMarketDepth();
  depth.ShowPopUpForMarketDepth(scripOf('22'));
  depth.closeModal();
  await settled();
  expect(requests).toEqual([['22', 1, true]]);
});
