/** A screen that the app's menu catalogue names. */
export interface Entry {
  /**
   * Digits kept as a string. No two entries in this file share an id, and the order within a group
   * does not follow it: 1070 stands between 1200 and 1201.
   */
  id: string;
  /**
   * Titles repeat, so they can not tell entries apart: 'Ledger' belongs to both 1702 and 1720, and
   * 'Log in' to both 1001 and 1023.
   */
  title: string;
  /**
   * The route, with the `Main.` that entry() puts before it. It need not match the template: 1201
   * has the route Main.NewsEventsBand and the template NewsEvents.
   */
  screen: string;
  /**
   * Has no file extension, but may have a folder in front, as in 'DPGateway/DP'. Two screens may
   * share a template: 1001 and 1023 both use 'Login'.
   */
  template: string;
  /**
   * One controller may serve several screens: GuestLoginCtrl stands behind 1302, 1508, 1509 and
   * 1510. The names follow no single pattern (CtrlNotification, Aboutctrl), so copy them letter by
   * letter.
   */
  controller: string;
  /** The app has the screen. Menus show no other. */
  built?: boolean;
  /**
   * The name of an icon. Entries in a group without a title each bring one, because no icon of the
   * group stands above them.
   */
  icon?: string;
  /**
   * Undefined where it is not given, so test whether it is true, not whether it differs from
   * false. report() sets it for each report.
   */
  forClients?: boolean;
  /**
   * Set for the market screen, 1200, alone in this file.
   */
  cached?: boolean;
}

/**
 * An item of a group that stands for a page, not for a screen of the app, and so has neither route
 * nor template. Links take their ids from the same numbers as groups and entries: 1311 to 1313
 * follow the group 1310.
 */
interface Link {
  id: string;
  title: string;
  /**
   * A closed set, unlike the free string of an Entry, so a misspelt value does not compile.
   */
  controller: 'LINKS.EXTERNAL' | 'LINKS.INAPP' | 'LINKS.IFRAME';
  /** A page of the practice broker. */
  page: string;
}

/** A group of the side menu; one without a title stands for its entries alone. */
interface Group {
  /**
   * Shares its numbers with the entries but is no prefix of theirs: the entries 1011 and 1012
   * stand in the group 1010, yet 1200 stands in 1002.
   */
  id: string;
  title?: string;
  /**
   * Goes with the title: in this file each group that has a title has an icon too.
   */
  icon?: string;
  /**
   * In the order of the menu, so do not sort them by id: 1304 stands after 1307 on purpose of that
   * order. Screens that are not built are listed as well, so a group such as Transfers has entries
   * here and none to show in a menu.
   */
  entries: Entry[];
  /**
   * Undefined for each group but 'Help and information', so code that goes through the groups has
   * to allow for that.
   */
  links?: Link[];
}

/**
 * Picked from Entry, so that a change to the type of one of these fields reaches entry() by
 * itself. A new optional field has to be named here as well before entry() accepts it.
 */
type Flags = Pick<Entry, 'built' | 'icon' | 'forClients' | 'cached'>;

/**
 * Makes one record of the catalogue. The first five arguments are all strings, so the compiler
 * does not notice when two are swapped: keep to id, title, route, template, controller. Without
 * flags the entry has no `built`, which keeps it out of the menus. For example, entry('1070',
 * 'Live news', 'News', 'News', 'NewsCtrl') gives the screen 'Main.News', the template 'News' and
 * no flags at all.
 */
function entry(
  id: string,
  title: string,
  screen: string,
  template: string,
  controller: string,
  flags: Flags = {},
): Entry {
  // Only flags that were given become fields; one that was left out makes no key. Spread last,
  // they would win over the names before them, but Flags has none of those fields.
  return { id, title, screen: `Main.${screen}`, template, controller, ...flags };
}

/**
 * Derives three names from one page name. 'LedgerStatment' becomes the route Main.LedgerStatment,
 * the template BackOffice/LedgerStatment and the controller LedgerStatmentCtrl, so its spelling
 * has to fit all three. Pass the last argument where the controller is called otherwise, as
 * ProfitLossReport does with ProfitLossCtrl. There is no argument for flags: each report is for
 * clients, and none can be marked as built through here.
 */
const report = (id: string, title: string, page: string, controller = `${page}Ctrl`) =>
  entry(id, title, page, `BackOffice/${page}`, controller, { forClients: true });

