/** Fields of `Global` that the menu catalogue fills: titles, visibility and routes of single screens. */

export const menuTabs = {
  '1101': { prefix: 'TBA', title: 'To Broker Account', state: 'Main.ToBrokerAccount' },
  '1102': { prefix: 'TCA', title: 'To Client Account', state: 'Main.ToClientAccount' },
  '1103': { prefix: 'FR', title: 'Funds Report', state: 'Main.FundsReport' },
  '1104': { prefix: 'FAW', title: 'Fund Allocation/Withdrawal', state: 'Main.FundAllocationWithdrawal' },
  '1105': { prefix: 'PS', title: 'Priority Settings', state: 'Main.PrioritySettings' },
  '1106': {
    prefix: 'FWC',
    title: 'Funds Withdrawal Cancellation',
    state: 'Main.FundWithdrawalCancellation',
  },
  '1107': { prefix: 'LR', title: 'Ledger Report', state: 'Main.LedgerReport' },
  '1108': { prefix: 'HV', title: 'Holding View', state: undefined },
  '1109': { prefix: 'TR', title: 'Transaction Report', state: undefined },
} as const;

/**
 * An entry names one whole field here, while an entry of `menuTabs` gives a prefix from which
 * three field names are built. `as const` keeps those names as literal types; without it
 * `TitleField` would widen to string and the types below would accept any field name.
 */
export const screenTitles = {
  '1701': { field: 'PLDisplayName', title: 'P&L Summary' },
  '1702': { field: 'LSDisplayName', title: 'Ledger Statment' },
  '1703': { field: 'HSDisplayName', title: 'Holding Statment' },
  '1704': { field: 'FIDisplayName', title: 'Financial Information' },
  '1705': { field: 'TDDisplayName', title: 'Trade Details' },
  '1706': { field: 'FSDisplayName', title: 'Financial Statement' },
  '1707': { field: 'NPDisplayName', title: 'Net Position Report' },
  '1708': { field: 'TRDisplayName', title: 'Term Report' },
  '1709': { field: 'IMRDisplayName', title: 'Initial Margin Report' },
  '1710': { field: 'UserProfileDisplayName', title: 'My Profile' },
  '1711': { field: 'RLSDisplayName', title: 'Ledger Statement' },
  '1712': { field: 'RHSDisplayName', title: 'Holding Statement' },
  '1713': { field: 'RPLDisplayName', title: 'P&L Statement' },
  '1714': { field: 'RNPDisplayName', title: 'NetPosition Statement' },
  '1715': { field: 'SLFDDisplayName', title: 'Last 5 Days Trade' },
  '1716': { field: 'SLDisplayName', title: 'Ledger' },
  '1717': { field: 'SHDisplayName', title: 'Holding' },
  '1070': { field: 'SLSNDisplayName', title: 'News' },
  '7001': { field: 'SysOrderEntry', title: 'Systematic Order Entry' },
  '7002': { field: 'SysOrderBook', title: 'Systematic Order Book' },
} as const;

/**
 * The union 'TBA' | 'TCA' and so on, read from the table itself, so that a new tab brings its
 * fields along without a change here.
 */
type TabPrefix = (typeof menuTabs)[keyof typeof menuTabs]['prefix'];
type TitleField = (typeof screenTitles)[keyof typeof screenTitles]['field'];

/**
 * The prefix 'TBA' yields TBAStatus as a boolean, and TBAMenuName and TBAMenuStateName as texts.
 * All are optional, so code that reads one must reckon with undefined until it has been filled.
 */
export type MenuTitleFields = { [Prefix in TabPrefix as `${Prefix}Status`]?: boolean } & {
  /**
   * The `as` clause turns one prefix into two keys, which share the type string; the status stands
   * apart above because it is a boolean.
   */
  [Prefix in TabPrefix as `${Prefix}MenuName` | `${Prefix}MenuStateName`]?: string;
} & { [Field in TitleField]?: string };
