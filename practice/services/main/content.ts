/*
 * Answers with the fixed texts and lists that the app shows around its trading screens. HTML goes
 * out as it is, while lists go through `row` and `table`, which replace delimiters inside values
 * with spaces. The menus and contact details put "$" between fields, and the menus "|" between
 * records, the reverse of the default. The links depend on the broker's site, and the
 * advertisement puts the request text, encoded, into its link.
 */
import { row, table } from '../../records';
import { answered, type Handler } from '../handlers';

export const GetAboutUsDetailsApps: Handler = () => ({
  ResponseStatus: true,
  ResponseString: `
    <h2>A broker to practise with</h2>
    <p>Prices move, orders are matched and money changes hands here, all of it on this one machine.</p>
    <p>Nothing reaches an exchange, so nothing can be lost.</p>`,
});

/**
 * The file name is appended directly, so the address of the site has to end in a slash. A "#" in
 * an address would become a space on its way through `table`, so these links cannot point to a
 * place within a page.
 */
export const GetExchangeLinksForApp: Handler = ({ broker }) =>
  answered(
    table([
      ['Charges', `${broker.site('pages')}charges.html`],
      ['Market holidays', `${broker.site('pages')}holidays.html`],
    ]),
  );

/**
 * The codes are strings because a number would lose its leading zero, as in '07730'.
 */
export const GetBrokerInformationDetailsApps: Handler = () =>
  answered(
    table([
      ['1', 'NSE', '07730', 'INZ000000730'],
      ['2', 'BSE', '0103', 'INZ000000730'],
      ['3', 'MCX', '55200', 'INZ000000731'],
    ]),
  );

/** What guests and everyone see of a company in its quote. */
const companyTabs = [
  ['Company Overview', '1', '1', '1521', '1501'],
  ['Share holding pattern', '1', '1', '1522', '1501'],
  ['Results', '1', '0', '1523', '1501'],
  ['Balance Sheet', '1', '0', '1524', '1501'],
  ['Profit & loss', '1', '0', '1525', '1501'],
  ['put call ratio', '1', '0', '1526', '1501'],
  ['Financial Ratio', '1', '0', '1527', '1501'],
  ['Mutual funds holdings for scrip', '0', '0', '1528', '1501'],
];

/** Tabs of the market-data vendor's screens: name, for guests, for everyone, own menu id, the screen's. */
export const GetCMOTMenus: Handler = ({ broker }) =>
  answered(
    table(
      [
        ['Global Indices', '1', '1', '1301', '1200'],
        ['Premium Discount', '1', '0', '1302', '1200'],
        ['Live news', '1', '1', '1070', '1002'],
        ['Bulk and block deals', '1', '0', '1202', '1002'],
        ['Institutional activity', '0', '0', '1203', '1002'],
        ['Announcements', '1', '1', '1211', '1201'],
        ['Sector News', '1', '1', '1213', '1201'],
        ['Forth Coming Results', '1', '0', '1214', '1201'],
        ['Corporate Actions', '1', '0', '1215', '1201'],
        ['Board Meetings', '1', '0', '1212', '1201'],
        ['Book Closure', '0', '0', '1216', '1201'],
        ...(broker.isUntidy ? companyTabs : []),
      ],
      '|',
      '$',
    ),
  );

/** Two fields that the app skips, then relationship manager, branch manager, trading desk and support. */
export const GetMemberContactDetails: Handler = () =>
  answered(row(['0', '4', '98000 00011', '98000 00012', '1800 000 0100', '1800 000 0200'], '$'));

/** Asked for by the name of its page. */
export const GetAdvertiseForApps: Handler = ({ broker, text }) => ({
  ResponseStatus: true,
  ResponseString: `
    <h2>Know what an order costs</h2>
    <p>Brokerage, taxes and exchange fees, worked out for each kind of order.</p>
    <p><a href="${broker.site('pages')}charges.html?from=${encodeURIComponent(text)}">See the charges</a></p>`,
});
