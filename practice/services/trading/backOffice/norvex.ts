/*
 * Answers Norvex's reports on balances, holdings and profit from the client's ledger, shares and
 * deals. Each report gives report() the request's field names and a function that returns rows, in
 * which the position of a figure is its only label. Fixed charges are put below the computed rows,
 * and just where there are such rows.
 */
import { C_S_BACKOFFICE_VENDOR_NORVEX as vendor } from '@/core/constants';
import { dealsOf, sharesOf } from '../../../backOffice/deals';
import { entriesOf, rupees } from '../../../backOffice/ledger';
import { report } from '../../../backOffice/report';

export const GetBOFinancialInfoReports = report(
  vendor,
  'FINANCIALYEAR CLIENTCODE',
  ({ client, broker, fields }) => {
    // The year runs from April to March: 2024 asks for 2024-04-01 to 2025-03-31.
    const year = Number(fields.FINANCIALYEAR);
    // Each exchange is asked for by itself so that the last entry is that exchange's closing
    // balance; one without entries adds no row.
    const balances = ['NSE', 'BSE', 'NFO', 'MCX'].flatMap((exchange) => {
      const terms = { from: `${year}-04-01`, to: `${year + 1}-03-31`, exchanges: [exchange] };
      const last = entriesOf(client, broker, terms).at(-1);
      return last ? [['Ledger balance', rupees(last.balance), exchange]] : [];
    });
    return balances.length > 0 ? [...balances, ['Interest charged', '-66.20', 'NSE']] : [];
  },
);

export const GetBackOfficeHoldingStatementReports = report(
  vendor,
  'TODATE FINANCIALYEAR CLIENTCODE',
  ({ client, broker }) =>
    sharesOf(client, broker.market).map(({ symbol, isin, quantity, held, rate, value }) => [
      symbol,
      isin,
      held,
      0,
      quantity - held,
      quantity,
      rate.toFixed(2),
      value.toFixed(2),
    ]),
);

const charges: [name: string, amount: string][] = [
  ['BROKERAGE', '-2,184.60'],
  ['STT AND STAMP DUTY', '-1,310.25'],
  ['GST', '-393.23'],
];

export const GetBackOfficeProfitLossReports = report(
  vendor,
  'EXCHANGE TODATE FINANCIALYEAR CLIENTCODE',
  ({ client, broker, fields }) => {
    // An empty EXCHANGE asks for both kinds of deals; otherwise an N in it brings the first and an
    // F the second.
    const asked = fields.EXCHANGE!;
    const deals = [
      ...(asked === '' || asked.includes('N') ? dealsOf(client, broker.market) : []),
      ...(asked === '' || asked.includes('F') ? dealsOf(client, broker.market, 'DERIVATIVE') : []),
    ];
    if (deals.length === 0) return [];
    const rows = deals.map((deal) => [
      deal.name,
      deal.bought,
      deal.buyRate.toFixed(2),
      deal.sold,
      deal.sellRate.toFixed(2),
      deal.net,
      deal.net === 0 ? '0.00' : deal.buyRate.toFixed(2),
      deal.close.toFixed(2),
      (deal.net * deal.close).toFixed(2),
      (deal.realised + deal.unrealised).toFixed(2),
      0,
      '0.00',
    ]);
    // A charge fills twelve columns like a deal, so its amount falls in the tenth, where deals
    // show their profit.
    return [...rows, ...charges.map(([name, amount]) => [name, 0, 0, 0, 0, 0, 0, '-', '-', amount, 0, 0])];
  },
);
