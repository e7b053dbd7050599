/*
 * Drives the two movers screens through the message bus, with fake services in place of the
 * server. Requests are caught in asked, and live keeps count of the prices a panel has subscribed
 * to, so a test can see both what was asked for and what was released. Replies are published by
 * movers, publishPart or price, and settled() must be awaited before the rows or live are checked.
 * Both records start empty for each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_TopGainerRequest } from '@/channel/records/fn_TopGainerRequest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import { publishPart } from '@/testing/topics';
import { fn_MASModel } from './fn_MASModel';
import { fn_TGLModel } from './fn_TGLModel';

let asked: fn_TopGainerRequest[];
/** Tokens whose prices were asked for and not released. */
let live: string[];

beforeEach(() => {
  startWithFakeServices();
  asked = [];
  live = [];
  // Both kinds of request land in one array, in the order in which they were made.
  const ask = (request: unknown) => void asked.push(request as fn_TopGainerRequest);
  ViewGlobal.MarketDataService.sendTopGainerLoserRequest = ask;
  ViewGlobal.MarketDataService.sendMostActiveRequest = ask;
  Object.assign(Global.User, { QCToken: 'token', ExchangeAllowedVal: '1$2$13' });
  // Comes after the allowed exchanges are set; a test that changes them has to call it again.
  fn_InitializeExchManager();
  Global.pubsub.subscribe('MTLREQ', (_topic, { OperationType, ScripList }) => {
    for (const { Token } of ScripList) {
      // A token asked for twice is listed twice, so a subscription that is not released shows up
      // in the comparison.
      if (OperationType === 1) live.push(String(Token));
      else live.splice(live.indexOf(String(Token)), 1);
    }
  });
});

/**
 * The previous close is 100.00, so the price tells the change directly: 110.00 is up 10%, 90.00 is
 * down 10%. Whatever is passed in more comes last and replaces the defaults.
 */
const listed = (Token: string, TradedPrice: string, more = {}) => {
  const ScripDetail = Object.assign(new fn_Scrip(), { Symbol: `S${Token}`, InstrumentName: 'EQUITIES' });
  Object.assign(ScripDetail.ScripDet, { Token, MktSegId: '1', MapMktSegId: 1 });
  const ChangeMarketIndicator = Number(TradedPrice) < 100 ? '-' : '+';
  return {
    ScripDetail,
    TradedPrice,
    PrevClosePrice: '100.00',
    ChangeMarketIndicator,
    PriceFormat: 2,
    ...more,
  };
};
const movers = (SegmentId: string, TopGainerData: object[], TopLoserData: object[] = []) =>
  publishPart('TGLRES', { SegmentId, TopGainerData, TopLoserData });

/**
 * Sends a live price against the same close of 100.00 as in listed, so 99.00 means a fall of 1%.
 */
