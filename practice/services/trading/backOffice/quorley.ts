/*
 * Answers Quorley's reports on recent sales, holdings and the ledger as rows of plain values. The
 * ledger differs from the other two in that a short heading row with the opening and closing
 * balances comes before the entries.
 */
import { C_S_BACKOFFICE_VENDOR_QUORLEY as vendor } from '@/core/constants';
import { dealsOf, sharesOf } from '../../../backOffice/deals';
import { entriesOf, rupees, sidesOf } from '../../../backOffice/ledger';
import { report, yearFirst } from '../../../backOffice/report';

/**
 * A flat 20 is spread over the quantity sold: 100 sold at 250 nets 249.80 each. The filter on sold
 * also keeps that division from meeting zero.
 */
export const GetQuorleyLastFiveDaysTrade = report(vendor, 'APIKEY CLIENTCODE DAYS', ({ client, broker }) =>
  dealsOf(client, broker.market)
    .filter(({ sold }) => sold > 0)
    .map((deal) => [
      deal.sellRate.toFixed(2),
      '20.00',
      (deal.sold * deal.sellRate).toFixed(2),
      deal.sold,
      (deal.sellRate - 20 / deal.sold).toFixed(2),
      deal.name,
      `${deal.sellDay}T11:20:00`,
    ]),
);

export const GetBackOfficeQuorleyHolding = report(
  vendor,
  'APIKEY CLIENTCODE DATA TODATE',
  ({ client, broker }) =>
    sharesOf(client, broker.market).map(({ symbol, quantity, value }) => [
      symbol,
      quantity,
      value.toFixed(2),
    ]),
);

export const GetBackOfficeQuorleyLedger = report(
  vendor,
  'FROMDATE TODATE APIKEY CLIENTCODE DATA SEGMENTS',
  ({ client, broker, fields }) => {
    const period = { from: yearFirst(fields.FROMDATE), to: yearFirst(fields.TODATE) };
    // The first entry serves as the opening balance and gets no row of its own. If nothing follows
    // it, it is the closing balance too.
    const [opening, ...entries] = entriesOf(client, broker, period);
    if (!opening) return [];
    const last = entries.at(-1) ?? opening;
    const rows = entries.map((entry) => {
      // Credit goes before debit in the row, the reverse of the order sidesOf gives.
      const [debit = '', credit = ''] = sidesOf(entry);
      return [entry.narration, rupees(entry.balance), credit, debit, `${entry.day}T00:00:00`];
    });
    return [[rupees(opening.balance), rupees(last.balance)], ...rows];
  },
);