/** The side menu, from top to bottom. */
export const groups: Group[] = [
  {
    id: '1002',
    title: 'Market',
    icon: 'market',
    entries: [
      entry('1200', 'Market', 'MarketMain', 'MarketMain', 'MarketMainCtrl', {
        built: true,
        icon: 'market',
        cached: true,
      }),
      entry('1070', 'Live news', 'News', 'News', 'NewsCtrl'),
      entry('1201', 'News and events', 'NewsEventsBand', 'NewsEvents', 'NewsEventsCtrl'),
      entry('1202', 'Bulk and block deals', 'BulkBlockDeals', 'BulkBlockDeals', 'BulkBlockDealsCtrl'),
      entry('1203', 'Institutional activity', 'FIIActivity', 'FIIActivity', 'FIIActivityCtrl'),
      entry('1204', 'IPO watch', 'IPOWatch', 'IPOWatch', 'CMOTIPOWatchCtrl'),
      entry('1205', 'FPO watch', 'FPOWatch', 'FPOWatch', 'CMOTFPOWatchCtrl'),
      entry('1206', 'Mutual funds', 'MFWatch', 'MFWatch', 'MFWatchCtrl'),
    ],
  },
  {
    id: '1003',
    title: 'Indices',
    icon: 'market',
    entries: [
      entry('1503', 'Indices', 'Index', 'Index', 'IndexCtrl'),
      entry('1018', 'Market status', 'MarketStatus', 'MarketStatus', 'MarketStatusCtrl'),
    ],
  },
  {
    id: '1010',
    title: 'Orders',
    icon: 'orders',
    entries: [
      entry('1011', 'Orders', 'MOrderBook', 'OrderBook', 'OrderBookCtrl', {
        built: true,
        icon: 'orders',
        forClients: true,
      }),
      entry('1012', 'Trades', 'TradeBook', 'TradeBook', 'TradeBookCtrl', {
        built: true,
        icon: 'trades',
        forClients: true,
      }),
      entry('1600', 'Good-till-date orders', 'GTDOrderBook', 'GTDOrderBook', 'GTDOrderBookCtrl', {
        built: true,
        forClients: true,
      }),
      entry('1022', 'Multi-leg orders', 'MultiLegOB', 'MultiLegOB', 'MultiLegOBCtrl', {
        built: true,
        forClients: true,
      }),
    ],
  },
  {
    id: '',
    entries: [
      entry('1014', 'Positions', 'NetPosition', 'NetPosition', 'NetPositionCtrl', {
        built: true,
        icon: 'positions',
        forClients: true,
      }),
      entry('1015', 'Holdings', 'StockView', 'StockView', 'RptSVCtrl', {
        icon: 'holdings',
        forClients: true,
      }),
      entry('1016', 'Funds', 'FundsView', 'FundsView', 'RptFVCtrl', {
        icon: 'funds',
        forClients: true,
      }),
    ],
  },
  {
    id: '1050',
    title: 'Transfers',
    icon: 'transfer',
    entries: [
      entry('1051', 'Transfer funds', 'TransferFunds', 'TransferFunds', 'TFCtrl', { forClients: true }),
      entry('1052', 'Depository', 'DPGateway', 'DPGateway/DP', 'DPCtrl', { forClients: true }),
    ],
  },
  {
    id: '7000',
    title: 'Systematic plans',
    icon: 'plans',
    entries: [
      entry('7001', 'New plan', 'SystematicOrderEntry', 'SysOrderEntry', 'SysOrderEntryCtrl', {
        forClients: true,
      }),
      entry('7002', 'My plans', 'SystematicOrderBook', 'SysOrderBook', 'SysOrderBookCtrl', {
        forClients: true,
      }),
    ],
  },
  {
    id: '1090',
    title: 'Tools',
    icon: 'tools',
    entries: [
      entry('1009', 'Scanners', 'Scanner', 'Scanner', 'ScannerCtrl'),
      entry('1091', 'Fair value', 'FairValueCal', 'FairValueCal', 'FairValueCalCtrl'),
      entry('1092', 'Option value', 'OptionValueCal', 'OptionValueCal', 'OptionValueCalCtrl'),
      entry('1093', 'Span margin', 'SpanMarginCalc', 'SpanMarginCalc', 'SpanMarginCalcCtrl'),
    ],
  },
  {
    id: '1700',
    title: 'Reports',
    icon: 'reports',
    entries: [
      report('1701', 'Profit and loss', 'ProfitLossReport', 'ProfitLossCtrl'),
      report('1702', 'Ledger', 'LedgerStatment'),
      report('1703', 'Holding statement', 'HoldingStatment'),
      report('1704', 'Financial information', 'FinancialInformation'),
      report('1705', 'Trade details', 'TradeDetails'),
      report('1706', 'Financial statement', 'WJFinantialStatement'),
      report('1707', 'Net position', 'WJNetPosition'),
      report('1708', 'Term report', 'WJShortLongTermReport'),
      report('1709', 'Initial margin', 'WJInitialMargin'),
      report('1710', 'My profile', 'OSKAUserProfile'),
      report('1711', 'Ledger statement', 'TorvaneLedgerStatment'),
      report('1712', 'Holdings on a date', 'TorvaneHoldingStatement'),
      report('1713', 'Profit and loss statement', 'TorvaneProfitLoss'),
      report('1714', 'Net position statement', 'TorvaneNetPosition'),
      report('1715', 'Last five days', 'QUORLEYLastFiveDays'),
      report('1716', 'Ledger entries', 'QUORLEYLedger'),
      report('1717', 'Holdings', 'QUORLEYHolding'),
      report('1718', 'Balance', 'KivrenBalanceReport', 'KivrenBalanceCtrl'),
      report('1720', 'Ledger', 'KivrenLedger'),
      report('1721', 'Open position', 'KivrenOpenPosition'),
      report('1722', 'Demat holding', 'KivrenDemat'),
      report('1723', 'Net position', 'TreskoBONetPosition'),
      report('1725', 'Profit and loss', 'TreskoBOProfitLoss', 'TreskoBOProfitAndLossCtrl'),
      entry('1017', 'Back office', 'SSOLinks', 'LinkSSO', 'SSOCtrl', { built: true, forClients: true }),
    ],
  },
  {
    id: '1019',
    title: 'Alerts and messages',
    icon: 'alerts',
    entries: [
      entry('1020', 'Alerts', 'Alerts', 'AlertViewer', 'AlertLogCtrl', { forClients: true }),
      entry('1301', 'Notifications', 'Notification', 'Notification', 'CtrlNotification'),
      entry('1013', 'Messages', 'Messages', 'Messages', 'MessagesCtrl', { forClients: true }),
    ],
  },
  {
    id: '',
    entries: [
      entry('1300', 'Preferences', 'Preferences', 'Preferences', 'PreferencesCtrl', { icon: 'settings' }),
      entry('1320', 'Assistant', 'HARNBOT', '', '', { built: true, icon: 'chat' }),
    ],
  },
  {
    id: '1310',
    title: 'Help and information',
    icon: 'help',
    entries: [
      entry('1303', 'Links', 'Links', 'LinkOthers', 'OtherlinksCtrl', { built: true }),
      entry('1305', 'Branches', 'BranchLocator', 'BranchLocator', 'BranchLocCtrl'),
      entry('1307', 'Memberships', 'MembershipDetails', 'MembershipDetails', 'MembershipDetailsCtrl', {
        built: true,
      }),
      entry('1304', 'About us', 'AboutUs', 'AboutUs', 'Aboutctrl', { built: true }),
      entry('1306', 'Quick tour', 'QuickTour', 'WalkThrough', 'WalkThroughCtrl', { built: true }),
    ],
    links: [
      { id: '1311', title: 'Charges', controller: 'LINKS.IFRAME', page: 'charges.html' },
      { id: '1312', title: 'Market holidays', controller: 'LINKS.INAPP', page: 'holidays.html' },
      { id: '1313', title: 'Our website', controller: 'LINKS.EXTERNAL', page: 'website.html' },
    ],
  },
];

