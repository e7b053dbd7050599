/*
 * Walks through the contract lookups against a practice broker: series, expiry dates and option
 * types, strike prices, and finally the contract's own terms. Each step feeds the next, so the
 * order matters. One broker serves the whole run, while the client's side is set up again before
 * each test.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { eventually, startWithBroker } from '@/testing/fakeServices';
import { type Broker, startBroker } from '../../../practice/broker';
import { fn_InitializeExchManager } from '../fn_InitializeExchManager';

let broker: Broker;
beforeAll(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterAll(() => broker.stop());
beforeEach(() => startWithBroker(broker));

/**
 * Turns a callback lookup into a promise. It settles only when the reply callback runs; otherwise
 * the test waits until it times out.
 */
const answered = (ask: (onReply: (reply: WebServiceResponse) => void) => void) =>
  new Promise<WebServiceResponse>(ask);

it('finds a contract at the broker, from its symbol to its terms', async () => {
  const [client] = broker.clients;
  // The session and the allowed segments, joined by $, have to be in place before the manager is
  // initialized and asks for anything.
  Global.User.QCToken = broker.sessions.start(client!, new Date()).token;
  Global.User.LoginAllowedVal = Global.User.ExchangeAllowedVal = client!.segments.join('$');
  fn_InitializeExchManager();
  const manager = Global.ExchManager!;

  const series = await answered((onReply) => manager.GetSeries('NSE', 1, 'EQUITIES', 'ASTERA', onReply));
  expect(manager.FillSeries(series)).toEqual(['EQ']);

  const contract = ['NSE', 2, 'OPTIDX', 'NIFTY'] as const;
  const dates = await answered((onReply) => manager.GetExpiryDatesAndoptionType(...contract, onReply));
  const { ED, OT } = manager.FillExpDateNOptionType(dates)!;
  expect(JSON.parse(OT)).toEqual(['CE', 'PE']);
  const [expiry] = JSON.parse(ED) as string[];
  const reply = await answered((onReply) => manager.GetStrikePrice(...contract, expiry!, onReply));
  const strikes = manager.FillStrikePrice(reply)!;
  expect(strikes).toHaveLength(7);

  manager.GetScripParametersForOptions(2, 75, 'NIFTY', 'OPTIDX', '', expiry!, 'PE', strikes[0]!);
  // This lookup takes no callback; its answer shows up in the manager's Token, so the test waits
  // for that.
  await vi.waitUntil(() => manager.Token !== '');
  const { instrument } = broker.market.quote(2, manager.Token)!;
  // The broker holds strikes at a hundred times the listed value.
  expect([instrument.optionType, instrument.strike]).toEqual(['PE', Number(strikes[0]) * 100]);

  await eventually(() => expect(Global.User.OrderPrefDic?.getItem(2)?.sProductType).toBe('CARRYFORWARD'));
});
