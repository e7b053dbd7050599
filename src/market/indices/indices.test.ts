/*
 * Runs the index lists against fake services: the strip of chosen indices, before and after login,
 * and the screen of one index with its constituents. Each test sets the replies first, activates a
 * model, lets pending work settle and then reads the rows. Live values are published on the same
 * topics that the models listen to. Global, its user and the local storage are shared state, so
 * the order of steps within a test matters.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { publishPart } from '@/testing/topics';
import { fn_DefaultIndicesModel } from './fn_DefaultIndicesModel';
import { tr_IndexViewDetailsModel } from './tr_IndexViewDetailsModel';

let services: FakeServices;
const answer = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });

/**
 * ExchangeAllowedVal is written before fn_InitializeExchManager runs; the test with several sets
 * of exchanges repeats both steps for each set.
 */
function logIn(): void {
  Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal: '1$3' });
  fn_InitializeExchManager();
}

beforeEach(() => {
  services = startWithFakeServices();
  ViewGlobal.RootScope.DefaultIndices = [];
});

/**
 * Waits after publishing, so that the rows have taken the price when the next line reads them.
 * Segment and token alone name the scrip; the mapped id stays empty.
 */
async function publish(segment: number, Token: string, LTP: string, ClosePrice: string): Promise<void> {
  const response = Object.assign(new fn_MultiTouchLineResponse(), { LTP, ClosePrice });
  response.Scrip = { MktSegId: segment, Token, MapMktSegId: '', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', response);
  await settled();
}

const names = (list: fn_DefaultIndicesModel) => list.MWScripList.map((row) => row.ScripDetail.Symbol);

// Of the four records, those that begin with 3 or 4 are proposed and the one that begins with 1 is
// merely on offer.
it('the chosen indices are the proposed ones, until the client has a selection that is still offered', async () => {
  logIn();
  services.answer('LoadDefaultIndices', answer('3$NIFTY$26000$1|1$SENSEX$1$8|4$BANK$26009$1|3$MCX$401$32|'));
  const first = new fn_DefaultIndicesModel();
  first.Activate();
  await settled(20);
  // MCX is not among the client's segments.
  expect(names(first)).toEqual(['NIFTY', 'BANK']);
  // SENSEX counts here although it is not proposed: it can still be chosen. The record of segment
  // 32 is left out.
  expect(Global.PreferencesAllIndices).toHaveLength(3);

  const [nifty, sensex] = Global.PreferencesAllIndices;
  // Only the symbol differs from NIFTY, the token is the same. That the row is dropped below shows
  // that an equal token is not enough to count as offered.
  const gone = { ...nifty!, ScripDetail: { ...nifty!.ScripDetail, Symbol: 'GONE' } };
  ViewGlobal.LocalStorage.setObject('UserIndex', [sensex, gone, nifty]);
  const next = new fn_DefaultIndicesModel();
  next.Activate();
  await settled(20);
  // The order is that of the stored selection, not that of the reply, where NIFTY comes first.
  expect(names(next)).toEqual(['SENSEX', 'NIFTY']);
  Global.PreferencesDefaultIndices = [nifty!];
  // Nothing is awaited after this call: the preferences are at hand and show at once. The two
  // requests that were sent belong to the two models, one each.
  next.Activate();
  expect([names(next), services.sent('LoadDefaultIndices')]).toEqual([
    ['NIFTY'],
    ['5015=HTML5', '5015=HTML5'],
  ]);
});

it('who may see fewer exchanges leaves the selection of others as it is', async () => {
  services.answer('LoadDefaultIndices', answer('3$NIFTY$26000$1|1$SENSEX$1$8|1$MCX$401$32'));
  const strip = async (ExchangeAllowedVal: string) => {
    Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal });
    fn_InitializeExchManager();
    const list = new fn_DefaultIndicesModel();
    list.Activate();
    await settled(20);
    return names(list);
  };
  // Symbol and type are all that these stored rows hold, and it is enough to find them among the
  // offered ones.
  const row = (Symbol: string) => ({ ScripDetail: { Symbol }, Type: '1' });
  ViewGlobal.LocalStorage.setObject('UserIndex', ['MCX', 'SENSEX', 'GONE'].map(row));
  expect(await strip('1$3')).toEqual(['SENSEX']);
  // None of them: the broker's proposal.
  expect(await strip('1')).toEqual(['NIFTY']);
  // MCX begins with 1 in the reply, so no proposal could bring it. It shows because the two
  // narrower runs before did not cut it out of the stored selection.
  expect(await strip('1$3$5')).toEqual(['MCX', 'SENSEX']);
});

