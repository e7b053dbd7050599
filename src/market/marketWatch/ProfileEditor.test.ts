/*
 * Exercises the editor of watch lists: creating, renaming and deleting them, and closing with a
 * name still typed. Each test sets the service answers it needs, acts on the editor, lets the
 * pending work settle, and then compares the global profile list, the open dialogs and the
 * requests sent. A request without a prepared answer counts as failed, which several tests use on
 * purpose. Dialogs and profiles are shared global state, so they are set up anew before each test.
 */
import { beforeEach, expect, it } from 'vitest';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { ModalDialogService, openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { takeProfileList } from '../watchLists/profiles';
import { ProfileEditor } from './ProfileEditor';

const answer = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });
const names = () => Global.User.ProfileList.map(({ ProfileName }) => ProfileName);
/**
 * Popups stay in the list until they are closed, so messages of several steps add up in the order
 * in which they were shown.
 */
const texts = () => openDialogs.flatMap(({ text }) => text ?? []);
/**
 * Answers the newest popup, and throws when none is open, so a missing question fails the test.
 */
const press = async (button: number) => {
  openDialogs.findLast(({ kind }) => kind === 'popup')!.close(button);
  await settled(20);
};
const yes = 2;

let services: FakeServices;
let editor: ProfileEditor;
let chosen: string[];
/**
 * Looks the name up at each call, so after a rename the old name finds nothing.
 */
const profile = (name: string) => editor.ProfileList.find(({ ProfileName }) => ProfileName === name)!;

beforeEach(() => {
  // The array is shared with the dialog service, so it is emptied in place rather than replaced.
  openDialogs.length = 0;
  services = startWithFakeServices();
  ViewGlobal.ModalDialog = new ModalDialogService();
  Object.assign(Global.dMsgMaster, { ZQML120: 'As many as allowed: ', ZQML122: 'One is being saved' });
  Global.dConfigMaster.MAX_PROFILE_COUNT = '5';
  Global.User.QCToken = 'token';
  // MY STOCK is put ahead of the three lists given here, which makes TECH, at index 2, the list on
  // show.
  takeProfileList('100|DEFAULT$11|TECH$12|BANKS');
  chosen = [];
  editor = new ProfileEditor({
    SelectedProfile: Global.User.ProfileList[2]!,
    updateProfileList: () => {},
    LoadSelectedProfile: ({ ProfileName }) => chosen.push(ProfileName),
  });
  editor.showModal();
});

// The names are refused before anything is sent. NINEWORDS has letters only, so its nine
// characters are what rules it out, and "tech" clashes with TECH because case is ignored.
it.each([
  ['  ', 'Please enter a profile name'],
  ['GR WTH', 'Profile Name contains invalid characters'],
  ['NINEWORDS', 'Profile Name contains invalid characters'],
  ['tech', 'Profile name TECH already exist.'],
])('refuses a new list named "%s"', (name, reason) => {
  editor.NewProfileName = name;
  editor.AddAndSaveNewProfile();
  expect([editor.newNameError, services.requests]).toEqual([reason, []]);
});

it('creates a list, up to the number that the broker allows', async () => {
  services.answer('SaveMarketWatchProfile', answer('0'));
  services.answer('GetProfileList', answer('100|DEFAULT$11|TECH$12|BANKS$13|GROWTH'));
  editor.NewProfileName = 'growth';
  editor.AddAndSaveNewProfile();
  await settled(20);
  // The name goes out in capitals, with -1 where a rename sends the id of the list. The new id,
  // 13, is known only from the profile list that is fetched afterwards.
  expect(services.sent('SaveMarketWatchProfile')[0]).toMatch(/\|64=117\|83=-1\|84=GROWTH\|509=\|507=$/);
  expect([profile('GROWTH').ProfileId, texts()]).toEqual(['13', ['New Watchlist Added Successfully']]);

  // GROWTH was the fifth list, MY STOCK included, so the limit of 5 now refuses another.
  editor.NewProfileName = 'VALUE';
  editor.AddAndSaveNewProfile();
  expect(editor.newNameError).toBe('As many as allowed: 5');
});

