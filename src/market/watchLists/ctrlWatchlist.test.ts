/*
 * Drives ctrlWatchlist the way its popup does and checks what reaches the faked server, the alerts
 * and the open dialogs. The first block is for a logged-in client, whose lists are on the server;
 * the second is for a guest, whose scrips stay on the device. Methods of the control are called
 * without waiting for them, so a test awaits answered() before it looks at the outcome of a
 * request. Global and the choice remembered in the control's module outlive a test, so the fields
 * that matter are set anew before each one.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openDialogs } from '@/core/services/dialogs';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { DeviceWatchList } from '../deviceLists/DeviceList';
import { ctrlWatchlist } from './ctrlWatchlist';
import { takeProfileList } from './profiles';

/**
 * The token is a number, so a guest's addition uses it as it stands and asks no server for it.
 */
const scrip = Object.assign(new fn_Scrip(), { Symbol: 'ASTERA' });
Object.assign(scrip.ScripDet, { MktSegId: 1, Token: '2201' });

const done = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });
const profileIds = () => Global.User.ProfileList.map((profile) => profile.ProfileId);
/**
 * The popup for watch lists is known by its template, a plain question by its text.
 */
const open = () => openDialogs.map((dialog) => dialog.template ?? dialog.text);

/** Long enough for a few requests in turn, also on a busy machine. */
const answered = () => settled(60);

let services: FakeServices;
let alerts: string[];

beforeEach(() => {
  services = startWithFakeServices();
  openDialogs.length = 0;
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void alerts.push(text));
  // A scrip added to a list of unknown content leaves 2 here, and the next popup would then start
  // with the list chosen in an earlier test.
  Global.WatchlistValue = undefined;
  Global.LastSelMWProfile = null;
  Global.MWScripList.clear();
  // The limit is text, as the control parses it, and the holdings list counts towards it: four
  // lists of the client's own reach 5.
  Object.assign(Global.dConfigMaster, { DEFAULT_PROFILE_VALUE: 'DEFAULT', MAX_PROFILE_COUNT: '5' });
  Object.assign(Global.dMsgMaster, { ZQML120: 'Most lists: ', ZQML122: 'One is pending' });
  Object.assign(Global.User, { UserId: 'AB1234', UserCode: '1001', QCToken: 'token' });
  ViewGlobal.RootScope.IsLoggedIn = true;
});

