/*
 * Checks where taps on menu entries lead, what the partner, feedback and share texts contain, and
 * how versions compare. The navigation calls and the two `Device` open calls are replaced by
 * recorders that push into the shared array `opened`, while windows collect in `openDialogs`;
 * `tap` reads the last entry of one or the other. The set-up empties both and starts with nobody
 * logged in, so a test switches on just the login or configuration that it needs.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { type AppMenuRecord, menus } from '@/core/services/menuItemService';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { eventually, startWithFakeServices } from '@/testing/fakeServices';
import { SendFeedBack, ShareWithFriends } from './contacts';
import { CheckAndShowPopup, NavigateToMenu, openTopEntry } from './menuRouting';
import { OpenBOT, OpenHarnVas } from './partnerPages';
import { isOlderVersion } from './versionCheck';

let opened: string[];

beforeEach(() => {
  startWithFakeServices();
  opened = [];
  // Emptied in place, since an imported binding can't be assigned a new array.
  openDialogs.length = 0;
  const go = (name: string) => void opened.push(name);
  ViewGlobal.State = { go, reenter: () => opened.push('again'), current: { name: 'Main.MarketMain' } };
  vi.spyOn(Device, 'openBrowser').mockImplementation(
    (address, how) => void opened.push(`${how}: ${address}`),
  );
  vi.spyOn(Device, 'openAddress').mockImplementation((address) => void opened.push(address));
  Object.assign(ViewGlobal.RootScope, { IsLoggedIn: false, IsGuestLoggedIn: false });
  // With a value other than '1', `CheckAndShowPopup` keeps the vendor screens closed, which the
  // FIIActivity row relies on.
  Global.CMOTAllowed = '0';
});

const menu = (fields: Partial<AppMenuRecord>) =>
  ({ sMenuName: 'Main.X', sController: 'XCtrl', nAppMode: '0', nMenuId: '5', ...fields }) as AppMenuRecord;
const link = (kind: string, nAppMode = '0', sTemplateURL = 'https://page.example') =>
  menu({ sController: `LINKS.${kind}`, sDisplayName: 'Page', sTemplateURL, nAppMode });

/** Where a tap leads, or the title of the window that it opens instead. */
function tap(run: () => void): string | undefined {
  // A recorded page wins over a window, so a leftover page would hide the window of this tap.
  // Undefined means that nothing opened.
  run();
  return opened.at(-1) ?? openDialogs.at(-1)?.title;
}

/**
 * The title of the window that `ShowPopUp` opens.
 */
const loginFirst = 'Sorry';

describe('a tap on an entry', () => {
  // Nobody is logged in here. In the second row mode '1' stops the top entry and the shortcut in
  // `withLogin`, but a plain screen under a group goes straight to `State.go`. MarketMain skips
  // the login at the top only, and FIIActivity is held back under a group only, where
  // `CMOTAllowed` is looked at. The ftp address is no web page, so all three paths end in the
  // alert titled 'Kova'.
  it.each([
    // the entry, at the top of the side menu, under a group, as a shortcut
    [menu({}), 'Main.X', 'Main.X', 'Main.X'],
    [menu({ nAppMode: '1' }), loginFirst, 'Main.X', loginFirst],
    [menu({ sMenuName: 'Main.MarketMain', nAppMode: '1' }), 'Main.MarketMain', 'Main.MarketMain', loginFirst],
    [menu({ sMenuName: 'Main.FIIActivity' }), 'Main.FIIActivity', loginFirst, 'Main.FIIActivity'],
    [link('EXTERNAL'), ...Array<string>(3).fill('system: https://page.example')],
    [link('EXTERNAL', '0', 'ftp://page.example'), ...Array<string>(3).fill('Kova')],
    [link('INAPP'), ...Array<string>(3).fill('over the app: https://page.example')],
    [link('INAPP', '1'), loginFirst, loginFirst, loginFirst],
    [link('IFRAME'), ...Array<string>(3).fill('Main.IFrameLinks')],
  ])('%j', (entry, top, inGroup, shortcut) => {
    // `NavigateToMenu` finds the record by its id; without one, a link would be taken for a screen
    // and its `sMenuName` opened.
    vi.spyOn(menus, 'getMenus').mockReturnValue([entry]);
    const paths = [
      () => openTopEntry(entry),
      () => CheckAndShowPopup(entry),
      () => NavigateToMenu({ ...entry, icon: '', sequence: '' }),
    ];
    const found = paths.map((run) => {
      // Without this, the page of one path would be read as the result of the next.
      opened.length = openDialogs.length = 0;
      return tap(run);
    });
    expect(found).toEqual([top, inGroup, shortcut]);
  });

  it('shows another page in the frame that is open', () => {
    // As the frame is already the current state, `openInFrame` re-enters it instead of calling
    // `go`.
    ViewGlobal.State = { ...ViewGlobal.State, current: { name: 'Main.IFrameLinks' } };
    ViewGlobal.LastVisitedMenu = ['Main.Links', 'Main.IFrameLinks'];
    expect(tap(() => CheckAndShowPopup(link('IFRAME')))).toBe('again');
    expect([Global.IframeUrl, Global.IframeTitle]).toEqual(['https://page.example', 'Page']);
    // The frame's own name is filtered out before the re-entry; the page before it stays.
    expect(ViewGlobal.LastVisitedMenu).toEqual(['Main.Links']);
  });

  it('opens the bot for guests too, and nothing for a shortcut that is only a place', async () => {
    const bot = menu({ sMenuName: 'Main.HARNBOT' });
    ViewGlobal.RootScope.IsGuestLoggedIn = true;
    // The broker has no bot.
    expect(tap(() => CheckAndShowPopup(bot))).toBe('Kova');
    ViewGlobal.RootScope.IsGuestLoggedIn = false;
    openDialogs.length = 0;
    Global.dConfigMaster.HARN_BOT_URL = 'https://bot.example?';
    // The address is configured by now, yet the login window comes up, because the action checks
    // for a client or guest before it calls `OpenBOT`.
    expect(tap(() => openTopEntry(bot))).toBe(loginFirst);
    ViewGlobal.RootScope.IsGuestLoggedIn = true;
    openTopEntry(bot);
    // `OpenBOT` awaits the token before it opens anything, so the address isn't there yet right
    // after the tap.
    await eventually(() => expect(opened.at(-1)).toContain('https://bot.example?userid='));
    opened.length = openDialogs.length = 0;
    // The id '-1' returns before the lookup, so neither array gets an entry.
    expect(tap(() => NavigateToMenu({ ...menu({ nMenuId: '-1' }), icon: '', sequence: '' }))).toBeUndefined();
  });
});

