/*
 * Runs the lists kept on the device against fake services: the scrips visited last, the favourites
 * and the watch list of guests. A test puts scrips into a list directly or through a screen model,
 * waits with `settled` for the replies, and then compares the request text, the rows and what is
 * stored. The tests about expiry set `HarnMgrDate` first, change the broker's answer, and load
 * once more, since an expired contract is noticed only while a reply is taken in.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { beginDay } from '@/testing/beginDay';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_FavouriteListModel } from '../favourites/fn_FavouriteListModel';
import { fn_LastVisted } from '../fn_LastVisted';
import { fn_BestFiveModel } from '../quote/fn_BestFiveModel';
import { ctrlWatchlist } from '../watchLists/ctrlWatchlist';
import { DeviceFavScripList, type DeviceList, DeviceWatchList, LastVisitedList } from './DeviceList';
import { loadScrips } from './loadScrips';

let services: FakeServices;

/** The broker knows every scrip; those whose token ends with 9 have expired. */
const details = (text: string) => ({
  ResponseStatus: true,
  ResponseString: [...text.matchAll(/1=(\d+)\$7=(\d+)/g)]
    .map(([, mapped, token]) => {
      // Token 19 gets `$701=1`, by which `loadScrips` drops it, while token 4 does not. Other
      // tests must avoid tokens that end with 9 unless they want them to vanish.
      const expired = token!.endsWith('9') ? '$701=1' : '';
      // A request names segment 3 by its mapped number 8, but the stored entry has 3. The reply
      // must therefore say 3, or the record would not be found for its entry.
      return `1=${mapped === '8' ? 3 : 1}$7=${token}$31=S${token}$43=EQUITIES$34=$399=100${expired}`;
    })
    .join('|'),
});

const scrip = (Token: string, MktSegId = 1) =>
  Object.assign(new fn_Scrip(), { ScripDet: { MktSegId, Token, MapMktSegId: '', IsGlobal: '0' } });

beforeEach(() => {
  openDialogs.length = 0;
  services = startWithFakeServices().answer('GetDeviceWatchListDetails', details);
});

it('the scrips visited last are listed newest first, up to the number that the broker allows', async () => {
  Global.dConfigMaster.EMBR_LASTVISIT_CNT = '3';
  // With a limit of 3, tokens 1 and 2 are dropped before the request goes out. Token 19 still
  // takes one of the three places and leaves only when the reply says that it has expired, so two
  // rows remain.
  for (const token of ['1', '2', '3', '19', '4']) LastVisitedList.add(scrip(token, 3));
  expect(LastVisitedList.add(scrip('4', 3))).toBe(false);
  const list = new fn_LastVisted();
  list.Activate();
  await settled(20);
  expect(services.sent('GetDeviceWatchListDetails')).toEqual(['5015=HTML5|1=8$7=3|1=8$7=19|1=8$7=4|']);
  expect(list.MWScripList.map((row) => row.ScripDetail.Symbol)).toEqual(['S4', 'S3']);
  expect(LastVisitedList.read().map(({ ScripDet }) => ScripDet.Token)).toEqual(['3', '4']);
  // Showing the list once more must not cost a second request.
  list.Activate();
  expect(services.requests).toHaveLength(1);
});

it('favourites are up to twenty scrips, each once, in the order that the client gives them', async () => {
  const list = new fn_FavouriteListModel();
  list.Activate();
  // The loops stop before 39 and 49, which would count as expired. They store 18 scrips; 50 is the
  // 19th, its repetition is refused as a duplicate, 51 is the 20th, and 52 meets the limit.
  for (let token = 30; token < 39; token++) DeviceFavScripList.add({ MktSegId: '1', Token: token });
  for (let token = 40; token < 49; token++) DeviceFavScripList.add({ MktSegId: '1', Token: token });
  for (const token of ['50', '50', '51', '52']) list.AddToFavScripList(scrip(token));
  await settled(20);
  expect(openDialogs.map(({ text }) => text)).toEqual([
    'Scrip added in Favourite successfully',
    'Scrip already exist in Favourite',
    'Scrip added in Favourite successfully',
    'Max. no of scrips in Favourite list reached : 20',
  ]);
  expect(list.MWScripList).toHaveLength(20);

  // Sorted down, the rows begin S51, S50, S48, S47. Row 0 is taken out, then S48 moves before S50,
  // and this order on show is what gets stored.
  list.SortColumnDesc(1);
  list.deleteItem(0);
  list.ReorderItem(1, 0);
  const stored = DeviceFavScripList.read().map(({ Token }) => Token);
  expect(stored.slice(0, 3)).toEqual(['48', '50', '47']);
  expect(stored).not.toContain('51');
});

