/*
 * Turns a client's ledger entries into a statement in the shape that each of three vendors
 * expects, held in a map keyed by vendor. Norvex and Tresko take their period from the request
 * through entriesFor, while Tamber works out its own from the market's clock. Norvex gets plain
 * rows whose order matters; the other two get named fields.
 */
import {
  C_S_BACKOFFICE_VENDOR_NORVEX,
  C_S_BACKOFFICE_VENDOR_TAMBER,
  C_S_BACKOFFICE_VENDOR_TRESKO,
} from '@/core/constants';
import { dayText } from '@/core/dates';
import { inDaysFrom } from '@/core/days';
import { entriesOf, rupees, sidesOf } from '../../../backOffice/ledger';
import { byVendor, named, report, slashed } from '../../../backOffice/report';
import type { ClientCall } from '../../handlers';

/** The vendors' codes for the exchanges. */
const codes: Record<string, string> = { B: 'BSE', F: 'NFO', M: 'MCX', N: 'NSE' };

/**
 * EXCHANGE is split at commas and each code translated; one without a translation passes through
 * as it came, so "N,B,X" gives NSE, BSE and X. A request without the field leaves exchanges
 * undefined.
 */
function entriesFor({ client, broker, fields }: ClientCall) {
  const exchanges = fields.EXCHANGE?.split(',').map((code) => codes[code] ?? code);
  const terms = { from: fields.FROMDATE!, to: fields.TODATE!, exchanges };
  return entriesOf(client, broker, terms);
}

export const GetBackOfficeLedgerStatement = byVendor({
  [C_S_BACKOFFICE_VENDOR_NORVEX]: report(
    C_S_BACKOFFICE_VENDOR_NORVEX,
    'EXCHANGE FROMDATE TODATE FINANCIALYEAR MARGIN CLIENTCODE',
    (call) =>
      entriesFor(call).map((entry) => [
        `${slashed(entry.day)} 00:00:00`,
        entry.narration,
        ...sidesOf(entry),
        '',
      ]),
  ),
  [C_S_BACKOFFICE_VENDOR_TAMBER]: report(
    C_S_BACKOFFICE_VENDOR_TAMBER,
    'GSTATUS MARGIN CLIENTCODE',
    ({ client, broker, fields }) => {
      // Tamber sends no dates, so the period is the 90 days up to today by the market's clock.
      const today = dayText(broker.market.now());
      const exchanges = fields.GSTATUS!.split(',');
      const terms = { from: inDaysFrom(today, -90), to: today, exchanges };
      return entriesOf(client, broker, terms).map((entry) => {
        const [Debit = '', Credit = ''] = sidesOf(entry);
        const { day, narration, balance } = entry;
        return named({ Date: slashed(day), Narration: narration, Debit, Credit, Closing: rupees(balance) });
      });
    },
  ),
  [C_S_BACKOFFICE_VENDOR_TRESKO]: report(
    C_S_BACKOFFICE_VENDOR_TRESKO,
    'EXCHANGE FROMDATE TODATE CLIENTKEY CLIENTCODE 4 RESDATAFORMAT',
    (call) =>
      entriesFor(call).map((entry) => {
        const [DrAmt = '', CrAmt = ''] = sidesOf(entry);
        // Code is the exchange's first letter followed by 1, so an entry of NSE carries N1.
        return named({
          Exch: entry.exchange,
          Date: `${entry.day}T00:00:00`,
          Code: `${entry.exchange.charAt(0)}1`,
          ChequeNo: entry.cheque,
          Narration: entry.narration,
          DrAmt,
          CrAmt,
          RunBalance: rupees(entry.balance),
          ValNo: entry.bill,
        });
      }),
  ),
});
