import {
  C_S_MENU_MARKET,
  C_S_STATE_NAME_LOGIN,
  C_S_TAG_DEVICE_TYPE,
  C_V_TAG_GROUPID,
  C_V_TAG_SESSIONID,
  C_V_TAG_USERCODE,
  C_V_TAG_USERID,
} from '../constants';
import { isCopyCurrent, keepCopy } from '../deviceCopies';
import { type Dictionary, dictionary, Global } from '../Global';
import { GetMarketMenus } from '../menuFilters';
import { menuTabs, screenTitles } from '../menuTitles';
import { type Field, tagValues } from '../records';
import { request, startUpRequest } from '../request';
import { ViewGlobal } from '../ViewGlobal';

const fields = [
  'sMenuName',
  'sDisplayName',
  'nParentId',
  'cDisplay',
  'sImgSource',
  'sMenuURL',
  'sTemplateURL',
  'sController',
  'nAbstract',
  'nCacheView',
  'bHasChild',
  'nMenuId',
  'nAppMode',
  'nSequence',
] as const;

/** A screen or a link, as the server's catalogue describes it. */
export type AppMenuRecord = Record<(typeof fields)[number], string>;

/** Whose contacts the device keeps. */
const contactsOwner = 'CONTACTINFOUSER';

const transferFunds = '1050';
const paymentGateway = '1051';
const depositoryGateway = '1052';

/** On these screens the shortcut footer leaves out what the client is looking at. */
const ownEntryLeftOut = [
  'Main.MOrderBook',
  'Main.TradeBook',
  'Main.NetPosition',
  'Main.StockView',
  'Main.FundsView',
  'Main.MarketMain',
];
const otherEntryLeftOut: Dictionary = {
  'Main.Dashboard': 'Main.MarketMain',
  'Main.OrderResult': 'Main.MOrderBook',
};
const paymentScreens = [
  'Main.ToBrokerAccount',
  'Main.TransferFunds',
  'Main.ToClientAccount',
  'Main.FundsReport',
  'Main.FundAllocationWithdrawal',
  'Main.PrioritySettings',
  'Main.LedgerReport',
  'Main.FundWithdrawalCancellation',
];

/** The server's menu catalogue: every screen, entry of the side menu and shortcut comes from it. */
export class menuItemService {
  private menus: AppMenuRecord[] = [];

  /** Rejects when there is neither a current copy on the device nor an answer of the server. */
  async loadMenus(): Promise<void> {
    const { LocalStorage } = ViewGlobal;
    const kept = LocalStorage.getObject<AppMenuRecord[]>('MENUINFO', []);
    if (isCopyCurrent('MENUINFO') && Array.isArray(kept) && hasLogin(kept)) return this.use(kept);
    this.use(await fetchCatalogue());
    keepCopy('MENUINFO', this.menus);
    LocalStorage.setObject('MENUDISPLAYNAMES', Global.objMenuDisplayNames);
  }

  getMenus(): AppMenuRecord[] {
    return this.menus;
  }

  /** Trims the footer for the screen on show. Returns the name of the shortcut that leads to that screen. */
  getFooterMenus(): string | undefined {
    const scope = ViewGlobal.RootScope;
    const current = scope.currState;
    const payments = paymentScreens.includes(current);
    const leftOut = payments || ownEntryLeftOut.includes(current) ? current : otherEntryLeftOut[current];
    if (!leftOut) return undefined;
    scope.FixedMenuList = scope.FixedMenuList.filter(
      (entry) => entry.sMenuName !== leftOut && !(payments && entry.parent === paymentGateway),
    );
    return leftOut;
  }

