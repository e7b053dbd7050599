/*
 * Tries the preference models against fake services: saving with gaps in the form, watch lists
 * that come late, switches that the server contradicts or doesn't answer, hasty taps, and the
 * order and limit of chosen indices. Before each test the services start anew, alerts are gathered
 * as texts instead of being shown, and a client with a token is set. The models are called
 * directly, with no screen around them.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { symbolOf } from '@/core/chosenIndices';
import { Global } from '@/core/Global';
import type { IndexRow } from '@/core/IndexRow';
import { ViewGlobal } from '@/core/ViewGlobal';
import { takeProfileList } from '@/market/watchLists/profiles';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_Preferences } from './fn_Preferences';
import { IndexPreferences } from './IndexPreferences';
import { Notifications } from './Notifications';

let services: FakeServices;
let alerts: string[];
beforeEach(() => {
  services = startWithFakeServices();
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void alerts.push(text));
  Object.assign(Global.User, { UserId: 'AB1234', UserCode: '7', QCToken: 'token' });
});

it('a client without watch list or exchange saves the ticker, and reads that it is only that', async () => {
  const model = new fn_Preferences();
  model.Ticker = 'NIFTY';
  await model.doPreferenceSaveDetails();
  // 'NIFTY' went in, and it is expected to be stored as 'Nifty 50'.
  expect(ViewGlobal.LocalStorage.getObject('Preferences')).toEqual([
    { Name: 'Preferences', Value: 'Nifty 50' },
  ]);
  // PopulateProductType hasn't run, so the exchange is still '' and the save ends before the
  // request.
  expect(services.sent('SaveUserPreferencesForApp')).toEqual([]);
  expect(model.Message).toContain('ticker index is saved');
  model.DestroyView();
});

it('offers watch lists that come while the preferences are open, and keeps what was chosen', async () => {
  const model = new fn_Preferences();
  model.PopulateProductType();
  expect(model.SelDefautWatchList).toBe('');
  takeProfileList('7|Banks$8|Metals');
  await eventually(() => expect(model.DefaultWatchList.map((list) => list.ProfileName)).toContain('Metals'));
  expect(model.SelDefautWatchList).not.toBe('');
  model.SelDefautWatchList = '8';
  // The same lists arrive a second time, which would bring back the default if the choice were
  // simply set again.
  takeProfileList('7|Banks$8|Metals');
  await settled(10);
  expect(model.SelDefautWatchList).toBe('8');
  model.DestroyView();
});

it('the warning of banned scrips is what the server says, and as before when it says nothing', async () => {
  const model = new Notifications();
  services.answer('SaveBannedScriptStatusForApp', { ResponseStatus: true, ResponseString: '0' });
  // The tap wants on and the server says '0', so the switch and the global flag must both end as
  // off.
  await model.onToggleChange(true);
  expect([model.ToggleButonStatus, Global.BannedScriptStatusFlag]).toEqual([false, false]);
  services.answer('SaveBannedScriptStatusForApp', new Error('lost'));
  await model.onToggleChange(true);
  // The lost request puts back the off from before the tap, and the two attempts together have
  // raised exactly one alert.
  expect([model.ToggleButonStatus, Global.BannedScriptStatusFlag, alerts.length]).toEqual([false, false, 1]);
});

it('of hasty taps the last one counts, also at the server and on the next visit', async () => {
  const answers: (() => void)[] = [];
  services.answer('SaveBannedScriptStatusForApp', async (text) => {
    // Each request hangs until the test releases it, so the second tap falls into the time when
    // the first is still unanswered.
    await new Promise<void>((resolve) => answers.push(resolve));
    return { ResponseStatus: true, ResponseString: text.includes('-57=true') ? '1' : '0' };
  });
  Global.BannedScriptStatusFlag = true;
  void new Notifications().onToggleChange(false);
  // A new instance plays the next visit while the tap of the old one is still being saved.
  const visit = new Notifications();
  void visit.onToggleChange(true);
  // The second request is expected only after the first has been answered. Were both sent at once,
  // the count would be 2 straight away and the wait for 1 would fail.
  for (const count of [1, 2]) {
    await eventually(() => expect(answers).toHaveLength(count));
    answers.at(-1)!();
  }
  await settled();
  expect([visit.ToggleButonStatus, answers.length]).toEqual([true, 2]);
});

/**
 * Has just the fields these tests use; the cast stands in for the rest of IndexRow.
 */
const row = (Symbol: string) => ({ ScripDetail: { Symbol }, Type: '1' }) as IndexRow;

it('keeps the indices that the client has confirmed, in his order', async () => {
  Global.PreferencesAllIndices = ['NIFTY 50', 'NIFTY IT', 'SENSEX'].map(row);
  Global.PreferencesDefaultIndices = [row('SENSEX'), row('NIFTY 50')];
  Global.dConfigMaster.KOVA_USER_INDEX_LIMIT = '3';
  const model = new IndexPreferences();
  model.fillDefaultIndices();
  const shown = () => model.DisplayIDXScripList.map(symbolOf);
  // Somebody else has chosen what this client may not see.
  ViewGlobal.LocalStorage.setObject('UserIndex', [row('MCX GOLD'), row('SENSEX')]);
  const stored = () => ViewGlobal.LocalStorage.getObject<IndexRow[]>('UserIndex', []).map(symbolOf);

  const ask = vi.spyOn(Global.Popup, 'ask').mockResolvedValue(false);
  // Moving place 0 to place 1 swaps the two rows. The answer is no, so the list on show and the
  // stored one must both be as before.
  await model.IndexListReorder(0, 1);
  expect([shown(), stored()]).toEqual([
    ['SENSEX', 'NIFTY 50'],
    ['MCX GOLD', 'SENSEX'],
  ]);
  ask.mockResolvedValue(true);
  await model.IndexListReorder(0, 1);
  // 'MCX GOLD' isn't among the indices this client may see, so it is kept and put behind his own.
  // The stored 'SENSEX' is among them and is not carried over, or it would appear twice.
  expect(stored()).toEqual(['NIFTY 50', 'SENSEX', 'MCX GOLD']);

  const add = async (text: string) => {
    model.search.type(text);
    await settled();
    const found = await model.search.first();
    if (found) model.search.pick(found, symbolOf(found));
    model.addIndex();
  };
  // The search matches from the start of a name, so 'it' finds nothing. 'sen' finds SENSEX, which
  // is already listed, and 'nifty i' adds NIFTY IT as the third. The repeat meets the limit of 3,
  // which is checked before doubles, hence the last alert.
  for (const text of ['it', 'sen', 'nifty i', 'nifty i']) await add(text);
  expect(alerts).toEqual([
    'Please select record!',
    'Record already added!',
    'Record added successfully!',
    'You can add maximum 3 records!',
  ]);
  expect(stored()).toEqual(['NIFTY 50', 'SENSEX', 'NIFTY IT', 'MCX GOLD']);
  await model.DeleteUserIndex(model.DisplayIDXScripList[0]!);
  // The row deleted was the first on show, 'NIFTY 50', as the question is still answered with yes.
  expect(Global.PreferencesDefaultIndices.map(symbolOf)).toEqual(['SENSEX', 'NIFTY IT']);
});