// logIn is not called, so the strip uses the service 'KovaLoadDefaultIndices' and gets its values
// through sendIndexInfoRequest and the topic 'INDEXINFORES'.
it('before login the values of indices are asked for in their own way', async () => {
  const ask = vi.fn();
  ViewGlobal.MarketDataService.sendIndexInfoRequest = ask;
  services.answer('KovaLoadDefaultIndices', answer('1$India VIX$26017$1'));
  const strip = new fn_DefaultIndicesModel();
  strip.Activate();
  await settled(20);
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ BypassRequestStore: true, OperationType: 1 }));
  const info = { Scrip: { MktSegId: 1, Token: '26017' }, IndexValue: '13.2575', ClosingIndexValue: 13.5 };
  publishPart('INDEXINFORES', { ...info, LUT: '05012027 143207' });
  await settled();
  // 13.2575 - 13.5 = -0.2425: this index keeps four decimals, and two would lose part of the
  // change.
  expect(strip.MWScripList[0]).toMatchObject({ LTP: '13.2575', NetChangeInRs: '-0.2425' });
  expect(strip.LUT).toBe('05 Jan 2027 02:32:07 PM');
  // With a close of zero there is nothing to take a percentage of; the row must show no change
  // instead of the result of a division by zero.
  publishPart('INDEXINFORES', { ...info, ClosingIndexValue: 0 });
  await settled();
  expect(strip.MWScripList[0]).toMatchObject({ PercNetChange: '(0.00%)', PercChngDataTrend: 'mwgridnochg' });
});

it('constituents belong to the index that asked for them, and are counted by their trend', async () => {
  logIn();
  const scrip = (token: number, symbol: string) => `${token}|${symbol}|||NA|EQ|EQUITIES||1|5|100`;
  // Holds back each reply under the name of its index, so that the test decides which one arrives
  // first.
  const replies = new Map<string, (reply: WebServiceResponse) => void>();
  services.answer('GetIndexConstituentsDetails', (text) => {
    // The name is read out of the request's text, where it stands as field 31.
    const name = /\|31=([^|]*)/.exec(text)![1]!;
    return new Promise((resolve) => replies.set(name, resolve));
  });
  const model = new tr_IndexViewDetailsModel();
  const shown = () => model.MWScripList.map((row) => row.ScripDetail.Symbol).join(' ');
  model.Activate({ IndexName: 'SLOW', Token: '1', SegmentId: 1 });
  await settled(20);
  model.Activate({ IndexName: 'QUICK', Token: '2', SegmentId: 1 });
  await settled(20);
  replies.get('QUICK')!(answer([scrip(11, 'A'), scrip(12, 'B'), scrip(13, 'C'), ''].join('$')));
  await settled(20);
  // The answer for the first index comes after the second is on show, and its scrip D must not
  // appear.
  replies.get('SLOW')!(answer(scrip(14, 'D')));
  await settled(20);
  // Rows that have had no price yet count as unchanged, hence 3.
  expect([shown(), model.counts.mwgridnochg]).toEqual(['A B C', 3]);

  await publish(1, '12', '110.00', '100.00');
  await publish(1, '13', '90.00', '100.00');
  // Token 2 is the index itself: its price goes to the value above the list and leaves the counts
  // of the constituents alone.
  await publish(1, '2', '500.00', '');
  expect(model.counts).toEqual({ mwgridbuy: 1, mwgridsell: 1, mwgridnochg: 1 });
  expect(model.value).toMatchObject({ LTP: '500.00', PercNetChange: '(0.00%)' });
  // The changes are A 0, B +10 and C -10. C falls and comes first; the others follow in ascending
  // order, A before B.
  model.showFirst('mwgridsell');
  expect(shown()).toBe('C A B');
  model.reload();
  await settled(20);
  // A reload keeps the order on show instead of going back to that of the reply.
  expect(shown()).toBe('C A B');
  // Now the order is descending, B A C, and A as the only unchanged row moves to the front: A B C.
  model.showFirst('mwgridnochg');
  expect(shown()).toBe('A B C');

  // It is known for the rest of the run.
  model.Activate({ IndexName: 'QUICK', Token: '2', SegmentId: 1 });
  await settled(20);
  expect([shown(), services.sent('GetIndexConstituentsDetails')]).toHaveLength(2);
  // One request for each index: neither the reload nor the second opening of QUICK has sent
  // another.
  expect(services.sent('GetIndexConstituentsDetails')).toHaveLength(2);
});