it('a list that could not be created leaves nothing in the way of the next', async () => {
  editor.NewProfileName = 'GROWTH';
  editor.AddAndSaveNewProfile();
  await settled(20);
  expect([names(), editor.busy]).toEqual([['MY STOCK', 'DEFAULT', 'TECH', 'BANKS'], false]);
  expect(texts()).toEqual(['Watchlist not added successfully.']);
});

// When the answer to the save is lost, the lists fetched afterwards decide: GROWTH among them
// means success, and its absence means failure.
it.each([
  ['100|DEFAULT$11|TECH$13|GROWTH', 'New Watchlist Added Successfully'],
  ['100|DEFAULT$11|TECH', 'Watchlist not added successfully.'],
])('after a lost answer the lists %s tell: %s', async (lists, told) => {
  services.answer('SaveMarketWatchProfile', new Error('broken')).answer('GetProfileList', answer(lists));
  editor.NewProfileName = 'growth';
  editor.AddAndSaveNewProfile();
  await settled(20);
  expect(texts()).toEqual([told]);
});

it('renames a list once the server has', async () => {
  editor.fn_EditButtonEnable(profile('TECH'));
  editor.typedName = 'banks';
  editor.RenameProfile(profile('TECH'));
  expect(editor.typedNameError).toBe('Profile name BANKS already exist.');

  // No answer is prepared yet, so this try fails: the list keeps its name and the typed text
  // stays, ready for the same call to be repeated.
  editor.typedName = 'value';
  editor.RenameProfile(profile('TECH'));
  await settled(20);
  expect([names()[2], editor.typedName]).toEqual(['TECH', 'value']);
  services.answer('RenameMarketWatchProfile', answer('0'));
  editor.RenameProfile(profile('TECH'));
  await settled(20);
  // Index 1 is the repeated request, since the failed try was sent too. It carries both the old
  // name and the new one.
  expect(services.sent('RenameMarketWatchProfile')[1]).toMatch(/\|64=513\|84=TECH\|83=11\|480=VALUE$/);
  expect([names()[2], texts()]).toEqual([
    'VALUE',
    ['Cannot rename the profile', 'Profile renamed successfully'],
  ]);
});

// Both halves change the input while a request is still under way. Its late success must clear
// neither the name typed for BANKS nor the next new name.
it('leaves alone what is typed for another list while one is stored', async () => {
  services.answer('RenameMarketWatchProfile', answer('0')).answer('SaveMarketWatchProfile', answer('0'));
  editor.fn_EditButtonEnable(profile('TECH'));
  editor.typedName = 'VALUE';
  editor.RenameProfile(profile('TECH'));
  editor.fn_EditButtonEnable(profile('BANKS'));
  editor.typedName = 'METALS';
  await settled(20);
  expect([editor.editedId, editor.typedName]).toEqual([profile('BANKS').ProfileId, 'METALS']);
  editor.NewProfileName = 'growth';
  editor.AddAndSaveNewProfile();
  editor.NewProfileName = 'next';
  await settled(20);
  expect(editor.NewProfileName).toBe('next');
});

it('a typed name is asked about when the editor closes', async () => {
  services.answer('RenameMarketWatchProfile', answer('0'));
  editor.fn_EditButtonEnable(profile('TECH'));
  editor.typedName = 'VALUE';
  // Closing with an unsaved name opens a question first; after a yes the rename is stored and the
  // editor's own dialog is gone.
  editor.closeProfile();
  await press(yes);
  expect(names()[2]).toBe('VALUE');
  expect(openDialogs.some(({ kind }) => kind === 'modal')).toBe(false);
});

it('deletes the list on show and opens the first one, but never the default list', async () => {
  // Only the part before "|" has to be 0 for the deletion to count as done.
  services.answer('RemoveMarketWatchProfile', answer('0|further'));
  editor.RemoveProfile(profile('DEFAULT'));
  // Closes the popup that DEFAULT brought up, so that the question about TECH is the only text
  // left.
  await press(1);
  editor.RemoveProfile(profile('TECH'));
  expect(texts()).toEqual(['Do you want to delete the profile: TECH']);
  await press(yes);
  // TECH was on show, so its deletion makes the editor load the first remaining list, MY STOCK.
  expect([names(), chosen]).toEqual([['MY STOCK', 'DEFAULT', 'BANKS'], ['MY STOCK']]);
});
