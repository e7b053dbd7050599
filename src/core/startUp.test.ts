/*
 * Runs the loading steps of a start against fake services: the configuration and message masters,
 * the menu catalogue, the client's contacts and the advertisements. The tests look at two things,
 * what ends up in Global and which requests were sent. Many load twice, because a copy on the
 * device should spare the second request as long as its version holds. Each test begins with new
 * fake services, no known versions and default answers, which it replaces where it needs others.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { eventually, type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import type { KeyValue } from './request';
import { Global } from './Global';
import { objInit } from './objInit';
import { AdvertiseService } from './services/AdvertiseService';
import { ModalDialogService, openDialogs } from './services/dialogs';
import { menuItemService } from './services/menuItemService';
import { ViewGlobal } from './ViewGlobal';

let services: FakeServices;
/**
 * Builds the list form in which the server sends a dictionary: { A: '1' } becomes [{ Key: 'A',
 * Value: '1' }].
 */
const pairs = (record: Record<string, string>): KeyValue[] =>
  Object.entries(record).map(([Key, Value]) => ({ Key, Value }));

/**
 * A later call replaces the earlier answer, which is how a test lets the server move on to a new
 * version.
 */
function announce(versions: Record<string, string>) {
  services.answer('GetModuleVersionInfoForApps', {
    ResponseStatus: true,
    ResponseDictionary: pairs(versions),
  });
}

beforeEach(() => {
  services = startWithFakeServices();
  Global.ModuleVersion = {};
  announce({ APPINFO: '7', MSGINFO: '3', MENUINFO: '5' });
  services.answer('LoadApplicationConfigurationForApps', {
    ResponseStatus: true,
    ResponseDictionary: pairs({ LINK: 'https://a.example/?x=1' }),
  });
  services.answer('LoadMessageMasterForApps', {
    ResponseStatus: true,
    ResponseDictList: [pairs({ OE1: 'No' })],
  });
});

describe('masters', () => {
  it('are asked for once a version', async () => {
    await objInit.GetXmlConfig();
    expect(Global.dConfigMaster.LINK).toBe('https://a.example/?x=1');
    expect(Global.dMsgMaster.OE1).toBe('No');

    // Emptied so that the counts below leave out the first start, which loaded both masters.
    services.requests.length = 0;
    await objInit.GetXmlConfig();
    expect(services.requests.map((request) => request.method)).toEqual(['GetModuleVersionInfoForApps']);

    // Only APPINFO moves, from 7 to 8, so the configuration is loaded again while the messages
    // stay as they are.
    announce({ APPINFO: '8', MSGINFO: '3' });
    await objInit.GetXmlConfig();
    expect(services.sent('LoadApplicationConfigurationForApps')).toHaveLength(1);
    expect(services.sent('LoadMessageMasterForApps')).toHaveLength(0);
    expect(Global.URL_ZENTRAWCF).toBe('http://broker.test/ZentraJSONWCF.svc/');
  });

  it('are asked for at every start when the versions cannot be had', async () => {
    // The first start has loaded the messages, yet without a version to compare the second asks
    // for them again.
    services.answer('GetModuleVersionInfoForApps', new Error('down'));
    await objInit.GetXmlConfig();
    await objInit.GetXmlConfig();
    expect(services.sent('LoadMessageMasterForApps')).toHaveLength(2);
  });

  it('come as text too, with "=" in values', async () => {
    // Only the first "=" parts key from value, so B keeps "x=y".
    services.answer('LoadApplicationConfigurationForApps', {
      ResponseStatus: true,
      ResponseString: 'A=1|B=x=y',
    });
    // The text before "$" goes to dMsgMaster, the text after it to dMsgMasterDisplay.
    services.answer('LoadMessageMasterForApps', { ResponseStatus: true, ResponseString: 'K=text$K=True' });
    await objInit.GetXmlConfig();
    expect([Global.dConfigMaster.B, Global.dMsgMaster.K, Global.dMsgMasterDisplay.K]).toEqual([
      'x=y',
      'text',
      'True',
    ]);
  });

  it('end the start when the server refuses one', async () => {
    services.answer('LoadMessageMasterForApps', { ResponseStatus: false });
    await expect(objInit.GetXmlConfig()).rejects.toThrow('LoadMessageMasterForApps');
  });
});

