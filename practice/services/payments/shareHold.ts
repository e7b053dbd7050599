import * as constants from '@/core/constants';
import { depositoryAccounts, depositoryBanks, type HoldRecord, holdsOf } from '../../accounts/depository';
import { type Holding, holdingIn } from '../../accounts/holdings';
import { depositoryRows, inDepository } from '../../books/depositoryRows';
import { namedByMappedId } from '../../market/namedQuote';
import { table } from '../../records';
import { answered, type ClientCall, forClient } from '../handlers';
import { byPosition } from '../sender';

/** The depository banks and accounts of a client, and how many shares of a sale are not on hold yet. */
export const GetDPAutoHoldStockDetails = forClient(({ broker, fields, client }) => {
  const quote = namedByMappedId(broker.market, fields);
  if (!quote) return { ResponseStatus: false, ResponseString: 'The shares are not known.' };
  const { symbol, name, isin } = quote.instrument;
  const held = holdingIn(client, symbol)?.held ?? 0;
  const missing = Math.max(0, Number(fields[constants.C_V_TAG_SELLQTY]) - held);
  const details = {
    Table: depositoryBanks.filter(({ hasOwnPage }) => !hasOwnPage),
    Table1: depositoryAccounts(client),
    DPQtyTable: [{ PG_QuantityToHold: String(missing), sSecurityDesc: name, ISIN: isin }],
  };
  return answered(JSON.stringify(details));
});

const bank = 9;
const items = 13;
const valuesIn = (text: string) => decodeURIComponent(text).split('|');
const senderIn = ({ text }: { text: string }) => ({ userId: valuesIn(text)[0] });

interface Change {
  holding: Holding;
  isin: string;
  quantity: number;
}

/** Changes what is on hold, all of it or nothing. `left` says how many shares there are to do it with. */
function change(
  { broker, client, text }: ClientCall,
  type: HoldRecord['type'],
  left: (holding: Holding) => number,
) {
  const fields = valuesIn(text);
  const changes = (fields[items] ?? '').split('^').flatMap((item): (Change & { failed: boolean })[] => {
    const [, isin = '', asked] = item.split('$');
    const symbol = broker.market.quotes.find(({ instrument }) => instrument.isin === isin)?.instrument.symbol;
    const holding = holdingIn(client, symbol);
    const quantity = Number(asked);
    return holding ? [{ holding, isin, quantity, failed: !(quantity > 0) || quantity > left(holding) }] : [];
  });
  const refused = changes.find(({ failed }) => failed);
  const at = broker.market.now();
  const bankName = depositoryBanks.find(({ sDPBankId }) => sDPBankId === fields[bank])?.sDPBankName ?? '';
  for (const { holding, isin, quantity } of changes) {
    if (!refused) holding.held += type === 'Hold' ? quantity : -quantity;
    const { symbol } = holding;
    holdsOf(client).unshift({ at, bank: bankName, symbol, isin, quantity, type, failed: !!refused });
  }
  if (refused || changes.length === 0) {
    const free = refused ? left(refused.holding) : 0;
    return { ResponseStatus: false, ResponseString: `You have ${free} shares to ${type.toLowerCase()}.` };
  }
  return answered(depositoryRows(broker, client, fields[bank] ?? ''));
}

/** Puts shares on hold, so that they can be sold. */
export const ProcessDPHoldRequest = forClient(
  (call) => change(call, 'Hold', ({ quantity, held }) => quantity - held),
  senderIn,
);

export const ProcessDPReleaseRequest = forClient(
  (call) => change(call, 'Release', (holding) => inDepository(holding).blocked),
  senderIn,
);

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
  const asked = depositoryBanks.find(({ sDPBankId }) => sDPBankId === call.text.split('|')[bank]);
  return asked?.hasOwnPage ? answered('shares?bank=Meru') : rowsOf(call);
}, byPosition);

export const GetUsersDPDetailsFromDB = forClient(rowsOf, byPosition);

const asDay = (text = '') => {
  const [month, day, year] = text.split(':').map(Number);
  return new Date(year!, month! - 1, day);
};
const oneDay = 24 * 60 * 60 * 1000;

export const getDPTransactionReportTable = forClient(({ client, text }) => {
  const [status, type, byDate, from, to] = text.split('|').slice(6);
  const [first, end] = [asDay(from).getTime(), asDay(to).getTime() + oneDay];
  const found = holdsOf(client)
    .filter(({ failed }) => status === 'A' || failed === (status === 'F'))
    .filter((hold) => type === '0' || hold.type === (type === '1' ? 'Hold' : 'Release'))
    .filter(({ at }) => byDate === '0' || (at.getTime() >= first && at.getTime() < end));
  const rows = found.map((hold, index) => [
    ...[hold.bank, hold.quantity, hold.symbol, hold.at.toLocaleString('en-IN')],
    ...[`DP${found.length - index}`, '12081600', hold.isin, hold.type, hold.failed ? 'Failure' : 'Success'],
    'Client',
  ]);
  return { ResponseStatus: true, ResponseObject: table(rows) };
}, byPosition);
