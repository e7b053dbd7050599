/*
 * Shows a client's depository banks and accounts, puts shares on hold or releases them, and
 * reports on earlier holds. Holding and releasing share one path: it changes the holds at once,
 * or, for a bank with a page of its own, stores the request under a new reference to be confirmed
 * there. Requests are texts split at "|", except for the sale details, which come as named fields.
 * Hold and release texts are also URL-encoded and so need their own reader for the sender.
 */
import * as constants from '@/core/constants';
import { bankNamed, depositoryAccounts, depositoryBanks, holdsOf } from '../../accounts/depository';
import { holdingIn } from '../../accounts/holdings';
import { changeHolds, type HoldRequest, toConfirm } from '../../accounts/shareHolds';
import { newReference } from '../../accounts/transfers';
import { depositoryRows } from '../../books/depositoryRows';
import { dateText, timeText } from '../../books/texts';
import { namedByMappedId } from '../../market/namedQuote';
import { grouped, table } from '../../records';
import { agreed, answered, type ClientCall, forClient } from '../handlers';
import { byPosition } from '../sender';

/** The depository banks and accounts of a client, and how many shares of a sale are not on hold yet. */
export const GetDPAutoHoldStockDetails = forClient(({ broker, fields, client }) => {
  const quote = namedByMappedId(broker.market, fields);
  if (!quote) return { ResponseStatus: false, ResponseString: 'The shares are not known.' };
  const { symbol, name, isin } = quote.instrument;
  const held = holdingIn(client, symbol)?.held ?? 0;
  // Selling 100 with 60 held leaves 40 missing; selling 50 leaves 0 and not -10.
  const missing = Math.max(0, Number(fields[constants.C_V_TAG_SELLQTY]) - held);
  // The bank whose page is "over the app" is left out here, while getDPBankAndClientBeneficiaryId
  // lists all banks.
  const details = {
    Table: depositoryBanks.filter(({ page }) => page !== 'over the app'),
    Table1: depositoryAccounts(client),
    DPQtyTable: [
      {
        PG_QuantityToHold: broker.isUntidy ? grouped(missing) : String(missing),
        sSecurityDesc: name,
        ISIN: isin,
      },
    ],
  };
  return answered(JSON.stringify(details));
});

/**
 * Positions count from 0 in the split text. The bank has the same place in the encoded and the
 * plain requests.
 */
const bank = 9;
const items = 13;
/**
 * Decoding comes before splitting, because the bars themselves may arrive encoded.
 */
const valuesIn = (text: string) => decodeURIComponent(text).split('|');
const senderIn = ({ text }: { text: string }) => ({ userId: valuesIn(text)[0] });

/** Does it at once, or hands over to the page where the bank has it confirmed. */
function change({ broker, client, text }: ClientCall, type: HoldRequest['type']) {
  const fields = valuesIn(text);
  const bankId = fields[bank] ?? '';
  const asked = { type, bankId, items: fields[items] ?? '' };
  // With a page, nothing is held or released yet: the request only waits in the client's map under
  // its reference.
  if (bankNamed(bankId)?.page) {
    const reference = newReference('DP', broker.market.now());
    toConfirm(client).set(reference, asked);
    return {
      ...agreed(broker, reference),
      ...(type === 'Release' && { ResponseObject: '<p>Your bank asks you to confirm the release.</p>' }),
    };
  }
  // A text means refusal. Otherwise the holds have already changed, so the rows read next show the
  // new state.
  const refusal = changeHolds(broker, client, asked);
  if (refusal) return { ResponseStatus: false, ResponseString: refusal };
  return agreed(broker, depositoryRows(broker, client, bankId));
}

/** Puts shares on hold, so that they can be sold. */
export const ProcessDPHoldRequest = forClient((call) => change(call, 'Hold'), senderIn);

export const ProcessDPReleaseRequest = forClient((call) => change(call, 'Release'), senderIn);

export const getDPBankAndClientBeneficiaryId = forClient(
  ({ broker, client }) =>
    answered(
      JSON.stringify({
        Table: depositoryBanks,
        Table1: depositoryAccounts(client),
        Table2: [{ NewZentraLink: `${broker.address}bank/` }],
      }),
    ),
  byPosition,
);

const rowsOf = ({ broker, client, text }: ClientCall) =>
  answered(depositoryRows(broker, client, text.split('|')[bank] ?? ''));

/** Some banks answer with where their page is. */
export const GetDPDetails = forClient((call) => {
  // A bank without a page gets its rows directly. GetUsersDPDetailsFromDB sends the rows whether
  // there is a page or not.
  const page = bankNamed(call.text.split('|')[bank] ?? '')?.page;
  return page ? answered(page === 'over the app' ? 'shares?bank=Meru' : 'shares') : rowsOf(call);
}, byPosition);

export const GetUsersDPDetailsFromDB = forClient(rowsOf, byPosition);

/**
 * "03:15:2024" becomes local midnight on 15 March; months count from 0 in Date.
 */
const asDay = (text = '') => {
  const [month, day, year] = text.split(':').map(Number);
  return new Date(year!, month! - 1, day);
};
const oneDay = 24 * 60 * 60 * 1000;

export const getDPTransactionReportTable = forClient(({ client, text }) => {
  const [status, type, byDate, from, to] = text.split('|').slice(6);
  // The end is the midnight after the last day and is itself excluded. Both values matter only
  // when the report goes by date.
  const [first, end] = [asDay(from).getTime(), asDay(to).getTime() + oneDay];
  // Status "A" takes all, "F" the failed and anything else the successful. Type "0" takes both
  // kinds, "1" holds and anything else releases.
  const found = holdsOf(client)
    .filter(({ failed }) => status === 'A' || failed === (status === 'F'))
    .filter((hold) => type === '0' || hold.type === (type === '1' ? 'Hold' : 'Release'))
    .filter(({ at }) => byDate === '0' || (at.getTime() >= first && at.getTime() < end));
  // The DP numbers count down over the filtered list: three rows read DP3, DP2, DP1, so a number
  // belongs to a row of this answer and not to the hold.
  const rows = found.map((hold, index) => [
    hold.bank,
    hold.quantity,
    hold.symbol,
    `${dateText(hold.at)} ${timeText(hold.at)}`,
    `DP${found.length - index}`,
    '12081600',
    hold.isin,
    hold.type,
    hold.failed ? 'Failure' : 'Success',
    'Client',
  ]);
  return { ResponseStatus: true, ResponseObject: table(rows) };
}, byPosition);