/** Screens that others lead to. */
export const unlisted: Entry[] = [
  entry('1001', 'Log in', 'Login', 'Login', 'LoginCtrl', { built: true }),
  // Until the app has its quick login, clients come back by their password.
  entry('1023', 'Log in', 'MPINLogin', 'Login', 'LoginCtrl'),
  entry('1024', 'MPIN Registration', 'MPINRegistration', 'MPIN/MPINRegistration', 'MPINRegistrationCtrl'),
  entry('1025', 'MPIN Reset', 'MPINReset', 'MPIN/MPINChangeReset', 'MPINChangeResetCtrl'),
  entry('1512', 'Forgot password', 'ForgotPassword', 'ForgotPassword', 'ForgetPasswordCtrl'),
  entry('1507', 'Welcome', 'Initial', 'Initial', 'InitialCtrl', { built: true }),
  entry('1302', 'Guest Login', 'GuestLogin', 'GuestLogin', 'GuestLoginCtrl', { built: true }),
  entry('1509', 'Guest Sign-Up', 'GuestSignUp', 'GuestSignUp', 'GuestLoginCtrl', { built: true }),
  entry('1508', 'Open Trading Account', 'CreateAccount', 'CreateAccount', 'GuestLoginCtrl', { built: true }),
  entry('1510', 'Guest Forgot password', 'GuestForgotPassword', 'GuestForgotPassword', 'GuestLoginCtrl', {
    built: true,
  }),
  entry('1500', 'Order', 'OrderEntry', 'OrderEntry', 'OrderEntryCtrl', { built: true }),
  entry('1506', 'Order sent', 'OrderResult', 'OrderResult', 'OrderResultCtrl', { built: true }),
  entry('1501', 'Quote', 'QuoteDetails', 'QuoteDetails', 'QuoteDetailsCtrl'),
  entry('1502', 'Search', 'SymbolLookUp', 'SymbolLookUp', 'LookUpCtrl', { built: true }),
  entry('1504', 'Chart', 'Chart', 'Chart', 'ChartCtrl'),
  entry('1021', 'Multi-leg order', 'MultiLegOE', 'MultiLegOE', 'MultiLegOECtrl'),
  entry('1026', 'Order sent', 'MultiLegOrderResult', 'MultiLegOrderResult', 'MultiLegOrderResultCtrl'),
  entry('1601', 'Order summary', 'GTDSummary', 'GTDSummary', 'GTDSummaryCtrl'),
  entry('1511', 'No connection', 'Network', 'NetworkError', 'Networkctrl'),
];