async function price(Token: string, LTP: string): Promise<void> {
  const response = Object.assign(new fn_MultiTouchLineResponse(), { LTP, ClosePrice: '100.00' });
  response.Scrip = { MktSegId: '1', Token, MapMktSegId: '1', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', response);
  await settled();
}

const symbols = (list: { MWScripList: readonly { ScripDetail: fn_Scrip }[] }) =>
  list.MWScripList.map(({ ScripDetail }) => ScripDetail.Symbol).join(' ');

it('takes only what it asked for last, and releases the prices of what it no longer lists', async () => {
  const panel = new fn_TGLModel();
  panel.Activate();
  expect(asked[0]).toMatchObject({ SegmentId: 1, MarketType: 1, Series: 'Nifty 50', BroadcastReqType: 1 });
  // Segment 1 was asked for, so this reply about segment 2 must leave neither a row nor a
  // subscription for token 9.
  movers('2', [listed('9', '120.00')]);
  movers('1', [listed('1', '110.00'), listed('2', '105.00')]);
  await settled();
  expect([symbols(panel), live]).toEqual(['S1 S2', ['1', '2']]);
  expect(panel.MWScripList[0]).toMatchObject({ LTP: '110.00', PercNetChange: '(10.00%)' });

  // Down 1%, the security is no gainer any more: its row goes, and its token is released with it.
  await price('2', '99.00');
  expect([symbols(panel), live]).toEqual(['S1', ['1']]);

  panel.choose(2);
  // Only gainers, while the losers are now wanted: the panel has to stay empty and go on waiting.
  movers('1', [listed('1', '110.00')]);
  await settled();
  expect([symbols(panel), panel.shownState]).toEqual(['', 'loading']);
  movers('1', [], [listed('3', '90.00')]);
  await settled();
  expect([symbols(panel), live]).toEqual(['S3', ['3']]);
  // Leaving the screen must release the token that is still listed.
  panel.Deactivate();
  await settled();
  expect(live).toEqual([]);
});

it('stands as the client has sorted it when it comes again, and each other list as the server has it', async () => {
  const panel = new fn_TGLModel();
  panel.Activate();
  movers('1', [listed('1', '120.00'), listed('2', '110.00'), listed('4', '105.00')]);
  await settled();
  panel.sortBy({ column: 1, order: 'DESC' });
  // A new reply for the same list replaces the rows, but the chosen order stays in force.
  movers('1', [listed('4', '130.00'), listed('3', '120.00'), listed('1', '110.00')]);
  await settled();
  expect([symbols(panel), panel.sorted]).toEqual(['S4 S3 S1', { column: 1, order: 'DESC' }]);
  // Another list drops that order, so S5 and S6 stand as they were sent.
  panel.choose(2);
  movers('1', [], [listed('5', '80.00'), listed('6', '90.00')]);
  await settled();
  expect([symbols(panel), panel.sorted]).toEqual(['S5 S6', undefined]);
  panel.DestroyView();
});

it('says when no list comes, and keeps the chosen segment while others are on show', () => {
  // Set before the panel is activated, so that its refresh and patience timers run on the fake
  // clock.
  vi.useFakeTimers();
  const panel = new fn_TGLModel();
  panel.Activate();
  const currency = panel.Exchanges.find(({ ExchName }) => ExchName === 'NSECDS')!;
  panel.OnExcChange(currency);
  // The first request came from Activate, the second from the change of segment.
  expect(asked[1]).toMatchObject({ SegmentId: 13, MarketType: 'F', MaxValue: '0' });
  // Past the 15 seconds that the panel waits for an answer. The refresh period has to be longer
  // than these 20 seconds, or a further request would spoil the count below.
  vi.advanceTimersByTime(20_000);
  expect(panel.shownState).toBe('failed');
  panel.Deactivate();
  // A refresh timer left running would add requests during this time.
  vi.advanceTimersByTime(200_000);
  expect(asked).toHaveLength(2);
  panel.Activate();
  expect(panel.SelectedExc?.ExchName).toBe('NSECDS');
  panel.DestroyView();
  vi.useRealTimers();
});

it('offers no segment that has no such lists', () => {
  // Replaces what beforeEach has set up; of the two allowed values only segment 1 may be offered.
  Global.User.ExchangeAllowedVal = '1$33';
  fn_InitializeExchManager();
  const panel = new fn_TGLModel();
  panel.Activate();
  expect(panel.Exchanges.map(({ MarketSegmentId }) => MarketSegmentId)).toEqual([1]);
  panel.DestroyView();
});

it('lists the most active by what is chosen, whichever of the two lists the reply was', async () => {
  const panel = new fn_MASModel();
  panel.Activate();
  // The two rank differently: S1 leads by value, 500 to 400, and S2 by volume, 1234567 to 20.
  // Compared as text, "20" would come before "1234567", so the volumes have to be compared as
  // numbers.
  const MostActiveData = [
    listed('1', '110.00', { Value: '500', Volume: '20' }),
    listed('2', '90.00', { Value: '400', Volume: '1234567' }),
  ];
  publishPart('MASRES', { SegmentId: '1', MostActiveData });
  await settled();
  expect(symbols(panel)).toBe('S1 S2');
  panel.choose(1);
  // The same data again, in the same order, so the new order of the rows comes from the panel's
  // choice alone.
  publishPart('MASRES', { SegmentId: '1', MostActiveData });
  await settled();
  // The note groups digits in the Indian way: the last three, then pairs.
  expect([symbols(panel), panel.MWScripList[0]?.note]).toEqual(['S2 S1', 'Vol: 12,34,567']);
  panel.DestroyView();
});
