/*
 * Runs the branch screen against fake services and checks how one reply becomes a list of cities,
 * where the map is centred and which state the screen ends in. The parsed list lives in
 * `Global.MapDetails` and outlasts a screen, so it is emptied before each test; otherwise a test
 * would find the branches of the one before and send no request.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { BranchLocCtrl } from './BranchLocCtrl';

let services: FakeServices;
/**
 * Twelve fields in the order in which `keepBranches` reads them. Longitude (73.8) comes before
 * latitude here, while the centres expected below have latitude first.
 */
const row = (name: string, city: string, latitude: string) =>
  `B1|${name}|Street 1|73.8|${latitude}|${city}|411001|111,222|1|A|Meera|Main`;

beforeEach(() => {
  services = startWithFakeServices();
  Global.MapDetails = undefined;
  // PUNE and pune have to merge, "x" is no latitude, and Lost is dropped for want of a city. The
  // closing "$" yields one more row without a city, which is dropped likewise.
  const ResponseString = `${row('One', 'PUNE', 'x')}$${row('Two', 'NEW DELHI', '28.6')}$${row('Three', 'pune', '18.5')}$${row('Lost', '', '1')}$`;
  services.answer('GetBranchDetailsForApp', { ResponseStatus: true, ResponseString });
});

async function opened(): Promise<BranchLocCtrl> {
  const screen = new BranchLocCtrl();
  screen.entering();
  await settled();
  return screen;
}

it('gathers the branches by city, once a run', async () => {
  await opened();
  const screen = await opened();
  expect(screen.BranchCities.map(({ City, items }) => `${City} ${items.length}`)).toEqual([
    'Pune 2',
    'New delhi 1',
  ]);
  expect(services.sent('GetBranchDetailsForApp')).toHaveLength(1);
});

it('goes to the first city when nobody says where the client is, and not away from one that he chose', async () => {
  const canBeAsked = vi.spyOn(Device.geolocation, 'canBeAsked').mockReturnValue(true);
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  vi.spyOn(Device.geolocation, 'position').mockRejectedValue(new Error('refused'));
  const screen = await opened();
  await screen.GetSetGeoLocation();
  // The centre is that of Three: One comes first in Pune, but its latitude gives no place.
  expect([screen.centre, ViewGlobal.UserGeoLocLatitude]).toEqual([[18.5, 73.8], '']);
  expect(alert).not.toHaveBeenCalled();
  canBeAsked.mockReturnValue(false);
  await screen.GetSetGeoLocation();
  expect(alert).toHaveBeenCalledWith(Global.AppMsgBoxTitle, 'Unable to get Geolocation Info');

  vi.spyOn(Device.geolocation, 'position').mockResolvedValue({ latitude: 1, longitude: 2 });
  const next = await opened();
  // Not awaited yet, so that the city is chosen while the position is still pending. The position
  // 1, 2 that arrives afterwards must not move the centre.
  const located = next.GetSetGeoLocation();
  next.ShowLocation(next.BranchCities[1]);
  await located;
  expect([next.centre, next.Selected_City_Name]).toEqual([[28.6, 73.8], 'New delhi']);
});

it('says that there is no list, and asks again for an empty one', async () => {
  services.answer('GetBranchDetailsForApp', new Error('offline'));
  const screen = await opened();
  expect(screen.state).toBe('failed');
  // An empty text still splits into one row, but one without a city, so that no branch is left:
  // "empty", not "failed".
  services.answer('GetBranchDetailsForApp', { ResponseStatus: true, ResponseString: '' });
  screen.load();
  await settled();
  expect(screen.state).toBe('empty');
});