describe('an address made of what others say', () => {
  it('takes nothing from a client that could change it', async () => {
    Object.assign(Global.dConfigMaster, {
      HARN_BOT_URL: 'https://bot.example?',
      VAS_TOKEN: 't',
      VAS_ORGID: 'o',
    });
    Object.assign(Global.dConfigMaster, { VAS_API_URL: 'https://vas.example' });
    // Put in unencoded, this id would end at `a` and bring a `token` parameter of its own; the
    // email would be cut at its `&` likewise.
    Object.assign(Global.User, { UserId: 'a&token=b', email: 'a&b@c.example' });
    // Makes `OpenHarnVas` take the email of `Global.User` and not `Global.guestemail`.
    ViewGlobal.RootScope.IsLoggedIn = true;
    await OpenBOT('Assistant');
    await OpenHarnVas('Services');
    // Without the recorder's prefix the rest parses as a URL. `searchParams` decodes the values,
    // so an exact match shows that each stayed within its own parameter.
    const [bot, services] = opened.map(
      (address) => new URL(address.replace('over the app: ', '')).searchParams,
    );
    expect(bot!.get('userid')).toBe('a&token=b');
    expect(services!.get('email')).toBe('a&b@c.example');
  });

  it('names the app and the device in a feedback mail', () => {
    Object.assign(Global.dConfigMaster, { EMBR_FEEDBACK_MAIL: 'us@x.example', KOVA_PRODUCT_NAME: 'Quillon' });
    Object.assign(ViewGlobal, {
      ApplicationVersion: '1.0.5',
      DeviceModel: 'One & two',
      GuestUserId: 'meera',
    });
    SendFeedBack();
    const [address, subject] = decodeURIComponent(opened[0]!).split('?subject=');
    expect(address).toBe('mailto:us@x.example');
    expect(subject).toMatch(
      /^Feedback on < Quillon > App : IOS : 1\.0\.5 Device : : One & two : .*User:Guest: meera$/,
    );
  });

  it('offers both stores to friends, or the one that there is', async () => {
    const share = vi.spyOn(Device, 'share').mockResolvedValue('shared');
    ViewGlobal.ApplicationPackageName = 'app.quillon';
    ShareWithFriends();
    Global.dConfigMaster.KOVA_IOS_APP_SHARELINK = 'id1';
    ShareWithFriends();
    // The second argument of `share` is the text. The first call came before the iOS id was
    // configured, the second after it.
    const [android, both] = share.mock.calls.map(([, text]) => text);
    expect(android).toMatch(/id=app\.quillon&utm_source=android $/);
    expect(both).toMatch(/android Apple App Store : itms-apps:.*\/in\/app\/id1$/);
  });
});

// The first part that differs decides: 1.2.10 is older than 1.3 because 2 is below 3, whatever
// follows. A missing part counts as zero, so 1.2 and 1.2.0 are equal. An empty installed version
// or an announced 'soon' gives false.
it.each([
  ['1.0.5', '1.0.6', true],
  ['1.0.5', '1.0.5', false],
  ['1.2.10', '1.3', true],
  ['1.3', '1.2.10', false],
  ['1.2', '1.2.0', false],
  ['', '1.3', false],
  ['1.2', 'soon', false],
])('version %s is older than %s: %s', (installed, announced, older) => {
  expect(isOlderVersion(installed, announced)).toBe(older);
});
