import { afterEach, expect, it, vi } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_SocketCom } from '../fn_SocketCom';
import { subscriptions } from '../subscriptions';

let connections = 0;

/** Accepts every connection and never says a word. */
class SilentLine {
  static readonly OPEN = 1;
  readonly readyState = SilentLine.OPEN;
  onopen?: () => void;
  constructor(readonly url: string) {
    connections++;
    // Deferred, because the client can assign onopen only after the constructor has returned.
    setTimeout(() => this.onopen?.());
  }
  send(): void {}
  close(): void {}
}

afterEach(() => {
  subscriptions.touchLine.clear();
  vi.useRealTimers();
});

it('a server that only accepts soon leaves the prices to the polling, and is then tried once a minute', () => {
  vi.useFakeTimers();
  startWithFakeServices();
  vi.stubGlobal('WebSocket', SilentLine);
  vi.spyOn(console, 'debug').mockReturnValue();
  Object.assign(Global.User, { QCToken: 'token', MULTIQC: 'ON' });
  Object.assign(Global.dConfigMaster, {
    SOCKET_RECONNECTION_TIME_VALUE: '5000',
    SOCKET_RECONNECTION_RETRY_COUNT: '3',
  });
  ViewGlobal.isNetworkAvailable = true;
  subscriptions.touchLine.add({ MktSegId: 1, Token: '1' }, { MktSegId: 1, Token: '1' } as never);
  const givenUp = vi.fn();
  Global.pubsub.subscribe('StartAutoRefresh', givenUp);
  new fn_SocketCom().Initilize('host', 1, 'Broadcast', true);
  vi.advanceTimersByTime(45_000);
  // Four connections match a first attempt plus the 3 configured retries.
  expect([connections, givenUp.mock.calls.length]).toEqual([4, 1]);
  vi.advanceTimersByTime(10 * 60_000);
  // At most 14 in total, so ten minutes may add no more than ten.
  expect(connections).toBeLessThan(4 + 11);
  expect(givenUp).toHaveBeenCalledTimes(1);
  vi.unstubAllGlobals();
});