  /**
   * The client's contacts at the broker, his own manager among them: asked for at a login when there are new ones,
   * or when those on the device are another client's.
   */
  async loadMemberContactDetails(): Promise<void> {
    const { QCToken, UserId, GroupId } = Global.User;
    const { LocalStorage } = ViewGlobal;
    const areOwn = !QCToken || LocalStorage.get(contactsOwner) === UserId;
    Global.arrMemberContactInfo = areOwn ? LocalStorage.getObject<string[]>('OBJCONTACTINFO', []) : [];
    if (!QCToken || (areOwn && isCopyCurrent('CONTACTINFO'))) return;
    const fields: Field[] = [
      [C_V_TAG_USERID, UserId],
      [C_V_TAG_GROUPID, GroupId],
      [C_V_TAG_SESSIONID, QCToken],
    ];
    const answer = await request('main', 'GetMemberContactDetails', fields, { withoutToken: true });
    if (!answer?.reply?.ResponseStatus || !answer.reply.ResponseString) return;
    Global.arrMemberContactInfo = answer.reply.ResponseString.split('$').slice(2);
    keepCopy('CONTACTINFO', Global.arrMemberContactInfo, 'OBJCONTACTINFO');
    LocalStorage.set(contactsOwner, UserId);
  }

  private use(menus: AppMenuRecord[]): void {
    hideEmptyTransferFunds(menus);
    this.menus = menus;
    Global.MarketMenuList = GetMarketMenus(C_S_MENU_MARKET, menus);
    Global.objMenuDisplayNames = dictionary();
    for (const menu of menus) Global.objMenuDisplayNames[menu.nMenuId] = menu.sDisplayName;
    setTitles(menus);
  }
}

/** The catalogue of the run: start-up loads it, the shell draws its menus from it. */
export const menus = new menuItemService();

const hasLogin = (menus: AppMenuRecord[]) => menus.some((menu) => menu.sMenuName === C_S_STATE_NAME_LOGIN);

async function fetchCatalogue(): Promise<AppMenuRecord[]> {
  const user = Global.User;
  const text = tagValues([
    [C_V_TAG_USERID, user.UserId],
    [C_V_TAG_GROUPID, user.GroupId],
    [C_V_TAG_SESSIONID, user.QCToken],
    [C_V_TAG_USERCODE, user.UserCode],
    [C_S_TAG_DEVICE_TYPE, 1],
  ]);
  const reply = await startUpRequest('GetAppsMenu', `${text}|`);
  if (!reply.ResponseStatus) throw new Error(reply.ResponseString || 'The server gave no menu.');
  const records = (reply.ResponseString ?? '').split('|').filter((record) => record.trim() !== '');
  const menus = records.map((record) => {
    const values = record.split('$');
    return Object.fromEntries(fields.map((field, index) => [field, values[index] ?? ''])) as AppMenuRecord;
  });
  // Kept on the device, a catalogue that leads nowhere would end every later start too.
  if (!hasLogin(menus)) throw new Error("The server's menu has no login screen.");
  return menus;
}

/** The parent of both gateways has nothing to offer when neither is shown. */
function hideEmptyTransferFunds(menus: AppMenuRecord[]): void {
  const find = (id: string) => menus.find((menu) => menu.nMenuId === id);
  const parent = find(transferFunds);
  const gateways = [find(paymentGateway), find(depositoryGateway)];
  if (parent && gateways.every((gateway) => gateway?.cDisplay === 'N')) parent.cDisplay = 'N';
}

function setTitles(menus: AppMenuRecord[]): void {
  const byId = new Map(menus.map((menu) => [menu.nMenuId, menu]));
  for (const [id, tab] of Object.entries(menuTabs)) {
    const menu = byId.get(id);
    Global[`${tab.prefix}Status`] = menu ? menu.cDisplay === 'Y' : true;
    Global[`${tab.prefix}MenuName`] = menu?.sDisplayName ?? tab.title;
    if (tab.state) Global[`${tab.prefix}MenuStateName`] = menu?.sMenuName ?? tab.state;
  }
  for (const [id, screen] of Object.entries(screenTitles)) {
    const menu = byId.get(id);
    if (menu) Global[screen.field] = menu.sDisplayName || screen.title;
  }
}
