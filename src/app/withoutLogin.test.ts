/*
 * Opens every screen marked for clients as a guest who isn't logged in, and checks that the fake
 * services got no request. Each screen runs with its own controller, from entering to ending.
 */
import { beforeEach, expect, it } from 'vitest';
import { showUser } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { groups } from '../../practice/masters/screens';
import { controllers } from './controllers';
import { ScreenLife } from './screenLife';

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  // Each run starts without a current view, and clearing the history does nothing.
  ViewGlobal.State = { current: { name: '' } } as never;
  ViewGlobal.viewHistory = { clearHistory: () => {} } as never;
});

/** Screens that are there for clients only: who isn't logged in finds the way to a login there. */
const screens = groups.flatMap(({ entries }) => entries).filter(({ forClients }) => forClients);

it.each(screens.map(({ screen, controller }) => [screen, controller]))(
  '%s asks for nothing before a login',
  async (screen, controller) => {
    showUser({ loggedIn: false, guest: true, id: 'meera' });
    const Controller = await controllers[controller]!();
    const life = new ScreenLife(new Controller(), screen);
    life.enter();
    await settled(20);
    life.end();
    // Checked after the end of the screen's life, so a request made on leaving would fail the test
    // too.
    expect(services.requests).toEqual([]);
  },
);