describe('a client', () => {
  // The lists are taken before the popup opens, so the control finds them known and fills its own
  // without waiting; a test can look at them at once. Setting another last shown list also makes
  // the control's module forget the list chosen before.
  function openFor(lists: string, lastShown?: string): ctrlWatchlist {
    const entries = takeProfileList(lists);
    Global.LastSelMWProfile = entries.find((entry) => entry.ProfileId === lastShown) ?? null;
    const control = new ctrlWatchlist();
    control.ShowPopUpForWatchList(scrip);
    return control;
  }

  function name(control: ctrlWatchlist, text: string): void {
    // Choosing the option for a new list empties the name, so the text has to be set after it. The
    // name is checked before anything is awaited: nameError is there as soon as this returns.
    control.WatchlistOption('2');
    control.CreateProfileName = text;
    control.AddToWatchList();
  }

  it('adds to the list shown last, and the market watch hears of it', async () => {
    const heard = vi.fn();
    Global.pubsub.subscribe('WTLSTADD', heard);
    // The list has to be known here, or the added record would not be kept: the new record is put
    // behind the text that is stored.
    Global.MWScripList.setItem('12', { ProfileData: 'header', ScripCnt: 3, readOn: 0 });
    services.answer('SaveMarketWatchProfileForLookUpApps', done('0|1=1$7=2201'));
    const control = openFor('11|TECH$12|BANKS', '12');
    // BANKS comes second from the server and first here, because it was the list last shown.
    expect(control.ProfileList.map((profile) => profile.ProfileName)).toEqual(['BANKS', 'TECH']);
    expect(control.WatchlistExist).toBe(true);
    control.AddToWatchList();
    await answered();
    expect(services.sent('SaveMarketWatchProfileForLookUpApps')).toEqual([
      '67=AB1234|397=1001|5015=HTML5|64=117|83=12|84=BANKS|1=1|7=2201|509=0|507=0',
    ]);
    expect(alerts).toEqual(['New Scrip successfully added to watchlist(BANKS).']);
    expect(open()).toEqual([]);
    expect(Global.MWScripList.getItem('12')?.ProfileData).toBe('header|1=1$7=2201');
    const added = expect.objectContaining({ ProfileId: '12' });
    await eventually(() => expect(heard).toHaveBeenCalledWith('WTLSTADD', added));
  });

  it('keeps what was chosen though the lists come once more', async () => {
    // Holding back the replies lets the test choose a list between the first and the second one.
    const replies: ((reply: WebServiceResponse) => void)[] = [];
    services.answer('GetProfileList', () => new Promise((resolve) => replies.push(resolve)));
    const control = new ctrlWatchlist();
    control.ShowPopUpForWatchList(scrip);
    // No list is known yet, so opening the popup and choosing the option each ask the server: two
    // requests are under way.
    control.WatchlistOption('1');
    await answered();
    const [first, second] = replies;
    first!(done('11|TECH$12|BANKS'));
    await answered();
    control.OnProfileChange({ SelectedProfile: control.ProfileList[1]! });
    // This reply replaces each entry by a new object. The choice lasts because it is found again
    // by its id, not as the same object.
    second!(done('11|TECH$12|BANKS$13|NEW'));
    await answered();
    expect([control.SelectedProfile?.ProfileName, control.ProfileList.length]).toEqual(['BANKS', 3]);
  });

  it('adds the next scrip to the same list, until the session ends', async () => {
    services.answer('SaveMarketWatchProfileForLookUpApps', done('0|1=1$7=2201'));
    const first = openFor('11|TECH$12|BANKS');
    first.OnProfileChange({ SelectedProfile: first.ProfileList[1]! });
    first.AddToWatchList();
    await answered();
    const next = new ctrlWatchlist();
    next.ShowPopUpForWatchList(scrip);
    expect(next.SelectedProfile?.ProfileName).toBe('BANKS');
    ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
    endSession();
    Global.User.QCToken = 'token';
    ViewGlobal.RootScope.IsLoggedIn = true;
    // With 2 the remembered list would be offered, if there still were one. TECH, the first, shows
    // that the end of the session has dropped it.
    Global.WatchlistValue = 2;
    expect(openFor('11|TECH$12|BANKS').SelectedProfile?.ProfileName).toBe('TECH');
  });

  it('offers the same list only until another is opened', async () => {
    const offered = (onShow: string) => openFor('11|TECH$12|BANKS$13|AUTO', onShow).SelectedProfile;
    services.answer('SaveMarketWatchProfileForLookUpApps', done('0|1=1$7=2201'));
    const first = openFor('11|TECH$12|BANKS$13|AUTO', '11');
    first.OnProfileChange({ SelectedProfile: first.ProfileList[1]! });
    first.AddToWatchList();
    await answered();
    // The first popup opens with 11 shown last as before, so BANKS is still remembered. Going to
    // 13 drops it, and AUTO leads as the list last shown; back at 11 it stays forgotten, so TECH
    // leads.
    const names = ['11', '13', '11'].map((onShow) => offered(onShow)?.ProfileName);
    expect(names).toEqual(['BANKS', 'AUTO', 'TECH']);
  });

  // The part before "|" decides: -1 means the scrip is there already, and a result other than 0
  // and -1 is a refusal. The popup closes for 0 alone, so another list can be picked.
  it.each([
    ['-1', 'Scrip already exist in watchlist(TECH).'],
    ['7|no', 'Unable to add Scrip in watchlist(TECH).'],
  ])('keeps the popup open when the server answers %s', async (reply, message) => {
    services.answer('SaveMarketWatchProfileForLookUpApps', done(reply));
    openFor('11|TECH').AddToWatchList();
    await answered();
    expect([alerts, open()]).toEqual([[message], ['templates/WatchlistPopup']]);
  });

  it('reads a list again that holds more than is known here', async () => {
    Global.MWScripList.setItem('11', { ProfileData: 'header', ScripCnt: 3, readOn: 0 });
    // The server has the scrip and the content known here may not, so that content is dropped and
    // not patched.
    services.answer('SaveMarketWatchProfileForLookUpApps', done('-1'));
    openFor('11|TECH').AddToWatchList();
    await answered();
    expect(Global.MWScripList.ContainsKey('11')).toBe(false);
  });

  it('can try again after the connection broke', async () => {
    services.answer('SaveMarketWatchProfileForLookUpApps', new Error('broken'));
    const control = openFor('11|TECH');
    control.AddToWatchList();
    // The first call is still under way, so this one returns without a request.
    control.AddToWatchList();
    await answered();
    expect(services.sent('SaveMarketWatchProfileForLookUpApps')).toHaveLength(1);
    expect(alerts).toEqual([expect.stringContaining('It is not known if the scrip is in TECH')]);
    control.AddToWatchList();
    // No wait is needed: the request goes out before the call returns. It also shows that the lost
    // answer has ended the first attempt.
    expect(services.sent('SaveMarketWatchProfileForLookUpApps')).toHaveLength(2);
  });

  it('creates a list, finds it under the name that was saved, and adds the scrip to it', async () => {
    services
      .answer('SaveMarketWatchProfile', done(' 0 '))
      .answer('GetProfileList', done('11|TECH$31|GROWTH'))
      .answer('SaveMarketWatchProfileForLookUpApps', done('0|1=1$7=2201'));
    name(openFor('11|TECH'), 'growth');
    // Until the server has stored it, the new list isn't among the client's; 300 is the holdings
    // list, which comes first.
    expect(profileIds()).toEqual(['300', '11']);
    await answered();
    // A list without an id yet is sent with -1 where a known one has its id, and the name goes out
    // in capitals.
    expect(services.sent('SaveMarketWatchProfile')).toEqual([
      '67=AB1234|397=1001|5015=HTML5|64=117|83=-1|84=GROWTH|509=|507=',
    ]);
    expect(services.sent('GetProfileList')).toEqual(['67=AB1234|397=1001|5015=HTML5|']);
    // The id 31 comes from the lists read after the creation, where GROWTH is found by its name.
    expect(services.sent('SaveMarketWatchProfileForLookUpApps')[0]).toContain('|83=31|84=GROWTH|');
    expect(alerts).toEqual(['New Scrip successfully added to watchlist(GROWTH).']);
  });

  it.each([
    ['refuses', done('5'), ['Watchlist not added successfully.']],
    ['fails', { ResponseStatus: false }, ['Watchlist not added successfully.']],
    ['does not answer', new Error('broken'), ['Watchlist not added successfully.']],
  ])('leaves nothing behind when the server %s to create a list', async (_name, reply, messages) => {
    services.answer('SaveMarketWatchProfile', reply);
    const control = openFor('11|TECH');
    name(control, 'growth');
    expect(control.adding).toBe(true);
    await answered();
    expect([profileIds(), alerts]).toEqual([['300', '11'], messages]);
    // The name stays in the field and the control is free again, so the client can try once more
    // without typing it.
    expect([control.adding, control.CreateProfileName]).toEqual([false, 'growth']);
  });

  // The length is checked first, so the nine letters get their own message and not the one about
  // characters. "tech" and "default" are refused because names are compared in capitals.
  it.each([
    ['', 'Please enter a profile name'],
    ['ninechars', 'Max 8 characters allowed'],
    ['my list', 'Profile Name contains invalid characters'],
    ['tech', 'Profile name TECH already exist.'],
    ['default', 'Cannot save default profile'],
  ])('may not call a list "%s"', (text, message) => {
    const control = openFor('11|TECH');
    name(control, text);
    expect([control.nameError, control.CreateProfileName]).toEqual([message, text]);
    expect(services.requests).toEqual([]);
  });

  // Four lists and the holdings make 5, the limit. In the second case C is accepted and still on
  // its way, as nothing is awaited, so D is refused although it comes from another control.
  it('has a limit of lists, and one new list at a time', () => {
    const full = openFor('1|A$2|B$3|C$4|D');
    name(full, 'E');
    name(openFor('1|A$2|B'), 'C');
    const next = openFor('1|A$2|B');
    name(next, 'D');
    expect([full.nameError, next.nameError]).toEqual(['Most lists: 5', 'One is pending']);
  });

  it('without lists is asked to name one', () => {
    // The record with -1 says that no list is saved. The client then has the holdings and the
    // default list, and since neither can take a scrip, the popup turns to naming a new one.
    const control = openFor('-1|');
    expect(Global.User.ProfileList.map((profile) => profile.ProfileName)).toEqual(['MY STOCK', 'DEFAULT']);
    expect([control.ProfileList, control.WatchlistExist]).toEqual([[], false]);
  });

  it('whose session ended meanwhile is asked to log in', () => {
    const control = openFor('11|TECH');
    // The token goes after the popup has opened, so it is the adding that notices: it closes the
    // popup and shows the question in its place.
    Global.User.QCToken = '';
    control.AddToWatchList();
    expect(open()).toEqual([Global.Constants.C_S_SORRYWINDOW_MSG]);
  });
});

