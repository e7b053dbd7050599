/*
 * Answers this vendor's statement, position, gains and margin reports as rows. FIRMDETAILS limits
 * all four by exchange: exchangesIn reads it once for the ledger's terms and again wherever deals
 * or margins are filtered. Request dates pass through yearFirst before the ledger sees them, and
 * dates in the rows are written by slashed.
 */
import { C_S_BACKOFFICE_VENDOR_WJ as vendor } from '@/core/constants';
import { dealsOf } from '../../../backOffice/deals';
import { entriesOf, rupees, sidesOf } from '../../../backOffice/ledger';
import { report, slashed, yearFirst } from '../../../backOffice/report';
import type { ClientCall } from '../../handlers';

/**
 * Undefined means no limit, both for ALL and for a missing field. "NSE,NFO" becomes a list of the
 * two, and callers must handle both outcomes.
 */
const exchangesIn = (firm: string | undefined) => (firm === 'ALL' ? undefined : firm?.split(','));

/**
 * With no list of exchanges the optional call yields undefined, and the fallback to true keeps the
 * deal.
 */
const dealsFor = ({ client, broker, fields }: ClientCall) =>
  ['EQUITY', 'DERIVATIVE']
    .flatMap((kind) => dealsOf(client, broker.market, kind))
    .filter(({ exchange }) => exchangesIn(fields.FIRMDETAILS)?.includes(exchange) ?? true);

export const GetWJBackOfficeFinancialStatement = report(
  vendor,
  'FINANCIALYEAR CLIENTCODE FROMDATE TODATE FIRMDETAILS INCLUDEMARGINE',
  ({ client, broker, fields }) => {
    const period = { from: yearFirst(fields.FROMDATE), to: yearFirst(fields.TODATE) };
    const terms = { ...period, exchanges: exchangesIn(fields.FIRMDETAILS) };
    return entriesOf(client, broker, terms).map((entry) => [
      `${slashed(entry.day)} 00:00:00`,
      ...sidesOf(entry),
      entry.narration,
      rupees(entry.balance),
    ]);
  },
);

/**
 * The open quantity is valued twice, first at the buying rate and later at the close: a net of 10
 * bought at 100 and closing at 110 shows 1000.00 and 1100.00.
 */
export const GetWJBackOfficeNetPosition = report(
  vendor,
  'FINANCIALYEAR CLIENTCODE FROMDATE TODATE FIRMDETAILS MARKETHISTORY MARKETDATE',
  (call) =>
    dealsFor(call).map((deal) => [
      deal.name,
      deal.bought,
      (deal.bought * deal.buyRate).toFixed(2),
      deal.buyRate.toFixed(2),
      deal.sold,
      (deal.sold * deal.sellRate).toFixed(2),
      deal.sellRate.toFixed(2),
      deal.net,
      (deal.net * deal.buyRate).toFixed(2),
      deal.buyRate.toFixed(2),
      deal.close.toFixed(2),
      (deal.net * deal.close).toFixed(2),
      (deal.realised + deal.unrealised).toFixed(2),
    ]),
);

/**
 * The quantity sold stands on the buying side as well, so the cost belongs to the shares that
 * left: 30 sold from a purchase of 50 at 200 cost 6000.00. The realised profit appears before and
 * after a fixed zero.
 */
export const GetWJBackOfficeShortLongTermRpt = report(
  vendor,
  'FINANCIALYEAR CLIENTCODE FROMDATE TODATE FIRMDETAILS MARKETDATE',
  (call) =>
    dealsFor(call)
      .filter(({ sold }) => sold > 0)
      .map((deal) => [
        deal.name,
        `${slashed(deal.buyDay)} 00:00:00`,
        deal.sold,
        deal.buyRate.toFixed(2),
        (deal.sold * deal.buyRate).toFixed(2),
        `${slashed(deal.sellDay)} 00:00:00`,
        deal.sold,
        deal.sellRate.toFixed(2),
        (deal.sold * deal.sellRate).toFixed(2),
        deal.realised.toFixed(2),
        '0.00',
        deal.realised.toFixed(2),
      ]),
);

/**
 * The amounts are fixed and do not follow the client's deals. A client whose funds are zero or
 * less gets no rows at all; otherwise each amount is written with two decimals, 284500 as
 * 284500.00.
 */
export const GetWJBackOfficeInitialMargin = report(
  vendor,
  'FINANCIALYEAR FIRMDETAILS CLIENTCODE MARKETDATE TRANSACTIONDATE LIQUIDDATE',
  ({ client, fields }) =>
    [
      ['NFO', 284_500, 341_400, 56_900, 120_000, 284_500, 35_500],
      ['MCX', 61_200, 73_440, 12_240, 0, 61_200, -12_240],
    ]
      .filter(([exchange]) => exchangesIn(fields.FIRMDETAILS)?.includes(String(exchange)) ?? true)
      .filter(() => client.funds > 0)
      .map(([exchange, ...amounts]) => [exchange!, ...amounts.map((amount) => Number(amount).toFixed(2))]),
);
