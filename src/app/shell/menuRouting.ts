import {
  C_S_LINK_EXTERNAL,
  C_S_LINK_IFRAME,
  C_S_LINK_INAPP,
  C_S_STATE_NAME_MARKET_MAIN,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { type AppMenuRecord, menus } from '@/core/services/menuItemService';
import { type ShortcutEntry, ViewGlobal } from '@/core/ViewGlobal';
import { openLink } from './openLink';
import { OpenBOT, OpenHarnVas, openKovaLiteBackoffice, openOtherApp } from './partnerPages';

/** Asks to log in or register first. */
export function ShowPopUp(): void {
  Global.Popup.showConfirmAction();
}

const isLoggedIn = () => ViewGlobal.RootScope.IsLoggedIn;

/** Runs `open`, unless the entry is for clients only and nobody is logged in. */
function withLogin(menu: Pick<AppMenuRecord, 'nAppMode'>, open: () => void): void {
  if (menu.nAppMode === '1' && !isLoggedIn()) ShowPopUp();
  else open();
}

const links: Record<string, ((menu: AppMenuRecord) => void) | undefined> = {
  [C_S_LINK_EXTERNAL]: (menu) => openLink(menu.sTemplateURL, 'system'),
  [C_S_LINK_INAPP]: (menu) => openLink(menu.sTemplateURL, 'over the app'),
  [C_S_LINK_IFRAME]: (menu) => openLink(menu.sTemplateURL, 'frame', menu.sDisplayName),
};

/** Entries that open something other than a screen of this app. */
const actions: Record<string, ((menu: AppMenuRecord) => void) | undefined> = {
  'Main.OpenOtherApp': (menu) => void openOtherApp(menu.sDisplayName),
  'Main.HARNVas': (menu) => OpenHarnVas(menu.sDisplayName),
  'Main.HARNBOT': (menu) =>
    isLoggedIn() || ViewGlobal.RootScope.IsGuestLoggedIn ? void OpenBOT(menu.sDisplayName) : ShowPopUp(),
  'Main.KovaLiteBackOffice': (menu) => openKovaLiteBackoffice(menu.sDisplayName),
};

/** Screens that live on the market-data vendor's contents. */
const vendorScreens = ['Main.NewsEventsBand', 'Main.FIIActivity'];

export function openTopEntry(menu: AppMenuRecord): void {
  const { sMenuName, sController } = menu;
  const open = () => ViewGlobal.State.go(sMenuName);
  if (sMenuName === C_S_STATE_NAME_MARKET_MAIN) open();
  else if (actions[sMenuName]) actions[sMenuName](menu);
  else withLogin(menu, links[sController] ? () => links[sController]!(menu) : open);
}

/** Screens under a group ask for a login themselves where they need one; links can't. */
export function CheckAndShowPopup(menu: AppMenuRecord): void {
  const link = links[menu.sController];
  if (actions[menu.sMenuName]) actions[menu.sMenuName]!(menu);
  else if (vendorScreens.includes(menu.sMenuName) && Global.CMOTAllowed !== '1') ShowPopUp();
  else if (link) withLogin(menu, () => link(menu));
  else ViewGlobal.State.go(menu.sMenuName);
}

export function NavigateToMenu(entry: ShortcutEntry): void {
  if (entry.nMenuId === '-1') return;
  const menu = menus.getMenus().find((record) => record.nMenuId === entry.nMenuId);
  if (menu && (links[menu.sController] ?? actions[menu.sMenuName])) CheckAndShowPopup(menu);
  else withLogin(entry, () => ViewGlobal.State.go(entry.sMenuName));
}