describe('menu catalogue', () => {
  // The values must stand in the order of the service's field list, since a record carries no
  // names: the display flag is fourth, the id twelfth.
  const record = (id: string, name: string, display: string, parent = '0') =>
    [
      'Main.X' + id,
      name,
      parent,
      display,
      '',
      '/x',
      'templates/x',
      'XCtrl',
      '0',
      '0',
      '0',
      id,
      '0',
      '1',
    ].join('$');

  it('gives screens their titles and hides transfer funds when both gateways are hidden', async () => {
    // loadMenus doesn't ask for versions itself, so the test sets the one that makes the kept copy
    // current for the second load.
    Global.ModuleVersion = { MENUINFO: '5' };
    const catalogue = [record('1050', 'Funds', 'Y'), record('1051', 'Pay', 'N'), record('1052', 'Hold', 'N')];
    // The empty entry is dropped, so eight entries give seven menus. The login record has to be
    // there, or the whole catalogue is refused.
    catalogue.push(
      '',
      record('1101', 'To broker', 'N'),
      record('1702', '', 'Y'),
      record('9', 'Gainers', 'Y', '1002'),
      record('2', 'Login', 'N').replace('Main.X2', 'Main.Login'),
    );
    services.answer('GetAppsMenu', { ResponseStatus: true, ResponseString: catalogue.join('|') });
    const menus = new menuItemService();
    await menus.loadMenus();
    // The first flag was sent as Y. It turns to N because 1051 and 1052 are both N.
    expect(menus.getMenus().map((menu) => menu.cDisplay)).toEqual(['N', 'N', 'N', 'N', 'Y', 'Y', 'N']);
    // Record 1101 sets the TBA tab. No record has the id of the TCA tab, and a tab the catalogue
    // doesn't mention counts as shown.
    expect([Global.TBAStatus, Global.TBAMenuName, Global.TCAStatus]).toEqual([false, 'To broker', true]);
    // Record 1702 came with an empty display name, so the built-in title stands in.
    expect(Global.LSDisplayName).toBe('Ledger Statment');
    expect(Global.MarketMenuList.map((menu) => menu.sDisplayName)).toEqual(['Gainers']);

    // A new instance holds no menus of its own, so a single request for both loads means that the
    // second used the copy on the device.
    await new menuItemService().loadMenus();
    expect(services.sent('GetAppsMenu')).toEqual(['67=|396=|4=|397=|5031=1|']);
  });

  it('does not keep a catalogue that no login screen is in', async () => {
    // The status is good and the text parses into one record named "Object moved", so only the
    // search for a login screen turns it down, before anything is stored.
    services.answer('GetAppsMenu', { ResponseStatus: true, ResponseString: 'Object moved' });
    await expect(new menuItemService().loadMenus()).rejects.toThrow('no login screen');
    expect(ViewGlobal.LocalStorage.get('MENUINFO')).toBe('');
  });

  it('asks anew in place of a stored catalogue that no login screen is in', async () => {
    Global.ModuleVersion = { MENUINFO: '5' };
    // The stored version matches the announced one, which leaves the missing login screen as the
    // reason to ask again.
    ViewGlobal.LocalStorage.set('MENUINFOVER', '5');
    ViewGlobal.LocalStorage.setObject('MENUINFO', [{ sMenuName: 'Main.MarketMain' }]);
    const login = record('2', 'Login', 'N').replace('Main.X2', 'Main.Login');
    services.answer('GetAppsMenu', { ResponseStatus: true, ResponseString: login });
    const menus = new menuItemService();
    await menus.loadMenus();
    expect(menus.getMenus().map((menu) => menu.sMenuName)).toEqual(['Main.Login']);
  });

  it('keeps the stored contact numbers when new ones are refused', () => {
    ViewGlobal.LocalStorage.setObject('OBJCONTACTINFO', ['022-1']);
    Global.User.QCToken = 'token';
    // Not awaited on purpose: the stored contacts are put in Global before the method first waits
    // for anything.
    new menuItemService().loadMemberContactDetails();
    expect(Global.arrMemberContactInfo).toEqual(['022-1']);
  });

  it('gives no client the contacts of another', async () => {
    const menus = new menuItemService();
    const contactsOf = async (UserId: string) => {
      Object.assign(Global.User, { UserId, QCToken: 'token' });
      const loaded = menus.loadMemberContactDetails();
      // Read before the answer can arrive, this is what the client sees in the meantime.
      const atFirst = Global.arrMemberContactInfo;
      await loaded;
      return [atFirst, Global.arrMemberContactInfo];
    };
    Global.ModuleVersion = { CONTACTINFO: '5' };
    // The first two values are cut off, which leaves 022-1 as the only contact.
    services.answer('GetMemberContactDetails', { ResponseStatus: true, ResponseString: 'A$B$022-1' });
    expect(await contactsOf('AB1234')).toEqual([[], ['022-1']]);
    expect(await contactsOf('AB1234')).toEqual([['022-1'], ['022-1']]);
    services.answer('GetMemberContactDetails', { ResponseStatus: true, ResponseString: 'A$B$022-2' });
    // The version is still current, but the copy belongs to AB1234, so the list starts empty and
    // the server is asked.
    expect(await contactsOf('CD5678')).toEqual([[], ['022-2']]);
    // Three calls make two requests, as the second call for AB1234 was served from the device.
    expect(services.sent('GetMemberContactDetails')).toHaveLength(2);
  });
});

it('shows as many advertisements a day as configured, each with its page, once there is something to show', async () => {
  ViewGlobal.ModalDialog = new ModalDialogService();
  Object.assign(Global.dConfigMaster, {
    KOVA_ADVERTISE_TIMES: '2',
    KOVA_ADVERTISE_DELAY: '1',
    KOVA_ADVERTISE_PAGES: '1=A.html,3=C.html',
  });
  Global.User.QCToken = 'token';
  services.answer('GetAdvertiseForApps', { ResponseString: '<b>Offer</b>' });
  // Each run has its own instance, so the count of the day must outlive the instance for the third
  // run to send nothing.
  for (let run = 0; run < 3; run++) new AdvertiseService().displayAdvertise();
  // The second showing has no page in the configured list and falls back to Ad1.html. C.html
  // belongs to a third, which the limit of two rules out.
  expect(services.sent('GetAdvertiseForApps')).toEqual(['A.html', 'Ad1.html']);
  await eventually(() => expect(openDialogs.some((dialog) => dialog.visible)).toBe(true));
});