it('what the client has sorted stays so when it is read again by itself, or with one more', async () => {
  for (const Token of ['30', '50', '40']) DeviceFavScripList.add({ MktSegId: 1, Token });
  const list = new fn_FavouriteListModel();
  list.Activate();
  await settled(20);
  const symbols = () => list.MWScripList.map((row) => row.ScripDetail.Symbol).join(' ');
  expect(symbols()).toBe('S30 S50 S40');
  list.sortBy({ column: 1, order: 'DESC' });
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 28, 9), loggedInAt: Date.now() });
  beginDay();
  await settled(20);
  // Two requests are the first load and the one of the new day. The stored order is still 30, 50,
  // 40, so S50 S40 S30 can only come from the sort that the client has chosen.
  expect([services.requests.length, symbols()]).toEqual([2, 'S50 S40 S30']);
  list.AddToFavScripList(scrip('45'));
  await settled(20);
  expect([symbols(), list.sorted]).toEqual(['S50 S45 S40 S30', { column: 1, order: 'DESC' }]);
});

const named = (token: string, expiry: string) =>
  `1=2$7=${token}$31=S${token}$43=FUTSTK$34=$399=100$33=${expiry}`;
const answer = (...records: string[]) => ({ ResponseStatus: true, ResponseString: records.join('|') });

it('a contract that has expired leaves the list, though another one has its token', async () => {
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 28, 20), loggedInAt: Date.now() });
  services.answer('GetDeviceWatchListDetails', answer(named('1', '28Jan2027'), named('2', '25Feb2027')));
  // The entries are stored without an expiry. The first load has to learn 28JAN2027 for token 1,
  // or the change of contract could not be noticed later.
  for (const Token of ['1', '2']) DeviceFavScripList.add({ MktSegId: 2, Token });
  const list = new fn_FavouriteListModel();
  list.Activate();
  await settled(20);
  const tokens = () => list.ScripKey.map(({ Token }) => Token);
  expect(tokens()).toEqual(['1', '2']);

  Global.User.HarnMgrDate = new Date(2027, 0, 29, 8);
  // Token 1 now comes with 29APR2027, which differs from the date learnt, and that date is past:
  // the entry leaves. Token 2 has the same date as before and stays.
  services.answer('GetDeviceWatchListDetails', answer(named('1', '29Apr2027'), named('2', '25Feb2027')));
  beginDay();
  await settled(20);
  expect([tokens(), DeviceFavScripList.read()]).toEqual([['2'], [expect.objectContaining({ Token: '2' })]]);
});

/**
 * The scrip brings its expiry along, so that `entryFor` can store it before the broker has
 * answered anything.
 */
const future = Object.assign(scrip('1', 2), { ExpiryDate: '28Jan2027' });

it.each<[string, DeviceList, () => void]>([
  ['was marked in a list', DeviceFavScripList, () => new fn_FavouriteListModel().AddToFavScripList(future)],
  ['was marked on its quote', DeviceFavScripList, () => new fn_BestFiveModel(future).AddToFavScripList()],
  [
    'a guest has added',
    DeviceWatchList,
    () => {
      vi.spyOn(Global.Popup, 'ask').mockResolvedValue(true);
      new ctrlWatchlist().ShowPopUpForWatchList(future);
    },
  ],
])('a contract that %s and no list has shown yet leaves when it expires', async (_case, list, add) => {
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 28, 20), loggedInAt: Date.now() });
  ViewGlobal.RootScope.IsLoggedIn = false;
  // With each load failing, the expiry cannot be learnt from a reply. It has to be in the entry
  // from the moment the scrip is added.
  services.answer('GetDeviceWatchListDetails', { ResponseStatus: false });
  add();
  await settled(20);
  expect(list.read()).toHaveLength(1);

  Global.User.HarnMgrDate = new Date(2027, 0, 29, 8);
  services.answer('GetDeviceWatchListDetails', answer(named('1', '29Apr2027')));
  expect(await loadScrips(list, new AbortController().signal)).toEqual([]);
});

it('favourites that are moved keep what is known of them; of shares no expiry is', async () => {
  const list = new fn_FavouriteListModel();
  // Token 2 is a share that comes with a date, both in the reply and in the scrip that is added.
  // `expiryOf` ignores it, so the stored entry has none.
  services.answer(
    'GetDeviceWatchListDetails',
    answer(named('1', '28Jan2027'), '1=1$7=2$31=S2$43=EQUITIES$34=$399=100$33=01JAN1980'),
  );
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 28, 20), loggedInAt: Date.now() });
  list.AddToFavScripList(future);
  list.AddToFavScripList(Object.assign(scrip('2'), { ExpiryDate: '01JAN1980' }));
  await settled(20);
  // Moving rows writes the entries anew. The expiry of token 1 must be carried over from the old
  // entry.
  list.ReorderItem(0, 1);
  expect(DeviceFavScripList.read()).toEqual([
    { MktSegId: 1, Token: '2' },
    { MktSegId: 2, Token: '1', ExpiryDate: '28JAN2027' },
  ]);
});

// The cases are an object in place of a list, a list with a hole in it, and text that is no JSON.
it.each(['{"not":"a list"}', '[null]', 'damaged'])('what is stored as %s counts as an empty list', (text) => {
  ViewGlobal.LocalStorage.set('_DeviceFavScripList', text);
  expect(DeviceFavScripList.read()).toEqual([]);
});