describe('a guest', () => {
  beforeEach(() => {
    Object.assign(Global.User, { UserId: '', QCToken: '' });
    ViewGlobal.RootScope.IsLoggedIn = false;
  });

  // Button 2 agrees to the question and button 1 declines it.
  async function answer(button: number) {
    new ctrlWatchlist().ShowPopUpForWatchList(scrip);
    openDialogs[0]!.close(button);
    await answered();
  }

  it('keeps a scrip on the device, once', async () => {
    await answer(1);
    expect(DeviceWatchList.read()).toEqual([]);
    // What is stored is no list; the next addition has to start afresh and not fail on it.
    ViewGlobal.LocalStorage.setObject('_DeviceWatchList', 'damaged');
    await answer(2);
    await answer(2);
    expect(ViewGlobal.LocalStorage.getObject('_DeviceWatchList')).toEqual([{ MktSegId: 1, Token: '2201' }]);
    expect(alerts).toEqual([
      'New Script successfully added to watchlist.',
      'Scrip already exist in watchlist.',
    ]);
  });

  it('asks for the token of a scrip that only the vendor has named, and keeps none without it', async () => {
    const named = Object.assign(new fn_Scrip(), { Symbol: 'ASTERA', InstrumentName: 'EQUITIES' });
    Object.assign(named.ScripDet, { MktSegId: 1, MapMktSegId: 1, CMOTCode: '1100', Token: '' });
    const add = async (token: string) => {
      // The fake repeats the terms it was sent, because a token is taken only from a reply that
      // names the same scrip.
      services.answer('GetTokenFromCMOTDetails', (text) => done(`${token}$${text.split('$')[1]}`));
      new ctrlWatchlist().ShowPopUpForWatchList(named);
      openDialogs[0]!.close(2);
      await answered();
    };
    await add('');
    expect([alerts, DeviceWatchList.read()]).toEqual([['Failed to add in watchlist'], []]);
    await add('11001');
    expect(DeviceWatchList.read()).toEqual([{ MktSegId: 1, Token: '11001' }]);
    // Terms without a value still keep their commas, so each stays at its place.
    expect(services.sent('GetTokenFromCMOTDetails')[0]).toBe('5015=HTML5$1100,1,1,,EQUITIES,ASTERA,,,');
  });
});
