/*
 * Logs clients in against a practice broker over web sockets, and checks that nothing of one
 * client's session reaches the next. Each test starts its own broker, and a login counts as done
 * once the market screen is opened. Afterwards the session ends before the broker stops, so that
 * the streaming connections are closed first.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { fn_MultiTouchLineRequest } from '@/channel/records/fn_MultiTouchLineRequest';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled, startWithBroker } from '@/testing/fakeServices';
import { collect } from '@/testing/topics';
import { type Broker, startBroker } from '../../practice/broker';
import { messages } from '../../practice/masters/messages';
import { fn_LoginModel } from './fn_LoginModel';

let broker: Broker;
const opened: string[] = [];
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 20 });
  startWithBroker(broker);
  vi.stubGlobal('WebSocket', WebSocket);
  vi.spyOn(console, 'debug').mockReturnValue();
  Object.assign(Global.dConfigMaster, broker.configuration);
  Object.assign(Global.dMsgMaster, messages);
  Global.SecurePort = { Protocol: 'ws' };
  ViewGlobal.isNetworkAvailable = true;
  // Answers the question about the session at once, so that whatever waits for it can go on.
  Global.pubsub.subscribe('CheckSessionValidity', () => Global.pubsub.publish('CheckSessionComplete'));
  opened.length = 0;
  ViewGlobal.State = { current: { name: 'Main.Login' }, go: (name: string) => opened.push(name) } as never;
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
});
afterEach(async () => {
  endSession();
  await eventually(() => expect(broker.streaming.connections.size).toBe(0));
  await broker.stop();
});

async function logIn(userId: string): Promise<void> {
  // Without this, a second login would pass at once on the screen that the first one opened.
  opened.length = 0;
  const login = new fn_LoginModel();
  login.UserId = userId;
  login.UserPassword = 'Practice1!';
  login.Login();
  await eventually(() => expect(opened).toEqual(['Main.MarketMain']));
}

async function pricesArrive(): Promise<void> {
  // Listens before the request goes out, so that no early price is missed.
  const prices = collect('MTLRES');
  const { segment, token } = broker.market.find('ASTERA', 1).instrument;
  const ScripList = [Object.assign(new fn_ScripKey(), { MktSegId: segment, Token: token })];
  Global.pubsub.publish(
    'MTLREQ',
    Object.assign(new fn_MultiTouchLineRequest(), { OperationType: 1, ScripList }),
  );
  await eventually(() => expect(prices.map((price) => price.Scrip?.Token)).toContain(token));
}

it('gives each client in turn their own rights, live prices and nothing of the client before', async () => {
  const client = broker.clients.find(({ userId }) => userId === 'AB1234')!;
  // Set before the login that brings these rights: six segments, which come out as five exchanges.
  client.tradingSegments = [1, 2, 3, 5, 13, 33];
  await logIn('AB1234');
  expect(Global.ExchManager!.ExchangeMaster.getItem('Exchange')).toEqual([
    'NSE',
    'BSE',
    'MCX',
    'NSECDS',
    'NSE-OTS',
  ]);
  expect(Global.ExchManager!.PopulateProductTypes('NSE', 2)).toContain('CARRYFORWARD');
  await pricesArrive();
  await eventually(() => expect(Global.ExchManager!.GetMktStatus(1)).toMatch(/\w/));
  const first = Global.User;
  endSession();
  expect(Global.ExchManager).toBeNull();
  // The old connection must be gone, or the next prices might come over it.
  await eventually(() => expect(broker.streaming.connections.size).toBe(0));

  await logIn('CD5678');
  const manager = Global.ExchManager!;
  expect(manager.ExchangeMaster.getItem('Exchange')).toEqual(['NSE']);
  expect(manager.ExchangeMaster.getItem('LOOKUP')).toEqual(['NSE', 'BSE']);
  expect(manager.PopulateInstrument('NSE', 1)).toEqual(['EQUITIES']);
  await pricesArrive();
  // Searched as one text, so a trace is found however deep it lies.
  const left = JSON.stringify([Global.User, ViewGlobal.RootScope]);
  for (const trace of [first.UserId, first.UserName, first.QCToken, first.email]) {
    expect(left).not.toContain(trace);
  }
});

it("keeps a late answer to one client from the next one's preferences", async () => {
  // Holds back the first client's answer until answer() is called, by when the second client has
  // their own.
  const answer = broker.faults.hold('GetUserPreferencesForApp');
  await logIn('AB1234');
  endSession();
  await logIn('CD5678');
  const hasOwn = () => expect(Global.User.OrderPrefDic?.keys()).toEqual(['1']);
  await eventually(hasOwn);
  answer();
  // Gives the late answer time to do damage before the same check is made again, this time without
  // retries.
  await settled(100);
  hasOwn();
});
