/*
 * Serves the reports of OSKA: ledger, profit and loss, holdings, outstanding positions and the
 * client's profile. PRODUCT chooses what is covered, as a list of exchanges for the ledger and as
 * a kind of deal for the reports that go through dealsFor. All of them return rows without names,
 * so moving a column changes its meaning for the reader.
 */
import { C_S_BACKOFFICE_VENDOR_OSKA as vendor } from '@/core/constants';
import { dayText } from '@/core/dates';
import { dealsOf, sharesOf } from '../../../backOffice/deals';
import { entriesOf, rupees, sidesOf } from '../../../backOffice/ledger';
import { report, slashed } from '../../../backOffice/report';
import type { ClientCall } from '../../handlers';

/** The exchanges of a firm; all of them for the firm that stands for all. */
const firms: Record<string, string[] | undefined> = { EQUITY: ['NSE', 'BSE', 'NFO'], COMMODITY: ['MCX'] };

/**
 * ALL is no kind of deal that is passed on; it is spelled out as EQUITY followed by COMMODITY. Any
 * other PRODUCT goes to dealsOf as it stands.
 */
const dealsFor = ({ client, broker, fields }: ClientCall) =>
  fields.PRODUCT === 'ALL'
    ? ['EQUITY', 'COMMODITY'].flatMap((kind) => dealsOf(client, broker.market, kind))
    : dealsOf(client, broker.market, fields.PRODUCT);

export const GetOSKABOLedgerReport = report(
  vendor,
  'PRODUCT DPID FROMDATE TODATE CLIENTCODE',
  ({ client, broker, fields }) => {
    // ALL has no entry in firms, so exchanges is then undefined, which puts no list of exchanges
    // on the ledger.
    const terms = { from: fields.FROMDATE!, to: fields.TODATE!, exchanges: firms[fields.PRODUCT!] };
    return entriesOf(client, broker, terms).map((entry) => [
      `${slashed(entry.day)} 00:00`,
      entry.narration,
      entry.exchange,
      ...sidesOf(entry),
      // A credit stands below zero here.
      rupees(-entry.balance),
    ]);
  },
);

/**
 * SEGMENT must equal the deal's exchange or be ALL for the deal to stay. Profit is the realised
 * and unrealised parts in one figure.
 */
export const GetOSKABOPNLReport = report(vendor, 'PRODUCT SEGMENT FROMDATE TODATE CLIENTCODE', (call) =>
  dealsFor(call)
    .filter(({ exchange }) => [exchange, 'ALL'].includes(call.fields.SEGMENT!))
    .map((deal) => [
      deal.name,
      (deal.realised + deal.unrealised).toFixed(2),
      deal.bought,
      deal.buyRate.toFixed(2),
      deal.sold,
      deal.sellRate.toFixed(2),
      deal.net,
      deal.buyRate.toFixed(2),
      deal.close.toFixed(2),
    ]),
);

/**
 * The second column is a running number, not something the share owns: the third share gets
 * 500102, and a change in the order of shares changes it. The quantity is given whole and also
 * split into held and the remainder.
 */
export const GetOSKABOHoldingReport = report(vendor, 'CLIENTCODE', ({ client, broker }) =>
  sharesOf(client, broker.market).map(({ symbol, isin, quantity, held, rate, value }, index) => [
    symbol,
    500100 + index,
    quantity,
    value.toFixed(2),
    isin,
    quantity - held,
    0,
    held,
    rate.toFixed(2),
  ]),
);

/**
 * Deals bought and sold in equal number have a net of zero and are left out. The value is net
 * times close, so 50 at 120.5 shows 6025.00, and the date is the market's current day.
 */
export const GetOSKABOOutstandingReport = report(vendor, 'PRODUCT TODATE CLIENTCODE', (call) =>
  dealsFor(call)
    .filter(({ net }) => net !== 0)
    .map((deal) => [
      deal.name,
      deal.bought,
      deal.sold,
      deal.net,
      deal.buyRate.toFixed(2),
      (deal.net * deal.close).toFixed(2),
      deal.close.toFixed(2),
      slashed(dayText(call.broker.market.now())),
      deal.unrealised.toFixed(2),
    ]),
);

/**
 * One row in a fixed order. User code, name, mobile and email come from the client; the other
 * columns are the same for everybody. The name goes out with a space on either side.
 */
export const GetOSKABOUserProfileReport = report(vendor, 'CLIENTCODE', ({ client }) => [
  [
    'Practice Broking Limited',
    client.userCode,
    ` ${client.name} `,
    '14 Harbour View',
    'Marine Lines',
    'Mumbai',
    '',
    '400020',
    'Maharashtra',
    'India',
    '022 4000 0100',
    '',
    client.mobile,
    client.email,
    'ABCPB1234K',
    'IN300100',
    '10441700',
    '400240001',
    'HBNK0004417',
    'Savings',
    '50100441700932',
    'Practice Depository',
    'HARBOURBNK',
  ],
]);
