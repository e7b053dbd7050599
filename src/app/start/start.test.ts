/*
 * Runs the start's functions against fake services and checks what they leave in the global
 * objects, the local storage and the list of open dialogs. These are shared between the cases, so
 * they are set up anew before each one, and a case that calls a function repeatedly relies on what
 * the earlier call left behind.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { startWithFakeServices } from '@/testing/fakeServices';
import { applyConfiguration } from './applyConfiguration';
import { fn_ParseTabMenus } from './fn_ParseTabMenus';
import { OnBackButton } from './OnBackButton';
import { calculateDimensions, classifyDevice, OnStateChangeSuccess } from './rootValues';

beforeEach(() => {
  startWithFakeServices();
  // Emptied in place, since the array is the one that the dialogs module fills; a dialog left over
  // would pass for the question about leaving.
  openDialogs.length = 0;
});

describe('the back key', () => {
  // The third column is either an outcome or, in the last row, the name of the screen that the key
  // opens.
  it.each([
    // the screen on show, the one before it, what happens
    ['Main.MPINLogin', 'Main.MarketMain', 'asks to leave'],
    ['Main.MPINReset', undefined, 'asks to leave'],
    ['Main.MarketMain', undefined, 'asks to leave'],
    ['Main.MarketMain', 'Main.Login', 'goes back'],
    ['Main.QuoteDetails', 'Main.MarketMain', 'goes back'],
    ['Main.Login', undefined, 'Main.MarketMain'],
  ])('on %s after %s', (name, previous, expected) => {
    // Stays empty when neither navigation function is called; only then may a dialog be the
    // outcome.
    let done = '';
    const nothing = () => undefined;
    ViewGlobal.State = { go: (screen) => (done = screen), reenter: nothing, current: { name } };
    const history = { clearHistory: nothing, clearCache: nothing };
    ViewGlobal.viewHistory = { ...history, previous: () => previous, back: () => (done = 'goes back') };
    OnBackButton();
    expect(openDialogs.length > 0 ? 'asks to leave' : done).toBe(expected);
  });
});

// The shorter side may reach 720 and the longer 1300: 720 × 1300 meets both limits exactly, 721 ×
// 1000 breaks the first and 700 × 1301 the second.
it.each([
  [1280, 720, 'M'],
  [720, 1300, 'M'],
  [721, 1000, 'T'],
  [700, 1301, 'T'],
  [800, 1280, 'T'],
])('a window of %i × %i is one of %s', (width, height, kind) => {
  classifyDevice(width, height);
  expect(Global.applicationType).toBe(kind);
});

// The bounds are exclusive and the result is rounded down: 499 takes 60 percent, 299.4, and gives
// 299, while 1000 is no longer below 1000 and takes 90 percent.
it.each([
  [499, '299px'],
  [501, '340px'],
  [999, '699px'],
  [1000, '900px'],
])('of a height of %i the content gets %s', (innerHeight, share) => {
  vi.stubGlobal('window', { innerWidth: 390, innerHeight });
  calculateDimensions();
  // Restored before the expectation, so that a failing row can't leave the stub to the next ones.
  vi.unstubAllGlobals();
  expect(ViewGlobal.RootScope.dev_height).toBe(share);
});

it('the shortcuts hide where an order is written or a client logs in', () => {
  const shown = (entered: string) => {
    OnStateChangeSuccess(entered, 'Main.Login');
    return ViewGlobal.RootScope.isShortcutFooterVisible;
  };
  expect(['Main.OrderEntry', 'Main.Login', 'Main.MarketMain'].map(shown)).toEqual([false, false, true]);
});

describe('the configuration', () => {
  it('changes what it names and keeps the rest', () => {
    Global.AppMsgBoxTitle = 'Kova';
    Global.DefaultSITemplate = 'ZENTRAINT';
    // The lower-case "on" is not the constant for a switch that is on, so the ticker display is
    // expected to stay off.
    Object.assign(Global.dConfigMaster, { EMBR_MARKETMOVER_REFTIME: '', EMBR_TICKER_DISPLAY: 'on' });
    applyConfiguration();
    expect([Global.AppMsgBoxTitle, Global.DefaultSITemplate]).toEqual(['Kova', 'ZENTRAINT']);
    expect([Global.Constants.C_I_TIMER_PERIOD_IN_MILLISEC, Global.TickerDisplay]).toEqual([60_000, false]);

    Object.assign(Global.dConfigMaster, { KOVA_PRODUCT_NAME: 'Quillon', EMBR_GUEST_DEF_TEMPLATE: 'HTML5' });
    Object.assign(Global.dConfigMaster, { EMBR_MARKETMOVER_REFTIME: '30000' });
    applyConfiguration();
    expect([Global.AppMsgBoxTitle, Global.User.SITemplateId]).toEqual(['Quillon', 'HTML5']);
    expect(Global.Constants.C_I_TIMER_PERIOD_IN_MILLISEC).toBe(30_000);
    // The fallback is the period in force, so 30000 from the call before is expected and not the
    // first 60000.
    Global.dConfigMaster.EMBR_MARKETMOVER_REFTIME = 'soon';
    applyConfiguration();
    expect(Global.Constants.C_I_TIMER_PERIOD_IN_MILLISEC).toBe(30_000);
  });

  it('names the ticker of a device that has chosen none', () => {
    const { LocalStorage } = ViewGlobal;
    // A stored text is not a list, so it is replaced by the broker's ticker, in the storage too;
    // the proper list stored further down wins over the broker's.
    LocalStorage.setObject('Preferences', 'damaged');
    Global.dConfigMaster.EMBR_DEFAULT_TICKER = 'Nifty 50';
    applyConfiguration();
    expect(LocalStorage.getObject('Preferences')).toEqual([{ Name: 'Preferences', Value: 'Nifty 50' }]);
    LocalStorage.setObject('Preferences', [{ Name: 'Preferences', Value: 'SENSEX' }]);
    applyConfiguration();
    expect(Global.DefaultTickerId).toBe('SENSEX');
  });
});

// The second reply has a text and brings the one alert; the third has none and brings nothing.
// Both leave the two tabs of the first reply as they were.
it('a refused list of tabs is told, and keeps the last', () => {
  fn_ParseTabMenus({ ResponseStatus: true, ResponseString: 'News$1$0$1203$1002|Deals$1$1$1202$1002' });
  fn_ParseTabMenus({ ResponseStatus: false, ResponseString: 'Down' });
  fn_ParseTabMenus({ ResponseStatus: false });
  expect(Global.TabMenuList.map((tab) => [tab.nReportName, tab.sFreeUser])).toEqual([
    ['News', '0'],
    ['Deals', '1'],
  ]);
  expect(openDialogs.map((dialog) => dialog.text)).toEqual(['Down']);
});
